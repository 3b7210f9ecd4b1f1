import type { ExpoConfig } from 'expo/config'

export default {
  name: 'Tessamoor',
  slug: 'tessamoor',
  version: '5.5.0',
  orientation: 'portrait',
  experiments: { reactCompiler: true },
} satisfies ExpoConfig
