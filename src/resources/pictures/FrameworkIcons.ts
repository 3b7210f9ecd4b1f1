import { frameworkIcons } from '../generated/pictures/tables'
import type { Picture } from './Picture'

export type FrameworkIconKey = keyof typeof frameworkIcons

/** A picture of the shared controls. */
export const getIcon = (key: FrameworkIconKey): Picture => frameworkIcons[key]
