/** Every phone has a Chinese face of its own. */
export function registerWholeFaces(_families: { regular: string; medium: string }): void {}
