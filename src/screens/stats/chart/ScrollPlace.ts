import { createContext } from 'react'

/**
 * The column that she has scrolled to. When she changes how the same days are drawn, their list is built anew, and opens
 * there again.
 */
export class ScrollPlace {
  private days?: string
  private column?: number

  note(days: string, column: number | undefined): void {
    this.days = days
    this.column = column
  }

  recall(days: string): number | undefined {
    return days === this.days ? this.column : undefined
  }
}

export const ScrollPlaceContext = createContext(new ScrollPlace())
