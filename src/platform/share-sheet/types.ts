export interface ShareContent {
  /** The address of a PNG file. */
  url: string
  title?: string
}

export interface ShareSheet {
  /** Offers a picture to other applications. Settles when the sheet has closed. */
  open(content: ShareContent): Promise<void>
}
