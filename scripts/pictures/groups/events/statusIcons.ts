import { glyph } from '../../kit/iconSets.ts'
import { gray } from '../../kit/palette.ts'
import { drawerSigns, periodButtons } from '../operations.ts'
import { foodAndDrink, sports } from './activities.ts'
import { abdomenSymptoms, bodySymptoms, measurements, restAndRecords, symptomGroup } from './body.ts'
import { feelings, headSymptoms, pains } from './faces.ts'
import { discharge, menstruation, stool } from './fluids.ts'
import { item } from './item.ts'
import { intimacy, medicines } from './medicines.ts'

const operations = Object.entries({ ...drawerSigns, ...periodButtons }).map(
  ([key, picture]) => [`operation/${key}`, picture] as const,
)

export const statusIcons = {
  ...menstruation,
  ...pains,
  ...discharge,
  ...feelings,
  ...intimacy,
  ...stool,
  ...restAndRecords,
  ...measurements,
  ...symptomGroup,
  ...headSymptoms,
  ...abdomenSymptoms,
  ...bodySymptoms,
  ...medicines,
  ...foodAndDrink,
  ...sports,
  'config/category-gray': item(gray, glyph('gear-six-fill', 24, 24, 28, gray.main)),
  ...Object.fromEntries(operations),
}
