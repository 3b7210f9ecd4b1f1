// What the server offers, read so that no answer can do more than show a text or name a link.
import type { ClientVersion } from '@/framework/server/wire'
import { isNumber, isObject, isText, toObject } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'
import type { StoreApp } from '@/links'

/** A text that the server left out is empty. */
export interface UpdateOffer {
  targetVersion: string
  targetVersionCode: string
  isForced: boolean
  updateUrl: string
  storePackages: string[]
  title: string
  content: string
  appName: string
}

const textOf = (sent: unknown) => (isText(sent) || isNumber(sent) ? String(sent) : '')

export function readUpdateOffer(sent: unknown, language: string): UpdateOffer | undefined {
  if (!isObject(sent)) return undefined
  const local = findTranslation(sent.i18n, language)
  return {
    targetVersion: textOf(sent.targetVersion),
    targetVersionCode: textOf(sent.targetVersionCode),
    isForced: sent.mode === 'force',
    updateUrl: textOf(sent.updateUrl),
    storePackages: [sent.storePackages].flat().filter(isText),
    title: textOf(local.title) || textOf(sent.title),
    content: textOf(local.content) || textOf(sent.content),
    appName: textOf(sent.appName),
  }
}

/** The entry for "zh-TW", however its code is written, else the one for "zh". */
function findTranslation(translations: unknown, language: string): Record<string, unknown> {
  const normalise = (code: string) => code.replaceAll('_', '-').toLowerCase()
  const entries = isObject(translations) ? Object.entries(translations) : []
  const find = (wanted?: string) => entries.find(([code]) => normalise(code) === wanted)
  const own = normalise(language)
  const translation = (find(own) ?? find(own.split('-')[0]))?.[1]
  return toObject(translation)
}

const BUILD_NUMBER = /^\d+$/
/** Numbers with dots between them, and perhaps an ending such as "-beta". */
const VERSION_NAME = /^\d+(\.\d+)*(?![.\d])/

/** The build numbers decide, else the version names. With neither to compare, it is no update. */
export function isUpdateRequired(
  { versionName, versionCode }: Pick<ClientVersion, 'versionName' | 'versionCode'>,
  { targetVersion, targetVersionCode }: UpdateOffer,
): boolean {
  if (BUILD_NUMBER.test(String(versionCode)) && BUILD_NUMBER.test(targetVersionCode)) {
    return Number(versionCode) < Number(targetVersionCode)
  }
  return VERSION_NAME.test(targetVersion) && Utils.compareVersion(versionName, targetVersion) < 0
}

export const getUpdateKey = (offer: UpdateOffer) => `${offer.targetVersion}:${offer.targetVersionCode}`

/** The application that this one continues as. One without a name cannot be offered. */
export function readNewApp(sent: unknown): StoreApp | undefined {
  if (!isObject(sent) || !textOf(sent.appName)) return undefined
  return { appName: textOf(sent.appName), packageName: textOf(sent.packageName), appId: textOf(sent.appId) }
}
