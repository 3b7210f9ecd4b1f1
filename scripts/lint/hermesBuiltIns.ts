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

/** TypeScript, browsers and Node know these, but Hermes does not. The phone stage runs without them. */
export const LACKING = [
  ...['toReversed', 'toSorted', 'toSpliced'].map((name) => `Array.prototype.${name}`),
  ...['Array.fromAsync', 'Promise.try', 'Promise.withResolvers', 'RegExp.escape', 'Temporal'],
  ...INTL.map((name) => `Intl.${name}`),
]

/** On a phone these are written in JavaScript, or ask the system at each call. */
const SLOW = [
  ...['URLSearchParams', 'structuredClone', 'String.prototype.localeCompare'],
  ...['toLocaleString', 'toLocaleDateString', 'toLocaleTimeString'].map((name) => `Date.prototype.${name}`),
]

/** Refuses the built-ins that the phones' script engine lacks, and those that are slow there. */
export const hermesBuiltIns = {
  create(context: { report(problem: { node: Node; message: string }): void }) {
    function check(node: Node, name: string, method?: string) {
      const isAmong = (list: string[]) =>
        list.some((each) => each === name || (method && each.endsWith(`.prototype.${method}`)))
      if (isAmong(LACKING)) context.report({ node, message: `Hermes has no ${name}.` })
      if (isAmong(SLOW)) context.report({ node, message: `On a phone ${name} is slow.` })
    }
    return {
      Identifier: (node: Node) => check(node, node.name ?? ''),
      MemberExpression: (node: Node) =>
        check(node, `${node.object?.name ?? '…'}.${node.property?.name}`, node.property?.name),
    }
  },
}
