import { done, type Fake, quiet } from '../native/Fake'

export const otherApps = () => ({ packages: [] as string[], schemes: ['https'], opened: [] as string[] })

export default (({ os, keep }) => {
  const { packages, schemes, opened } = keep(otherApps)
  const linking = quiet({
    getInitialURL: async () => null,
    canOpenURL: async (url: string) => schemes.includes(url.split(':')[0]!),
    openURL: async (url: string) => void opened.push(url),
    openSettings: done,
  })
  const androidPackages = {
    isInstalled: async (name: string) => packages.includes(name),
    open: async (name: string, url: string | null) => void opened.push(url ?? name),
    getInstaller: async () => null,
  }
  return { IntentAndroid: linking, LinkingManager: linking, AndroidPackages: os === 'android' ? androidPackages : null }
}) satisfies Fake
