import type { PraiseState } from '@/domain/settings'
import { AppManifest } from '@/framework/config'
import { BaseService } from '@/framework/modules/BaseService'
import { log } from '@/framework/util/log'
import { isNumber } from '@/framework/util/shapes'

import { findDottedApp, isPraiseDue } from './badgeRules'

declare module '@/framework/catalogue' {
  interface Services {
    BadgeService: BadgeService
  }
}

type BadgeState = Partial<PraiseState> & { clickTime?: number }

const PRAISE = 'praise'

const newPraiseState = (): PraiseState => ({
  inited: true,
  initTime: Date.now(),
  okTime: 0,
  okVersion: '',
  cancelTime: 0,
})

const withPraiseState = (state: BadgeState): PraiseState => ({ ...newPraiseState(), ...(state.inited && state) })

/** Decides where a red dot is drawn, and remembers what she did about it. A save that fails is only logged. */
export class BadgeService extends BaseService {
  /** How long the Discovery dots stay away after she has opened an application: 7 to 10 days. */
  private quietDays = 0
  /** Set at the first question, because the praise state reaches the store only later. */
  private isPraiseStateMade = false

  constructor() {
    super('BadgeService')
  }

  override postInit(): void {
    this.quietDays = 7 + Math.floor(Math.random() * 4)
  }

  override destroy(): void {
    super.destroy()
    this.isPraiseStateMade = false
  }

  shouldShowTabBadge(tabKey: string): boolean {
    if (tabKey === 'Discovery') return this.shouldShowDiscoveryBadge()
    return tabKey === 'Me' && this.shouldShowItemBadge(PRAISE)
  }

  shouldShowItemBadge(badgeKey: string): boolean {
    if (badgeKey !== PRAISE || !this.isDrawable()) return false
    const state = this.getState(PRAISE)
    if (state.inited) return isPraiseDue(withPraiseState(state), AppManifest.version, Date.now())
    this.makePraiseState()
    return false
  }

  shouldShowDiscoveryBadge(): boolean {
    return this.getDottedApp() !== undefined
  }

  shouldShowAppBadge(appKey: string): boolean {
    return this.getDottedApp() === appKey
  }

  doPraise(): Promise<void> {
    const rating = { okTime: Date.now(), okVersion: AppManifest.version }
    return this.updateState(PRAISE, (state) => ({ ...withPraiseState(state), ...rating }))
  }

  cancelPraise(): Promise<void> {
    const cancelTime = Date.now()
    return this.updateState(PRAISE, (state) => ({ ...withPraiseState(state), cancelTime }))
  }

  /** `badgeKey` is an application's key, or "homeIcon". */
  async clickBadge(badgeKey: string): Promise<void> {
    const clickTime = Date.now()
    if (this.isDrawable()) await this.updateState(badgeKey, (state) => ({ ...state, clickTime }))
  }

  private getDottedApp(): string | undefined {
    if (!this.getSetting('showDiscoveryBadge')) return undefined
    const apps = this.getService('AdService')
      .getVeltoApps('appHome')
      .map(({ appKey }) => {
        const { clickTime } = this.getState(appKey)
        return { appKey, clickTime: isNumber(clickTime) ? clickTime : 0 }
      })
    return findDottedApp(apps, this.quietDays, Date.now())
  }

  /** This is called while a screen is rendered. The command only joins the queue here, and runs afterwards. */
  private makePraiseState(): void {
    if (this.isPraiseStateMade) return
    this.isPraiseStateMade = true
    void this.updateState(PRAISE, withPraiseState)
  }

  private getState(badgeKey: string): BadgeState {
    return this.getSetting('badgeStates')?.[badgeKey] ?? {}
  }

  private async updateState(badgeKey: string, update: (state: BadgeState) => BadgeState): Promise<void> {
    try {
      await this.updateSetting('badgeStates', (states) => ({ ...states, [badgeKey]: update(states?.[badgeKey] ?? {}) }))
    } catch (error) {
      log.error(`the badge ${badgeKey} was not saved`, error)
    }
  }
}
