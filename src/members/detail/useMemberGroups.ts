import { useNavigation } from '@react-navigation/native'
import type { ReactNode } from 'react'

import { Gender } from '@/domain/account/profile'
import { getRecordMode, RecordMode } from '@/domain/members/RecordMode'
import { useIsMemberWritable, useMember, useMemberName, useMemberSetting } from '@/engine/members/memberHooks'
import type { Navigation } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import type { MenuGroup } from '@/framework/ui/group-menu/GroupMenuList'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { switchRow } from '@/framework/ui/group-menu/switchRow'
import { getBaseIcon, getCommIcon, type IconKey } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { getCycleLengths } from '../cycleLengths'
import { getOvulationLabel } from '../ovulationLabel'
import type { LengthKey } from './choices'
import { getMarkerNames, getMarkersInEffect } from './markers'
import type { MemberEditor } from './useMemberEditor'

const lineIcon = (key: IconKey<'lineal-color'>) => getBaseIcon('lineal-color', key)

const ROWS = {
  name: [lineIcon('text-type'), 'setting.nicknameOrName'],
  gender: [lineIcon('member-red'), 'member.gender'],
  permission: [lineIcon('tick-frame-dark'), 'member.shareStatus', 'member.shareStatusSubtitle'],
  invite: [lineIcon('share'), 'setting.inviteCode', 'setting.inviteFriendsTip'],
  recordMode: [lineIcon('text-letter'), 'setting.currentMode'],
  events: [lineIcon('record'), 'setting.eventManagement'],
  isMinor: [lineIcon('personal-info-collection'), 'setting.minorUser', 'setting.minorUserTip'],
  ovulationType: [lineIcon('love'), 'setting.cycleDisplayAs', 'setting.cycleDisplayTip'],
  calendarMarker: [getCommIcon('subscript'), 'setting.homeDateDisplayAs', 'setting.homeDateDisplayTip'],
  periodDays: [lineIcon('exchange-circle'), 'setting.periodDaysTitle', 'setting.periodDaysTip'],
  durationDays: [lineIcon('calendar'), 'setting.periodDurationTitle', 'setting.periodDurationTip'],
  maxPeriodDays: [getCommIcon('period-max'), 'setting.maxPeriodDaysTitle', 'setting.maxPeriodDaysTip'],
  maxDurationDays: [getCommIcon('calendar-max'), 'setting.maxPeriodDurationTitle', 'setting.maxPeriodDurationTip'],
  predictionMethod: [lineIcon('calendar-start-white'), 'setting.predictionMethod', 'setting.predictionMethodTip'],
  recordBeginTime: [lineIcon('time-start'), 'setting.recordPeriodStartTime', 'setting.timePrecisionTip'],
  recordEndTime: [lineIcon('time-stop'), 'setting.recordPeriodEndTime', 'setting.timePrecisionTip'],
} satisfies Record<string, [icon: Picture, title: TextKey, subTitle?: TextKey]>

/** Beside a long explanation, a value on one line would be cut short. So both wrap. */
const SHARED_WIDTH = { flexSide: 'left', infoLines: 6, rightStyle: { maxWidth: '45%', paddingVertical: 10 } } as const

interface Sharing {
  onInvite: () => void
  friendList: ReactNode
}

/** The rows of a member's settings. Without the right to write they only show their values. */
export function useMemberGroups(memberKey: string, editor: MemberEditor, sharing: Sharing): MenuGroup[] {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const member = useMember(memberKey)
  const name = useMemberName(member, true)
  const setting = useMemberSetting(memberKey)
  const isWritable = useIsMemberWritable(memberKey)
  const isShared = useRead((app) => app.MemberService.isFromNetwork(member))
  const fertilityAvailable = useRead((app) => app.PeriodService.isFertilityAvailable(memberKey))

  function row(key: keyof typeof ROWS, info?: string, action?: () => void): GroupMenuItem {
    const [icon, title, subTitle] = ROWS[key]
    const texts = { title: t(title), titleLines: 2, subTitle: subTitle && t(subTitle), subTitleLines: 3, infoLines: 2 }
    return {
      key,
      icon,
      ...texts,
      info,
      ...(subTitle && info ? SHARED_WIDTH : undefined),
      action: isWritable ? action : undefined,
    }
  }
  const lengthRow = (key: LengthKey) => row(key, String(getCycleLengths(setting)[key]), () => editor.editLength(key))
  const flagRow = (key: 'isMinor' | 'recordBeginTime' | 'recordEndTime') =>
    switchRow(row(key), setting[key], isWritable ? (on) => editor.save({ [key]: on }) : undefined)

  const gender = t(setting.gender === Gender.Male ? 'member.genderMale' : 'member.genderFemale')
  const right = t(isWritable ? 'member.viewAndWritable' : 'member.viewNotWritable')
  const mode = t(getRecordMode(setting.recordMode).nameKey)
  const friends: MenuGroup = {
    key: 'friends',
    title: t('setting.inviteFriends'),
    items: [row('invite', undefined, sharing.onInvite)],
    footer: sharing.friendList,
  }
  const groups: MenuGroup[] = [
    {
      key: 'basic',
      title: t('setting.basicInfo'),
      items: isShared
        ? [row('name', name), row('permission', right)]
        : [row('name', name, editor.editName), row('gender', gender, editor.editGender)],
    },
    ...(isShared ? [] : [friends]),
    {
      key: 'tracking',
      title: t('setting.recordInfo'),
      items: [
        row('recordMode', mode, () => navigation.navigate('RecordModeSetting', { memberKey })),
        row('events', undefined, () => navigation.navigate('EditEvents', { memberKey })),
        flagRow('isMinor'),
      ],
    },
  ]
  if (setting.recordMode !== RecordMode.Period) return groups

  const markers = getMarkerNames(getMarkersInEffect(setting, fertilityAvailable)).map((key) => t(key))
  const method = t(`setting.predictionShort_${setting.predictionMethod}`)
  return [
    ...groups,
    {
      key: 'display',
      items: [
        row('ovulationType', t(getOvulationLabel(setting)), editor.editCycleDisplay),
        row('calendarMarker', markers.join('/\n'), editor.editMarkers),
      ],
    },
    { key: 'lengths', items: [lengthRow('periodDays'), lengthRow('durationDays')] },
    { key: 'limits', items: [lengthRow('maxPeriodDays'), lengthRow('maxDurationDays')] },
    { key: 'prediction', items: [row('predictionMethod', method, editor.editPredictionMethod)] },
    { key: 'times', items: [flagRow('recordBeginTime'), flagRow('recordEndTime')] },
  ]
}
