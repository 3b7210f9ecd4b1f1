const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins')

/** Larger letters, a Bluetooth keyboard, and an inner screen with other colours. */
const OURS = ['fontScale', 'navigation', 'colorMode']

/**
 * When something changes that is not listed here, Android makes a new window, and all that she has typed is lost.
 * "density" (another display size) stays out: pictures that are already drawn would keep the old density.
 */
module.exports = (config) =>
  withAndroidManifest(config, (mod) => {
    const { $ } = AndroidConfig.Manifest.getMainActivityOrThrow(mod.modResults)
    const listed = $['android:configChanges'].split('|')
    $['android:configChanges'] = [...new Set([...listed, ...OURS])].join('|')
    return mod
  })
