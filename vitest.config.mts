import { fileURLToPath } from 'node:url'

import { defineConfig, type Plugin } from 'vitest/config'

/** Only the bundler can load a picture. In a test each one is the path of its file. */
const picturesAsPaths: Plugin = {
  name: 'pictures-as-paths',
  enforce: 'pre',
  transform: (code, id) => (/\/generated\/pictures\/\w+\.ts$/.test(id) ? code.replaceAll('require(', '(') : null),
}

export default defineConfig({
  plugins: [picturesAsPaths],
  define: { __DEV__: 'false' },
  resolve: {
    // Under Node the browser side of each facility stands in for the phone.
    extensions: ['.web.ts', '.web.tsx', '.ts', '.tsx', '.mjs', '.js', '.json'],
    alias: { '@': fileURLToPath(new URL('src', import.meta.url)), 'react-native': 'react-native-web' },
  },
  test: {
    include: ['{src,server,scripts}/**/*.test.{ts,tsx}'],
    // Most phones are offline, or fail on purpose, and log it. That would bury the log of a test that fails.
    silent: 'passed-only',
    // No test measures time; the limit only ends one that hangs, so it allows for a busy machine.
    testTimeout: 60_000,
    hookTimeout: 60_000,
  },
})
