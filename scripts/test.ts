/*
 * Prepares the assets, then runs the stages named on the command line, or all of them if none is
 * named, round after round. A failing stage is noted in `failed` instead of thrown, so the later
 * rounds still run and the exit code is settled at the end.
 */
import { exitWith, run, secondsSince } from './tooling/project.ts'
import { buildAssets } from './tooling/webBuild.ts'

const STAGES = {
  types: 'check:types',
  lint: 'check:lint',
  format: 'check:format',
  unused: 'check:unused',
  node: 'test:node',
  phone: 'test:phone',
  journeys: 'test:journeys',
  bundles: 'build:bundles',
}
type Stage = keyof typeof STAGES

/** The stages of one round run side by side. The journeys have the machine to themselves. */
const ROUNDS: Stage[][] = [['types', 'lint', 'format', 'unused'], ['node', 'bundles'], ['phone'], ['journeys']]

/** These take the names of tests: `npm test -- node engine`. */
const TAKE_NAMES: Stage[] = ['node', 'phone', 'journeys']

const isStage = (word: string): word is Stage => Object.hasOwn(STAGES, word)
const words = process.argv.slice(2)
const asked = words.filter(isStage)
const names = words.filter((word) => !isStage(word))
// `node engine` passes. `engine` alone and `lint engine` end here, as does a misspelt stage
// without a valid one beside it, since any unknown word counts as a name.
if (names.length > 0 && !(asked.length > 0 && asked.every((stage) => TAKE_NAMES.includes(stage)))) {
  const stages = Object.keys(STAGES).join(', ')
  exitWith(
    `There is no stage "${names[0]}". The stages are: ${stages}. Only ${TAKE_NAMES.join(', ')} take names of tests.`,
  )
}

const failed: Stage[] = []

async function runStage(stage: Stage, live: boolean): Promise<void> {
  const start = performance.now()
  try {
    await run(['npm run --silent', STAGES[stage], '--', ...names].join(' '), { live })
    console.log(`  ✓ ${stage} (${secondsSince(start)})`)
  } catch (error) {
    failed.push(stage)
    console.error(`  ✗ ${stage} (${secondsSince(start)})\n${error instanceof Error ? error.message : String(error)}`)
  }
}

await buildAssets().catch(exitWith)
for (const round of ROUNDS) {
  const stages = round.filter((stage) => asked.length === 0 || asked.includes(stage))
  if (stages.length > 0) console.log(`Running ${stages.join(', ')}…`)
  // A stage alone in its round shows its output live; stages side by side keep theirs until they
  // fail, so that it does not mix.
  await Promise.all(stages.map((stage) => runStage(stage, stages.length === 1)))
}

if (failed.length > 0)
  exitWith(`\nFailed: ${failed.join(', ')}. To repeat: npm test -- ${[...failed, ...names].join(' ')}`)
// `performance.now()` counts from the start of the process, so 0 gives the whole duration.
console.log(`\nAll passed in ${secondsSince(0)}.`)
