import type { ComponentType, ReactNode } from 'react'
import { Text } from 'react-native'

import type { KnownLang } from '../constants'
import { useLanguage } from './I18nCore'
import { renderRichText } from './richText'
import type { TextValues } from './table'

interface TransProps<Key> {
  i18nKey: Key
  values?: TextValues
  /** The template: tags name these by their place, counted from 0, plain texts included. */
  children?: ReactNode
  parent?: ComponentType<{ children: ReactNode }>
}

/** The rich-text component of a namespace. It has no style of its own and takes that of the text around it. */
export function createTrans<Key>(getWording: (key: Key, language: KnownLang, count?: TextValues[string]) => string) {
  return function Trans({ i18nKey, values, children, parent: Parent = Text }: TransProps<Key>) {
    const language = useLanguage()
    return <Parent>{renderRichText(getWording(i18nKey, language, values?.count), children, values)}</Parent>
  }
}
