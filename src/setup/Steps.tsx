import { useRef, useState } from 'react'

import { getDefaultInitSetting, type InitSetting } from '@/domain/members/InitSetting'
import { useDoubleTapCover } from '@/framework/navigation/DoubleTapGuard'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { useBackKey } from '@/framework/ui/overlay/useBackKey'
import { useTrans } from '@/texts/AppI18n'

import type { NextAnswers } from './steps/BaseStep'
import { getNeighbours, getStepInfo, getSteps, modeStep, type Place, type StepEntry } from './steps/stepGroups'
import { useApplyAnswers } from './useApplyAnswers'

/** Walks her through the pages of the chosen mode and holds the answers. Nothing is stored on the way. */
export function Steps({ navigation, route }: ScreenProps<'SetupSteps'>) {
  const { t } = useTrans()
  const [setting, setSetting] = useState<InitSetting>(() => ({ ...getDefaultInitSetting(), ...route.params }))
  // On a busy phone, Next can be pressed or another wheel turned before the answer that she has just given is drawn.
  const latest = useRef(setting)
  const login = useService('LoginService')
  const [place, setPlace] = useState<Place>(() => ({ entry: modeStep, isLogin: login.isLogin() }))
  // The nickname page closes with this one.
  const { apply: finishAddMember, isLocked } = useApplyAnswers(() => navigation.pop(2), { onFailure: 'leave' })
  const { Page, title, subTitle, nextTitle, ...info } = getStepInfo(setting, place)

  const coverTap = useDoubleTapCover()

  function turnTo(entry: StepEntry) {
    coverTap()
    setPlace({ entry, isLogin: login.isLogin() })
  }

  function hold(next: NextAnswers): InitSetting {
    const answers = typeof next === 'function' ? next(latest.current) : next
    latest.current = answers
    setSetting(answers)
    return answers
  }

  function onNext(given?: NextAnswers) {
    const answers = hold(given ?? latest.current)
    const { next } = getNeighbours(answers, place.entry, login.isLogin())
    if (next) turnTo(next)
    else if (answers.isAddMember) finishAddMember(answers)
    else openFinish(answers)
  }

  function openFinish(answers: InitSetting) {
    navigation.navigate('SetupFinish', { setting: answers })
    // The way back leads to the last page, which after a sign-in is no longer the login page.
    const stopListening = navigation.addListener('focus', () => {
      stopListening()
      const isLogin = login.isLogin()
      setPlace({ entry: getSteps(answers, isLogin).at(-1) ?? modeStep, isLogin })
    })
  }

  function onPrev() {
    if (isLocked() || !navigation.isFocused()) return
    const { previous } = getNeighbours(setting, place.entry, login.isLogin())
    if (previous) turnTo(previous)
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
      onUpdateSetting={hold}
      onPrev={onPrev}
      onNext={onNext}
      onSkip={onNext}
    />
  )
}
