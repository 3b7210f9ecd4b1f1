export type PhotoSource = 'gallery' | 'camera'

export interface JpegOptions {
  maxWidth: number
  maxHeight: number
  /** From 0 to 1. */
  quality: number
}

/** Her photo library and the camera. A photo is known by its address, which a picture view can show. */
export interface Photos {
  /** Asks her, unless it is granted already. */
  requestCameraPermission(): Promise<boolean>
  /** Lets her choose or take one photo. Null when she cancels. */
  pick(source: PhotoSource): Promise<string | null>
  /** The photo of a `pick` that never answered, because Android had ended the application to make room for the camera. */
  takeLost(): Promise<string | null>
  /** The photo as a JPEG in base64: upright, scaled down to fit, and without metadata. No copy stays behind. */
  toJpeg(uri: string, options: JpegOptions): Promise<string>
  /** Removes the application's own copy of a picked photo. Never fails. */
  discard(uri: string): void
}
