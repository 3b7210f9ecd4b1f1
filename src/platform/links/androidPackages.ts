import { requireOptionalNativeModule } from 'expo'

interface AndroidPackages {
  isInstalled(packageName: string): Promise<boolean>
  open(packageName: string, url: string | null): Promise<void>
  getInstaller(): Promise<string | null>
  hideRecentPicture(isHidden: boolean): Promise<void>
}

/** Our own native module, in `modules/android-packages/`. Null on iOS. */
export const getAndroidPackages = () => requireOptionalNativeModule<AndroidPackages>('AndroidPackages')
