const { mkdirSync, writeFileSync } = require('node:fs')
const path = require('node:path')

const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins')

const element = (name, lines, attributes = '') => [
  `<${name}${attributes}>`,
  ...lines.map((line) => `  ${line}`),
  `</${name}>`,
]

/** The database lies in "file". The secure store's entries are of no use without a key that never leaves the phone. */
const records = (...conditions) => [
  ...conditions.flatMap((condition) =>
    ['file', 'sharedpref'].map((domain) => `<include domain="${domain}" path="."${condition}/>`),
  ),
  '<exclude domain="sharedpref" path="SecureStore.xml"/>',
]

const RULES = {
  // Before Android 9 no backup is encrypted end to end, and `requireFlags` is ignored.
  'xml/backup_rules.xml': element(
    'full-backup-content',
    ['root', 'file', 'database', 'sharedpref', 'external'].map((domain) => `<exclude domain="${domain}" path="."/>`),
  ),
  // From one phone straight to the next, no cloud keeps a copy. That way does not count as encrypted.
  'xml-v28/backup_rules.xml': element(
    'full-backup-content',
    records(' requireFlags="clientSideEncryption"', ' requireFlags="deviceToDeviceTransfer"'),
  ),
  // From Android 12 on.
  'xml/data_extraction_rules.xml': element('data-extraction-rules', [
    ...element('cloud-backup', records(''), ' disableIfNoEncryptionCapabilities="true"'),
    ...element('device-transfer', records('')),
  ]),
}

/**
 * Keeps her records in Android's backup only where the phone encrypts it end to end. They also go along when she moves
 * to another phone.
 */
module.exports = (config) => withRulesNamed(withRuleFiles(config))

const withRuleFiles = (config) =>
  withDangerousMod(config, [
    'android',
    (mod) => {
      for (const [name, lines] of Object.entries(RULES)) {
        const file = path.join(mod.modRequest.platformProjectRoot, 'app/src/main/res', name)
        mkdirSync(path.dirname(file), { recursive: true })
        writeFileSync(file, ['<?xml version="1.0" encoding="utf-8"?>', ...lines, ''].join('\n'))
      }
      return mod
    },
  ])

const withRulesNamed = (config) =>
  withAndroidManifest(config, (mod) => {
    Object.assign(AndroidConfig.Manifest.getMainApplicationOrThrow(mod.modResults).$, {
      'android:fullBackupContent': '@xml/backup_rules',
      'android:dataExtractionRules': '@xml/data_extraction_rules',
    })
    return mod
  })
