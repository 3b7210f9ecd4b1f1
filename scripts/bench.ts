/*
 * Builds the assets and the web application, runs the benchmarks under Node and in the browser one
 * after the other, and prints their figures as a table. The runners learn from BENCH_FIGURES which
 * file to fill, with one JSON object on each line.
 */
import { readFileSync, writeFileSync } from 'node:fs'

import type { Figure } from '../bench/harness/figures.ts'
import { exitWith, inProject, run, step } from './tooling/project.ts'
import { buildAssets, buildWeb } from './tooling/webBuild.ts'

const FIGURES = inProject('.cache/figures.jsonl')
const RUNNERS = {
  'under Node': 'vitest run --config bench/harness/vitest.config.ts --passWithNoTests',
  'in the browser': 'playwright test --config bench/harness/playwright.config.ts --pass-with-no-tests',
}

await buildAssets().catch(exitWith)
await buildWeb('journeys').catch(exitWith)
// Empties the file, so that no figure of an earlier run is printed again.
writeFileSync(FIGURES, '')
for (const [place, command] of Object.entries(RUNNERS)) {
  // Both runners get the same arguments, so a filter may match nothing in one of them.
  const measure = () => run([command, ...process.argv.slice(2)].join(' '), { env: { BENCH_FIGURES: FIGURES } })
  await step(`Measuring ${place}`, measure).catch(exitWith)
}

const lines = readFileSync(FIGURES, 'utf8').split('\n').filter(Boolean)
const figures = lines.map((line): Figure => JSON.parse(line))
const nameWidth = Math.max(...figures.map(({ name }) => name.length))

console.log()
for (const { name, value, unit, atMost } of figures) {
  // Below 10 two decimals are kept: 9.5 becomes 9.50, while 12.4 becomes 12.
  const measured = `${value.toFixed(value < 10 ? 2 : 0).padStart(8)} ${unit.padEnd(2)}`
  const target = atMost === undefined ? '' : `${value <= atMost ? '✓' : '✗'} at most ${atMost} ${unit}`
  console.log(`${name.padEnd(nameWidth)} ${measured}  ${target}`.trimEnd())
}
