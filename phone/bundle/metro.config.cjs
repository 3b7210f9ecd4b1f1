const config = require('../../metro.config.cjs')

const MOVEMENT = /^react-native-(reanimated|worklets)(\/|$)/

/** The gesture library uses the UI thread only if it finds Reanimated. */
const GESTURES = '/node_modules/react-native-gesture-handler/'

// Reanimated lives on a second, native runtime. Our code and the gestures get a small double of it; other packages must
// find it absent.
config.resolver.resolveRequest = (context, name, platform) => {
  if (!MOVEMENT.test(name)) return context.resolveRequest(context, name, platform)
  const { originModulePath: origin } = context
  const file = origin.includes('node_modules') && !origin.includes(GESTURES) ? 'absent.ts' : 'reanimated.tsx'
  return { type: 'sourceFile', filePath: `${__dirname}/${file}` }
}

module.exports = config
