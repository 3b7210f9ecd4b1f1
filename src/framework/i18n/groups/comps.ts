import type { TextGroup } from '../table'

/** The part of the application's group "comps" that shared dialogs show. */
export const dialogComps = {
  setTime: { zh: '设置时间', zh_TW: '設置時間', en: 'Set Time' },
  setDate: { zh: '设置日期', zh_TW: '設置日期', en: 'Set Date' },
  jumpConfirm: { zh: '跳转确认', zh_TW: '跳轉確認', en: 'Notice' },
  stopRecording: { zh: '不再记录', zh_TW: '不再記錄', en: 'Stop Recording' },
} satisfies TextGroup
