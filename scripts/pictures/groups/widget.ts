// The home-screen widget in its four looks. The previews show only a name and numbers, so one serves every language.
import { ThemeColors } from '../../../src/domain/theme/Theme.ts'
import { drawing, mapValues } from '../kit/drawing.ts'
import { lettering } from '../kit/lettering.ts'
import { solid } from '../kit/lineIcon.ts'
import { ink, white } from '../kit/palette.ts'
import { glyph } from '../kit/phosphor.ts'
import { box, disc, drop, fade, fill, gradient, ring, stroke, within } from '../kit/shapes.ts'

type Look = { ground: string; foreground: string; legend: string }

const PERIOD = ThemeColors.red
const whole = (color: string) => box(0, 0, 336, 160, 22, color)
/**
 * Has square corners and reaches down to 92 + 68 = 160, so it relies on a clip to follow the
 * widget's rounded corners.
 */
const lowerBand = (color: string) => box(0, 92, 336, 68, 0, color)

/** What shows through a transparent widget. */
const wallpaper = (from: string, to: string) =>
  gradient(from, to, whole) + fade(0.13, fill('M0 120Q70 60 160 104T336 70V160H0Z', white), disc(222, 20, 46, white))

const signs = { person: 'user-fill', refresh: 'arrows-clockwise-bold', start: 'play-circle-fill' }

/** The third day of a period: two days recorded before it, two more predicted. */
function week({ foreground, legend }: Look) {
  return [11, 12, 13, 14, 15, 16, 17].map((date, index) => {
    const x = 36 + index * 44
    // Days 12 to 14 are filled, 15 and 16 only ringed. Day 14 has a wider ring as well, whose
    // inner edge at 17.2 leaves a gap around the disc of 15.
    const recorded = date >= 12 && date <= 14
    const predicted = date === 15 || date === 16
    return [
      recorded ? disc(x, 126, 15, PERIOD) : '',
      predicted ? ring(x, 126, 14.2, PERIOD, 1.6) : '',
      date === 14 ? ring(x, 126, 18, PERIOD, 1.6) : '',
      lettering(`${date}`, x, 126, 14, recorded ? white : predicted ? foreground : legend),
    ].join('')
  })
}

/**
 * The ground is clipped to the rounded outline; the white there gives only the shape and is not
 * seen. The first arc covers about 64 degrees from the top, 5/28 of the circle, which fits the
 * three recorded and two predicted days beside '/ 28'.
 */
const preview = (look: Look) =>
  drawing(
    336,
    160,
    within(whole(white), look.ground),
    fade(0.16, ring(50, 47, 27, look.foreground, 6)),
    stroke('M50 20A27 27 0 0 1 74.3 35.3', PERIOD, 6),
    stroke('M58.3 72.7A27 27 0 0 1 28.2 62.9', ThemeColors.yellow, 6),
    drop(50, 46, 24, PERIOD),
    glyph(signs.person, 101, 28, 13, look.legend),
    lettering('Mia', 122, 28, 12, look.legend),
    lettering('3', 105, 58, 36, look.foreground),
    lettering('/ 28', 138, 64, 17, look.legend),
    glyph(signs.refresh, 254, 47, 20, look.legend),
    glyph(signs.start, 296, 47, 44, PERIOD),
    ...week(look),
  )

const dark = { foreground: white, legend: white }
const light = { foreground: ink, legend: '#747A8E' }

/**
 * In white-100 the inner box is 1 smaller on every side and has a radius of 21 instead of 22, so
 * the first colour remains as an even rim.
 */
const looks: Record<string, Look> = {
  'dark-100': { ...dark, ground: whole('#0B3049') + fade(0.1, lowerBand(white)) },
  'white-100': {
    ...light,
    ground: whole('#E4E8F0') + within(box(1, 1, 334, 158, 21, white), whole(white), lowerBand('#F1F2F6')),
  },
  'dark-0': { ...dark, ground: wallpaper('#44528F', '#8A6AA8') },
  'white-0': { ...light, ground: wallpaper('#D5EBFA', '#FDE4E6') },
}

/**
 * The signs are also given on their own, in the colours they have in the preview: person and
 * refresh follow the legend, while start keeps PERIOD in every look.
 */
export const widgetIcons = mapValues(looks, (look) => ({
  preview: preview(look),
  person: solid(signs.person, look.legend),
  refresh: solid(signs.refresh, look.legend),
  start: solid(signs.start, PERIOD),
}))
