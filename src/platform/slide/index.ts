/*
 * Leaves `place` out, so callers must check for it first.
 */
import type { Slide } from './types'

export const slide: Slide = {}
