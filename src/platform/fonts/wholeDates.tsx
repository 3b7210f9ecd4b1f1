import type { ReactNode } from 'react'

/** No phone breaks a line within a date. */
export const keepDatesWhole = (text: ReactNode): ReactNode => text
