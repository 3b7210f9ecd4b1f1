import { describe, expect, test } from 'vitest'

import { SYSTEMS } from './bundle/build'
import { alerts } from './modules/alert'
import { copied } from './modules/clipboard'
import { storedFiles } from './modules/fileSystem'
import { felt } from './modules/haptics'
import { otherApps } from './modules/links'
import { shared } from './modules/sharing'
import { startPhone } from './NativePhone'

describe.for(SYSTEMS)('%s', (os) => {
  async function start() {
    const phone = await startPhone({ os, root: 'none' })
    return { phone, ...phone.inside.facilities() }
  }

  test('a secret is kept over a new start, until it is removed', async () => {
    const { phone, secureStore } = await start()
    await secureStore.set('token', 'secret')
    await phone.restart()
    const later = phone.inside.facilities().secureStore
    expect(await later.get('token')).toBe('secret')
    await later.remove('token')
    expect(await later.get('token')).toBeNull()
  })

  test('a download lands in the documents folder, and is removed without its neighbours', async () => {
    const { phone, files } = await start()
    phone.kit.network.intercept('a.png', async () => new Response('12345'))
    expect(await files.download('http://example.org/a.png', '/b.png')).toEqual({ status: 200, bytesWritten: 5 })
    expect([...phone.kept(storedFiles).keys()]).toEqual(['file:///data/files/b.png'])

    await files.download('https://example.org/a.png', '/c.png')
    await files.removeAll('/b')
    expect([...phone.kept(storedFiles).keys()]).toEqual(['file:///data/files/c.png'])
  })

  test('a download without an answer can be called off', async () => {
    const { phone, files } = await start()
    phone.kit.network.intercept('a.png', () => new Promise(() => {}))
    const task = new AbortController()
    const download = files.download('https://example.org/a.png', '/b.png', task.signal)
    setImmediate(() => task.abort())
    await expect(download).rejects.toThrow('the download was called off')
  })

  test('other applications are found and opened', async () => {
    const { phone, links } = await start()
    phone.kept(otherApps).packages.push('com.xingin.xhs', 'not.declared')
    expect([await links.canOpen('https://example.org'), await links.canOpen('other://')]).toEqual([true, false])
    expect(await links.isInstalled('com.xingin.xhs')).toBe(os === 'android')
    expect(await links.isInstalled('not.declared')).toBe(false)
    await links.open('https://example.org')
    expect(phone.kept(otherApps).opened).toEqual(['https://example.org'])
  })

  test('clipboard, share sheet, alert and touch feedback reach their modules', async () => {
    const { phone, clipboard, shareSheet, systemAlert, haptics } = await start()
    await clipboard.copy('Text')
    phone.kept(storedFiles).set('file:///cache/a.png', 1)
    await shareSheet.open({ url: 'file:///cache/a.png', title: 'Title' })
    systemAlert.show('Title', 'Message', [{ text: 'OK', onPress: () => {} }])
    await haptics.impact('light')
    expect(phone.kept(copied)).toEqual(['Text'])
    expect(phone.kept(shared)).toMatchObject([{ url: 'file:///cache/a.png', mimeType: 'image/png' }])
    expect(phone.kept(alerts)).toEqual([{ title: 'Title', message: 'Message' }])
    expect(phone.kept(felt)).toEqual([os === 'ios' ? 'light' : 'keyboard-tap'])
  })

  test('a view is captured and handed to the share sheet', async () => {
    const phone = await startPhone({ os, history: {} })
    await phone.tap('Me', 'tab')
    await phone.tap('Share App')
    await phone.check('Share App')
    await phone.tap('OK')
    expect(phone.kept(shared)).toMatchObject([{ url: expect.stringMatching(/^file:\/\/\/cache\/.+\.png$/) }])
  })

  test('a build without a widget takes its feed without complaint', async () => {
    const { widgetStore } = await start()
    await expect(widgetStore.setItem('group', 'key', 'text')).resolves.toBeUndefined()
  })
})

test("Apple's sign-in ends in an account on the server", async () => {
  const phone = await startPhone({ os: 'ios', history: {} })
  await phone.services.LoginService.loginByType('apple')
  await phone.restart()
  expect(phone.services.LoginService.isLogin()).toBe(true)
})
