import type { Gender } from '@/domain/account/profile'
import { PredictionMethod } from '@/domain/cycle/prediction'
import { PeriodMarker } from '@/domain/members/markers'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import { useService } from '@/framework/store/hooks'
import { useConfirmDlg, useListSelectDlg, usePromptDlg, useScrollSelectDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { useTrans } from '@/texts/AppI18n'
import { useOperationFailed } from '@/texts/useOperationFailed'

import { CalendarMarkerDialog } from './CalendarMarkerDialog'
import { getLengthChoice, type LengthKey } from './choices'
import { getGenderChoice } from './genderChoice'
import type { Markers } from './markers'
import { useCycleDisplayChoice } from './useCycleDisplayChoice'

const LENGTH_TITLES = {
  periodDays: 'setting.selectPeriodDays',
  durationDays: 'setting.selectDurationDays',
  maxPeriodDays: 'setting.selectMaxPeriodDays',
  maxDurationDays: 'setting.selectMaxDurationDays',
} as const

const METHOD_NAMES = {
  configured: 'setting.predictionConfigured',
  mostFrequent: 'setting.predictionMode',
  average: 'setting.predictionAverage',
  ai: 'setting.predictionAI',
} as const

/** The dialogs of the member settings screen and what they save. Each save changes only its own fields. */
export function useMemberEditor(memberKey: string) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const periods = useService('PeriodService')
  const onFailure = useOperationFailed()
  const [promptDialog, prompt] = usePromptDlg()
  const [listDialog, showList] = useListSelectDlg()
  const [scrollDialog, showScroll] = useScrollSelectDlg()
  const [markerDialog, showMarkers] = useMountedDialog(CalendarMarkerDialog, {})
  const [confirmDialog, confirm] = useConfirmDlg()
  const editCycleDisplay = useCycleDisplayChoice(memberKey, showScroll).choose

  const getSetting = () => members.getMemberSetting(memberKey)
  const save = (changes: Partial<MemberSetting>) =>
    void members.updateMemberSettings(memberKey, changes).catch(onFailure)

  function editName() {
    prompt({
      title: t('setting.nameOrNickname'),
      placeholder: t('setting.enterNameTip'),
      value: members.getMemberName(members.getMember(memberKey)),
      onOK: (name) => void members.updateMember(memberKey, (stored) => ({ ...stored, name })).catch(onFailure),
    })
  }

  function editGender() {
    showList<Gender>({ ...getGenderChoice(t, getSetting().gender), onConfirm: (gender) => save({ gender }) })
  }

  function editMarkers() {
    showMarkers(getSetting(), periods.isFertilityAvailable(memberKey), onMarkersChosen)
  }

  function onMarkersChosen(markers: Markers) {
    const switchesMethod =
      markers.periodMarker === PeriodMarker.Probability && getSetting().predictionMethod !== PredictionMethod.AI
    if (!switchesMethod) return save(markers)
    // The method is saved too: a marker that was already stored would not switch it.
    const withMethod = { ...markers, predictionMethod: PredictionMethod.AI }
    confirm(t('dlg.kindReminder'), t('setting.enableAIPredictionConfirm'), () => save(withMethod))
  }

  function editLength(key: LengthKey) {
    const { days, value } = getLengthChoice(getSetting(), key)
    showList({
      title: t(LENGTH_TITLES[key]),
      unit: t('setting.dayUnit'),
      data: days.map((day) => ({ value: day, label: String(day) })),
      value,
      onConfirm: (chosen) => void saveLength(key, chosen).catch(onFailure),
    })
  }

  async function saveLength(key: LengthKey, days: number) {
    if (key === 'durationDays') return periods.changeDurationDays(days, memberKey)
    if (key === 'maxPeriodDays') return members.updateMemberSetting(memberKey, key, days)
    await members.updateMember(memberKey, (stored) => ({ ...stored, setting: { ...stored.setting, [key]: days } }))
  }

  function editPredictionMethod() {
    const label = (method: PredictionMethod) =>
      t(METHOD_NAMES[method], { days: periods.getPredictionStats(memberKey, method).days })
    showScroll({
      title: t('setting.predictionMethod'),
      data: Object.values(PredictionMethod).map((value) => ({ value, label: label(value) })),
      value: getSetting().predictionMethod,
      onConfirm: (predictionMethod) => save({ predictionMethod }),
    })
  }

  const dialogs = (
    <>
      {promptDialog}
      {listDialog}
      {scrollDialog}
      {markerDialog}
      {confirmDialog}
    </>
  )
  return { dialogs, save, editName, editGender, editCycleDisplay, editMarkers, editLength, editPredictionMethod }
}

export type MemberEditor = ReturnType<typeof useMemberEditor>
