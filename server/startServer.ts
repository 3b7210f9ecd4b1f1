import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'

import { getRequestListener } from '@hono/node-server'
import { Hono } from 'hono'

import { API_PATH } from './api.ts'
import { serveBuild } from './serveBuild.ts'
import { thisMachineOnly } from './thisMachine.ts'

const LOOPBACK = '127.0.0.1'

interface ServerOptions {
  /** 0 takes a free one. */
  port: number
  /** The browser build. */
  folder: string
  /** Answers the requests to the API. */
  answer: (request: Request) => Promise<Response>
}

export interface DevServer {
  /** Ends with a slash. */
  url: string
  close(): Promise<void>
}

/** The development server: the browser build and the API, for this machine only. */
export async function startServer({ port, folder, answer }: ServerOptions): Promise<DevServer> {
  const app = new Hono()
    .use(thisMachineOnly)
    .all(`${API_PATH}*`, (context) => answer(context.req.raw))
    .get('*', serveBuild(folder))

  const listener = getRequestListener(app.fetch, { overrideGlobalObjects: false })
  const server = createServer((request, response) => void listener(request, response)).listen(port, LOOPBACK)
  await once(server, 'listening')
  // Only a server on a pipe has a text for its address.
  const address = server.address() as AddressInfo

  return {
    url: `http://${LOOPBACK}:${address.port}/`,
    async close() {
      server.close().closeAllConnections()
      await once(server, 'close')
    },
  }
}
