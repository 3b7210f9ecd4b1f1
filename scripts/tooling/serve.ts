import { type DevServer, startServer } from '../../server/startServer.ts'
import { loadSettings } from './settings.ts'
import { buildFolder, type WebBuild } from './webBuild.ts'

const DEFAULT_PORT = 8080

/** Starts the development server for a person: on the port of `PORT`, telling which user actions arrive. */
export async function serve(build: WebBuild): Promise<DevServer> {
  const { signKey } = loadSettings()
  const port = Number(process.env.PORT || DEFAULT_PORT)
  try {
    return await startServer({
      port,
      signKey,
      folder: buildFolder(build),
      // The name alone: the details of an action may hold her records.
      onUserAction: ({ action }) => console.log(`User action ${JSON.stringify(action)}`),
    })
  } catch (error) {
    const isTaken = error instanceof Error && 'code' in error && error.code === 'EADDRINUSE'
    throw isTaken ? new Error(`Port ${port} is in use. Choose another one with PORT.`) : error
  }
}
