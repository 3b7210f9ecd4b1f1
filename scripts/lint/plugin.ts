/*
 * Bundles three lint rules into one plugin. Its import-order rule passes each specifier, with the
 * importing file's path, to judgeImport and reports the message that comes back.
 */
import { relative, sep } from 'node:path'

import { projectRoot } from '../tooling/project.ts'
import { drawnReads } from './drawnReads.ts'
import { hermesBuiltIns } from './hermesBuiltIns.ts'
import { judgeImport } from './importOrder.ts'

interface ImportNode {
  /**
   * Null for an export without a from part, such as `export { a }`, which check lets pass.
   */
  source: { value?: unknown } | null
}

interface RuleContext {
  filename: string
  report(problem: { node: ImportNode; message: string }): void
}

function create(context: RuleContext) {
  // judgeImport tests for 'src/' with forward slashes, so the separators of Windows are replaced
  // first.
  const file = relative(projectRoot, context.filename).replaceAll(sep, '/')
  function check(node: ImportNode) {
    const specifier = node.source?.value
    // A computed import such as `import(name)` has no string value and is not judged.
    const message = typeof specifier === 'string' && judgeImport(file, specifier)
    if (message) context.report({ node, message })
  }
  return {
    ImportDeclaration: check,
    ImportExpression: check,
    ExportNamedDeclaration: check,
    ExportAllDeclaration: check,
  }
}

export default {
  meta: { name: 'tessamoor' },
  rules: { 'import-order': { create }, 'drawn-reads': drawnReads, 'hermes-built-ins': hermesBuiltIns },
}
