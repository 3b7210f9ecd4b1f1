import { globSync, readFileSync } from 'node:fs'

import { type NodePath, type ParserOptions, parseSync, traverse } from '@babel/core'
import { expect, test } from 'vitest'

import { inProject, projectRoot } from '../tooling/project.ts'

/** Of the library's functions, those whose arguments become worklets by themselves. */
const MAKES_WORKLETS = /^(use(Animated|Derived|PanGesture)|with(Timing|Spring|Delay|Sequence))/

function isWorklet(path: NodePath): boolean {
  const within = path.getFunctionParent()
  if (!within) return false
  const { body } = within.node
  if (body.type === 'BlockStatement' && body.directives.some(({ value }) => value.value === 'worklet')) return true
  const call = within.parentPath
  const callee = call?.isCallExpression() && call.node.callee
  return (callee && callee.type === 'Identifier' && MAKES_WORKLETS.test(callee.name)) || isWorklet(within)
}

/**
 * Functions of the script that read a shared value and set one. On a phone `set` takes effect later: until then `get`
 * answers the old value, and her finger may come in between. Such a decision belongs on the UI thread, in `scheduleOnUI`.
 */
function findDecisions(filename: string, code: string): string[] {
  const uses: { kind: string; name: string; within: NodePath; line?: number }[] = []
  const plugins: ParserOptions['plugins'] = filename.endsWith('.tsx') ? ['typescript', 'jsx'] : ['typescript']
  traverse(parseSync(code, { filename, babelrc: false, configFile: false, parserOpts: { plugins } })!, {
    CallExpression(path) {
      const { callee, arguments: given, loc } = path.node
      const within = path.getFunctionParent()
      if (!within || callee.type !== 'MemberExpression' || callee.property.type !== 'Identifier') return
      // Unlike those of a map, `get` takes nothing, and `set` one argument.
      const kind = `${callee.property.name} ${given.length}`
      if (!['get 0', 'set 1'].includes(kind) || isWorklet(path)) return
      uses.push({ kind, name: code.slice(callee.object.start!, callee.object.end!), within, line: loc?.start.line })
    },
  })
  const [reads, sets] = ['get 0', 'set 1'].map((kind) => uses.filter((use) => use.kind === kind))
  const isSame = (a: NodePath, b: NodePath) => a === b || a.isDescendant(b) || b.isDescendant(a)
  return sets!
    .filter((set) => reads!.some((read) => isSame(read.within, set.within)))
    .map(({ name, line }) => `${filename}:${line}: ${name}`)
}

test('a function of the script that reads and sets a shared value is found', () => {
  const decide = '{ if (row.get() !== 3) row.set(3) }'
  expect(findDecisions('a.ts', `useEffect(() => ${decide})`)).toEqual(['a.ts:1: row'])
  expect(findDecisions('a.ts', 'useEffect(() => void (held.get() || row.set(3)))')).toEqual(['a.ts:1: row'])
  expect(findDecisions('a.ts', `scheduleOnUI(() => { 'worklet'; ${decide} })`)).toEqual([])
})

test('what follows from a shared value is decided on the UI thread', () => {
  const sources = globSync('src/**/*.{ts,tsx}', { cwd: projectRoot, exclude: ['**/*.test.*'] })
    .map((file) => ({ file, code: readFileSync(inProject(file), 'utf8') }))
    .filter(({ code }) => code.includes('.get()'))

  expect(sources).not.toEqual([])
  expect(sources.flatMap(({ file, code }) => findDecisions(file, code))).toEqual([])
})
