import type { AppConfig } from '@/framework/config'
import { t } from '@/framework/i18n/FrameworkI18n'
import { Explanation } from '@/framework/util/Explanation'
import { log } from '@/framework/util/log'
import { DistChannel, Utils } from '@/framework/util/Utils'
import type { AppEvents } from '@/platform/app-events/types'
import type { Device } from '@/platform/device/types'
import type { WechatAuthAnswer, WechatKit } from '@/platform/sign-in/types'

import { CommonLogin, type Credentials } from './CommonLogin'

/** A request made while the application is still coming back to the front may be cut off. */
const RETURN_MS = 300
/** WeChat's answer arrives when she comes back to this application. After this time, none will come. */
const SILENCE_MS = 3000
/** She has gone back, or has said no. WeChat adds no text to these, or one in its own language. */
const DECLINED = [-2, -4]

export class WechatLogin extends CommonLogin {
  private isWXAppInstalled = false
  /** The kit can deliver one answer twice, but the server accepts a code only once. */
  private readonly authCodes = new Set<string>()

  constructor(
    private readonly kit: WechatKit,
    private readonly device: Device,
    private readonly appEvents: AppEvents,
  ) {
    super()
  }

  override async init({ wechatAppId, universalLink }: AppConfig): Promise<void> {
    log.guard('registering with WeChat', () => this.kit.registerApp(wechatAppId, universalLink))
    this.isWXAppInstalled = await this.kit.isWXAppInstalled()
  }

  override checkSupport(): boolean {
    return (this.device.os === 'android' && this.device.distChannel !== DistChannel.Google) || this.isWXAppInstalled
  }

  override async login(): Promise<Credentials> {
    // She may have installed it since the start, having been told that it is missing.
    this.isWXAppInstalled = await this.kit.isWXAppInstalled()
    if (!this.isWXAppInstalled) throw new Explanation(t('common.noWechat'))

    const { errCode, errStr, code, openId, country, lang } = await this.askWechat()
    if (DECLINED.includes(errCode)) throw new Error('sign-in cancelled')
    if (errCode !== 0) throw new Error(errStr || `errCode ${errCode}`)
    if (code && this.authCodes.has(code)) throw new Error('duplicated code')
    if (code) this.authCodes.add(code)

    await Utils.sleep(RETURN_MS)
    return { userInfo: { openId, country, lang }, authInfo: { code } }
  }

  /** When she switches back without a yes or a no, the kit says nothing, and her screen would wait for ever. */
  private askWechat(): Promise<WechatAuthAnswer> {
    const { appEvents } = this
    const answer = this.kit.sendAuthRequest('snsapi_userinfo', String(Date.now()))
    return new Promise((resolve, reject) => {
      let timer: ReturnType<typeof setTimeout> | undefined
      const stopListening = appEvents.onForeground(() => {
        clearTimeout(timer)
        timer = setTimeout(giveUp, SILENCE_MS)
      })
      function giveUp() {
        // She is in WeChat again. (The system may first have asked whether it may open WeChat.)
        if (!appEvents.isInForeground()) return
        stopListening()
        reject(new Error('sign-in cancelled'))
      }
      answer.then(resolve, reject).finally(() => {
        stopListening()
        clearTimeout(timer)
      })
    })
  }
}
