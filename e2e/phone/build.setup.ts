import { test } from '.'
import { buildWeb } from '../../scripts/tooling/webBuild'

test('the build is up to date', async ({ build }) => {
  test.setTimeout(600_000)
  await buildWeb(build)
})
