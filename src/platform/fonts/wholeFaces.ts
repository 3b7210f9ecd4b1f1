/** Every phone has a Chinese font of its own. */
export function registerWholeFaces(_families: { regular: string; medium: string }): void {}
