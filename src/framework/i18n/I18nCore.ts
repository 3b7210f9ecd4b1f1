import { useSyncExternalStore } from 'react'

import { device } from '@/platform/device'

import { KnownLang } from '../constants'
import { Utils } from '../util/Utils'
import { fillPlaceholders, findEntry, wordingOf } from './lookup'
import type { KeyOf, TextTable, TextValues, Translate } from './table'

const TRADITIONAL_REGIONS = ['TW', 'HK', 'MO', 'HANT']

/** In use until her own choice is loaded. */
const fallbackLanguage: KnownLang = Utils.isGoogleChannel() ? KnownLang.en : KnownLang.zh

let current: KnownLang = fallbackLanguage
const listeners = new Set<() => void>()

export function getLanguage(): KnownLang {
  return current
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

export const i18n = {
  get language(): KnownLang {
    return current
  },

  /** Every table is in memory, so the switch is complete before the promise is returned. */
  changeLanguage(language: KnownLang): Promise<void> {
    if (language !== current) {
      current = language
      listeners.forEach((listener) => listener())
    }
    return Promise.resolve()
  },

  /** Calls the listener after each switch; answers the function that ends this. */
  subscribe,
}

/** The language in use; the component redraws when it changes. */
export function useLanguage(): KnownLang {
  return useSyncExternalStore(subscribe, getLanguage, getLanguage)
}

/** Takes a locale as phones write it: "en_US", "zh-Hant_TW", "zh_TW_#Hant". */
export function transLocale2Lang(locale: string | undefined): KnownLang {
  if (!locale) return fallbackLanguage
  const [language = '', region = ''] = locale.replace('-', '_').split(/[_@]/)
  if (language.toLowerCase() !== 'zh') return KnownLang.en
  return TRADITIONAL_REGIONS.includes(region.toUpperCase()) ? KnownLang.zh_TW : KnownLang.zh
}

export function getDeviceLanguage(): KnownLang {
  return transLocale2Lang(device.getLocale())
}

/** The lookups of one namespace. */
export function createContext<Table extends TextTable>(translation: Table) {
  type Key = KeyOf<Table>

  /** The wording with its placeholders still in it; the key itself when there is none. */
  function getWording(key: Key, language: KnownLang, count?: TextValues[string]): string {
    const entry = findEntry(translation, key, count)
    return (entry && (wordingOf(entry, language) || wordingOf(entry, fallbackLanguage))) || key
  }

  function bind(language: KnownLang) {
    const t: Translate<Key> = (key, values) => fillPlaceholders(getWording(key, language, values?.count), values)
    return { t, language }
  }

  // One `t` for each language: its identity is what tells React Compiler that a remembered text is out of date.
  const bound = { zh: bind('zh'), 'zh-TW': bind('zh-TW'), en: bind('en') } satisfies Record<KnownLang, unknown>

  const t: Translate<Key> = (key, values) => bound[current].t(key, values)

  function useTrans() {
    return bound[useLanguage()]
  }

  return {
    translation,
    t,
    useTrans,
    getLanguage,
    getWording,
    getFixedT: (language: KnownLang): Translate<Key> => bound[language].t,
    /** For a key that is put together from stored data. */
    isTextKey: (key: string): key is Key => findEntry(translation, key, 1) !== undefined,
  }
}
