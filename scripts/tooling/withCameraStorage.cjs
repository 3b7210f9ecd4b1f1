const { withAndroidManifest } = require('expo/config-plugins')

const NAME = 'android.permission.WRITE_EXTERNAL_STORAGE'
const ANDROID_9 = '28'

/** Up to Android 9 the image picker opens no camera without this permission. Later systems never hear of it. */
module.exports = (config) =>
  withAndroidManifest(config, (mod) => {
    const { manifest } = mod.modResults
    const others = (manifest['uses-permission'] ?? []).filter(({ $ }) => $['android:name'] !== NAME)
    const ours = { 'android:name': NAME, 'android:maxSdkVersion': ANDROID_9, 'tools:replace': 'android:maxSdkVersion' }
    manifest['uses-permission'] = [...others, { $: ours }]
    return mod
  })
