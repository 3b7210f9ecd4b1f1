import { Children, cloneElement, isValidElement, type ReactNode } from 'react'

import { fillPlaceholders } from './lookup'
import type { TextValues } from './table'

const TAGGED_RUN = /<(\d+)>([\s\S]*?)<\/\1>/g

/**
 * Draws each "<1>run</1>" of a wording as a copy of the template's child with that number. Values are filled in run by
 * run, so that a name which looks like a tag stays a name.
 */
export function renderRichText(wording: string, template: ReactNode, values?: TextValues): ReactNode[] {
  const children = Children.toArray(template)
  const runs: ReactNode[] = []

  function addRun(run: string, child?: ReactNode) {
    const text = fillPlaceholders(run, values)
    if (text) runs.push(isValidElement(child) ? cloneElement(child, { key: runs.length }, text) : text)
  }

  let end = 0
  for (const match of wording.matchAll(TAGGED_RUN)) {
    addRun(wording.slice(end, match.index))
    addRun(match[2] ?? '', children[Number(match[1])])
    end = match.index + match[0].length
  }
  addRun(wording.slice(end))
  return runs
}
