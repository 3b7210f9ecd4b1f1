interface Node {
  type: string
  name?: string
  parent?: Node
  callee?: Node
  object?: Node
  property?: Node
  init?: Node | null
}

interface Context {
  sourceCode: { getDeclaredVariables(node: Node): { references: { identifier: Node }[] }[] }
  report(problem: { node: Node; message: string }): void
}

const SERVICE_HOOKS = ['useService', 'useModuleManager']

/** These call the function that they are given at once, and not when something happens later. */
const CALL_AT_ONCE = /^(map|flatMap|filter|find\w*|some|every|reduce|forEach|useMemo)$/

const isFunction = ({ type }: Node) => /^(ArrowFunctionExpression|Function(Expression|Declaration))$/.test(type)

function isCalledAtOnce(node: Node): boolean {
  const { type, callee } = node.parent ?? {}
  if (type !== 'CallExpression' || !callee) return false
  return callee === node || CALL_AT_ONCE.test((callee.property ?? callee).name ?? '')
}

/** The component or hook that runs this node whenever it is drawn, or the event handler and the like around it. */
function findRunner(node: Node): Node | undefined {
  let around = node.parent
  while (around && (!isFunction(around) || isCalledAtOnce(around))) around = around.parent
  return around
}

/**
 * Refuses a call to a service while a component is drawn. React Compiler keeps the answer, so the component would show
 * it for ever.
 */
export const drawnReads = {
  create(context: Context) {
    /** Follows what a hook has given, through members and variables, to the calls on it. */
    function follow(node: Node, component: Node | undefined): void {
      const { parent } = node
      if (parent?.object === node) follow(parent, component)
      if (parent?.init === node) {
        for (const { references } of context.sourceCode.getDeclaredVariables(parent)) {
          for (const { identifier } of references) follow(identifier, component)
        }
      }
      if (parent?.callee === node && findRunner(node) === component) {
        context.report({ node, message: 'React Compiler keeps this answer for ever: read it with useRead.' })
      }
    }

    return {
      CallExpression(node: Node) {
        if (SERVICE_HOOKS.includes(node.callee?.name ?? '')) follow(node, findRunner(node))
      },
    }
  },
}
