/** An endless answer must not fill the phone. */
export const MAX_DOWNLOAD_BYTES = 20 * 1024 * 1024

/** The application's documents folder. A path is relative to it and begins with "/". */
export interface Files {
  /**
   * Stores what the address answers, up to `MAX_DOWNLOAD_BYTES`. On a phone it goes on while the application is in the
   * background. A cancelled download may leave a part of the file.
   */
  download(url: string, path: string, signal?: AbortSignal): Promise<{ status: number; bytesWritten: number }>
  /** Where a picture view finds the file. */
  locate(path: string): string
  /** Removes every file whose path begins with `pathPrefix`. */
  removeAll(pathPrefix: string): Promise<void>
}
