/*
 * Holds the wording of the app lock in Simplified Chinese, Traditional Chinese and English:
 * turning the lock on and off, drawing and confirming a pattern, counting down wrong attempts, and
 * logging in again once it is locked or forgotten. The table is plain data, and nothing in it
 * runs. Each key carries all three languages side by side, so a change of meaning has to be made
 * three times. Ending with `satisfies TextGroup` checks the shape of the table, yet `lock` keeps
 * its exact keys in its type, so a misspelt key can be caught while compiling.
 */
import type { TextGroup } from '@/framework/i18n/table'

/**
 * Names in double braces are slots filled by name, so `{{error}}` and `{{count}}` must stay
 * spelled alike in each language. The endings `_one` and `_other` follow the plural convention of
 * i18next: a count of 1 reads "1 attempt remaining", a count of 3 "3 attempts remaining", while
 * the Chinese wording is the same in both. The minimum of 4 dots is written out, not filled in, so
 * another minimum means editing three texts. `actionForget` and `forgotPassword` hold equal texts
 * and are changed separately. `enableGesturePassword` and `gestureToUnlock` share the English "App
 * Lock" but differ in Chinese.
 */
export const lock = {
  actionOff: { zh: '关闭手势密码', zh_TW: '關閉手勢密碼', en: 'Turn Off App Lock' },
  actionOn: { zh: '开启手势密码', zh_TW: '開啟手勢密碼', en: 'Turn On App Lock' },
  actionRelogin: { zh: '重新登录并关闭手势密码', zh_TW: '重新登入並關閉手勢密碼', en: 'Relogin to Turn Off App Lock' },
  actionForget: { zh: '忘记密码', zh_TW: '忘記密碼', en: 'Forgot?' },
  actionLock: {
    zh: '密码输入错误次数超过最大次数',
    zh_TW: '密碼輸入錯誤次數超過最大次數',
    en: 'Maximum Attempts Exceeded.',
  },
  actionChange: { zh: '设置或修改手势密码', zh_TW: '設置或變更手勢密碼', en: 'Set or Change App Lock' },
  actionForceUnlock: { zh: '强制解锁', zh_TW: '強制解鎖', en: 'Force Unlock' },
  confirmClose: { zh: '关闭确认', zh_TW: '關閉確認', en: 'Close Confirmation' },
  confirmCloseContent: {
    zh: '关闭手势密码后，再次开启需要重新设置密码，确认关闭吗？',
    zh_TW: '關閉手勢密碼後，再次開啟需要重新設置密碼，確認關閉嗎？',
    en: 'Turning off this lock will clear your saved app lock. Confirm turn off?',
  },
  needLoginToSetPassword: {
    zh: '为了保证忘记密码后可用找回，请先登录后再继续设置',
    zh_TW: '為了保證忘記密碼後可用找回，請先登入後再繼續設置',
    en: 'Please log in first to ensure your app lock can be recovered if forgotten.',
  },
  enableGesturePassword: { zh: '开启手势密码', zh_TW: '開啟手勢密碼', en: 'App Lock' },
  passwordActions: { zh: '密码操作记录', zh_TW: '密碼操作記錄', en: 'Lock Logs' },
  noRecords: { zh: '暂无记录', zh_TW: '尚無記錄', en: 'No Logs' },
  drawUnlockPassword: { zh: '请绘制解锁图案', zh_TW: '請繪製解鎖圖案', en: 'Draw Pattern' },
  drawUnlockPasswordAgain: { zh: '请再绘制一次', zh_TW: '請再繪製一次', en: 'Confirm Pattern' },
  drawPasswordNotMatch: {
    zh: '与上一次绘制不一致，请重新绘制',
    zh_TW: '與上一次繪製不一致，請重新繪製',
    en: "Patterns don't match. Try again.",
  },
  passwordMustMoreThan4: { zh: '密码的长度至少是4位', zh_TW: '密碼的長度至少是4位', en: 'Minimum 4 dots required.' },
  setSuccess: { zh: '设置成功', zh_TW: '設置成功', en: 'Success' },
  passwordSetSuccessDesc: {
    zh: '密码设置成功，下次打开，需要正确绘制解锁图案才可进入App',
    zh_TW: '密碼設置成功，下次打開，需要正確繪製解鎖圖案才可進入App',
    en: 'App lock saved. Draw it next time to unlock the App.',
  },
  returnEmptyInfo: { zh: '未收到登录信息', zh_TW: '未收到登入信息', en: 'No data returned' },
  loginSuccessToSetPassword: {
    zh: '登录成功，请重新设置手势密码',
    zh_TW: '登入成功，請重新設置手勢密碼',
    en: 'Logged in. Please reset your app lock.',
  },
  otherAccount: {
    zh: '已登录，但这不是您之前使用的账号，所以看不到以前的记录。如需查看，请退出登录，再用之前的方式登录。\n\n要为这个账号设置手势密码吗？',
    zh_TW:
      '已登入，但這不是您之前使用的帳號，所以看不到以前的記錄。如需查看，請退出登入，再用之前的方式登入。\n\n要為這個帳號設置手勢密碼嗎？',
    en: 'You are logged in, but to another account than before, so your earlier records do not show. To see them, log out and sign in the way you did then.\n\nSet an app lock for this account?',
  },
  loginFailed: { zh: '登录失败', zh_TW: '登入失敗', en: 'Login Failed' },
  loginFailedDesc: {
    zh: '登录失败了【{{error}}】，请稍后重试！',
    zh_TW: '登入失敗了【{{error}}】，請稍後重試！',
    en: 'Login failed [{{error}}], please try again later!',
  },
  unlockSuccess: { zh: '解锁成功', zh_TW: '解鎖成功', en: 'Unlock Successful' },
  tempUnlockSuccess: {
    zh: '临时解锁成功，请去关闭解锁密码',
    zh_TW: '臨時解鎖成功，請去關閉解鎖密碼',
    en: 'Temporary unlock successful. Please disable your app lock.',
  },
  lockedDesc: {
    zh: '重新登录前，为保证数据安全，App将锁定一段时间',
    zh_TW: '重新登入前，為保證數據安全，App將鎖定一段時間',
    en: 'Before re-logging in, to ensure data security, the App will be locked for a period of time',
  },
  forgotPassword: { zh: '忘记密码', zh_TW: '忘記密碼', en: 'Forgot?' },
  pleaseUseGestureUnlock: { zh: '请绘制图案解锁', zh_TW: '請繪製圖案解鎖', en: 'Draw Lock' },
  allGesturePasswordError: { zh: '解锁密码全部错误', zh_TW: '解鎖密碼全部錯誤', en: 'All unlock attempts failed' },
  passwordErrorWithCount_one: {
    zh: '解锁密码错误，还有{{count}}次机会哟',
    zh_TW: '解鎖密碼錯誤，還有{{count}}次機會喲',
    en: 'Incorrect pattern. {{count}} attempt remaining.',
  },
  passwordErrorWithCount_other: {
    zh: '解锁密码错误，还有{{count}}次机会哟',
    zh_TW: '解鎖密碼錯誤，還有{{count}}次機會喲',
    en: 'Incorrect pattern. {{count}} attempts remaining.',
  },
  errorToLocked: {
    zh: '解锁密码错误次数过多，账户已被锁定，请重新登录解除锁定！',
    zh_TW: '解鎖密碼錯誤次數過多，賬戶已被鎖定，請重新登入解除鎖定！',
    en: 'Too many incorrect attempts. The app has been locked. Please log in again to unlock.',
  },
  relogin: { zh: '重新登录', zh_TW: '重新登入', en: 'Log In Again' },
  reloginDesc: {
    zh: '密码错误次数过多，请重新登录以解除锁定',
    zh_TW: '密碼錯誤次數過多，請重新登入以解除鎖定',
    en: 'Too many incorrect patterns. Please log in again to unlock.',
  },
  forgotPasswordDesc: {
    zh: '请重新登录，再设置新的手势密码',
    zh_TW: '請重新登入，再設置新的手勢密碼',
    en: 'Please log in again to reset your app lock.',
  },
  gestureToUnlock: { zh: '手势密码解锁', zh_TW: '手勢密碼解鎖', en: 'App Lock' },
} satisfies TextGroup
