const { AndroidConfig, withAndroidStyles } = require('expo/config-plugins')

const THEME = 'AppTheme'
const VALUES = [
  // No list stretches or glows at its ends.
  { name: 'android:overScrollMode', value: 'never' },
  // Dark symbols from the first frame. The script sets them too, but a new window may not be ready for it.
  { name: 'android:windowLightStatusBar', value: 'true' },
  // Some makers' dark mode inverts the colours of a light application.
  { name: 'android:forceDarkAllowed', value: 'false', targetApi: '29' },
]

/** The application is light by day and night. Expo's own theme would be dark behind it, and under the system's alerts. */
module.exports = (config) =>
  withAndroidStyles(config, (mod) => {
    const { assignStylesValue } = AndroidConfig.Styles
    for (const value of VALUES) assignStylesValue(mod.modResults, { ...value, add: true, parent: { name: THEME } })
    const theme = mod.modResults.resources.style.find(({ $ }) => $.name === THEME)
    theme.$.parent = 'Theme.AppCompat.Light.NoActionBar'
    return mod
  })
