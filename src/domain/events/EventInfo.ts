import { type IconKey, statIcons, statusIcons } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import type { TextKey } from '@/texts/AppI18n'

import type { EventType } from './EventType'

export interface EventValueInfo {
  /** The code that is stored. */
  value: number
  nameKey: TextKey
  statColor?: string
  icon: Picture
  /** A second drawing for the charts; only the shapes of discharge and stool have one. */
  statIcon?: Picture
}

export interface EventInfo {
  type: EventType
  nameKey: TextKey
  /** A day may hold several values. */
  isMultiValue: boolean
  /** Values are separately timed entries, and the same one may occur twice. */
  isFreeInput: boolean
  /** She makes up the choices herself, and a value is the name that she typed. */
  isCustomized: boolean
  statColor?: string
  /** In display order. A type without choices has one entry, whose picture stands for every value. */
  values: readonly EventValueInfo[]
  icon: Picture
  iconGray: Picture
}

type StatusPicture = IconKey<'status'>
type FolderOf<Key> = Key extends `${infer Folder}/category` ? Folder : never
export type EventFolder = FolderOf<StatusPicture>

export function getCategoryIcons(folder: EventFolder) {
  return { icon: statusIcons[`${folder}/category`], iconGray: statusIcons[`${folder}/category-gray`] }
}

export function choice(value: number, nameKey: TextKey, picture: StatusPicture, statColor?: string): EventValueInfo {
  const chartDrawings: Partial<Record<string, Picture>> = statIcons
  return { value, nameKey, statColor, icon: statusIcons[picture], statIcon: chartDrawings[picture] }
}

/** Each flag needs the one before it, so there are four kinds. */
const FLAGS = {
  one: { isMultiValue: false, isFreeInput: false, isCustomized: false },
  many: { isMultiValue: true, isFreeInput: false, isCustomized: false },
  entries: { isMultiValue: true, isFreeInput: true, isCustomized: false },
  custom: { isMultiValue: true, isFreeInput: true, isCustomized: true },
}

interface EventDefinition extends Pick<EventInfo, 'type' | 'nameKey' | 'statColor'> {
  kind: keyof typeof FLAGS
  folder: EventFolder
  values?: EventValueInfo[]
}

export function defineEvent({ kind, folder, values, ...row }: EventDefinition): EventInfo {
  return {
    ...row,
    ...FLAGS[kind],
    values: values ?? [choice(0, row.nameKey, `${folder}/category`)],
    ...getCategoryIcons(folder),
  }
}
