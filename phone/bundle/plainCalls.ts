import { type NodePath, parseSync, traverse, type types } from '@babel/core'

interface Module {
  text: string
  /** Where each exported name comes from. */
  exports: Map<string, NodePath>
  /** Each worklet is made by a factory function, which is called with all that the worklet captures. */
  worklets: { factory: NodePath<types.FunctionExpression>; captured: NodePath[] }[]
  dependencies: number[]
}

const CAPTURES = /(let(?=.*=this\.__closure)|Factory\(|\.__closure=|\}\()\[[^\]]*\]/g

/**
 * The worklets of a bundle that use a plain function, other than to hand it to `scheduleOnRN`. The UI thread cannot
 * call a plain function, and trying to ends the application. One cause is a forgotten 'worklet'. The other is React
 * Compiler: it moves an arrow that captures nothing, as in `dots.map((dot) => centreOf(dot))`, out of the component,
 * where it is a plain function.
 */
export function findPlainCalls(bundle: string): string[] {
  const texts = bundle.split(/^(?=__d\()/m).slice(1)
  const textOf = new Map(texts.map((text) => [Number(/^\},(\d+),/m.exec(text)?.[1]), text]))
  const modules = new Map<number, Module>()
  const open = (id: number): Module => {
    const module = modules.get(id) ?? read(textOf.get(id) ?? '')
    modules.set(id, module)
    return module
  }

  /** A value that comes as a property or from a hook cannot be judged here, and passes. */
  function isPlain(value: NodePath, module: Module, seen: NodePath[] = []): boolean {
    if (value.isFunction()) return true
    if (seen.includes(value)) return false
    if (value.isIdentifier()) return valuesOf(value).some((each) => isPlain(each, module, [...seen, value]))
    const [, place, name = ''] = /^require\(_dependencyMap\[(\d+)\]\)\.(\w+)$/.exec(sourceOf(value, module)) ?? []
    const source = place && open(module.dependencies[Number(place)]!)
    const exported = source && source.exports.get(name)
    return !!exported && isPlain(exported, source)
  }

  return [...textOf].flatMap(([id, text]) => {
    const module = text.includes('.__closure = [') && open(id)
    if (!module) return []
    return module.worklets.flatMap(({ factory, captured }) => {
      // A worklet inside another has no text of its own here. It is read with the outer one, without the lists of what
      // it captures.
      const [written] = valuesOf(captured[0]!)
      const code = written ? sourceOf(written, module).replace(CAPTURES, '') : ''
      const names = (factory.get('params.0.elements') as NodePath[]).map((each) => sourceOf(each, module))
      return names
        .filter((name) => new RegExp(`(?<!scheduleOnRN\\(|[.\\w])${name}\\b`).test(code))
        .filter((name) => isPlain(captured[names.indexOf(name)]!, module))
        .map((name) => `${factory.node.id!.name.replace(/Factory$/, '')} uses ${name}`)
    })
  })
}

const sourceOf = ({ node }: NodePath, { text }: Module) => text.slice(node.start!, node.end!)

/** Every value that a variable is ever given. */
function valuesOf({ node, scope }: NodePath): NodePath[] {
  const binding = node.type === 'Identifier' && scope.getBinding(node.name)
  if (!binding || binding.kind === 'param') return []
  const { path, constantViolations } = binding
  const first = path.isVariableDeclarator() && path.node.id.type === 'Identifier' ? path.get('init') : path
  const later = constantViolations.map((change) => change.isAssignmentExpression() && change.get('right'))
  return [first, ...later].filter((each) => !!each && !!each.node) as NodePath[]
}

function read(text: string): Module {
  const dependencies = JSON.parse(/^\},\d+,(\[[\d,]*\])/m.exec(text)?.[1] ?? '[]') as number[]
  const module: Module = { text, exports: new Map(), worklets: [], dependencies }
  const options = { babelrc: false, configFile: false, sourceType: 'script' } as const
  traverse(parseSync(text, options)!, {
    CallExpression(call) {
      const factory = call.get('callee')
      if (factory.isFunctionExpression() && factory.node.id?.name.endsWith('Factory')) {
        module.worklets.push({ factory, captured: call.get('arguments.0.elements') as NodePath[] })
      }
      if (!factory.matchesPattern('Object.defineProperty')) return
      const [, name, given] = call.get('arguments')
      given?.traverse({
        ReturnStatement(answer) {
          if (name?.isStringLiteral()) module.exports.set(name.node.value, answer.get('argument') as NodePath)
        },
      })
    },
  })
  return module
}
