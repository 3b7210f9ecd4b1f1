import type { TextGroup } from '../table'

export const common = {
  appName: { zh: 'Tessamoor', zh_TW: 'Tessamoor', en: 'Quorvane Period Tracker' },
  appShareTitle: {
    zh: 'Tessamoor，没有广告的经期管理软件！',
    zh_TW: 'Tessamoor，没有广告的經期管理軟件！',
    en: 'Quorvane Period Tracker, an ad-free period tracker app!',
  },
  genShareImageError: {
    zh: '生成分享图片失败，请重试！',
    zh_TW: '生成分享圖片失敗，請重試！',
    en: 'Failed to generate share image, please try again!',
  },
  share: { zh: 'Share', zh_TW: 'Share', en: 'Share' },
  shareToFriend: { zh: 'Share App', zh_TW: 'Share App', en: 'Share App' },
  shareToFriendConfirm: {
    zh: '分享给您的好友，请问可以吗？',
    zh_TW: '分享給您的好友，請問可以嗎？',
    en: 'share the App link with your friends . Do you want to do this?',
  },
  noWechat: { zh: '没有安装微信', zh_TW: '沒有安裝微信', en: 'WeChat not installed' },
  weibo: { zh: '微博', zh_TW: '微博', en: 'Weibo' },
  xhs: { zh: '小红书', zh_TW: '小紅書', en: 'Xiaohongshu' },
  debugInfo: { zh: 'Debug Info', zh_TW: 'Debug Info', en: 'Debug Info' },
  debugInfoDesc: {
    zh: '注意：这是内部调试功能！非内部人员请勿使用！\n【{{appName}}】的调试信息已经生成\n调试时间: {{debugTime}}\n调试ID: {{userUUID}}',
    zh_TW:
      '注意：這是內部調試功能！非內部人員請勿使用！\n【{{appName}}】的調試信息已經生成\n調試時間: {{debugTime}}\n調試ID: {{userUUID}}',
    en: 'This is an internal debugging function! Non-internal personnel are not allowed to use it!\n Debug information for [{{appName}}] has been generated.\nTime: {{debugTime}}\nID: {{userUUID}}',
  },
  generating: { zh: 'Generating', zh_TW: 'Generating', en: 'Generating' },
  generateDebugInfo: {
    zh: 'Generating debug information, please wait a moment...',
    zh_TW: 'Generating debug information, please wait a moment...',
    en: 'Generating debug information, please wait a moment...',
  },
  version: { zh: 'Version', zh_TW: 'Version', en: 'Version' },
  noData: { zh: '暂无数据', zh_TW: '暫無數據', en: 'No Data Available' },
  add: { zh: 'Add', zh_TW: 'Add', en: 'Add' },
  delete: { zh: 'Delete', zh_TW: 'Delete', en: 'Delete' },
  save: { zh: 'Save', zh_TW: 'Save', en: 'Save' },
  none: { zh: '无', zh_TW: '無', en: 'None' },
  confirm: { zh: '确定', zh_TW: '確定', en: 'Confirm' },
  done: { zh: 'done', zh_TW: 'done', en: 'done' },
  cancel: { zh: 'cancel', zh_TW: 'cancel', en: 'cancel' },
  back: { zh: 'back', zh_TW: 'back', en: 'back' },
  name: { zh: 'Name', zh_TW: 'Name', en: 'Name' },
  saveFailed: { zh: '没能保存，请再试一次', zh_TW: '無法儲存，請再試一次', en: "Couldn't save. Please try again." },
} satisfies TextGroup
