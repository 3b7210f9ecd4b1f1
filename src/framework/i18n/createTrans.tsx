import type { ComponentType, ReactNode } from 'react'
import type { TextProps } from 'react-native'

import type { KnownLang } from '../constants'
import { VeltoText } from '../ui/text/VeltoText'
import { useLanguage } from './I18nCore'
import { renderRichText } from './richText'
import type { TextValues } from './table'

interface TransProps<Key> {
  i18nKey: Key
  values?: TextValues
  /** The template: tags name these by their place, counted from 0, plain texts included. */
  children?: ReactNode
  parent?: ComponentType<Pick<TextProps, 'children' | 'style'>>
  /** A surrounding `VeltoText` hands its face down this way, so that Latin runs get their own face here too. */
  style?: TextProps['style']
}

/** The rich-text component of a namespace. It has no style of its own and takes that of the text around it. */
export function createTrans<Key>(getWording: (key: Key, language: KnownLang, count?: TextValues[string]) => string) {
  return function Trans({ i18nKey, values, children, parent: Parent = VeltoText, style }: TransProps<Key>) {
    const language = useLanguage()
    return (
      <Parent style={style}>{renderRichText(getWording(i18nKey, language, values?.count), children, values)}</Parent>
    )
  }
}
