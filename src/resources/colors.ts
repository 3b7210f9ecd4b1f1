/**
 * Screens ask `getColor`, charts `getStatColor`, and the shared controls of framework/ui `getBaseColor`.
 * Within a hue, the higher the shade the stronger the colour.
 */
export const ColorPalette = {
  'Gray-03': '#F8FAFF',
  'Gray-04': '#F9F9F9',
  'Gray-05': '#F8F9FB',
  'Gray-08': '#F5F7FC',
  'Gray-10': '#F6F7F9',
  'Gray-15': '#EAEFF5',
  'Gray-20': '#DCE3EC',
  'Gray-30': '#C2D2E2',
  'Gray-40': '#AAB6C9',
  'Gray-45': '#7DA2C1',
  'Gray-50': '#8293AE',
  'Gray-55': '#8691A7',
  'Gray-60': '#747A8E',
  'Black-10': '#566881',
  'Black-20': '#3C485B',
  'Black-30': '#2E3869',
  'Black-40': '#1F3048',
  'Red-10': '#FFF0F0',
  'Red-20': '#FFDBDB',
  'Red-30': '#FFABAB',
  'Red-40': '#FB7676',
  'Red-50': '#E56666',
  'Green-10': '#E9F9F6',
  'Green-20': '#B9E4E3',
  'Green-30': '#9DD3D9',
  'Green-40': '#41ACB0',
  'Green-50': '#3C9795',
  'Blue-10': '#EBF6FF',
  'Blue-20': '#BFDBF3',
  'Blue-30': '#A8CDF0',
  'Blue-40': '#5693CC',
  'Blue-50': '#357CBE',
  'Blue-60': '#4973A5',
  White: '#fff',
  'Pink-10': '#FFEBF1',
  'Pink-20': '#FFCCDD',
  'Pink-30': '#FFA8C5',
  'Pink-40': '#FF6699',
  'Pink-50': '#FF4281',
  'Yellow-10': '#FFF7E6',
  'Yellow-20': '#F5E2BA',
  'Yellow-40': '#E8A827',
  'Yellow-50': '#F2993F',
  'Purple-C40': '#676AC2',
} as const
export type PaletteColorName = keyof typeof ColorPalette

const common = { ...ColorPalette, 'Gray-50': '#9AA6B7', 'Notify-Permission-Bg': '#FFE49D' } as const
export type ColorName = keyof typeof common

const stat = {
  ...ColorPalette,
  'Pink-10': '#FFE6EE',
  'Pink-20': '#FFCCDD',
  'Pink-30': '#FF98BB',
  'Pink-40': '#FF6699',
  'Pink-50': '#FF0055',
  'Blue-10': '#E8F6FF',
  'Blue-30': '#AFE0FF',
  'Blue-40': '#5693CC',
  'Green-30': '#78E6D2',
  'Gray-03': '#F8FAFF',
} as const satisfies Record<PaletteColorName, string>

/** Takes any text, because colour names also arrive in stored records and inside style names. */
export function findColor(table: Readonly<Record<string, string>>, name: string): string {
  return (Object.hasOwn(table, name) && table[name]) || ColorPalette.White
}

/** The colour as a shared control draws it. */
export const getBaseColor = (name: PaletteColorName): string => findColor(ColorPalette, name)

/** The colour as a screen draws it. */
export const getColor = (name: ColorName): string => findColor(common, name)

/** The colour as a chart draws it. */
export const getStatColor = (name: PaletteColorName): string => findColor(stat, name)

export const getSexCountColor = (count: number): string => getStatColor(count > 1 ? 'Pink-40' : 'Pink-30')

export function getColorWithOpacity(name: ColorName, opacity = 1): string {
  const color = getColor(name)
  if (opacity >= 1) return color
  const digits = color.length === 4 ? color.slice(1).replace(/./g, '$&$&') : color.slice(1)
  const channels = [0, 2, 4].map((start) => parseInt(digits.slice(start, start + 2), 16))
  return `rgba(${channels.join(',')},${opacity})`
}
