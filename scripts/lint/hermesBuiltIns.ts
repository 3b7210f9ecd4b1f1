interface Node {
  name?: string
  object?: Node
  property?: Node
}

/** The types know these, and browsers and Node have them. */
const FAULTS = {
  'Hermes has no': [
    /\.toSorted$/,
    /^Array\.fromAsync$/,
    /^RegExp\.escape$/,
    /^Temporal$/,
    /^Intl\.(DisplayNames|DurationFormat|ListFormat|Locale|PluralRules|RelativeTimeFormat|Segmenter)$/,
  ],
  'Written in JavaScript on a phone, and slow with long texts:': [/^URLSearchParams$/],
}

/** Refuses the built-ins that the phones' script engine lacks or is slow in. */
export const hermesBuiltIns = {
  create(context: { report(problem: { node: Node; message: string }): void }) {
    function check(node: Node, name: string) {
      for (const [fault, patterns] of Object.entries(FAULTS)) {
        if (patterns.some((pattern) => pattern.test(name))) context.report({ node, message: `${fault} ${name}.` })
      }
    }
    return {
      Identifier: (node: Node) => check(node, node.name ?? ''),
      MemberExpression: (node: Node) => check(node, `${node.object?.name ?? '…'}.${node.property?.name}`),
    }
  },
}
