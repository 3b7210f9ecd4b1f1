import { Asset } from 'expo-asset'

const REGULAR_FILE: number = require('@expo-google-fonts/noto-sans-sc/400Regular/NotoSansSC_400Regular.ttf')

/** For Chinese characters only. The line metrics are those of the bundled fonts, so that no line gets taller. */
const WHOLE_FACE: FontFaceDescriptors = {
  unicodeRange: 'U+3000-9FFF, U+FF00-FFEF',
  display: 'swap',
  ascentOverride: '105%',
  descentOverride: '30%',
  lineGapOverride: '0%',
}

/**
 * A computer may have no Chinese font at all, and would leave gaps in the names and notes that she types. The full
 * fonts are large, so the browser fetches one only for a character that the bundled, reduced font lacks.
 */
export function registerWholeFaces({ regular, medium }: { regular: string; medium: string }): void {
  const add = (family: string, file: number) =>
    document.fonts.add(new FontFace(`${family}-Whole`, `url("${Asset.fromModule(file).uri}")`, WHOLE_FACE))
  add(regular, REGULAR_FILE)
  add(medium, require('@expo-google-fonts/noto-sans-sc/500Medium/NotoSansSC_500Medium.ttf'))
}

const OWN_FACES = 'local("PingFangSC-Regular"), local("Microsoft YaHei"), local("NotoSansCJKsc-Regular")'

/** For a page in a frame, whose style sheet names the face "Whole". Settles when the page's text can be drawn. */
export async function lendWholeFace(page: Document): Promise<void> {
  const src = `${OWN_FACES}, url("${Asset.fromModule(REGULAR_FILE).uri}")`
  const rule = `@font-face { font-family: Whole; src: ${src}; unicode-range: ${WHOLE_FACE.unicodeRange} }`
  page.styleSheets[0]?.insertRule(rule)
  await page.fonts.load('14px Whole', page.body.textContent).catch(() => {})
}
