import { expect, test, vi } from 'vitest'

import { SYSTEMS } from './bundle/build'
import { navigationBar } from './modules/appearance'
import { calendar } from './modules/calendar'
import { endedTasks } from './modules/reactNative'
import { type NativePhone, startPhone } from './NativePhone'

const LOCK = { on: true, password: null, errorCount: 0 }

async function unlock(phone: NativePhone) {
  phone.services.LockService.hideLock()
  await phone.settle()
}

test.for(['old first', 'new first'] as const)('Android makes the window anew: a new start, %s', async (order) => {
  const phone = await startPhone({ history: { settings: { passLock: LOCK } } })
  await unlock(phone)
  await phone.open('AddMember')
  const bottom = () => phone.controls().findLast((view) => view.frame.y > 0)!.frame.y
  const free = bottom()
  await phone.emit('keyboardDidShow', { endCoordinates: { height: 300 } })
  expect(bottom()).toBeLessThan(free)
  phone.settings.locale = 'zh-TW'
  phone.kept(navigationBar).style = 'light'

  await phone.remakeWindow(order)
  expect(phone.kept(navigationBar).style).toBe('dark')
  expect(phone.all('dialog', '手勢密碼解鎖')).toHaveLength(1)
  await unlock(phone)
  await phone.open('AddMember')
  expect(bottom()).toBe(free)
  await phone.dismiss()
  expect(phone.route).toBe('Index')
  await phone.tap('我', 'tab')
  await phone.tap('分享給好友')
  expect(phone.all('dialog')).toHaveLength(1)
})

test.for(SYSTEMS)('%s: after a flight it is today there, as soon as nothing is being edited', async (os) => {
  const phone = await startPhone({ os, history: { settings: { passLock: LOCK } } })
  const today = () => phone.all('button', /, Today/).map((view) => view.props.accessibilityLabel)
  await unlock(phone)
  expect(today()).toEqual([expect.stringMatching(/^15 March/)])

  await phone.open('AddMember')
  await phone.type('Nickname', 'Mia')
  await phone.change({ timeZone: 'Pacific/Honolulu' })
  expect(phone.all('textbox', 'Nickname')[0]).toMatchObject({ props: { text: 'Mia' } })

  const save = Promise.withResolvers<void>()
  void phone.inside.application().application.writeTables(() => save.promise)
  await phone.open('Index')
  expect(today()).toEqual([expect.stringMatching(/^15 March/)])
  await phone.open('AddMember')
  await phone.type('Nickname', 'Zoe')
  save.resolve()
  await phone.settle(3000)
  expect(phone.all('textbox', 'Nickname')[0]).toMatchObject({ props: { text: 'Zoe' } })

  await phone.open('Index')
  await phone.settle(3000)
  expect(phone.all('dialog', 'App Lock')).toHaveLength(1)
  await unlock(phone)
  expect(today()).toEqual([expect.stringMatching(/^14 March/)])
})

test('after a flight her reminders ring by the clock there', async () => {
  const phone = await startPhone({ history: { periods: [-4] } })
  await phone.open('SettingIndex', { tabKey: 'NotifySetting' })
  await phone.tap('Continue')
  await phone.tap(phone.all('switch', /^Period 1 Day Prior/)[0]!)
  await phone.open('Index')
  await phone.change({ timeZone: 'Pacific/Honolulu' })
  await phone.settle(5000)
  expect(phone.kept(calendar).events).toMatchObject([{ startDate: new Date('2026-04-07T09:00-10:00').toISOString() }])
})

test('"Follow system" follows a change of the phone\'s language, and her own choice stays', async () => {
  const phone = await startPhone({ history: {} })
  await phone.change({ locale: 'zh-CN' })
  expect(phone.all('tab', '统计')).toHaveLength(1)
  await phone.services.SettingService.setLanguage('en')
  await phone.change({ locale: 'zh-TW' })
  expect(phone.all('tab', 'Statistics')).toHaveLength(1)
})

test('after an error in her first session she finds her way on, not the welcome page', async () => {
  const phone = await startPhone()
  for (const name of ['Start Setup', 'Next', 'Next', 'Next', 'Skip', 'Next', 'Get Started', 'Not Now']) {
    await phone.tap(name)
  }
  const fault = vi.spyOn(phone.services.PeriodService, 'getMonthMarkedDates').mockImplementation(() => {
    throw new Error('on purpose')
  })
  await phone.tap('Start')
  fault.mockRestore()
  await phone.tap('Try Again')
  expect(phone.route).toBe('Index')
  phone.problems.clear()
})

test('a long start shows that it is going on', async () => {
  const phone = await startPhone({ root: 'none' })
  phone.inside.application().application.startup = () => new Promise(() => {})
  await phone.show()
  await phone.settle(20_000)
  expect(phone.all('progressbar')).toHaveLength(1)
})

test("the widget's task ends when it fails too, so that the phone can sleep", async () => {
  const phone = await startPhone({ root: 'none' })
  phone.inside.application().application.startup = () => Promise.reject(new Error('on purpose'))
  await phone.startTask(7, 'WidgetTask', { type: 'refresh' })
  expect(phone.kept(endedTasks)).toEqual([7])
  phone.problems.clear()
})
