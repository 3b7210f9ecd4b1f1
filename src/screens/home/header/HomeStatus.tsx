/*
 * Feeds the label and tone from `readStatus` into `StatusPicture`, read through the store for the
 * given tab.
 */
import type { HomeTabKey } from '@/domain/home/homeTabs'
import { useRead } from '@/framework/store/hooks'

import { readStatus } from './readStatus'
import { StatusPicture } from './StatusPicture'

export function HomeStatus({ tabKey }: { tabKey: HomeTabKey }) {
  return <StatusPicture {...useRead((app) => readStatus(app, tabKey))} />
}
