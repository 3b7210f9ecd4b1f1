import { registerFonts } from '@/platform/fonts'
import { registerWholeFaces } from '@/platform/fonts/wholeFaces'

import { FontFamily } from './fontFaces'

/** Await this before the first text is drawn. If it fails, texts appear in the phone's own font. */
export function loadFonts(): Promise<void> {
  registerWholeFaces({ regular: FontFamily.Regular, medium: FontFamily.Medium })
  return registerFonts({
    [FontFamily.Regular]: require('./generated/fonts/main-regular.ttf'),
    [FontFamily.Medium]: require('./generated/fonts/main-medium.ttf'),
    [FontFamily.LatinRegular]: require('./generated/fonts/latin-regular.ttf'),
    [FontFamily.LatinMedium]: require('./generated/fonts/latin-medium.ttf'),
  })
}
