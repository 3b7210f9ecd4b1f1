import { useState } from 'react'

import { PhaseType, type PregnancyStartInfo } from '@/domain/cycle/phases'
import type { PhaseRecord } from '@/domain/records'
import { LONGEST_PREGNANCY_DAYS } from '@/engine/cycle/phases/phaseDays'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useService } from '@/framework/store/hooks'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useTrans } from '@/texts/AppI18n'

import { useModeCommand } from '../useModeCommand'

const { getFormatDate } = DateTimeUtil

/** Enters a pregnancy, or asks what the start means for one that is already recorded. */
export function usePregnancySave(memberKey: string | undefined, onSaved: () => void) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const periods = useService('PeriodService')
  const run = useModeCommand()
  const [submitting, setSubmitting] = useState(false)
  const [infoDialog, inform] = useInfoDlg()
  const [confirmDialog, confirm] = useConfirmDlg()
  const [mergeDialog, askToMerge] = useConfirmDlg({
    cancelText: t('home.newStartBtn'),
    ignoreText: t('dlg.cancel'),
    confirmText: t('app.merge'),
    noEmphasize: true,
  })

  async function submit(...command: Parameters<typeof run>) {
    setSubmitting(true)
    // After a success the button stays off while the screen slides away.
    if (await run(...command)) onSaved()
    else setSubmitting(false)
  }

  /** A period or a wrong tap has ended it too soon: Home asks for its start again, and she gives the same. */
  function isMissed(pregnancy: PhaseRecord, start: number) {
    const end = periods.getReopenedEnd(pregnancy)
    const isCounted = periods.getPregnancyWeekInfo(pregnancy.memberKey) !== null
    return !isCounted && !!end && end >= getFormatDate() && pregnancy.startDate === getFormatDate(start)
  }

  function save(start: PregnancyStartInfo) {
    const member = members.getMember(memberKey) ?? members.getCurMember()
    if (!member) return inform(t('dlg.kindReminder'), t('home.operationFailed'))

    const key = member.recordKey
    const { startDate, ...details } = start
    const { cur, next } = periods.getPhaseContextByDate(key, PhaseType.Pregnancy, startDate)
    if (cur && isMissed(cur, startDate)) {
      const { restoreDefault, endDate } = periods.getPregnancyReopenInfo(cur)
      const question = restoreDefault ? 'home.reopenPregnancyMsg' : 'home.extendPregnancyMsg'
      const reopen = () => void submit(periods.reopenPhase(key, cur.recordKey))
      return confirm(t('dlg.kindReminder'), t(question, { date: getFormatDate(endDate) }), reopen)
    }
    const isTaken = cur && (next || !periods.canStartPhase(key, PhaseType.Pregnancy, startDate))
    if (isTaken) return inform(t('dlg.kindReminder'), t('home.pregnancyStartAlreadyExistsMsg'))
    if (!next) {
      const enter = () => void submit(members.enterPregnancy(member, start))
      const isOver = DateTimeUtil.addDays(startDate, LONGEST_PREGNANCY_DAYS) <= Date.now()
      // Home would go on asking for a start, and she may only have turned the wrong wheel.
      const date = getFormatDate(startDate)
      return isOver ? confirm(t('dlg.kindReminder'), t('home.pregnancyOverMsg', { date }), enter) : enter()
    }

    const merge = () =>
      void submit(periods.updatePhaseStartDate(key, next.recordKey, startDate, details), 'home.operationFailed')
    const addEarlier = () =>
      void submit(
        periods.createHistoricalPhase(key, PhaseType.Pregnancy, startDate, next.recordKey, details),
        'home.operationFailed',
      )
    askToMerge(t('home.startConfirmTitle'), t('home.pregnancyStartMergeMsg'), merge, addEarlier, () => {})
  }

  const dialogs = (
    <>
      {infoDialog}
      {confirmDialog}
      {mergeDialog}
    </>
  )
  return { dialogs, submitting, save }
}
