/**
 * Adds the pages of `public/privacy` to both native projects while Expo generates them. Android
 * gets a copy of the folder, whereas the Xcode project gets a reference to each file where it
 * lies.
 */
const { cpSync, readdirSync } = require('node:fs')
const path = require('node:path')

const { IOSConfig, withDangerousMod, withXcodeProject } = require('expo/config-plugins')

const PAGES = path.join(__dirname, '../../public/privacy')

/** Ships the legal pages: in Android's asset folder "privacy", and at the top of the iOS bundle. */
module.exports = (config) => withPagesInBundle(withPagesInAssets(config))

const withPagesInAssets = (config) =>
  withDangerousMod(config, [
    'android',
    (mod) => {
      cpSync(PAGES, path.join(mod.modRequest.platformProjectRoot, 'app/src/main/assets/privacy'), { recursive: true })
      return mod
    },
  ])

const withPagesInBundle = (config) =>
  withXcodeProject(config, (mod) => {
    const project = mod.modResults
    // The group must exist before files can be added to it.
    IOSConfig.XcodeUtils.ensureGroupRecursively(project, 'Resources')
    for (const file of readdirSync(PAGES)) {
      // Relative to the iOS project's folder, so the entry does not depend on where the repository
      // is checked out.
      const filepath = path.relative(mod.modRequest.platformProjectRoot, path.join(PAGES, file))
      IOSConfig.XcodeUtils.addResourceFileToGroup({ filepath, groupName: 'Resources', project, isBuildFile: true })
    }
    return mod
  })
