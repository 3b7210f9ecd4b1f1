interface Node {
  name?: string
  object?: Node
  property?: Node
}

/** The types know these, and browsers and Node have them. */
const LACKING = [/\.toSorted$/, /^Array\.fromAsync$/, /^RegExp\.escape$/, /^Temporal$/]

/** Refuses the built-ins that the phones' script engine lacks. */
export const hermesBuiltIns = {
  create(context: { report(problem: { node: Node; message: string }): void }) {
    function check(node: Node, name: string) {
      if (LACKING.some((pattern) => pattern.test(name))) context.report({ node, message: `Hermes has no ${name}.` })
    }
    return {
      Identifier: (node: Node) => check(node, node.name ?? ''),
      MemberExpression: (node: Node) => check(node, `${node.object?.name ?? '…'}.${node.property?.name}`),
    }
  },
}
