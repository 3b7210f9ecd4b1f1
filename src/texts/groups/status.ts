/*
 * Holds the three-language labels for recording a status: switching and sorting, notes, start and
 * end times, and sleep.
 */
import type { TextGroup } from '@/framework/i18n/table'

/**
 * `startTimeNeedBeforeEndTime` speaks only of a start later than the end, so by its wording equal
 * times are no error. `sleepYesterday` and `sleepTomorrow` are cut to one Chinese character or a
 * short English form, so a longer translation may not fit where they stand.
 */
export const status = {
  statusOnOff: { zh: '开关', zh_TW: '開關', en: 'On/Off' },
  statusSort: { zh: '排序', zh_TW: '排序', en: 'Sort' },
  defaultSelected: { zh: '默认', zh_TW: '默認', en: 'Default' },
  notePlaceholder: { zh: '写点什么吧…', zh_TW: '寫點什麼吧…', en: 'Write notes here...' },
  selectStartTime: { zh: '选择开始时间', zh_TW: '選擇開始時間', en: 'Select Start Time' },
  selectEndTime: { zh: '选择结束时间', zh_TW: '選擇結束時間', en: 'Select End Time' },
  startTimeNeedBeforeEndTime: {
    zh: '开始时间不能晚于结束时间哦～',
    zh_TW: '開始時間不能晚於結束時間哦～',
    en: 'The start time cannot be later than the end time~',
  },
  theDay: { zh: '当天', zh_TW: '當天', en: 'On Day' },
  theYesterday: { zh: '前一天', zh_TW: '前一天', en: 'Yesterday' },
  theNextDay: { zh: '后一天', zh_TW: '後一天', en: 'Next Day' },
  startTime: { zh: '开始时间', zh_TW: '開始時間', en: 'Start Time' },
  endTime: { zh: '结束时间', zh_TW: '結束時間', en: 'End Time' },
  sleepHours: { zh: '睡眠时长', zh_TW: '睡眠時數', en: 'Sleep Hours' },
  recordDate: { zh: '记录日期', zh_TW: '記錄日期', en: 'Record Date' },
  sleepYesterday: { zh: '昨', zh_TW: '昨', en: 'Yest' },
  sleepTomorrow: { zh: '明', zh_TW: '明', en: 'Tom' },
} satisfies TextGroup
