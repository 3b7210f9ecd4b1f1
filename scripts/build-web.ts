/*
 * Builds the assets, then the web application, or the showroom with --showroom.
 */
import { exitWith } from './tooling/project.ts'
import { buildAssets, buildWeb } from './tooling/webBuild.ts'

await buildAssets().catch(exitWith)
await buildWeb(process.argv.includes('--showroom') ? 'showroom' : 'web').catch(exitWith)
