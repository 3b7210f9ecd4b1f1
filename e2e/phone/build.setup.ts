import { test } from '.'
import { buildAssets, buildWeb } from '../../scripts/tooling/webBuild'

test('the build is up to date', async ({ build }) => {
  test.setTimeout(600_000)
  await buildAssets()
  await buildWeb(build)
})
