import { baseIcons } from './groups/baseIcons.ts'
import { greetings } from './groups/cards.ts'
import { backupClouds, commonIcons, frameworkIcons } from './groups/common.ts'
import { markerIcons, themeIcons } from './groups/dayMarks.ts'
import { statIcons } from './groups/events/fluids.ts'
import { statusIcons } from './groups/events/statusIcons.ts'
import { characterIcons } from './groups/homePatterns.ts'
import { bannerIcons, bottomDrawerIcons, tabIcons } from './groups/navigation.ts'
import { operationIcons } from './groups/operations.ts'
import { veltoApps, viewerIcons } from './groups/siblingApps/siblingApps.ts'
import { widgetIcons } from './groups/widget.ts'
import type { PictureTree } from './kit/drawing.ts'

/** Every table of the registry. A drawing that stands under two keys becomes one file, named after the first. */
export const tables: Record<string, PictureTree> = {
  operationIcons,
  commonIcons,
  tabIcons,
  bannerIcons,
  bottomDrawerIcons,
  statIcons,
  statusIcons,
  guideIcons: { ...greetings, ...backupClouds },
  baseIcons,
  frameworkIcons,
  themeIcons,
  markerIcons,
  characterIcons,
  widgetIcons,
}

/** Those of the module "ad". They get a file of their own, which the start does not run. */
export const adTables: Record<string, PictureTree> = { veltoApps, viewerIcons }
