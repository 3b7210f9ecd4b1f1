import { characterIcons } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import type { TextKey } from '@/texts/AppI18n'

/** The picture on the home screen. An animal has two layers: it leans over what is drawn between them. */
export type HomeIcon = { key: string; name?: string } & (
  | { icon: Picture; bg?: undefined; fg?: undefined }
  | { icon?: undefined; bg: Picture; fg: Picture }
)

export interface HomeIconGroup {
  key: string
  nameKey: TextKey
  icons: readonly HomeIcon[]
}

type Character = keyof typeof characterIcons

function animal(key: 'bunny' | 'cat' | 'koala' | 'bear' | 'dear', name?: string): HomeIcon {
  return { key, name, bg: characterIcons[`${key}-bg`], fg: characterIcons[`${key}-fg`] }
}

const unnamed = (key: Character): HomeIcon => ({ key, icon: characterIcons[key] })
const named = (key: string, name: Character): HomeIcon => ({ key, name, icon: characterIcons[name] })

const BUNNY = animal('bunny')

export const HomeIconGroups: readonly HomeIconGroup[] = [
  {
    key: 'animal',
    nameKey: 'types.icon_group_animal',
    // The key is misspelt and stored, so only the name can be right.
    icons: [BUNNY, animal('cat'), animal('koala'), animal('bear'), animal('dear', 'deer')],
  },
  {
    key: 'plant',
    nameKey: 'types.icon_group_plant',
    icons: ([1, 2, 3, 4] as const).map((number) => unnamed(`plant-${number}`)),
  },
  {
    key: 'fruit',
    nameKey: 'types.icon_group_fruit',
    icons: [named('fruit-1', 'pear'), named('fruit-2', 'orange'), named('fruit-3', 'strawberry')],
  },
  {
    key: 'item',
    nameKey: 'types.icon_group_item',
    icons: [named('daily-use-1', 'socks'), named('daily-use-2', 'cup'), named('daily-use-bottle', 'bottle')],
  },
  {
    key: 'tree',
    nameKey: 'types.icon_group_tree',
    icons: ([1, 2, 3, 4, 5, 6] as const).map((number) => named(`tree-${number}`, `tree-${number}`)),
  },
]

type StoredKey = string | null | undefined

const iconByKey = new Map<StoredKey, HomeIcon>(
  HomeIconGroups.flatMap(({ icons }) => icons.map((icon) => [icon.key, icon])),
)

export function getThemeHomeIcon(key: StoredKey): HomeIcon {
  return iconByKey.get(key) ?? BUNNY
}

/** True for everything but the animals. */
export function isOldHomeIcon(key: StoredKey): boolean {
  return iconByKey.get(key)?.bg === undefined
}

export function getHomeIconGroup(key: StoredKey): HomeIconGroup | undefined {
  return HomeIconGroups.find(({ icons }) => icons.some((icon) => icon.key === key))
}
