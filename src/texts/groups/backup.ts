import type { TextGroup } from '@/framework/i18n/table'

export const backup = {
  gotIt: { zh: '知道了', zh_TW: '知道了', en: 'Got It' },
  notLoggedIn: { zh: '尚未登录', zh_TW: '尚未登入', en: 'Not Logged In' },
  unitPeriod: { zh: '条', zh_TW: '條', en: ' ' },
  unitEvent: { zh: '个', zh_TW: '個', en: ' ' },
  periodRecord: { zh: '经期记录', zh_TW: '經期記錄', en: 'Period' },
  eventRecord: { zh: '事件记录', zh_TW: '事件記錄', en: 'Events' },
  nothingRestored: {
    zh: '这份备份中没有可以恢复的记录。',
    zh_TW: '這份備份中沒有可以恢復的記錄。',
    en: 'This backup holds no records that could be restored.',
  },
  noData: { zh: '没有操作数据记录', zh_TW: '沒有操作資料記錄', en: 'No records' },
} satisfies TextGroup
