import type { TextGroup } from '@/framework/i18n/table'

export const status = {
  statusOnOff: { zh: '开关', zh_TW: '開關', en: 'On/Off' },
  statusSort: { zh: 'Sort', zh_TW: 'Sort', en: 'Sort' },
  defaultSelected: { zh: '默认', zh_TW: '默認', en: 'Default' },
  notePlaceholder: { zh: 'Write notes here...', zh_TW: 'Write notes here...', en: 'Write notes here...' },
  selectStartTime: { zh: 'Select Start Time', zh_TW: 'Select Start Time', en: 'Select Start Time' },
  selectEndTime: { zh: 'Select End Time', zh_TW: 'Select End Time', en: 'Select End Time' },
  startTimeNeedBeforeEndTime: {
    zh: '开始时间不能晚于结束时间哦～',
    zh_TW: '開始時間不能晚於結束時間哦～',
    en: 'The start time cannot be later than the end time~',
  },
  theDay: { zh: 'On Day', zh_TW: 'On Day', en: 'On Day' },
  theYesterday: { zh: '前一天', zh_TW: '前一天', en: 'Yesterday' },
  theNextDay: { zh: 'Next Day', zh_TW: 'Next Day', en: 'Next Day' },
  startTime: { zh: 'Start Time', zh_TW: 'Start Time', en: 'Start Time' },
  endTime: { zh: 'End Time', zh_TW: 'End Time', en: 'End Time' },
  sleepHours: { zh: 'Sleep Hours', zh_TW: 'Sleep Hours', en: 'Sleep Hours' },
  recordDate: { zh: 'Record Date', zh_TW: 'Record Date', en: 'Record Date' },
  sleepYesterday: { zh: '昨', zh_TW: '昨', en: 'Yest' },
  sleepTomorrow: { zh: '明', zh_TW: '明', en: 'Tom' },
} satisfies TextGroup
