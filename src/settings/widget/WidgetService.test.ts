import { describe, expect, onTestFinished, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { getDefaultTheme } from '@/domain/theme/ThemeConfig'
import { AppConfig } from '@/framework/config'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { ModuleManager } from '@/framework/modules/ModuleManager'
import { widgetStandInContent } from '@/platform/widget-store/standIn'
import { AppModule } from '@/shell/AppModule'
import type { History } from '@/shell/testing/History'
import { startTestApp, type TestAppOptions } from '@/shell/testing/startTestApp'
import { storeHistory } from '@/shell/testing/storeHistory'
import { TestPhone } from '@/shell/testing/TestPhone'

import { WidgetHeadlessTask } from './WidgetHeadlessTask'
import type { WidgetPayload } from './WidgetService'

const NOW = '2026-03-15T10:00:20'

const shared = (phone: TestPhone) => widgetStandInContent(phone.keyValueStore).read()
const textOn = (phone: TestPhone) => shared(phone).groups['group.com.harrowdel.tessamoor']?.widget
const payloadOn = (phone: TestPhone): WidgetPayload => JSON.parse(textOn(phone) ?? 'null')

function stopTheClock() {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: new Date(NOW) })
  onTestFinished(() => void vi.useRealTimers())
}

/** An application that has fed the widget once. */
async function start(history: History, options: TestAppOptions = {}) {
  stopTheClock()
  const app = await startTestApp({ history, ...options })
  await vi.advanceTimersByTimeAsync(500)
  return app
}

