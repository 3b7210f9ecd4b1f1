import { setFlagsFromString } from 'node:v8'

import { beforeAll, test, vi } from 'vitest'

import { setup, SYSTEMS } from '../phone/bundle/build'
import { storedFiles } from '../phone/modules/fileSystem'
import { startPhone } from '../phone/NativePhone'
import { report } from './harness/figures'

beforeAll(() => {
  // No phone compiles its script while it runs.
  for (const flag of ['--no-opt', '--no-maglev', '--no-sparkplug']) setFlagsFromString(flag)
  return setup()
}, 300_000)

/** The thread's own processor time. It does not depend on what else the machine is doing. */
function workedMs(): number {
  const { user, system } = process.threadCpuUsage()
  return (user + system) / 1000
}

/** The longest work during which nothing else had its turn. */
async function longestBlock(work: () => Promise<unknown>): Promise<number> {
  let [longest, last] = [0, workedMs()]
  function turn() {
    const now = workedMs()
    longest = Math.max(longest, now - last)
    last = now
    next = setImmediate(turn)
  }
  let next = setImmediate(turn)
  await work()
  turn()
  clearImmediate(next)
  return longest
}

test.for(SYSTEMS)('%s: a photo is sent to be recognised', async (os) => {
  const phone = await startPhone({ os, history: { account: {} } })
  vi.spyOn(phone.kit, 'fetch').mockImplementation(async () => Response.json({ code: 0, data: { records: [] } }))
  const { photos } = phone.inside.facilities()
  phone.kept(storedFiles).set('file:///a.jpg', 3_000_000)
  const size = { maxWidth: 2500, maxHeight: 4000, quality: 0.7 }
  const send = async () =>
    phone.services.ServerService.image2Records('month', await photos.toJpeg('file:///a.jpg', size))
  // Here the first call also compiles the script, which a phone gets compiled.
  await send()
  const value = await longestBlock(send)
  report({ name: `Longest block of the script while a 3 MB photo is sent, ${os}`, value, unit: 'ms', atMost: 100 })
})
