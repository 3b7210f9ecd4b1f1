/*
 * Checks that translated names are looked up again after a language switch, and that fixed names
 * are found by zero-based index.
 */
import { expect, test } from 'vitest'

import { t } from '../i18n/FrameworkI18n'
import { i18n } from '../i18n/I18nCore'
import * as names from './dateNames'

test('translated names follow the language', async () => {
  // A function, so that each call asks `t` again under the language then in use.
  const translated = () => [
    names.getMonthI18nName(11, t),
    names.getMonthShortI18nName(0, t),
    names.getWeekDayName(0, t),
  ]
  await i18n.changeLanguage('en')
  expect(translated()).toEqual(['December', '1', 'Sunday'])
  await i18n.changeLanguage('zh-TW')
  expect(translated()).toEqual(['十二月', '1月', '週日'])
})

test('fixed names count from January and from Sunday', () => {
  expect([names.getMonthFullName(0), names.getWeekDayShortName(6), names.getWeekDayCNName(1)]).toEqual([
    'January',
    'Sat',
    '周一',
  ])
})
