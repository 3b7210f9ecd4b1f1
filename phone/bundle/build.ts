import { mkdirSync } from 'node:fs'

import { inProject, run, step } from '../../scripts/tooling/project.ts'
import { unlessBuilt } from '../../scripts/tooling/webBuild.ts'
import { TEST_BASE_URL, TEST_SIGN_KEY } from '../../server/testing/testServer.ts'

export const SYSTEMS = ['android', 'ios'] as const
export type System = (typeof SYSTEMS)[number]

export const bundleFile = (os: System): string => inProject('dist/phone', `${os}.js`)

/** Bundles both systems as a release does, but readable. Vitest calls it before the first test. */
export async function setup(): Promise<void> {
  const env = {
    NODE_ENV: 'production',
    EXPO_OVERRIDE_METRO_CONFIG: inProject('phone/bundle/metro.config.cjs'),
    EXPO_PUBLIC_SERVER_BASE_URL: TEST_BASE_URL,
    EXPO_PUBLIC_REQUEST_SIGN_KEY: TEST_SIGN_KEY,
    EXPO_PUBLIC_APP_ICP_NO: '京ICP备2026000000号-1A',
  }
  const options = '--dev false --minify false --max-workers 2 --entry-file phone/bundle/entry.ts'
  const bundle = (os: System) =>
    run(`expo export:embed --platform ${os} ${options} --bundle-output dist/phone/${os}.js`, { env })
  await unlessBuilt('phone', ['phone/bundle/*'], () => {
    mkdirSync(inProject('dist/phone'), { recursive: true })
    return step('Bundling Android and iOS', () => Promise.all(SYSTEMS.map(bundle)))
  })
}
