// Hermes has no Intl.Segmenter. A flag is two letters; other emoji go on with tones, selectors, tags and joiners.
const FLAG = '[\\u{1F1E6}-\\u{1F1FF}]{2}'
const MODIFIERS = '(?:\\p{M}|[\\u{1F3FB}-\\u{1F3FF}\\u{E0020}-\\u{E007F}])*'
const CHARACTER = new RegExp(`^(?:${FLAG}|.${MODIFIERS}(?:\\u200D.${MODIFIERS})*)`, 'u')

/** The first character as a reader sees it, however many code units it takes. */
export function firstCharacter(text: string): string {
  return CHARACTER.exec(text.trimStart())?.[0] ?? ''
}
