const { withAndroidManifest } = require('expo/config-plugins')

const STORAGE = 'android.permission.WRITE_EXTERNAL_STORAGE'
const ANDROID_9 = '28'
const FEATURES = ['android.hardware.camera', 'android.hardware.camera.autofocus']

const besides = (list = [], names) => list.filter(({ $ }) => !names.includes($['android:name']))

module.exports = (config) =>
  withAndroidManifest(config, (mod) => {
    const { manifest } = mod.modResults
    // Up to Android 9 the image picker opens no camera without this permission. Later systems do not need it.
    const storage = {
      'android:name': STORAGE,
      'android:maxSdkVersion': ANDROID_9,
      'tools:replace': 'android:maxSdkVersion',
    }
    manifest['uses-permission'] = [...besides(manifest['uses-permission'], [STORAGE]), { $: storage }]

    // The application also works without a camera. If this did not say so, the store would hide it from phones that
    // have none.
    const features = FEATURES.map((name) => ({ $: { 'android:name': name, 'android:required': 'false' } }))
    manifest['uses-feature'] = [...besides(manifest['uses-feature'], FEATURES), ...features]
    return mod
  })
