/*
 * Describes each application as plain data: a hue, five glyph names, a figure and, for some,
 * titles in three languages. The key of an entry becomes its key in the picture tree, and the
 * entry itself is handed to the functions that draw the screens. Order carries meaning in both
 * lists of five: the first glyph stands for the application, and each title belongs to the screen
 * at the same place.
 */
import { blue, brown, green, type Hue, leaf, pink, purple, red, yellow } from '../../kit/palette.ts'

/**
 * The fixed length lets the type checker refuse a missing glyph or a sixth title.
 */
type Five<T> = readonly [T, T, T, T, T]

export interface Look {
  hue: Hue
  /** The icon's glyph, then four things that the application keeps. */
  glyphs: Five<string>
  /** The large figure of its first screen. */
  figure: string
  /** The title of each screenshot. Without them the screenshots have no words, and serve every language. */
  titles?: Record<'zh' | 'zh_TW' | 'en', Five<string>>
}

/**
 * Glyph names are written without a style. The drawing code adds '-fill' or '-duotone', so the
 * first must exist in Phosphor in both and the others in duotone, or glyph throws. The letters of
 * the first name also feed vary, so changing it alters line lengths and columns.
 */
export const looks: Record<string, Look> = {
  baby: {
    hue: red,
    glyphs: ['baby', 'footprints', 'stethoscope', 'baby-carriage', 'ruler'],
    figure: '24+3',
    titles: {
      zh: ['孕期第几周', '产检安排', '孕期日历', '宝宝的成长', '随手记一笔'],
      zh_TW: ['孕期第幾週', '產檢安排', '孕期日曆', '寶寶的成長', '隨手記一筆'],
      en: ['Week by week', 'Check-ups', 'Calendar', 'Growth', 'Quick notes'],
    },
  },
  water: {
    hue: blue,
    glyphs: ['drop', 'pint-glass', 'coffee', 'orange-slice', 'bowl-steam'],
    figure: '1250',
    titles: {
      zh: ['今天喝了多少', '每一杯', '喝水日历', '这一周', '选个杯子'],
      zh_TW: ['今天喝了多少', '每一杯', '喝水日曆', '這一週', '選個杯子'],
      en: ['Today', 'Every cup', 'Calendar', 'This week', 'Pick a drink'],
    },
  },
  sleep: { hue: purple, glyphs: ['moon-stars', 'bed', 'cloud-rain', 'waves', 'alarm'], figure: '7:40' },
  pills: { hue: green, glyphs: ['pill', 'sun-horizon', 'eyedropper', 'first-aid-kit', 'moon'], figure: '2/3' },
  period: {
    hue: pink,
    glyphs: ['flower', 'drop', 'smiley', 'thermometer', 'moon'],
    figure: '19',
    titles: {
      zh: ['周期第几天', '今天的记录', '经期日历', '周期统计', '记录每一天'],
      zh_TW: ['週期第幾天', '今天的記錄', '經期日曆', '週期統計', '記錄每一天'],
      en: ['Your cycle', 'Today', 'Calendar', 'Statistics', 'Log a day'],
    },
  },
  ledger: { hue: yellow, glyphs: ['piggy-bank', 'fork-knife', 'bus', 'house', 't-shirt'], figure: '862' },
  days: { hue: red, glyphs: ['calendar-heart', 'cake', 'airplane-tilt', 'gift', 'confetti'], figure: '128' },
  pantry: { hue: brown, glyphs: ['cooking-pot', 'carrot', 'egg', 'fish', 'bread'], figure: '18:30' },
  plants: { hue: leaf, glyphs: ['potted-plant', 'cactus', 'flower-tulip', 'sun', 'drop'], figure: '4/6' },
  words: { hue: blue, glyphs: ['translate', 'cards', 'speaker-high', 'pencil-simple', 'star'], figure: '7/10' },
  focus: { hue: purple, glyphs: ['hourglass-medium', 'laptop', 'coffee', 'headphones', 'target'], figure: '17:20' },
  reading: { hue: green, glyphs: ['book-open', 'books', 'bookmark-simple', 'quotes', 'eyeglasses'], figure: '216' },
}
