import { mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { get, type IncomingMessage, request } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { json } from 'node:stream/consumers'

import { afterAll, beforeEach, expect, test, vi } from 'vitest'

import { ServerApi } from '@/framework/server/ServerApi'

import { MAX_BODY_BYTES } from './api.ts'
import { createBackend } from './backend.ts'
import { startServer } from './startServer.ts'

const signKey = '0123456789abcdef'.repeat(2)
const SCRIPT = `main-${'a'.repeat(32)}.js`

const home = mkdtempSync(join(tmpdir(), 'tessamoor-server-'))
const folder = join(home, 'web')
mkdirSync(folder)
writeFileSync(join(folder, 'index.html'), 'page')
writeFileSync(join(folder, SCRIPT), 'script')
writeFileSync(join(home, 'web-secret'), 'secret')
symlinkSync(home, join(folder, 'link'), 'junction')

const onUserAction = vi.fn()
const server = await startServer({ port: 0, folder, answer: createBackend({ signKey, onUserAction }).answer })

function client(key = signKey) {
  const api = new ServerApi(fetch, `${server.url}api/tessamoor/`)
  api.setSignKey(key)
  return api
}

beforeEach(() => {
  onUserAction.mockClear()
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

afterAll(async () => {
  await server.close()
  rmSync(home, { recursive: true })
})

test.each(['postWithoutSign', 'generalPost'] as const)('hears a user action sent with %s', async (post) => {
  await client()[post]('saveUserAction', { action: 'LoginError', args: { error: 'a&b=+ 月' } })
  expect(onUserAction.mock.calls).toEqual([[{ action: 'LoginError', args: '{"error":"a&b=+ 月"}' }]])
})

const MANY = Object.fromEntries(Array.from({ length: 101 }, (_, place) => [place, 1]))

test.each([
  ['invalid sign', () => client('f'.repeat(32)).generalPost('saveUserAction', { action: 'A' })],
  ['invalid sign', () => client().postWithoutSign('saveUserAction', { action: 'A', sign: 'short' })],
  ['invalid sign', () => client().postWithoutSign('cancelAccount', {})],
  ['unknown endpoint', () => client().generalPost('constructor', {})],
  ['unknown endpoint', () => client().generalPost('saveUserAction/more', {})],
  ['missing action', () => client().postWithoutSign('saveUserAction', {})],
  ['too many parameters', () => client().postWithoutSign('saveUserAction', MANY)],
])('refuses with "%s"', async (message, call) => {
  await expect(call()).rejects.toThrow(message)
  expect(onUserAction).not.toHaveBeenCalled()
})

/** On a busy machine, 32 megabytes take a while. */
const LONG = { timeout: 30_000 }

test.each([
  ['announced', { 'Content-Length': MAX_BODY_BYTES + 1 }],
  ['in chunks', { 'Transfer-Encoding': 'chunked' }],
])('says that a request %s is too large, once it has all of it', LONG, async (_how, headers) => {
  const url = `${server.url}api/tessamoor/saveUserAction`
  const answer = await new Promise<IncomingMessage>((resolve, reject) => {
    const sent = request(url, { method: 'POST', headers, agent: false }, resolve).on('error', reject)
    sent.end(new Uint8Array(MAX_BODY_BYTES + 1))
  })
  expect(await json(answer)).toMatchObject({ code: 413, msg: 'request too large' })
})

test.each([
  ['POST', '/api/tessamoor/saveUserAction', { Origin: 'http://localhost:8081' }, 200],
  ['POST', '/api/tessamoor/saveUserAction', { Origin: 'http://localhost.example.com' }, 403],
  ['POST', '/api/tessamoor/saveUserAction', { Origin: 'null' }, 403],
  ['POST', '/api/tessamoor/saveUserAction', { Host: 'rebound.example.com' }, 403],
  ['POST', '/api/tessamoor/saveUserAction', { Host: '10.0.2.2:8080' }, 200],
  ['GET', '/', { Host: 'rebound.example.com' }, 403],
])('%s %s with %o is answered %i', async (method, path, headers, expected) => {
  const status = await new Promise((resolve) => {
    const sent = request(server.url, { method, path, headers }, (answer) => resolve(answer.statusCode))
    sent.end(method === 'POST' ? 'action=A' : undefined)
  })
  expect(status).toBe(expected)
  expect(onUserAction).toHaveBeenCalledTimes(expected === 200 ? 1 : 0)
})

test.each([
  ['', 'page', 'no-cache'],
  [SCRIPT, 'script', 'public, max-age=31536000, immutable'],
])('serves /%s compressed', async (path, content, caching) => {
  const response = await fetch(server.url + path)
  expect(await response.text()).toBe(content)
  expect(Object.fromEntries(response.headers)).toMatchObject({ 'content-encoding': 'gzip', 'cache-control': caching })
})

test.each([
  '/../web-secret',
  '/%2e%2e/web-secret',
  '/..%2fweb-secret',
  '/..%5cweb-secret',
  '/link/web-secret',
  '/%',
  '/%00',
])('%s does not lead out of the build', async (path) => {
  // Not with fetch, which would tidy the path before sending it.
  const status = await new Promise((resolve) => get(server.url, { path }, (answer) => resolve(answer.statusCode)))
  expect(status).toBeOneOf([400, 404])
})
