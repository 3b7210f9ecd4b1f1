import { useState } from 'react'

import { getDefaultInitSetting, type InitSetting } from '@/domain/members/InitSetting'
import { useDoubleTapCover } from '@/framework/navigation/DoubleTapGuard'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useBackKey } from '@/framework/ui/overlay/useBackKey'
import { useTrans } from '@/texts/AppI18n'

import { getStepInfo } from './steps/stepGroups'
import { useApplyAnswers } from './useApplyAnswers'

/** Walks her through the pages of the chosen mode and holds the answers. Nothing is stored on the way. */
export function Steps({ navigation, route }: ScreenProps<'SetupSteps'>) {
  const { t } = useTrans()
  const [setting, setSetting] = useState<InitSetting>(() => ({ ...getDefaultInitSetting(), ...route.params }))
  const [position, setPosition] = useState(0)
  // The nickname page closes with this one.
  const { apply: finishAddMember, isLocked } = useApplyAnswers(() => navigation.pop(2), { onFailure: 'leave' })
  const { Page, title, subTitle, nextTitle, isLast, ...info } = getStepInfo(setting, position)

  const coverTap = useDoubleTapCover()

  function turnTo(page: number) {
    coverTap()
    setPosition(page)
  }

  function onNext(answers = setting) {
    setSetting(answers)
    if (!isLast) turnTo(position + 1)
    else if (answers.isAddMember) finishAddMember(answers)
    else navigation.navigate('SetupFinish', { setting: answers })
  }

  function onPrev() {
    if (isLocked() || !navigation.isFocused()) return
    if (position > 0) turnTo(position - 1)
    else navigation.goBack()
  }

  useBackKey(() => {
    onPrev()
    return true
  }, info.canPrev)

  return (
    <Page
      {...info}
      title={t(title)}
      subTitle={t(subTitle)}
      nextTitle={nextTitle && t(nextTitle)}
      setting={setting}
      onUpdateSetting={setSetting}
      onPrev={onPrev}
      onNext={onNext}
      onSkip={onNext}
    />
  )
}
