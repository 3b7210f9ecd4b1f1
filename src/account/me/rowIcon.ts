import { getBaseIcon, type IconKey } from '@/resources/pictures/IconRegistry'

export const rowIcon = (key: IconKey<'lineal-color'>) => getBaseIcon('lineal-color', key)
