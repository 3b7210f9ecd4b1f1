/*
 * Generates the Android and iOS projects in a temporary folder and checks the text of their
 * manifests, plists, entitlements and resources. The folder holds copies of two configuration
 * files and links to the rest of the project, so that prebuild writes its native folders there and
 * not into the repository. The tests share this one output and only read it, so their order does
 * not matter. Generated files are searched as text, so many patterns also depend on the order and
 * spacing of attributes.
 */
import { execSync } from 'node:child_process'
import { cpSync, existsSync, globSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

import { afterAll, beforeAll, expect, test } from 'vitest'

import { inProject } from '../scripts/tooling/project.ts'
import declared from '../src/platform/links/declared.json' with { type: 'json' }

const folder = mkdtempSync(join(tmpdir(), 'native-'))
/**
 * Keeps the command line tools off the network, without telemetry and without questions that
 * nobody could answer here.
 */
const env = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' }
/**
 * A command that exits with an error throws, which fails the hook or test that ran it. The
 * commands are bare names, so the PATH must lead to the project's installed tools.
 */
const run = (command: string) => execSync(command, { cwd: folder, env, encoding: 'utf8', stdio: 'pipe' })
/**
 * Takes the first match. A pattern that matches no file makes join throw, so a file that was not
 * generated fails the test.
 */
const read = (pattern: string) => readFileSync(join(folder, globSync(pattern, { cwd: folder })[0]!), 'utf8')
/**
 * Returns the first group of each match. The pattern needs the g flag, or matchAll throws.
 */
const found = (text: string, pattern: RegExp) => [...text.matchAll(pattern)].map((match) => match[1])

function linked(platform: 'android' | 'apple'): string[] {
  const { modules } = JSON.parse(run(`expo-modules-autolinking resolve --platform ${platform} --json`))
  return modules.map(({ packageName }: { packageName: string }) => packageName)
}

beforeAll(() => {
  // Copied, not linked, because prebuild may write to package.json and a link would carry the
  // change into the repository.
  for (const file of ['package.json', 'app.config.ts']) cpSync(inProject(file), join(folder, file))
  for (const name of ['src', 'scripts', 'public', 'modules', 'node_modules'])
    symlinkSync(inProject(name), join(folder, name))
  run('expo prebuild --no-install')
}, 180_000)

// Removes the links themselves and leaves what they point to.
afterAll(() => rmSync(folder, { recursive: true }))

test('Android asks for no more than it uses, counting what its modules bring', () => {
  const modules = linked('android')
  expect(modules).toContain('expo-calendar')
  expect(modules).not.toContain('expo-notifications')

  const manifest = read('android/app/src/main/AndroidManifest.xml')
  // The build merges the manifests of libraries into the application's, but prebuild does not.
  // Without this step, a permission that a module brings would go unseen. Modules without a
  // manifest at this path are left out.
  const theirs = modules
    .map((name) => inProject('node_modules', name, 'android/src/main/AndroidManifest.xml'))
    .filter(existsSync)
  const all = manifest + theirs.map((file) => readFileSync(file, 'utf8')).join('')
  // Keeps the part after the last dot: android.permission.CAMERA counts as CAMERA.
  const asked = new Set(found(all, /<uses-permission\s+android:name="[\w.]+\.(\w+)"/g))
  // An entry marked for removal also matched above. The merge drops it from the modules' manifests
  // too, so it is not asked for.
  for (const name of found(manifest, /\.(\w+)" tools:node="remove"/g)) asked.delete(name)
  expect(asked).toEqual(new Set(['CAMERA', 'INTERNET', 'READ_CALENDAR', 'WRITE_CALENDAR', 'WRITE_EXTERNAL_STORAGE']))
  expect(found(manifest, /WRITE_EXTERNAL_STORAGE" android:maxSdkVersion="(\d+)/g)).toEqual(['28'])
  // With the permission alone, the store would hide the application from phones without a camera.
  expect(manifest).toContain('<uses-feature android:name="android.hardware.camera" android:required="false"/>')
})

test('nothing that she changes on the phone throws her typing away, and no layout is mirrored', () => {
  const manifest = read('android/app/src/main/AndroidManifest.xml')
  // Android restarts an activity on a change that is not listed here, and text held only in memory
  // would be lost.
  const kept = found(manifest, /configChanges="([^"]+)"/g)[0]!.split('|')
  expect(kept).toEqual(expect.arrayContaining(['fontScale', 'locale', 'layoutDirection', 'screenSize', 'uiMode']))
  expect(kept).toEqual(expect.arrayContaining(['smallestScreenSize', 'screenLayout', 'orientation', 'keyboardHidden']))
  expect(manifest).toContain('android:supportsRtl="false"')
  expect(read('ios/*/Info.plist')).toMatch(/<key>ExpoLocalization_supportsRTL<\/key>\s*<false\/>/)
})

test("Android's backup is encrypted or goes straight to her next phone, and never holds the secure store", () => {
  expect(read('android/app/src/main/AndroidManifest.xml')).toMatch(
    /allowBackup="true".*fullBackupContent="@xml\/backup_rules" android:dataExtractionRules="@xml\/data_extraction_rules"/,
  )
  const rules = (name: string) => read(`android/app/src/main/res/${name}.xml`)
  const withoutSecrets = '<exclude domain="sharedpref" path="SecureStore.xml"/>'

  // Phones below API 28 read this file. They do not know requireFlags, so files are left out
  // altogether.
  expect(rules('xml/backup_rules')).toContain('<exclude domain="file" path="."/>')
  expect(rules('xml/backup_rules')).not.toContain('<include')
  // Captures what follows the path, so an include without a flag would add an empty entry and
  // fail.
  expect(found(rules('xml-v28/backup_rules'), /<include domain="file" path="\."(.*)\/>/g)).toEqual([
    ' requireFlags="clientSideEncryption"',
    ' requireFlags="deviceToDeviceTransfer"',
  ])
  expect(rules('xml-v28/backup_rules')).toContain(withoutSecrets)
  // The first part holds the rules for the cloud, the second those for a transfer between phones.
  const [cloud, transfer] = rules('xml/data_extraction_rules').split('</cloud-backup>')
  expect(cloud).toMatch(/<cloud-backup disableIfNoEncryptionCapabilities="true">\s*<include domain="file" path="."\/>/)
  for (const part of [cloud, transfer]) expect(part).toContain(withoutSecrets)
})

test('iOS carries no calendar and no push service, and gives reasons only for what it uses', () => {
  // The reverse of Android, where reminders go into the calendar: here they are notifications.
  const modules = linked('apple')
  expect(modules).toContain('expo-notifications')
  expect(modules).not.toContain('expo-calendar')

  const plist = read('ios/*/Info.plist')
  // To take a photo and to choose one; from the share sheet, to save one and to give it to a contact. Without its reason
  // iOS ends the application.
  const reasons = ['Camera', 'PhotoLibrary', 'PhotoLibraryAdd', 'Contacts'].map((name) => `NS${name}UsageDescription`)
  // Equal sets fail both for a missing reason and for one too many.
  expect(new Set(found(plist, /<key>(NS\w+UsageDescription)/g))).toEqual(new Set(reasons))
  const translations = ['en', 'zh-Hans', 'zh-Hant'].map((name) => read(`ios/**/${name}.lproj/InfoPlist.strings`))
  for (const texts of translations) expect(new Set(found(texts, /"(\w+)" = ".+";/g))).toEqual(new Set(reasons))
  // Three languages with four reasons make 12 different lines. A text left the same in two
  // languages would give fewer.
  expect(new Set(translations.join('\n').trim().split('\n')).size).toBe(translations.length * reasons.length)

  expect(plist).not.toContain('UIBackgroundModes')
  expect(plist).toMatch(/<key>ITSAppUsesNonExemptEncryption<\/key>\s*<false\/>/)
  expect(found(read('ios/*/*.entitlements'), /<key>(.+)<\/key>/g)).toEqual([
    'com.apple.developer.applesignin',
    'com.apple.security.application-groups',
  ])
})

test('both systems show a light application by day and night', () => {
  expect(read('ios/*/Info.plist')).toMatch(/<key>UIUserInterfaceStyle<\/key>\s*<string>Light</)
  const styles = read('android/app/src/main/res/values/styles.xml')
  expect(styles).toContain('<style name="AppTheme" parent="Theme.AppCompat.Light.NoActionBar">')
  // Otherwise Android could darken the light theme by itself.
  expect(styles).toMatch(/android:forceDarkAllowed"[^>]*>false</)
  expect(styles).toContain('<item name="android:windowLightStatusBar">true</item>')
})

test('both systems may tell of the applications that the links ask about', () => {
  const manifest = read('android/app/src/main/AndroidManifest.xml')
  // Lists are compared in order: the markets come first, then the social packages.
  expect(found(manifest, /<package android:name="(.+?)"/g)).toEqual([...declared.markets, ...declared.socialPackages])
  // Cuts out the one array after this key, so that strings elsewhere in the plist do not count.
  const schemes = read('ios/*/Info.plist').split('LSApplicationQueriesSchemes')[1]!.split('</array>')[0]!
  expect(found(schemes, /<string>(.+)<\/string>/g)).toEqual(['itms-apps', ...declared.socialSchemes])
})
