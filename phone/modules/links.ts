import declared from '../../src/platform/links/declared.json' with { type: 'json' }
import { done, type Fake, quiet } from '../native/Fake'

/** The other applications that are installed, and the link schemes that one of them opens. */
export const otherApps = () => ({ packages: [] as string[], schemes: ['https'], opened: [] as string[] })

/** Whether Android has been told to leave the picture in its list of recent applications empty. */
export const recentPicture = () => ({ isHidden: false })

const TOLD_PACKAGES = [...declared.markets, ...declared.socialPackages]
const TOLD_SCHEMES = ['http', 'https', 'mailto', 'market', 'itms-apps', ...declared.socialSchemes]

/** A phone tells nothing of an application that the build has not declared. */
export default (({ os, keep }) => {
  const { packages, schemes, opened } = keep(otherApps)
  const takes = (url: string) => schemes.includes(url.split(':')[0]!)
  const linking = quiet({
    getInitialURL: async () => null,
    canOpenURL: async (url: string) => takes(url) && TOLD_SCHEMES.includes(url.split(':')[0]!),
    async openURL(url: string) {
      if (!takes(url)) throw new Error(`Unable to open URL: ${url}`)
      opened.push(url)
    },
    openSettings: done,
  })
  const androidPackages = {
    isInstalled: async (name: string) => packages.includes(name) && TOLD_PACKAGES.includes(name),
    async open(name: string, url: string | null) {
      if (!packages.includes(name)) throw new Error('not installed')
      opened.push(url ?? name)
    },
    getInstaller: async () => null,
    hideRecentPicture: async (isHidden: boolean) => void (keep(recentPicture).isHidden = isHidden),
  }
  return { IntentAndroid: linking, LinkingManager: linking, AndroidPackages: os === 'android' ? androidPackages : null }
}) satisfies Fake
