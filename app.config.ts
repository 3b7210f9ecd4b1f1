import type { ExpoConfig } from 'expo/config'

import release from './src/framework/release.json'

const PACKAGE_ID = 'com.harrowdel.tessamoor'
/** Made by `npm run assets`. */
const PICTURES = './src/resources/generated/app'

const LANGUAGES = ['en', 'zh-Hans', 'zh-Hant']

const REASONS = {
  en: {
    NSCameraUsageDescription: 'Tessamoor uses the camera to photograph the period records that you want to import.',
    NSPhotoLibraryUsageDescription: 'Tessamoor reads past periods from the one picture that you choose.',
    NSPhotoLibraryAddUsageDescription: 'Tessamoor adds a picture to your photos when you choose to save it.',
    NSContactsUsageDescription:
      'Tessamoor opens your contacts when you choose to assign a shared picture to one of them.',
  },
  'zh-Hans': {
    NSCameraUsageDescription: 'Tessamoor 使用相机拍摄你要导入的经期记录。',
    NSPhotoLibraryUsageDescription: 'Tessamoor 会从你选择的那一张图片中识别以往的经期。',
    NSPhotoLibraryAddUsageDescription: '当你选择存储图片时，Tessamoor 会将它添加到你的照片中。',
    NSContactsUsageDescription: '当你选择将分享的图片指定给联系人时，Tessamoor 会打开你的通讯录。',
  },
  'zh-Hant': {
    NSCameraUsageDescription: 'Tessamoor 使用相機拍攝你要匯入的經期記錄。',
    NSPhotoLibraryUsageDescription: 'Tessamoor 會從你選擇的那一張圖片中辨識以往的經期。',
    NSPhotoLibraryAddUsageDescription: '當你選擇儲存影像時，Tessamoor 會將它加入你的照片中。',
    NSContactsUsageDescription: '當你選擇將分享的圖片指定給聯絡人時，Tessamoor 會開啟你的通訊錄。',
  },
}

const universalLink = process.env.EXPO_PUBLIC_UNIVERSAL_LINK

const config: ExpoConfig = {
  name: 'Tessamoor',
  slug: 'tessamoor',
  version: release.version,
  orientation: 'portrait',
  icon: `${PICTURES}/icon.png`,
  scheme: ['tessamoor', 'widget'],
  locales: Object.fromEntries(Object.entries(REASONS).map(([language, ios]) => [language, { ios }])),
  ios: {
    bundleIdentifier: PACKAGE_ID,
    buildNumber: String(release.build),
    userInterfaceStyle: 'light',
    // The share sheet offers "Save Image" and "Assign to Contact", and iOS ends an application that then gives no reason.
    infoPlist: REASONS.en,
    // Only the system's own encryption, which needs no declaration at each upload.
    config: { usesNonExemptEncryption: false },
    // The home-screen widget reads its data from this group.
    entitlements: { 'com.apple.security.application-groups': [`group.${PACKAGE_ID}`] },
    associatedDomains: universalLink ? [`applinks:${new URL(universalLink).host}`] : undefined,
  },
  android: {
    package: PACKAGE_ID,
    versionCode: release.build,
    adaptiveIcon: { foregroundImage: `${PICTURES}/adaptive-icon.png`, backgroundColor: '#FF6699' },
    // Without an account, the phone's own backup is the only way her records reach a new phone.
    allowBackup: true,
    // Expo's template and modules ask for these. Touch feedback needs none.
    blockedPermissions: ['SYSTEM_ALERT_WINDOW', 'READ_EXTERNAL_STORAGE', 'VIBRATE'].map(
      (name) => `android.permission.${name}`,
    ),
  },
  web: { favicon: `${PICTURES}/favicon.png` },
  plugins: [
    ['expo-splash-screen', { image: `${PICTURES}/splash.png`, imageWidth: 160, backgroundColor: '#FFFFFF' }],
    // package.json links the calendar on Android only, and notifications on iOS only.
    ['expo-calendar', { calendarPermission: false, remindersPermission: false }],
    ['expo-notifications', { enableRemoteNotifications: false }],
    // None of its languages runs from the right, so a phone in Arabic or Hebrew must not mirror it.
    ['expo-localization', { supportedLocales: LANGUAGES, supportsRTL: false }],
    'expo-sqlite',
    // Its own rules for Android's backup would leave the database out.
    ['expo-secure-store', { configureAndroidBackup: false, faceIDPermission: false }],
    'expo-apple-authentication',
    ['expo-image-picker', { microphonePermission: false }],
    './scripts/tooling/withBackupRules.cjs',
    './scripts/tooling/withCamera.cjs',
    './scripts/tooling/withConfigChanges.cjs',
    './scripts/tooling/withLegalPages.cjs',
    './scripts/tooling/withLinkQueries.cjs',
    './scripts/tooling/withTheme.cjs',
  ],
  experiments: { reactCompiler: true },
}

export default config
