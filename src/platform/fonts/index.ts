import { loadAsync } from 'expo-font'

/** Makes bundled font files known under their family names; settled when text can be drawn in them. */
export function registerFonts(files: Record<string, number>): Promise<void> {
  return loadAsync(files)
}
