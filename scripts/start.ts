/*
 * Prepares the assets, builds the web application or, with `--showroom`, the showroom, then serves
 * that build; a failing step ends the script.
 */
import { exitWith } from './tooling/project.ts'
import { serve } from './tooling/serve.ts'
import { buildAssets, buildWeb } from './tooling/webBuild.ts'

const build = process.argv.includes('--showroom') ? 'showroom' : 'web'

await buildAssets().catch(exitWith)
await buildWeb(build).catch(exitWith)
const { url } = await serve(build).catch(exitWith)

console.log(`
Tessamoor is running at ${url}
  as an iPhone, in Chinese: ${url}?os=ios&locale=zh_CN
Ctrl+C stops it.`)
