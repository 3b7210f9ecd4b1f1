import { globSync, readFileSync } from 'node:fs'

import { transformSync } from '@babel/core'
import reactCompiler, { type LoggerEvent } from 'babel-plugin-react-compiler'
import { expect, test } from 'vitest'

import { inProject, projectRoot } from '../tooling/project.ts'

/**
 * The components and hooks of a file that React Compiler gives up on. The build does not report them. Nothing here is
 * memoised by hand, so such a component does all its work again each time it is drawn. The linter's rules for the
 * compiler know only some of its limits, so this asks the compiler itself.
 */
function findSkipped(filename: string, code: string): string[] {
  const skipped: string[] = []
  function logEvent(_file: string | null, event: LoggerEvent) {
    if (event.kind !== 'CompileError' && event.kind !== 'PipelineError') return
    const reason = event.kind === 'CompileError' ? event.detail.reason : event.data
    skipped.push(`${filename}:${event.fnLoc?.start.line}: ${reason}`)
  }
  transformSync(code, {
    filename,
    babelrc: false,
    configFile: false,
    code: false,
    parserOpts: { plugins: filename.endsWith('.tsx') ? ['typescript', 'jsx'] : ['typescript'] },
    plugins: [[reactCompiler, { logger: { logEvent } }]],
  })
  return skipped
}

test('a component that the compiler gives up on is found', () => {
  const code = 'function Half({ whole, half = whole / 2 }) { return <Text>{half}</Text> }'
  expect(findSkipped('Half.tsx', code)).toEqual([expect.stringContaining('Half.tsx:1')])
})

test('React Compiler compiles every component and hook', { timeout: 180_000 }, () => {
  const sources = globSync('src/**/*.{ts,tsx}', { cwd: projectRoot, exclude: ['**/*.test.*'] })
    .map((file) => ({ file, code: readFileSync(inProject(file), 'utf8') }))
    .filter(({ file, code }) => file.endsWith('.tsx') || /\buse[A-Z(]/.test(code))

  expect(sources).not.toEqual([])
  expect(sources.flatMap(({ file, code }) => findSkipped(file, code))).toEqual([])
})
