const config = require('../../metro.config.cjs')

const MOVEMENT = /^react-native-(reanimated|worklets)$/

// Reanimated lives on a second, native runtime. Our code gets a small double of it; other packages must find it absent.
config.resolver.resolveRequest = (context, name, platform) => {
  if (!MOVEMENT.test(name)) return context.resolveRequest(context, name, platform)
  const file = context.originModulePath.includes('node_modules') ? 'absent.ts' : 'reanimated.tsx'
  return { type: 'sourceFile', filePath: `${__dirname}/${file}` }
}

module.exports = config
