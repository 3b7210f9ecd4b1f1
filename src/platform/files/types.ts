/** The application's documents folder. A path is relative to it and begins with "/". */
export interface Files {
  /** Stores whatever the address answers. On a phone it goes on while the application is in the background. */
  download(url: string, path: string): Promise<{ status: number; bytesWritten: number }>
  /** Where a picture view finds the file. */
  locate(path: string): string
  /** Removes every file whose path begins so. */
  removeAll(pathPrefix: string): Promise<void>
}
