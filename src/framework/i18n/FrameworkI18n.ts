import { createTrans } from './createTrans'
import { a11y } from './groups/a11y'
import { common } from './groups/common'
import { dialogComps } from './groups/comps'
import { date } from './groups/date'
import { datePicker } from './groups/datePicker'
import { dlg } from './groups/dlg'
import { login } from './groups/login'
import { policy } from './groups/policy'
import { createContext } from './I18nCore'
import type { KeyOf } from './table'

/** The groups that every other namespace holds too. */
export const sharedGroups = { a11y, common, date, dlg, login, policy }

const context = createContext({ ...sharedGroups, comps: dialogComps, datePicker })

/** Components take their `t` from `useTrans`; the one exported here is for code that runs outside of drawing. */
export const { t, useTrans, getLanguage, translation } = context
export const Trans = createTrans(context.getWording)

export type FrameworkTextKey = KeyOf<typeof translation>
