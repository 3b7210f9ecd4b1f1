import type { ScrollPriority as Type } from './types'

/** A browser cancels the gesture by itself. */
export const ScrollPriority: Type = ({ children }) => children
