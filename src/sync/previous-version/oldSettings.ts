/** Makes today's settings, and the setting of her own member, of those from before 3.0.0. */
import { OvulationType } from '@/domain/cycle/prediction'
import { EventType } from '@/domain/events/EventType'
import { getDefaultHomeTabs, type HomeTabFilter } from '@/domain/home/homeTabs'
import type { StoredMemberSetting } from '@/domain/members/MemberSetting'
import { ThemeShape } from '@/domain/theme/Theme'
import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import type { SettingKey, SettingValues } from '@/framework/catalogue'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { isNumber, isObject } from '@/framework/util/shapes'
import type { OldSettings } from '@/storage/previousTables'

/** The two settings that an old value changes in part. */
type Current = Pick<SettingValues, 'homeTabFilter' | 'theme'>

/** Answers nothing when there is nothing to take over. */
type Convert = (old: unknown, current: Current) => unknown

const asItIs: Convert = (old) => old ?? undefined

const CONVERSIONS: Record<string, [SettingKey, Convert]> = {
  sc_accept_state: ['scAcceptState', asItIs],
  user_uuid: ['userUUID', asItIs],
  notify_settings: ['notifySetting', convertReminder],
  badge_states: ['badgeStates', asItIs],
  userInfo: ['userInfo', asItIs],
  loginStatus: ['loginStatus', asItIs],
  loginTypeInfo: ['loginTypeInfo', asItIs],
  autoBackupStatus: ['autoBackupStatus', asItIs],
  calendarPermit: ['calendarPermit', asItIs],
  weightUnit: ['weightUnit', asItIs],
  homeIconKey: ['oldHomeIconKey', asItIs],
  homeTabFilter: ['homeTabFilter', (old, { homeTabFilter }) => convertHomeTabs(old, homeTabFilter)],
  themeKey: ['theme', (old, { theme }) => convertTheme(old, theme)],
}

const MINOR = 1

/** The values are not checked here: like any stored one, a value of the wrong shape reads as its setting's default. */
export function convertSettings(old: OldSettings, current: Current): Partial<SettingValues> {
  const converted = Object.entries(CONVERSIONS).map(([oldKey, [key, convert]]) => [
    key,
    oldKey in old ? convert(old[oldKey], current) : undefined,
  ])
  return Object.fromEntries(converted.filter(([, value]) => value !== undefined))
}

/** Answers the given setting itself when the old ones change nothing in it. */
export function udpateMemberSetting(old: OldSettings, setting: StoredMemberSetting): StoredMemberSetting {
  const init = isObject(old.init_settings) ? old.init_settings : {}
  const changes: StoredMemberSetting = {
    ...(!!init.periodDaysSet && isNumber(init.periodDays) && { periodDays: init.periodDays }),
    ...(!!init.durationDaysSet && isNumber(init.durationDays) && { durationDays: init.durationDays }),
    ...(!!init.userTypeSet && { isMinor: init.userType === MINOR }),
    ...(!!old.hide_ovulatory_period && { ovulationType: OvulationType.None }),
    ...convertEventOrder(old.sorted_event_types, setting),
  }
  const differs = Object.entries(changes).some(([key, value]) => value !== Reflect.get(setting, key))
  return differs ? { ...setting, ...changes } : setting
}

function convertEventOrder(old: unknown, { sortedEvents, closedEvents }: StoredMemberSetting): StoredMemberSetting {
  const entries = (Array.isArray(old) ? old : [])
    .filter(isObject)
    .filter(({ eventType }) => isNumber(eventType))
    // The codes of the types have never changed.
    .map(({ eventType, on, sort }) => ({ type: eventType as EventType, on, sort: Number(sort) || 0 }))
  const shown = entries
    .filter(({ on }) => on)
    .sort((a, b) => a.sort - b.sort)
    .flatMap(({ type }) => (type === EventType.Weight ? [type, EventType.Sleep] : [type]))
  const hidden = entries.filter(({ on, type }) => !on && !closedEvents?.includes(type)).map(({ type }) => type)
  return {
    ...(!sortedEvents?.length && shown.length > 0 && { sortedEvents: [...new Set(shown)] }),
    ...(hidden.length > 0 && { closedEvents: [...new Set([...(closedEvents ?? []), ...hidden])] }),
  }
}

function convertReminder(old: unknown): unknown {
  if (!isObject(old) || !isObject(old.predict) || !old.predict.on) return undefined
  const time = old.predict.notifyTime
  const notifyTime = isNumber(time) && time ? DateTimeUtil.getFormatTime(time, true, true, false) : '9:00'
  return { ...old, predict: { ...old.predict, notifyTime }, updateTime: old.updateTime || 0, version: 2 }
}

function convertHomeTabs(old: unknown, current: HomeTabFilter): HomeTabFilter | undefined {
  const keys = getDefaultHomeTabs().map(({ key }) => key)
  const switchedOff = keys.filter((key) => isObject(old) && old[key] === false && current[key]?.on)
  if (!switchedOff.length) return undefined

  const filter = { ...current }
  for (const key of switchedOff) filter[key] = { ...current[key], on: false, ...(current[key]?.sel && { sel: false }) }
  const heir = (current.sorted ?? keys).find((key) => filter[key]?.on)
  if (heir && switchedOff.some((key) => current[key]?.sel)) filter[heir] = { ...filter[heir], sel: true }
  return filter
}

function convertTheme(old: unknown, current: ThemeConfig): ThemeConfig | undefined {
  const shape = old === 'round-rect' ? ThemeShape.Rect : ThemeShape.Circle
  return shape === current.shape ? undefined : { ...current, shape }
}