describe('the payload', () => {
  test('of a member in period mode, to the letter', async () => {
    const app = await start(
      { name: 'Ann', periods: ['2026-02-01', '2026-03-01'], settings: { language: 'en' } },
      { os: 'ios' },
    )
    const member = {
      name: 'Ann',
      isMinor: true,
      recordMode: 'period',
      period: [
        { type: 'period', start: '2026-03-01', end: '2026-03-05', count: 5, startPreDays: 28 },
        { type: 'normal', start: '2026-03-06', end: '2026-03-09', count: 4 },
        { type: 'ovulation', start: '2026-03-10', end: '2026-03-19', count: 10 },
        { type: 'normal', start: '2026-03-20', end: '2026-03-28', count: 9 },
        { type: 'predictPeriod', start: '2026-03-29', end: '2026-04-02', count: 5 },
      ],
    }
    const expected = {
      version: '5.5.0',
      status: {
        dateTime: new Date('2026-03-15T10:00').getTime(),
        randomValue: payloadOn(app.phone).status.randomValue,
      },
      language: 'en',
      ...member,
      members: [{ recordKey: app.MemberService.getCurMemberKey(), ...member }],
      style: {
        person: 'widget-person-dark',
        refresh: 'widget-refresh-dark',
        start: 'widget-start-dark',
        colors: {
          backgroundBottom: '#1aFFFFFF',
          backgroundTop: '#0B3049',
          foreground: '#FFFFFF',
          legend: '#FFFFFF',
          period: '#FA7C8D',
          predictPeriod: '#FA7C8D',
          ovulation: '#F5AE31',
          follicular: '#5693CC',
          luteal: '#F5AE31',
          normal: '#52AFB3',
          pregnancyEarly: '#56B3CA',
          pregnancyMiddle: '#F5AE31',
          pregnancyLate: '#FF719E',
          noPeriod: '#5693CC',
        },
      },
    }
    expect(textOn(app.phone)).toBe(JSON.stringify(expected))
  })

  test('gives each member the timeline of her mode, and leads with the current one', async () => {
    const dueDate = new Date('2026-10-01T00:00').getTime()
    const blank = { day: -20, event: EventType.Diary, value: ' ' }
    const weight = (day: number) => ({ day, event: EventType.Weight, value: 55 })
    const { phone } = await start({
      mode: 'pregnancy',
      phases: [{ type: 'pregnancy', start: '2026-01-01', extra: { dueDate } }],
      members: [
        { name: 'Bea', mode: 'noPeriod', phases: [{ type: 'noPeriod', start: '2026-01-01' }], current: true },
        { name: 'Cai', mode: 'health', events: [blank, { ...blank, day: -2, value: 'Well' }, weight(-3), weight(-10)] },
        { name: 'Dot', mode: 'health', events: [blank, weight(1)] },
        { name: 'Eva', mode: 'pregnancy' },
      ],
    })
    const noPeriod = [{ type: 'noPeriod', start: '2026-01-01', end: '2028-09-26', count: 1000 }]
    expect(payloadOn(phone)).toMatchObject({ name: 'Bea', recordMode: 'noPeriod', period: noPeriod })
    expect(payloadOn(phone).members.map(({ period }) => period)).toEqual([
      [
        { type: 'pregnancyEarly', start: '2026-01-01', end: '2026-04-01', count: 91 },
        { type: 'pregnancyMiddle', start: '2026-04-02', end: '2026-07-15', count: 105 },
        { type: 'pregnancyLate', start: '2026-07-16', end: '2026-09-30', count: 77 },
      ],
      noPeriod,
      [{ type: 'normal', start: '2026-03-05', end: '2026-03-15', count: 11 }],
      [],
      [],
    ])
  })

  test.each([
    { name: 'on her due date', start: -280, end: 20 },
    { name: 'on the last day that is likely', start: -300, end: 0 },
    { name: 'no longer after that', start: -301 },
  ])('shows a pregnancy for as long as Home counts its weeks: $name', async ({ start: first, end }) => {
    const { phone } = await start({
      mode: 'pregnancy',
      phases: [{ type: 'pregnancy', start: first, end: first + 279 }],
    })
    const dateOf = (day: number) => DateTimeUtil.addDaysStr('2026-03-15', day)
    const last = payloadOn(phone).period.at(-1)
    expect(last?.end).toBe(end === undefined ? undefined : dateOf(end))
  })

  test('ends a time without periods on the day that they return', async () => {
    const { phone } = await start({ mode: 'noPeriod', phases: [{ type: 'noPeriod', start: -9, end: 0 }] })
    expect(payloadOn(phone).period).toMatchObject([{ end: '2026-03-15', count: 10 }])
  })

  test('ends a pregnancy on the day that she has recorded', async () => {
    const {
      PeriodService: cycle,
      WidgetService: widget,
      phone,
    } = await start({
      mode: 'pregnancy',
      phases: [{ type: 'pregnancy', start: -99, end: 180 }],
    })
    await cycle.updatePhaseEndDate(null, cycle.getRecords('phases')[0]!.recordKey, Date.now())
    await widget.updateData()
    expect(payloadOn(phone).period).toMatchObject([
      { type: 'pregnancyEarly', count: 91 },
      { type: 'pregnancyMiddle', end: '2026-03-15', count: 9 },
    ])
  })

  test.each([
    { setting: { isMinor: true, ovulationMinor: false }, isMinor: true },
    { setting: { isMinor: false, ovulationMinor: false }, isMinor: false },
    { setting: { isMinor: false }, isMinor: undefined },
  ])('says isMinor: $isMinor for $setting', async ({ setting, isMinor }) => {
    const { MemberService: members, WidgetService: widget, phone } = await start({})
    await members.saveMember({ ...members.getMe(), setting })
    await widget.updateData()
    expect([payloadOn(phone).isMinor, payloadOn(phone).members[0]?.isMinor]).toEqual([isMinor, isMinor])
  })

  test.each([
    { style: 4, folder: 'white-0', backgroundTop: '#00FFFFFF' },
    { style: 99, folder: 'dark-100', backgroundTop: '#0B3049' },
  ])('carries style $style and her colours on Android', async ({ style, folder, backgroundTop }) => {
    const theme = { ...getDefaultTheme(), icons: JSON.parse('{"period":"purple","luteal":"gold"}') }
    const { phone } = await start({ settings: { widgetSetting: { style }, theme } })
    const { person, colors } = payloadOn(phone).style
    expect(person).toContain(`${folder}/person.png`)
    expect(colors).toMatchObject({ backgroundTop, period: '#9E71D3', luteal: '#F5AE31' })
  })
})

