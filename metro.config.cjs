const { createHash } = require('node:crypto')

const { getDefaultConfig } = require('expo/metro-config')

const { checkReleaseSettings } = require('./scripts/tooling/releaseSettings.cjs')

const config = getDefaultConfig(__dirname)

// The browser build runs SQLite as WebAssembly.
config.resolver.assetExts.push('wasm')

// A module runs when one of its exports is first used, so the start pays only for what the first screen needs.
config.transformer.getTransformOptions = async (_entries, build) => {
  checkReleaseSettings(build)
  return { transform: { experimentalImportSupport: true, inlineRequires: true } }
}

// Settings are written into the code as it is compiled, and Metro's cache does not know: without this, a build would
// keep the settings of the one before it.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
config.cacheVersion = createHash('sha256')
  .update(JSON.stringify(settings.map((pair) => pair.join('=')).sort()))
  .digest('hex')

module.exports = config
