// Runs the application with hot reload: in the browser, or built for a phone by that system's own toolchain.
import { exitWith, run } from './tooling/project.ts'
import { serve } from './tooling/serve.ts'
import { buildAssets } from './tooling/webBuild.ts'

const [target, ...args] = process.argv.slice(2)
const expoArgs = args.filter((argument) => argument !== '--showroom')

await buildAssets().catch(exitWith)
const server = await serve('web').catch(exitWith)

// The Android emulator knows this machine's loopback under an address of its own.
const serverUrl = target === 'android' ? server.url.replace('127.0.0.1', '10.0.2.2') : server.url
const env = {
  EXPO_PUBLIC_SERVER_BASE_URL: process.env.EXPO_PUBLIC_SERVER_BASE_URL || `${serverUrl}api/tessamoor/`,
  EXPO_PUBLIC_SHOWROOM: args.includes('--showroom') ? '1' : '',
}
const command = target === 'web' ? 'expo start --web --localhost' : `expo run:${target}`

await run([command, ...expoArgs].join(' '), { env, live: true }).catch(exitWith)
await server.close()
