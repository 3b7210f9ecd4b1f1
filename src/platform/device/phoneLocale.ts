/** Writes a language tag ("zh-Hant-TW") the way phones report their locale ("zh-Hant_TW"). */
export function toPhoneLocale(languageTag: string): string {
  return languageTag.replace(/-([A-Z]{2}|\d{3})(?=-|$)/, '_$1')
}
