import { dialogComps } from '@/framework/i18n/groups/comps'
import type { TextGroup } from '@/framework/i18n/table'

export const comps = {
  today: { zh: '今', zh_TW: '今', en: 'Today' },
  contactVelto: { zh: '联系小Velto', zh_TW: '聯繫小Velto', en: 'Contact Quorvane' },
  contactEmail: { zh: '邮箱', zh_TW: '電子郵件', en: 'Email' },
  veltoWeibo: { zh: '小Velto的微博', zh_TW: '小Velto的微博', en: 'Weibo' },
  veltoXiaohongshu: { zh: '小Velto的小红书', zh_TW: '小Velto的小紅書', en: 'Rednote' },
  xiaohongshuFollow: { zh: '在小红书关注我们', zh_TW: '在小紅書追蹤我們', en: 'Follow on Rednote' },
  weiboFollow: { zh: '在微博关注我们', zh_TW: '在微博追蹤我們', en: 'Follow on Weibo' },
  findUsBelow: {
    zh: '点击下方图标，就能找到我们！',
    zh_TW: '點選下方圖示，就能找到我們！',
    en: 'Click the icons below to find us!',
  },
  pleaseFollow: {
    zh: '请「微博」或「小红书」关注：',
    zh_TW: '請「微博」或「小紅書」關注：',
    en: 'Please follow us on Weibo or Rednote:',
  },
  avoidDataLossNeedLogin: {
    zh: '为了避免数据丢失，请先登录哦～',
    zh_TW: '為了避免數據遺失，請先登入哦～',
    en: 'To avoid data loss, please log in first!',
  },
  appUpgrade: { zh: 'App 全新升级', zh_TW: 'App 全新升級', en: 'A New App Is Here' },
  ignoreUpgrade: { zh: '不再提示', zh_TW: '不再提示', en: 'Ignore' },
  skipUpdateVersion: { zh: '跳过此版本', zh_TW: '跳過此版本', en: 'Skip This Version' },
  goUpdate: { zh: '去更新', zh_TW: '前往更新', en: 'Update' },
  loginAndSync: { zh: '登录并同步', zh_TW: '登入並同步', en: 'Sign In and Sync' },
  upgradeLoginTips: {
    zh: '请先使用微信登录并同意同步，这样旧版 App 的数据才能迁移到新版。\n\n之后在新版 App 中登录同一个微信账号即可。',
    zh_TW: '請先使用微信登入並同意同步，舊版 App 的數據才能轉移到新版。\n\n之後在新版 App 登入同一個微信賬號即可。',
    en: 'Please sign in and agree to sync, so that your data can move from this app to the new one.\n\nThen sign in to the new app with the same account.',
  },
  newAppInfo: {
    zh: '「{{appName}}」App最近做了全面升级，升级后更名为「{{newAppName}}」。\n\n请问是否需要到应用市场下载新版App？',
    zh_TW:
      '「{{appName}}」App最近做了全面升級，升級後更名為「{{newAppName}}」。\n\n請問是否需要到應用市場下載新版App？',
    en: 'The "{{appName}}" app has recently been fully upgraded and renamed to "{{newAppName}}".\n\nDo you need to download the new version of the app from the app store?',
  },
  appMarketSearch: {
    zh: '请去应用市场搜索「{{appName}}」~',
    zh_TW: '請去應用市場搜索「{{appName}}」~',
    en: 'Please search "{{appName}}" in the app market.',
  },
  appMarket: { zh: '应用市场', zh_TW: '應用程式商店', en: 'the app store' },
  viewAppInfo: { zh: '查看应用信息', zh_TW: '查看 App 信息', en: 'view the new app' },
  syncFailedErrorMsg: {
    zh: '同步失败了【{{errorMsg}}】，请稍后重试～',
    zh_TW: '同步失敗了【{{errorMsg}}】，請稍後重試～',
    en: 'Sync failed ({{errorMsg}}), please try again later.',
  },
  downloadOnly: { zh: '仅下载', zh_TW: '僅下載', en: 'Download Only' },
  loginSyncSuccess: { zh: '登录成功', zh_TW: '登入成功', en: 'Signed In' },
  syncingData: { zh: '正在同步数据…', zh_TW: '正在同步數據…', en: 'Syncing your data…' },
  pleaseWait: { zh: '请稍候', zh_TW: '請稍候', en: 'Please wait' },
  syncSuccess: { zh: '同步成功', zh_TW: '同步成功', en: 'Sync complete' },
  syncSuccessAndDownload: {
    zh: '数据已同步。点击「确认」，前往应用市场安装「{{appName}}」。\n\n在「{{appName}}」中使用微信登录，即可找回您的数据。',
    zh_TW:
      '數據已同步。點擊「確認」，前往應用程式商店安裝「{{appName}}」。\n\n在「{{appName}}」中使用微信登入，就能找回您的數據。',
    en: 'Your data is synced. Tap "OK" to install {{appName}} from the app store.\n\nSign in to {{appName}} with WeChat to get your data back.',
  },
  syncFailed: { zh: '同步失败', zh_TW: '同步失敗', en: 'Sync failed' },
  syncFailedRetryOrDownload: {
    zh: '您可以重试，或点击「继续」前往应用市场安装「{{appName}}」。',
    zh_TW: '您可以重試，或點擊「繼續」前往應用程式商店安裝「{{appName}}」。',
    en: 'You can retry, or tap "Continue" to install {{appName}} from the app store.',
  },
  calendarPermitTitle: { zh: '温馨提示', zh_TW: '溫馨提示', en: 'Friendly Reminder' },
  calendarPermitContent: {
    zh: '「{{appName}}」会把提醒作为日程写入系统日历。\n\n1. 如果不希望小Velto关联日历，请不要设置提醒；\n2. 以后想删除日历中的提醒，请先确认已授权，再点击页面底部的「关闭所有提醒」；\n3. 卸载小Velto之前，请先点击「关闭所有提醒」。',
    zh_TW:
      '「{{appName}}」會將提醒以行程的形式寫入系統日曆。\n\n1. 如果不希望小Velto連結日曆，請不要設置提醒；\n2. 之後想移除日曆中的提醒，請先確認已授權，再點擊頁面底部的「關閉所有提醒」；\n3. 解除安裝小Velto之前，請先點擊「關閉所有提醒」。',
    en: "{{appName}} saves reminders as events in your phone's calendar.\n\n1. If you'd rather not link your calendar, don't set reminders.\n2. To remove the events later, allow calendar access and tap \"Turn Off All Reminders\" at the bottom.\n3. Before you uninstall the app, tap that button first.",
  },
  notifyPermissionTip: {
    zh: '由于{{appName}}使用了系统日历的提醒功能，所以需要在「权限管理」中赋予{{appName}}「访问日历」的权限，否则就无法提醒您哦～',
    zh_TW:
      '由於{{appName}}使用了系統日曆的提醒功能，所以需要在「權限管理」中賦予{{appName}}「訪問日曆」的權限，否則就無法提醒您哦～',
    en: 'Because {{appName}} uses the reminder function of the system calendar, you need to grant {{appName}} the permission to "Access Calendar" in the "Permission Management", otherwise you will not be reminded.',
  },
  needNotifyPermission: {
    zh: '如要使用提醒功能，需要开启「通知」权限，否则就无法提醒您哦～',
    zh_TW: '如要使用提醒功能，需要開啟「通知」權限，否則就無法提醒您哦～',
    en: 'To use the reminder function, you need to enable the "Notification" permission, otherwise you will not be reminded.',
  },
  veltoCompany: { zh: 'Tessamoor', zh_TW: 'Tessamoor', en: 'Tessamoor' },
  inputAmount: { zh: '输入数值', zh_TW: '輸入數值', en: 'Enter Amount' },
  operationFailed: { zh: '操作失败', zh_TW: '操作失敗', en: 'Operation Failed' },
  ...dialogComps,
  errorMessage: { zh: '错误信息：{{msg}}', zh_TW: '錯誤信息：{{msg}}', en: 'Error: {{msg}}' },
} satisfies TextGroup
