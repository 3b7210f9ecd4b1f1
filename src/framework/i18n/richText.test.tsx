import { isValidElement, type ReactNode } from 'react'
import { Text, type TextProps } from 'react-native'
import { expect, test } from 'vitest'

import { login } from './groups/login'
import { renderRichText } from './richText'

const template = [
  'plain',
  <Text key="terms" testID="terms" />,
  'plain',
  <Text key="privacy" testID="privacy">
    replaced
  </Text>,
  'plain',
  <Text key="children" testID="children" />,
]

const describeRun = (run: ReactNode) => (isValidElement<TextProps>(run) ? [run.props.testID, run.props.children] : run)

test.each([
  {
    name: 'plain children are counted, and tags come in any order',
    wording: 'a<3>b</3>c<1>d</1>',
    runs: ['a', ['privacy', 'b'], 'c', ['terms', 'd']],
  },
  {
    name: 'an empty run shows nothing',
    wording: login.loginAgreement.en,
    runs: ['I have read and agreed to the ', ['privacy', 'Privacy Policy'], ['children', '.']],
  },
  { name: 'a run may hold line breaks', wording: '<1>a\nb</1>', runs: [['terms', 'a\nb']] },
  { name: 'a run without an element stays readable', wording: '<0>a</0><9>b</9>', runs: ['a', 'b'] },
  { name: 'a value is never read as a tag', wording: '{{name}}', runs: ['<3>x</3>'] },
])('$name', ({ wording, runs }) => {
  expect(renderRichText(wording, template, { name: '<3>x</3>' }).map(describeRun)).toEqual(runs)
})
