import type { ViewInstance } from 'react-native'

export interface ViewCapture {
  /** Draws a view that is laid out, whether or not it can be seen, into a PNG file, and answers the file's address. */
  toPng(view: ViewInstance, fileName: string): Promise<string>
}
