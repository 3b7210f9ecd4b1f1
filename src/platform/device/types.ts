export type OperatingSystem = 'android' | 'ios'

/** What is known about the phone when the application starts. */
export interface Device {
  readonly os: OperatingSystem
  readonly systemName: string
  readonly systemVersion: string
  readonly brand: string
  readonly model: string
  /** The distribution channel that the build was made for, when it names one. */
  readonly distChannel: string | undefined
  /** Of the installed application; empty when the system does not say. */
  readonly versionName: string
  readonly buildNumber: string
  /** The package of the Android store that installed the application, or an empty text. */
  getInstaller(): Promise<string>
  /** The locale in the phone's form: "en_US", "zh-Hant_TW". Empty when there is none. */
  getLocale(): string
}
