import { afterEach, beforeEach, expect, test, vi } from 'vitest'

import { createTestServer, startTestApp, type TestApp } from '@/shell/testing/startTestApp'

import { oldData } from '../previous-version/testing/oldData'

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))
afterEach(() => void vi.restoreAllMocks())

/** The server gives such an account one backup of each format. */
const start = () =>
  startTestApp({ server: createTestServer(), history: { account: { name: 'backup-ann' }, periods: ['2010-01-01'] } })

const holdings = ({ PeriodService: periods, MemberService: members, phone }: TestApp) => ({
  members: members.getMembers().length,
  periods: periods.getPeriods().length,
  periodDays: members.getMemberSetting().periodDays,
  events: phone.rows('events_v2').length,
})

test('backups of both formats join what she has, and a second restore doubles nothing', async () => {
  const app = await start()
  const [newer, older] = await app.BackupService.getBackupInfos()
  expect([newer?.detail, older?.detail]).toEqual(['6 Period / 7 Events', '6 Period / 12 Events'])

  // Each of the six old days with a symptom that has moved gets one more record.
  expect(await app.BackupService.recoverFromServer(older!.id)).toEqual({ periods: 6, events: 18 })
  expect(await app.BackupService.recoverFromServer(newer!.id)).toEqual({ periods: 6, events: 7 })
  for (const { id } of [older!, newer!]) await app.BackupService.recoverFromServer(id)
  expect(holdings(await app.restart())).toEqual({ members: 1, periods: 13, periodDays: 29, events: 25 })
})

test('of an old backup only the settings that sync are taken', async () => {
  const app = await start()
  const settings = { weightUnit: 'jin', user_uuid: 'user-other', loginStatus: { isLogin: false } }
  const backup = { appVer: '2.9.12', records: JSON.stringify({ ...oldData, settings, members: [{}] }) }
  app.phone.network.answer('getBackupData', { backup })
  await app.BackupService.recoverFromServer(1)
  expect(app.SettingService.getSetting('weightUnit')).toBe('jin')
  expect([app.LoginService.isLogin(), app.SettingService.getUserUUID() === 'user-other']).toEqual([true, false])
})

test.each<[string, (app: TestApp) => unknown, string]>([
  ['a refusal', ({ phone }) => phone.network.refuse('getBackupData', 'busy'), 'busy'],
  ['a full disk', ({ phone }) => phone.failStatements(/^insert.* events_v2/), 'full'],
  [
    'a cut backup',
    ({ phone }) => phone.network.answer('getBackupData', { backup: { appVer: '3.0.0', records: '[{"mod' } }),
    'get response error',
  ],
  [
    'an empty backup',
    ({ phone }) => phone.network.answer('getBackupData', { backup: { appVer: '3.0.0', records: '[]' } }),
    'holds no records',
  ],
  [
    'a backup of damaged records',
    ({ phone }) => {
      const records = JSON.stringify([
        { module: 'app', recordType: 'period', record: { recordKey: '1', beginDate: 5 } },
      ])
      phone.network.answer('getBackupData', { backup: { appVer: '3.0.0', records } })
    },
    'holds no records',
  ],
  [
    'a backup of a member whom a friend shared',
    ({ phone, MemberService: members }) => {
      const record = { ...members.newMember('local', 'Mia'), ownerId: 9, recordKey: '1@9' }
      phone.network.answer('getBackupData', {
        backup: { appVer: '3.0.0', records: JSON.stringify([{ module: 'app', recordType: 'member', record }]) },
      })
    },
    'holds no records',
  ],
])('%s fails the restore, and nothing is stored', async (_, spoil, message) => {
  const app = await start()
  const before = holdings(app)
  spoil(app)
  await expect(app.BackupService.recoverFromServer(1)).rejects.toThrow(message)
  expect(holdings(app)).toEqual(before)
})

test('the list bears odd entries, and the count any failure', async () => {
  const { BackupService: backups, phone } = await start()
  phone.network.answer('getBackupInfos', { backups: [null, { id: 'x' }, { id: 3, digest: '{"cut' }] })
  phone.network.drop('getBackupCount')
  expect(await backups.getBackupInfos()).toMatchObject([{ id: 3, device: '', detail: 'No records' }])
  expect(await backups.getBackupCount()).toBe(0)
})
