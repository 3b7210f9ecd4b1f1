/*
 * Gives a service two ways to post to the server, one signed and one not, which both run through
 * `send`. That adds the platform, the user and the access token to the caller's parameters, and
 * passes the answer or the failure on unchanged. `init` has to run before the first request, since
 * it hands the configured address and signing key to the transport.
 */
import type { Services } from '../catalogue'
import { BaseService, type ServiceContext } from '../modules/BaseService'
import { DeviceUtil } from '../util/DeviceUtil'
import { isText } from '../util/shapes'
import { isUnknownToken } from './answers'
import { type Fetch, type RequestParams, ServerApi } from './ServerApi'

export const device = `${DeviceUtil.brand}-${DeviceUtil.model}`

/** The base of a service that speaks to the server, for this install and its user. */
export abstract class BaseServerService extends BaseService {
  private readonly serverApi: ServerApi

  constructor(fetch: Fetch, serviceName: keyof Services) {
    super(serviceName)
    this.serverApi = new ServerApi(fetch)
  }

  override init(context: ServiceContext): void {
    super.init(context)
    const { baseUrl, requestSignKey } = this.getAppConfig()
    this.serverApi.setBaseUrl(baseUrl)
    this.serverApi.setSignKey(requestSignKey ?? '')
  }

  protected signed<Data>(
    endpoint: string,
    params?: RequestParams,
    timeoutMs?: number,
  ): Promise<Data | null | undefined> {
    return this.send(params, (all) => this.serverApi.generalPost<Data>(endpoint, all, timeoutMs))
  }

  protected unsigned<Data>(
    endpoint: string,
    params?: RequestParams,
    timeoutMs?: number,
  ): Promise<Data | null | undefined> {
    return this.send(params, (all) => this.serverApi.postWithoutSign<Data>(endpoint, all, timeoutMs))
  }

  /** Any request may be the first to learn that her account has ended. `LoginService` then has to know. */
  private async send<Answer>(params: RequestParams | undefined, post: (all: RequestParams) => Promise<Answer>) {
    // The caller's parameters come last, so one with the name of a base parameter replaces it, and
    // a null there leaves it out of the request.
    const all = { ...this.getBaseParams(), ...params }
    try {
      return await post(all)
    } catch (error) {
      // The token that was sent is the one to report. The stored one may have changed while the
      // request ran.
      const { accessToken } = all
      if (isText(accessToken) && isUnknownToken(error) && this.isDrawable()) {
        this.getService('LoginService').onUnknownToken(accessToken)
      }
      // The caller gets the failure too, whether or not `LoginService` was told.
      throw error
    }
  }

  private getBaseParams(): RequestParams {
    return {
      platform: DeviceUtil.os,
      userUUID: this.getUserUUID(),
      accessToken: this.getUserAccessToken(),
    }
  }
}
