const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins')

/** Larger letters, a Bluetooth keyboard, and an inner screen with other colours. */
const OURS = ['fontScale', 'navigation', 'colorMode']

/**
 * For a change that is not listed here, Android throws the window away with all that she has typed. Another display size
 * ("density") stays out: drawn pictures keep the one that they were made with.
 */
module.exports = (config) =>
  withAndroidManifest(config, (mod) => {
    const { $ } = AndroidConfig.Manifest.getMainActivityOrThrow(mod.modResults)
    const listed = $['android:configChanges'].split('|')
    $['android:configChanges'] = [...new Set([...listed, ...OURS])].join('|')
    return mod
  })
