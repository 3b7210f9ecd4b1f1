import type { TextGroup } from '@/framework/i18n/table'

export const widget = {
  darkOpaque: { zh: '深色 - 不透明', zh_TW: '深色 - 不透明', en: 'Dark - Opaque' },
  lightOpaque: { zh: 'Light - Opaque', zh_TW: 'Light - Opaque', en: 'Light - Opaque' },
  darkFullyTransparent: {
    zh: 'Dark - Fully Transparent',
    zh_TW: 'Dark - Fully Transparent',
    en: 'Dark - Fully Transparent',
  },
  lightFullyTransparent: { zh: '白色 - 全透明', zh_TW: '白色 - 全透明', en: 'Light - Fully Transparent' },
} satisfies TextGroup
