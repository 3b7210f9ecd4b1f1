/** One text in the three languages. */
export interface Entry {
  readonly zh: string
  readonly zh_TW: string
  readonly en: string
}

export type TextGroup = Readonly<Record<string, Entry>>
export type TextTable = Readonly<Record<string, TextGroup>>

/** The values of a text's "{{placeholders}}". `count` also chooses between the members of a plural pair. */
export type TextValues = Readonly<Record<string, string | number | null | undefined>>

type PluralStem<Name> = Name extends `${infer Stem}_one` ? Stem : never

/** Every "group.entry" of a table, and the stem of each of its plural pairs. */
export type KeyOf<Table extends TextTable> = {
  [Group in keyof Table & string]: `${Group}.${(keyof Table[Group] & string) | PluralStem<keyof Table[Group]>}`
}[keyof Table & string]

export type Translate<Key extends string> = (key: Key, values?: TextValues) => string
