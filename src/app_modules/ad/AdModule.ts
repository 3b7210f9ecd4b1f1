import { BaseModule } from '@/framework/modules/BaseModule'
import type { PageInfo } from '@/framework/navigation/pages'
import type { Fetch } from '@/framework/server/ServerApi'

import { AdService } from './AdService'
import { DefaultVeltoApps } from './rankings'

/** The module "ad": the maker's other applications. It stores nothing. */
export class AdModule extends BaseModule {
  constructor(fetch: Fetch, pages: readonly PageInfo[] = []) {
    super('ad', {
      runningFields: [{ key: 'veltoApps', initValue: () => DefaultVeltoApps }],
      services: [new AdService(fetch)],
      pages,
    })
  }
}
