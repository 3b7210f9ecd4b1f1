/*
 * Starts haptic feedback without making the caller wait. A rejected promise ends in the log, so
 * callers have nothing to handle, and the type 'none' never reaches the platform.
 */
import { haptics } from '@/platform/haptics'

import { log } from '../../util/log'

export const VibrateType = { None: 'none', Light: 'light', Medium: 'medium', Heavy: 'heavy' } as const
export type VibrateType = (typeof VibrateType)[keyof typeof VibrateType]

const report = (error: unknown) => log.error('Add hapticFeedback error', error)

export const HapticUtil = {
  feedback(this: void, type: VibrateType = VibrateType.Light): void {
    if (type !== VibrateType.None) haptics.impact(type).catch(report)
  },

  clockTick(this: void): void {
    haptics.tick().catch(report)
  },
}
