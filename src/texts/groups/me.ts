/*
 * Holds a few short labels and hints in three languages, among them how to customize the home
 * screen widget.
 */
import type { TextGroup } from '@/framework/i18n/table'

/**
 * The iOS and Android tips read alike but are separate keys, so editing one leaves the other
 * unchanged.
 */
export const me = {
  goCreate: { zh: '去创建', zh_TW: '前往建立', en: 'Create' },
  widgetSettingsTipIOS: {
    zh: '长按桌面小组件进行设置',
    zh_TW: '長按桌面小組件進行設置',
    en: 'Long press the widget on home screen to customize',
  },
  widgetSettingsTipAndroid: {
    zh: '长按桌面小组件进行设置',
    zh_TW: '長按桌面小組件進行設置',
    en: 'Long press the widget on home screen to customize',
  },
  settingsInfo: { zh: '提醒、显示等设置', zh_TW: '提醒、顯示等設置', en: 'Alerts, Views+' },
  suggest: { zh: '建议与反馈', zh_TW: '建議與反饋', en: 'Suggestions & Feedback' },
} satisfies TextGroup
