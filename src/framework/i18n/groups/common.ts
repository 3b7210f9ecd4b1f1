import type { TextGroup } from '../table'

export const common = {
  appName: { zh: 'Tessamoor', zh_TW: 'Tessamoor', en: 'Quorvane Period Tracker' },
  appShareTitle: {
    zh: 'Tessamoor，没有广告的经期管理软件！',
    zh_TW: 'Tessamoor，沒有廣告的經期管理軟件！',
    en: 'Quorvane Period Tracker, an ad-free period tracker app!',
  },
  genShareImageError: {
    zh: '生成分享图片失败，请重试！',
    zh_TW: '生成分享圖片失敗，請重試！',
    en: 'Failed to generate share image, please try again!',
  },
  share: { zh: '分享', zh_TW: '分享', en: 'Share' },
  shareToFriend: { zh: '分享给好友', zh_TW: '分享給好友', en: 'Share App' },
  shareToFriendConfirm: {
    zh: '分享给您的好友，请问可以吗？',
    zh_TW: '分享給您的好友，請問可以嗎？',
    en: 'share the App link with your friends. Do you want to do this?',
  },
  networkFailed: {
    zh: '网络连接失败，请稍后重试',
    zh_TW: '網路連線失敗，請稍後重試',
    en: 'Network connection failed. Please try again later.',
  },
  noWechat: { zh: '没有安装微信', zh_TW: '沒有安裝微信', en: 'WeChat not installed' },
  weibo: { zh: '微博', zh_TW: '微博', en: 'Weibo' },
  xhs: { zh: '小红书', zh_TW: '小紅書', en: 'Xiaohongshu' },
  debugInfo: { zh: '调试信息', zh_TW: '除錯信息', en: 'Debug Info' },
  debugInfoDesc: {
    zh: '注意：这是内部调试功能！非内部人员请勿使用！\n【{{appName}}】的调试信息已经生成\n调试时间: {{debugTime}}\n调试ID: {{userUUID}}',
    zh_TW:
      '注意：這是內部調試功能！非內部人員請勿使用！\n【{{appName}}】的調試信息已經生成\n調試時間: {{debugTime}}\n調試ID: {{userUUID}}',
    en: 'This is an internal debugging function! Non-internal personnel are not allowed to use it!\n Debug information for [{{appName}}] has been generated.\nTime: {{debugTime}}\nID: {{userUUID}}',
  },
  generating: { zh: '正在生成', zh_TW: '正在產生', en: 'Generating' },
  generateDebugInfo: {
    zh: '正在生成调试信息，请稍候…',
    zh_TW: '正在產生除錯信息，請稍候…',
    en: 'Generating debug information, please wait a moment...',
  },
  version: { zh: '版本', zh_TW: '版本', en: 'Version' },
  noData: { zh: '暂无数据', zh_TW: '暫無數據', en: 'No Data Available' },
  add: { zh: '添加', zh_TW: '添加', en: 'Add' },
  delete: { zh: '删除', zh_TW: '刪除', en: 'Delete' },
  save: { zh: '保存', zh_TW: '儲存', en: 'Save' },
  none: { zh: '无', zh_TW: '無', en: 'None' },
  confirm: { zh: '确定', zh_TW: '確定', en: 'Confirm' },
  done: { zh: '完成', zh_TW: '完成', en: 'Done' },
  cancel: { zh: '取消', zh_TW: '取消', en: 'Cancel' },
  back: { zh: '返回', zh_TW: '返回', en: 'Back' },
  name: { zh: '名称', zh_TW: '名稱', en: 'Name' },
  saveFailed: { zh: '没能保存，请再试一次', zh_TW: '無法儲存，請再試一次', en: "Couldn't save. Please try again." },
} satisfies TextGroup
