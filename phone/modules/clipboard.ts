/*
 * Appends each text that the application copies to a list that outlives it.
 */
import { expoModule, type Fake } from '../native/Fake'

export const copied = (): string[] => []

export default (({ keep }) => ({
  ExpoClipboard: expoModule({ setStringAsync: async (text: string) => keep(copied).push(text) > 0 }),
})) satisfies Fake
