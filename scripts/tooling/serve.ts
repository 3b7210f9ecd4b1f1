import { mkdirSync } from 'node:fs'
import { dirname } from 'node:path'

import { createBackend } from '../../server/backend.ts'
import { type DevServer, startServer } from '../../server/startServer.ts'
import { inProject } from './project.ts'
import { loadSettings } from './settings.ts'
import { buildFolder, type WebBuild } from './webBuild.ts'

const DEFAULT_PORT = 8080
const DATABASE_FILE = inProject('.cache/server.db')

/** Starts the development server for a person: on the port of `PORT`, telling which user actions arrive. */
export async function serve(build: WebBuild): Promise<DevServer> {
  const { signKey } = loadSettings()
  const port = Number(process.env.PORT || DEFAULT_PORT)
  mkdirSync(dirname(DATABASE_FILE), { recursive: true })
  const { answer, unlocks } = createBackend({
    signKey,
    file: DATABASE_FILE,
    // The name alone: the details of an action may hold her records.
    onUserAction: ({ action }) => console.log(`User action ${JSON.stringify(action)}`),
  })
  if (process.env.FORCE_UNLOCK_USER_ID) unlocks.grant(Number(process.env.FORCE_UNLOCK_USER_ID))
  console.log('This is a development server: it believes every Apple, Google and WeChat sign-in without asking them.')
  try {
    return await startServer({ port, folder: buildFolder(build), answer })
  } catch (error) {
    const isTaken = error instanceof Error && 'code' in error && error.code === 'EADDRINUSE'
    throw isTaken ? new Error(`Port ${port} is in use. Choose another one with PORT.`) : error
  }
}
