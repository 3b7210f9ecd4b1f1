import type { TextGroup } from '@/framework/i18n/table'

export const app = {
  appName: { zh: 'Tessamoor', zh_TW: 'Tessamoor', en: 'Quorvane Period Tracker' },
  homeTab: { zh: 'Tessamoor', zh_TW: 'Tessamoor', en: 'Quorvane' },
  merge: { zh: '合并', zh_TW: '合併', en: 'Merge' },
  notMerge: { zh: '不合并', zh_TW: '不合併', en: 'Not Merge' },
  switchUserTitle: { zh: '切换账号', zh_TW: '切換賬號', en: 'Switch Account' },
  switchUserContent: {
    zh: '是否合并当前数据到新登录的账号？',
    zh_TW: '是否合併當前數據到新登入的賬號？',
    en: 'Do you want to merge current data to the new account?',
  },
  accountEndTitle: { zh: '您的账号已失效', zh_TW: '您的帳號已失效', en: 'Your account has ended' },
  accountEndMessage: {
    zh: '它已被注销，或其数据已被全部清除。您的记录仍保存在这部手机上，要保留它们吗？',
    zh_TW: '它已被刪除，或其資料已被全部清除。您的記錄仍保存在這支手機上，要保留它們嗎？',
    en: 'It was deleted, or all its data was cleared. Your records are still on this phone. Do you want to keep them?',
  },
  accountEndKeep: { zh: '保留', zh_TW: '保留', en: 'Keep' },
  accountEndEraseTitle: { zh: '删除这些记录', zh_TW: '刪除這些記錄', en: 'Delete these records' },
  accountEndEraseMessage: {
    zh: '此账号的所有记录都将从这部手机上删除，这可能是最后一份。',
    zh_TW: '此帳號的所有記錄都將從這支手機上刪除，這可能是最後一份。',
    en: 'All records of this account will be deleted from this phone. They may be the last copy.',
  },
  accountEndErased: {
    zh: '此账号此前已失效，它在这部手机上的记录现已删除。如果您仍能登录，那是一个新账号，可以用同样的方式注销。',
    zh_TW: '此帳號先前已失效，它在這支手機上的記錄現已刪除。如果您仍能登入，那是一個新帳號，可以用同樣的方式刪除。',
    en: 'This account had already ended. Its records on this phone have now been deleted. If you can still sign in, you have a new account, which you can delete in the same way.',
  },
  unreadableTitle: { zh: '部分记录无法读取', zh_TW: '部分記錄無法讀取', en: "Some records couldn't be read" },
  unreadableMessage: {
    zh: '这部分记录暂时不会显示。它们没有被删除，也不会被覆盖，因此同类的改动暂时无法保存。',
    zh_TW: '這部分記錄暫時不會顯示。它們沒有被刪除，也不會被覆蓋，因此同類的變更暫時無法儲存。',
    en: "They aren't shown for now. They haven't been deleted, and nothing will be written over them, so changes of the same kind can't be saved.",
  },
  leftOutMessage: {
    zh: '保存它们的文件有一处损坏，因此无法显示。您可以照常继续记录。',
    zh_TW: '儲存它們的檔案有一處損壞，因此無法顯示。您可以照常繼續記錄。',
    en: "The file that holds them is damaged in one place, so they can't be shown. You can go on recording as usual.",
  },
  damagedMessage: {
    zh: '保存记录的文件已损坏，这项改动无法保存。已有的记录没有被覆盖。',
    zh_TW: '儲存記錄的檔案已損壞，這項變更無法儲存。已有的記錄沒有被覆蓋。',
    en: "The file with your records is damaged, so this can't be saved. Nothing in it has been changed.",
  },
  openFailedTitle: { zh: '暂时打不开您的记录', zh_TW: '暫時無法開啟您的記錄', en: "Your records couldn't be opened" },
  openFailedMessage: {
    zh: '没有任何记录被删除，请再试一次。',
    zh_TW: '沒有任何記錄被刪除，請再試一次。',
    en: 'Nothing has been deleted. Please try again.',
  },
  fileUnusableTitle: {
    zh: '保存记录的文件已损坏',
    zh_TW: '儲存記錄的檔案已損壞',
    en: 'The file with your records is damaged',
  },
  fileUnusableMessage: {
    zh: '应用无法再读取它。您可以从头开始：旧文件会留在手机上，同步过的记录在登录后会回来。',
    zh_TW: '應用程式無法再讀取它。您可以從頭開始：舊檔案會留在手機上，同步過的記錄在登入後會回來。',
    en: 'The app can no longer read it. You can start over: the old file stays on your phone, and records that you have synced come back when you sign in.',
  },
  startOverMessage: {
    zh: '保存记录的文件已损坏，因此无法再登录、退出登录或注销账号。如果从头开始，现在看到的记录将不再显示：旧文件会留在手机上，直到您清除所有数据；同步过的记录在登录后会回来。',
    zh_TW:
      '儲存記錄的檔案已損壞，因此無法再登入、登出或刪除帳號。如果從頭開始，現在看到的記錄將不再顯示：舊檔案會留在手機上，直到您清除所有資料；同步過的記錄在登入後會回來。',
    en: "The file with your records is damaged: you can no longer sign in or out, or delete your account. If you start over, you won't see these records any more. The old file stays on your phone until you clear all data, and what you have synced comes back when you sign in.",
  },
  startOver: { zh: '从头开始', zh_TW: '從頭開始', en: 'Start Over' },
  retry: { zh: '重试', zh_TW: '重試', en: 'Try Again' },
  openElsewhereTitle: {
    zh: '已在另一个标签页中打开',
    zh_TW: '已在另一個分頁中開啟',
    en: 'Already open in another tab',
  },
  openElsewhereMessage: {
    zh: '关闭那个标签页后，这里会自动继续。',
    zh_TW: '關閉那個分頁後，這裡會自動繼續。',
    en: 'This tab will take over as soon as you close the other one.',
  },
} satisfies TextGroup
