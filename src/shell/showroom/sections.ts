import type { ComponentType } from 'react'

import { BadgesSection } from './sections/BadgesSection'
import { BarsSection } from './sections/BarsSection'
import { DialogSection } from './sections/DialogSection'
import { MenusSection } from './sections/MenusSection'
import { PagerSection } from './sections/PagerSection'
import { PickerSection } from './sections/PickerSection'
import { RowsSection } from './sections/RowsSection'
import { TabsSection } from './sections/TabsSection'
import { TextSection } from './sections/TextSection'

/** One entry for each family of controls. A section fills the page below the header. */
export const sections: Record<string, ComponentType> = {
  Text: TextSection,
  Badges: BadgesSection,
  Bars: BarsSection,
  Menus: MenusSection,
  Pager: PagerSection,
  Rows: RowsSection,
  Tabs: TabsSection,
  Dialogs: DialogSection,
  Pickers: PickerSection,
}
