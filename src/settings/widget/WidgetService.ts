import { DefaultRecordMode } from '@/domain/members/RecordMode'
import { DateTimeUtil, MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import { BaseService } from '@/framework/modules/BaseService'
import { log } from '@/framework/util/log'
import type { Device } from '@/platform/device/types'
import type { WidgetStore } from '@/platform/widget-store/types'

import { describeMember, type WidgetMemberEntry } from './describeMember'
import { getWidgetStyleById, getWidgetThemeColors, type WidgetImage, WidgetStyles } from './WidgetStyles'

declare module '@/framework/catalogue' {
  interface Services {
    WidgetService: WidgetService
  }
}

const WIDGET_GROUP = 'group.com.harrowdel.tessamoor'
const WIDGET_KEY = 'widget'
const QUIET_MS = 500
const FIRST_IOS_WITH_WIDGETS = 14

/** The widget's whole interface. The fields of the member are those of the current one. */
export interface WidgetPayload extends Omit<WidgetMemberEntry, 'recordKey'> {
  version: string
  status: { dateTime: number; randomValue: number }
  language: string
  members: WidgetMemberEntry[]
  style: { person: string; refresh: string; start: string; colors: Record<string, string | undefined> }
}

/** Keeps the home-screen widget supplied with every member's timeline, in her colours and her language. */
export class WidgetService extends BaseService {
  /** Differs from start to start, so that the widget notices a new run of the application. */
  private readonly randomValue = Math.floor(Math.random() * 1_000_000)
  /** Kept when the data is loaded again, because the widget keeps its text too. */
  private lastText: string | undefined
  private described: { today: number; value: WidgetMemberEntry[]; isCurrent: () => boolean } | undefined
  private refreshTimer: ReturnType<typeof setTimeout> | undefined

  constructor(private readonly phone: { device: Device; widgetStore: WidgetStore }) {
    super('WidgetService')
  }

  /** Runs inside every dispatch, so it only moves a timer. */
  override onDataChanged(): void {
    if (!this.isDataLoaded()) return
    clearTimeout(this.refreshTimer)
    this.refreshTimer = setTimeout(() => log.guard('refreshing the widget', () => this.updateData()), QUIET_MS)
  }

  override destroy(): void {
    clearTimeout(this.refreshTimer)
    super.destroy()
  }

  async updateData(): Promise<void> {
    // Half-loaded data would blank the widget, and the end of the loading brings a refresh of its own.
    if (!this.isDataLoaded()) return
    // Lists that could not be read only look empty. The widget goes on showing what it had.
    if ((['members', 'periods', 'phases'] as const).some((list) => this.hasLoadFailed(list))) return
    const payload = this.buildPayload()
    const text = JSON.stringify(payload)
    if (text === this.lastText) return
    this.lastText = text
    await this.syncData(payload)
  }

  /** Never fails: the widget goes on showing what it had. */
  async syncData(payload: WidgetPayload): Promise<void> {
    const { widgetStore, device } = this.phone
    try {
      await widgetStore.setItem(WIDGET_GROUP, WIDGET_KEY, JSON.stringify(payload))
      const isOldIOS = device.os === 'ios' && parseInt(device.systemVersion, 10) < FIRST_IOS_WITH_WIDGETS
      if (!isOldIOS) widgetStore.reloadAllTimelines()
    } catch (error) {
      log.error('could not feed the widget', error)
    }
  }

  private buildPayload(): WidgetPayload {
    const members = this.describeMembers()
    const currentKey = this.getService('MemberService').getCurMemberKey()
    const current = members.find(({ recordKey }) => recordKey === currentKey)
    const now = Date.now()
    return {
      version: this.getAppConfig().version,
      status: { dateTime: now - (now % MINUTE_MS), randomValue: this.randomValue },
      language: this.getSetting('runningLang'),
      name: current?.name || '我',
      isMinor: current?.isMinor,
      recordMode: current?.recordMode ?? DefaultRecordMode,
      period: current?.period ?? [],
      members,
      style: this.describeStyle(),
    }
  }

  /** Built again only when the data behind it has changed: an upload changes the store every second. */
  private describeMembers(): WidgetMemberEntry[] {
    const today = DateTimeUtil.getTodayTime()
    if (this.described?.today === today && this.described.isCurrent()) return this.described.value
    const { store, services: app } = this.getModuleManager()
    const { value, isCurrent } = store.track(() => {
      // Read here so that a change of language counts: the store does not notice that names are translated.
      this.getSetting('runningLang')
      const { MemberService: people } = app
      return [...people.getLocalMembers(), ...people.getNetMembers()].map((each) => describeMember(app, each))
    })
    this.described = { today, value, isCurrent }
    return value
  }

  private describeStyle(): WidgetPayload['style'] {
    const { device, widgetStore } = this.phone
    const style = getWidgetStyleById(this.getSetting('widgetSetting').style) ?? WidgetStyles[0]
    const { person, refresh, start, colors } = style.components
    const locate = (image: WidgetImage) =>
      device.os === 'ios' ? image.iosName : widgetStore.locatePicture(image.picture)
    return {
      person: locate(person),
      refresh: locate(refresh),
      start: locate(start),
      colors: { ...colors, ...getWidgetThemeColors(this.getSetting('theme')) },
    }
  }
}
