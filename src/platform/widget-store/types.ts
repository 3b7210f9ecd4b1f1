import type { ImageRequireSource } from 'react-native'

/** What the application shares with its home-screen widget. */
export interface WidgetStore {
  /** `group` names the store on iOS; on Android there is one, the application's shared preferences. */
  setItem(group: string, key: string, text: string): Promise<void>
  /** Makes every widget read the store again. */
  reloadAllTimelines(): void
  /** Where native code finds a picture of the bundle. */
  locatePicture(picture: ImageRequireSource): string
}
