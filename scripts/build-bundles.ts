/*
 * Exports the application for Android and iOS as Hermes bytecode and prints the size of each
 * bundle. The assets are built first, and a failed step ends the run.
 */
import { globSync, statSync } from 'node:fs'

import { exitWith, inProject, run, step } from './tooling/project.ts'
import { loadSettings } from './tooling/settings.ts'
import { buildAssets } from './tooling/webBuild.ts'

loadSettings()
// These bundles are only tried out, never installed.
process.env.EXPO_PUBLIC_SERVER_BASE_URL ||= 'https://example.com/api/tessamoor/'
await buildAssets().catch(exitWith)
await step('Compiling the Android and iOS bundles to Hermes bytecode', () =>
  run('expo export --platform android --platform ios --max-workers 2 --output-dir dist/phones'),
).catch(exitWith)

// Sizes are in millions of bytes, so 2,500,000 prints as 2.5 MB.
for (const system of ['android', 'ios']) {
  const [bundle] = globSync(`dist/phones/**/${system}/*.hbc`, { cwd: inProject() })
  if (!bundle) exitWith(`No bytecode was made for ${system}.`)
  console.log(`  ${system}: ${(statSync(inProject(bundle)).size / 1e6).toFixed(1)} MB`)
}
