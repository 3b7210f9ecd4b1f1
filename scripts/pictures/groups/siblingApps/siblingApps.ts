// The maker's applications on the Discovery tab, and the buttons of the viewer of their screenshots.
import { type PictureTree, square } from '../../kit/drawing.ts'
import { gray, mix, slate, white } from '../../kit/palette.ts'
import { glyph } from '../../kit/phosphor.ts'
import { box, cross, disc, gradient, stroke } from '../../kit/shapes.ts'
import { logoTile } from '../logo.ts'
import { type Look, looks } from './looks.ts'
import { screenshots } from './screens.ts'

const tile = ({ hue, glyphs }: Look, radius: number) =>
  gradient(mix(hue.soft, hue.main, 0.15), hue.main, (paint) => box(0, 0, 100, 100, radius, paint)) +
  glyph(`${glyphs[0]}-fill`, 50, 50, 56, white)

function picturesOf(appKey: string, look: Look): PictureTree {
  // On a tile of 100, a radius of 50 gives a full circle and 24 a rounded square. 'period' is the
  // one key that takes logoTile instead of a tile made from its look.
  const icon = (radius: number) => square(60, 100, appKey === 'period' ? logoTile(radius) : tile(look, radius))
  // An application with titles gets one set for each language, under keys such as 'screens_zh_TW';
  // one without gets a single set under 'screens'. Whoever looks up a picture has to allow for
  // both forms.
  const lists = look.titles
    ? Object.entries(look.titles).map(([language, titles]) => [`screens_${language}`, screenshots(look, titles)])
    : [['screens', screenshots(look)]]
  return { iconRound: icon(50), iconRoundRect: icon(24), ...Object.fromEntries(lists) }
}

export const veltoApps = Object.fromEntries(Object.entries(looks).map(([key, look]) => [key, picturesOf(key, look)]))

export const viewerIcons = {
  'close-circle': square(24, 24, disc(12, 12, 12, gray.deep), cross(12, 12, 11, white)),
  'btn-left': square(24, 24, stroke('M14 6.5L8.5 12L14 17.5', slate, 2)),
  'btn-right': square(24, 24, stroke('M10 6.5L15.5 12L10 17.5', slate, 2)),
}
