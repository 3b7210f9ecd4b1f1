/*
 * Checks the transport from both sides: the form it hands to `fetch`, and what it makes of the
 * answer. `serverAnswering` replaces the network with a fixed answer and keeps each request for
 * inspection. The tests of endless answers bring a `fetch` of their own, because they need the
 * abort signal and a body that never closes.
 */
import { createHash } from 'node:crypto'

import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'

import { t } from '../i18n/FrameworkI18n'
import { ServerApi } from './ServerApi'

const KEY = '0123456789abcdef'.repeat(2)

function serverAnswering(answer: string, status = 200, baseUrl = 'https://host/api/') {
  const requests: Request[] = []
  const api = new ServerApi(async (url, request) => {
    requests.push(new Request(url, request))
    return new Response(answer, { status })
  }, baseUrl)
  api.setSignKey(KEY)
  // The body of a `Request` can be read only once, so call `sent` once at most for each index.
  const sent = async (index = 0) => Object.fromEntries(new URLSearchParams(await requests[index]?.text()))
  return { api, requests, sent }
}

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

test.each([
  ['https://host/api/', 'name'],
  ['https://host/api', 'name'],
  ['https://host/api/', '/name'],
])('posts a form to %s and %s, joined by one slash', async (baseUrl, endpoint) => {
  const { api, requests } = serverAnswering('{"code":0}', 200, baseUrl)
  await api.postWithoutSign(endpoint, {})
  expect(requests).toMatchObject([{ method: 'POST', url: 'https://host/api/name' }])
  expect(Object.fromEntries(requests[0]!.headers)).toEqual({
    accept: 'application/json',
    'content-type': 'application/x-www-form-urlencoded',
  })
})

test('signs the raw values in plain text order, without the absent ones', async () => {
  const { api, sent } = serverAnswering('{"code":0}')
  const params = { b: 'x&y= +月\uD83D', a: [1], Z: false, token: null, random: 7, timestamp: 9 }
  await api.generalPost('name', Object.freeze(params))
  const sign = createHash('md5').update(`Z=false&a=[1]&b=x&y= +月\uFFFD&random=7&timestamp=9${KEY}`).digest('hex')
  expect(await sent()).toEqual({ b: 'x&y= +月\uFFFD', a: '[1]', Z: 'false', random: '7', timestamp: '9', sign })
})

test('stamps each call with the second and a random number of its own', async () => {
  const { api, sent } = serverAnswering('{"code":0}')
  await Promise.all([api.generalPost('name', {}), api.generalPost('name', {})])
  const [first, second] = [await sent(0), await sent(1)]
  // A precision of -2 allows a difference of less than 50, here seconds. A stamp in milliseconds
  // would be far outside it.
  expect(Number(first.timestamp)).toBeCloseTo(Date.now() / 1000, -2)
  expect(first.random).not.toBe(second.random)
})

test('code 0 is a success whatever the status', async () => {
  await expect(serverAnswering('{"code":0,"data":null}', 500).api.generalPost('name', {})).resolves.toBeNull()
})

// The status 502 shows up only for `null`, which parses but holds no envelope. The text `"0"`
// fails because the code is compared strictly with the number 0, and `<html>` fails in the parser,
// before the status is looked at.
test.each([
  ['{"code":3,"msg":"not login"}', 'not login'],
  ['{"code":"0","msg":"a text is no code"}', 'a text is no code'],
  ['null', 'response error status:502'],
  ['<html>', t('common.networkFailed')],
])('the answer %s fails', async (answer, failure) => {
  await expect(serverAnswering(answer, 502).api.generalPost('name', {})).rejects.toThrow(failure)
})

test('an answer without end fails long before its time is up, and is called off', async () => {
  let signal: AbortSignal | null | undefined
  // Each pull is met with another mebibyte, so the body never closes, and the failure has to come
  // from its size.
  const piece = new Uint8Array(1024 * 1024)
  const api = new ServerApi(async (_url, request) => {
    signal = request.signal
    return new Response(new ReadableStream({ pull: (answer) => answer.enqueue(piece) }))
  })
  await expect(api.generalPost('name', {})).rejects.toThrow('oversized answer')
  expect(signal?.aborted).toBe(true)
})

test('the failure of a broken answer quotes none of it', async () => {
  // The JSON breaks off inside a text, so the parser throws. `String` gives the name and message
  // of the error, without its cause.
  const failure = await serverAnswering('{"code":0,"data":"her secret').api.generalPost('name', {}).catch(String)
  expect(failure).not.toContain('secret')
})

test.each([
  { asked: undefined, limit: 30_000 },
  { asked: 120_000, limit: 120_000 },
])('a request whose answer never ends fails after $limit ms, and is called off', async ({ asked, limit }) => {
  // The clock is faked before the request starts, because the deadline's timer has to be set on
  // the fake one.
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  let signal: AbortSignal | null | undefined
  const api = new ServerApi(async (_url, request) => {
    signal = request.signal
    return new Response(new ReadableStream())
  })
  const failed = vi.fn()
  // The handler is attached at once, so the rejection is never unhandled while the clock is moved.
  api.generalPost('name', {}, asked).catch(failed)

  // For the default limit this stops at 29,999 ms, and the one millisecond after it must bring the
  // failure.
  await vi.advanceTimersByTimeAsync(limit - 1)
  expect(failed).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(failed).toHaveBeenCalledWith(new Error(t('common.networkFailed')))
  expect(signal?.aborted).toBe(true)
})
