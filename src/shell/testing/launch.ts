import { AdModule } from '@/app_modules/ad/AdModule'
import { AppConfig, AppManifest } from '@/framework/config'
import { ModuleManager } from '@/framework/modules/ModuleManager'

import { TEST_BASE_URL, TEST_SIGN_KEY } from '../../../server/testing/testServer'
import { AppModule } from '../AppModule'
import type { TestPhone } from './TestPhone'

/** The real application without its screens, started on a phone under Node. The caller destroys it. */
export async function launch(phone: TestPhone, config: Partial<AppConfig> = {}): Promise<ModuleManager> {
  const manager = new ModuleManager({
    modules: [new AdModule(phone.fetch), new AppModule(phone)],
    appConfig: new AppConfig({
      version: AppManifest.version,
      baseUrl: TEST_BASE_URL,
      requestSignKey: TEST_SIGN_KEY,
      ...config,
    }),
  })
  // In two parts, as behind the first screen.
  await manager.startup(() => {})
  await phone.settle()
  return manager
}
