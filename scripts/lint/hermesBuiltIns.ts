interface Node {
  name?: string
  object?: Node
  property?: Node
}

const INTL = [
  'DisplayNames',
  'DurationFormat',
  'ListFormat',
  'Locale',
  'PluralRules',
  'RelativeTimeFormat',
  'Segmenter',
]

/** The types know these, and browsers and Node have them. The phone stage runs without them. */
export const LACKING = [
  ...['toReversed', 'toSorted', 'toSpliced'].map((name) => `Array.prototype.${name}`),
  ...['Array.fromAsync', 'Promise.try', 'Promise.withResolvers', 'RegExp.escape', 'Temporal'],
  ...INTL.map((name) => `Intl.${name}`),
]

/** Written in JavaScript on a phone. */
const SLOW = ['URLSearchParams']

/** Refuses the built-ins that the phones' script engine lacks, and those that take seconds for a long text. */
export const hermesBuiltIns = {
  create(context: { report(problem: { node: Node; message: string }): void }) {
    function check(node: Node, name: string, method?: string) {
      if (LACKING.some((each) => each === name || (method && each.endsWith(`.prototype.${method}`))))
        context.report({ node, message: `Hermes has no ${name}.` })
      if (SLOW.includes(name)) context.report({ node, message: `On a phone ${name} is slow with long texts.` })
    }
    return {
      Identifier: (node: Node) => check(node, node.name ?? ''),
      MemberExpression: (node: Node) =>
        check(node, `${node.object?.name ?? '…'}.${node.property?.name}`, node.property?.name),
    }
  },
}
