import { fileURLToPath } from 'node:url'

import { defineConfig } from 'vitest/config'

export default defineConfig({
  define: { __DEV__: 'false' },
  resolve: {
    // Under Node the browser side of each facility stands in for the phone.
    extensions: ['.web.ts', '.web.tsx', '.ts', '.tsx', '.mjs', '.js', '.json'],
    alias: { '@': fileURLToPath(new URL('src', import.meta.url)), 'react-native': 'react-native-web' },
  },
  test: { include: ['{src,server,scripts}/**/*.test.{ts,tsx}'] },
})
