import { expect, test } from 'vitest'

import { BackKeyLevel, BackKeyStack } from './BackKeyStack'

test('the key goes down the levels, newest first, until a handler uses it', () => {
  const stack = new BackKeyStack()
  const asked: string[] = []
  const add = (name: string, level: number, uses = false) => stack.add(() => asked.push(name) > 0 && uses, level)
  add('dialog', BackKeyLevel.Overlay)
  add('screen', BackKeyLevel.Screen)
  const removeEditor = add('editor', BackKeyLevel.Screen, true)
  add('navigator', BackKeyLevel.Navigator)

  expect(stack.press()).toBe(true)
  expect(asked.splice(0)).toEqual(['dialog', 'editor'])

  removeEditor()
  expect(stack.press()).toBe(false)
  expect(asked).toEqual(['dialog', 'screen', 'navigator'])
})
