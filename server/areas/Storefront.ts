import type { Endpoints } from '../api.ts'
import { refuse } from '../Refusal.ts'
import { Area, type Ground } from './Area.ts'

const TABLES =
  'create table if not exists upgradeUsers (userId integer primary key references accounts on delete cascade)'

// oxfmt-ignore
const APP_KEYS = [
  'baby', 'water', 'sleep', 'pills', 'period', 'ledger', 'days', 'pantry', 'plants', 'words', 'focus', 'reading',
]

type LinkType = 'AppDetail' | 'StoreHome' | 'StoreSearch'

/** Without a link to an application's page, the client makes one from the store id, which only it knows. */
const APP_STORE_LINKS: Record<LinkType, string> = {
  AppDetail: '',
  StoreHome: 'itms-apps://itunes.apple.com/',
  StoreSearch: 'itms-apps://itunes.apple.com/search',
}

const miStoreLinks = (packageName: string): Record<LinkType, string> => ({
  AppDetail: `mimarket://details?id=${encodeURIComponent(packageName)}`,
  StoreHome: '',
  StoreSearch: `mimarket://search?q=${encodeURIComponent(packageName)}`,
})

/** What the maker offers: its applications, the links to them, an update, and a move to a new application. */
export class Storefront extends Area {
  /** The keys of each position, the first with the highest weight. */
  rankings = { appHome: APP_KEYS, appDetail: APP_KEYS }
  linkType: LinkType = 'AppDetail'
  /** Told to every client, which compares the versions itself. */
  update: object | undefined
  newApp: { appName: string; packageName: string; appId: string } | undefined

  constructor(ground: Ground) {
    super(ground, TABLES)
  }

  readonly endpoints: Endpoints = {
    getVeltoApps: {
      signed: false,
      answer: ({ adPos }) => {
        if (adPos !== 'appHome' && adPos !== 'appDetail') refuse(400, 'invalid adPos')
        return { veltoApps: this.rankings[adPos].map((appKey, place) => ({ appKey, weight: 100 - place })) }
      },
    },
    getAppStoreDeeplink: { signed: true, answer: () => this.chooseLink(APP_STORE_LINKS) },
    getMiStoreDeeplink: { signed: true, answer: ({ target = '' }) => this.chooseLink(miStoreLinks(target)) },
    checkAppUpdate: { signed: false, answer: () => ({ updateInfo: this.update }) },
    checkNewAppInfo: { signed: false, answer: () => ({ appInfo: this.newApp }) },
    addUpgradeUser: {
      signed: true,
      answer: (params) => {
        this.database.run('insert or ignore into upgradeUsers values (?)', this.accounts.authenticate(params))
        return { res: true }
      },
    },
  }

  private chooseLink(links: Record<LinkType, string>) {
    return { linkInfo: { linkType: this.linkType, link: links[this.linkType] } }
  }
}
