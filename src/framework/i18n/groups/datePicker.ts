import type { TextGroup } from '../table'

export const datePicker = {
  year: { zh: '年', zh_TW: '年', en: '-' },
  month: { zh: '月', zh_TW: '月', en: '-' },
  day: { zh: '日', zh_TW: '日', en: ' ' },
} satisfies TextGroup