describe('writing', () => {
  test('follows half a second after the last of several changes', async () => {
    const { WidgetService: widget, phone } = await start({})
    await widget.saveSetting('widgetSetting', { style: 2 })
    await vi.advanceTimersByTimeAsync(300)
    await widget.saveSetting('widgetSetting', { style: 3 })
    await vi.advanceTimersByTimeAsync(499)
    expect(shared(phone).reloads).toBe(1)
    await vi.advanceTimersByTimeAsync(1)
    expect(shared(phone).reloads).toBe(2)
    expect(payloadOn(phone).style.start).toContain('dark-0')
  })

  test('is left out within the minute when nothing differs, even across a reload', async () => {
    const { WidgetService: widget, manager, phone } = await start({})
    await manager.replaceData(async () => {})
    await vi.advanceTimersByTimeAsync(500)
    expect(shared(phone).reloads).toBe(1)
    await vi.advanceTimersByTimeAsync(60_000)
    await widget.updateData()
    expect(shared(phone).reloads).toBe(2)
  })

  test('that fails reloads nothing, and is not tried again with the same payload', async () => {
    const phone = new TestPhone()
    const write = vi.spyOn(phone.widgetStore, 'setItem').mockRejectedValue(new Error('no space'))
    const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
    onTestFinished(() => logged.mockRestore())
    const app = await start({}, { phone })
    await app.WidgetService.updateData()
    expect([write.mock.calls.length, shared(phone).reloads]).toEqual([1, 0])
  })

  test('waits for records that can be read', async () => {
    const app = await start({ periods: ['2026-03-01'] })
    const fed = textOn(app.phone)
    app.phone.failStatements(/from periods_v2/i)
    await vi.advanceTimersByTimeAsync(60_000)
    await (await app.restart()).WidgetService.updateData()
    expect(textOn(app.phone)).toBe(fed)
  })

  test('asks for no reload on an iOS without widgets', async () => {
    const phone = new TestPhone({ os: 'ios' })
    Object.assign(phone.device, { systemVersion: '13.7' })
    await start({}, { phone })
    expect([payloadOn(phone).version, shared(phone).reloads]).toEqual(['5.5.0', 0])
  })
})

describe('the background task', () => {
  async function notStarted() {
    stopTheClock()
    const phone = new TestPhone()
    await storeHistory(phone, { name: 'Ann' })
    const modules = [new AppModule(phone)]
    const manager = new ModuleManager({ modules, appConfig: new AppConfig() })
    onTestFinished(() => manager.destroy())
    return { phone, manager }
  }

  test.each([
    { type: 'refresh', name: 'Ann' },
    { type: 'other', name: undefined },
  ])('of type $type starts the application by itself and stays eight seconds', async ({ type, name }) => {
    const { phone, manager } = await notStarted()
    const ended = vi.fn<() => void>()
    void WidgetHeadlessTask(manager, { type }).then(ended)
    await phone.settle()
    expect([manager.isDataLoaded(), payloadOn(phone)?.name]).toEqual([true, name])
    await vi.advanceTimersByTimeAsync(7999)
    expect(ended).not.toHaveBeenCalled()
    await vi.advanceTimersByTimeAsync(1)
    expect(ended).toHaveBeenCalled()
  })

  test('does nothing without data, and ends at once with a start that fails', async () => {
    const { phone, manager } = await notStarted()
    await WidgetHeadlessTask(manager, undefined)
    expect(manager.isDataLoaded()).toBe(false)
    phone.failStatements(/./)
    await expect(WidgetHeadlessTask(manager, { type: 'refresh' })).rejects.toThrow('disk is full')
    expect(textOn(phone)).toBeUndefined()
  })
})
