/*
 * Names four widget looks in three languages: dark or light, each either opaque or fully
 * transparent.
 */
import type { TextGroup } from '@/framework/i18n/table'

export const widget = {
  darkOpaque: { zh: '深色 - 不透明', zh_TW: '深色 - 不透明', en: 'Dark - Opaque' },
  lightOpaque: { zh: '白色 - 不透明', zh_TW: '白色 - 不透明', en: 'Light - Opaque' },
  darkFullyTransparent: { zh: '深色 - 全透明', zh_TW: '深色 - 全透明', en: 'Dark - Fully Transparent' },
  lightFullyTransparent: { zh: '白色 - 全透明', zh_TW: '白色 - 全透明', en: 'Light - Fully Transparent' },
} satisfies TextGroup
