import { expect, test } from 'vitest'

import { getLanguage } from '@/framework/i18n/I18nCore'
import { startTestApp, type TestApp } from '@/shell/testing/startTestApp'

const rowsOf = (app: TestApp, key: string) => app.phone.rows('settings_v2').filter((row) => row.field_key === key)

test('quick changes of one setting end on the last one, in one row', async () => {
  const app = await startTestApp()
  await Promise.all([false, true, false].map((on) => app.SettingService.saveSetting('onlyMonthDay', on)))
  expect(rowsOf(app, 'onlyMonthDay')).toMatchObject([{ record_key: 'app_onlyMonthDay', value: 'false' }])
  expect((await app.restart()).SettingService.getSetting('onlyMonthDay')).toBe(false)
})

test('changes started together each see the one before', async () => {
  const { SettingService: settings } = await startTestApp()
  await Promise.all([1, 2, 3].map((step) => settings.updateSetting('backupTipOffset', (offset) => offset + step)))
  expect(settings.getSetting('backupTipOffset')).toBe(6)
})

test('a failed save reaches the caller, leaves the store alone and does not hold up the next', async () => {
  const { SettingService: settings, phone } = await startTestApp()
  phone.failStatements(/^insert/, { times: 1 })
  await expect(settings.saveSetting('weekStart', 0)).rejects.toThrow('full')
  expect(settings.getSetting('weekStart')).toBe(1)
  await settings.saveSetting('weekStart', 0)
  expect(settings.getSetting('weekStart')).toBe(0)
})

test('an unchanged plain value is not written again', async () => {
  const { SettingService: settings, phone } = await startTestApp()
  await settings.saveSetting('weightUnit', 'lb')
  phone.failStatements(/./)
  await expect(settings.saveSetting('weightUnit', 'lb')).resolves.toBe('lb')
})

test('device-wide settings are shared by the users of a phone, the others are not', async () => {
  const app = await startTestApp()
  await app.SettingService.saveSetting('weekStart', 0)
  await app.plantSetting(7, 'weightUnit', 'lb')
  await app.SettingService.saveSetting('userId', 7)
  const restarted = await app.restart()
  const settings = restarted.SettingService
  await settings.saveSetting('globalFontSize', 'L')

  expect([settings.getUserId(), settings.getSetting('weekStart'), settings.getSetting('weightUnit')]).toEqual([
    7,
    1,
    'lb',
  ])
  expect(await settings.fetchSettingValue(0, 'weekStart')).toBe(0)
  expect(rowsOf(restarted, 'globalFontSize')).toMatchObject([{ user_id: -1, owner_id: 7, value: '"L"' }])
})

test('the language follows the phone until she chooses one, which a restart keeps', async () => {
  const app = await startTestApp()
  expect([getLanguage(), app.SettingService.getSetting('runningLang')]).toEqual(['en', 'en'])
  await app.SettingService.setLanguage('zh-TW')
  await startTestApp()
  const { SettingService: settings } = await app.restart()
  expect([getLanguage(), settings.getSetting('language'), settings.getSetting('runningLang')]).toEqual([
    'zh-TW',
    'zh-TW',
    'zh-TW',
  ])
})

test.each([0, 1])('a choice of language whose write number %i fails is undone', async (skip) => {
  const app = await startTestApp()
  app.phone.failStatements(/^(insert|update)/, { skip })
  await expect(app.SettingService.setLanguage('zh')).rejects.toThrow('full')
  expect([getLanguage(), app.SettingService.getSetting('language')]).toEqual(['en', 'system'])
})
