/*
 * Merges the pictures of all event groups, the operation buttons and one settings glyph into a
 * single lookup by path.
 */
import { gray } from '../../kit/palette.ts'
import { glyph } from '../../kit/phosphor.ts'
import { drawerSigns, periodButtons } from '../operations.ts'
import { abdomenSymptoms, bodySymptoms, symptomGroup } from './body.ts'
import { feelings, headSymptoms, pains } from './faces.ts'
import { discharge, menstruation, stool } from './fluids.ts'
import { foodAndDrink } from './food.ts'
import { intimacy } from './intimacy.ts'
import { item } from './item.ts'
import { measurements } from './measurements.ts'
import { medicines } from './medicines.ts'
import { records } from './records.ts'
import { sports } from './sports.ts'

/**
 * A key found in both sources takes the picture from periodButtons. The const assertion keeps each
 * pair a tuple, so Object.fromEntries can still infer the picture type.
 */
const operations = Object.entries({ ...drawerSigns, ...periodButtons }).map(
  ([key, picture]) => [`operation/${key}`, picture] as const,
)

/**
 * On equal keys the later spread silently wins, so keep paths unique across the groups.
 */
export const statusIcons = {
  ...menstruation,
  ...pains,
  ...discharge,
  ...feelings,
  ...intimacy,
  ...stool,
  ...records,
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
