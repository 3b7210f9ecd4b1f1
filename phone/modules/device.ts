/*
 * Describes the phone to the application, mostly with fixed values.
 */
import { expoModule, type Fake } from '../native/Fake'

export default (({ os, settings }) => ({
  ExponentConstants: { manifest: null },
  ExpoDevice: { osName: os === 'ios' ? 'iOS' : 'Android', osVersion: '16', brand: 'Test', modelName: 'Phone' },
  ExpoApplication: { nativeApplicationVersion: '5.5.0', nativeBuildVersion: '550' },
  ExpoLocalization: expoModule({
    // Read anew at each call, so a changed setting shows without a restart.
    getLocales: () => [{ languageTag: settings.locale }],
    getCalendars: () => [{ timeZone: settings.timeZone }],
  }),
})) satisfies Fake
