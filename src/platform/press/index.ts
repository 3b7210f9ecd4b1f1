/*
 * Adds no properties to a pressable view, so arrow keys go unreported here.
 */
import type { Press } from './types'

export const press: Press = { hasHitSlop: true, propsFor: () => ({}), arrowKeyProps: () => ({}) }
