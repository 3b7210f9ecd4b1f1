import { createTrans } from '@/framework/i18n/createTrans'
import { sharedGroups } from '@/framework/i18n/FrameworkI18n'
import { createContext } from '@/framework/i18n/I18nCore'
import type { KeyOf } from '@/framework/i18n/table'

import { ai } from './groups/ai'
import { app } from './groups/app'
import { backup } from './groups/backup'
import { comps } from './groups/comps'
import { event } from './groups/event'
import { home } from './groups/home'
import { lock } from './groups/lock'
import { me } from './groups/me'
import { member } from './groups/member'
import { notify } from './groups/notify'
import { setting } from './groups/setting'
import { setup } from './groups/setup'
import { stat } from './groups/stat'
import { status } from './groups/status'
import { sync } from './groups/sync'
import { titles } from './groups/titles'
import { types } from './groups/types'
import { widget } from './groups/widget'

const context = createContext({
  ...sharedGroups,
  ai,
  app,
  backup,
  comps,
  event,
  home,
  lock,
  me,
  member,
  notify,
  setting,
  setup,
  stat,
  status,
  sync,
  titles,
  types,
  widget,
})

/** Components take their `t` from `useTrans`; the one exported here is for code that runs outside of drawing. */
export const { t, useTrans, getLanguage, getFixedT, isTextKey, translation } = context
export const Trans = createTrans(context.getWording)

export type TextKey = KeyOf<typeof translation>
