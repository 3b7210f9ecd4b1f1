import type { ComponentType } from 'react'

import { DialogSection } from './sections/DialogSection'
import { PickerSection } from './sections/PickerSection'
import { TextSection } from './sections/TextSection'

/** One entry for each family of controls. A section fills the page below the header. */
export const sections: Record<string, ComponentType> = {
  Text: TextSection,
  Dialogs: DialogSection,
  Pickers: PickerSection,
}
