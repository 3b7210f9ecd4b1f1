// The pictures with words in them: the greetings of the setup and the cards she shares.
import { ThemeColors } from '../../../src/domain/theme/Theme.ts'
import { drawing } from '../kit/drawing.ts'
import { lettering } from '../kit/lettering.ts'
import { blue, green, ink, leaf, pink, slate, white, yellow } from '../kit/palette.ts'
import { box, disc, fill, heart, move, sparkle, stroke, turn } from '../kit/shapes.ts'
import { blossom, logoTile } from './logo.ts'

/**
 * The twig is drawn upward from 0, 0 to a tip at -44, then its foot is moved to x, y and turned
 * about that point. In a greeting, -90 and 90 lay two twigs outward from the blossom, with their
 * feet at 126 and 154.
 */
const sprig = (x: number, y: number, degrees: number) =>
  turn(
    degrees,
    x,
    y,
    move(
      x,
      y,
      1,
      stroke('M0 0V-30', leaf.soft, 1.8),
      fill('M0-8Q-13-8-13-20Q0-20 0-8ZM0-15Q13-15 13-27Q0-27 0-15ZM0-27Q-8-35 0-44Q8-35 0-27Z', leaf.soft),
    ),
  )

/** Softens the corners of large characters. The width is in the font's own units. */
const rounded = (color: string, text: string) =>
  `<g stroke="${color}" stroke-width="16" stroke-linejoin="round">${text}</g>`

/**
 * The ornaments have fixed places, so just the text and its size vary. The size has to suit the
 * length: 'Thank you' takes 46 where 'Welcome' takes 50.
 */
const greeting = (text: string, size: number) =>
  drawing(
    280,
    120,
    rounded(pink.main, lettering(text, 140, 50, size, pink.main)),
    sprig(126, 100, -90),
    sprig(154, 100, 90),
    blossom(140, 100, 24, pink.soft, yellow.main),
    sparkle(20, 22, 16, yellow.soft),
    sparkle(34, 10, 8, blue.soft),
    turn(18, 260, 18, heart(260, 18, 15, pink.soft)),
    sparkle(256, 88, 10, green.soft),
  )

/**
 * These are drawn while the module loads, so a character that lettering lacks throws before any
 * file is written.
 */
export const greetings = {
  'welcome-zh-Hans': greeting('欢迎您', 52),
  'welcome-zh-Hant': greeting('歡迎您', 52),
  'welcome-en': greeting('Welcome', 50),
  'thanks-zh-Hans': greeting('谢谢您', 52),
  'thanks-zh-Hant': greeting('謝謝您', 52),
  'thanks-en': greeting('Thank you', 46),
}

/**
 * The parts of the caller come last and so lie over the background. They have to start below the
 * app's name at 124.
 */
const card = (appName: string, ...parts: string[]) =>
  drawing(
    360,
    540,
    box(0, 0, 360, 540, 0, pink.pale),
    disc(350, 10, 80, '#FFDFE9'),
    fill('M0 490Q90 455 190 490T360 480V540H0Z', pink.light),
    sprig(36, 520, -14),
    sprig(326, 524, 16),
    blossom(62, 510, 30, white, yellow.soft),
    blossom(298, 514, 24, white, yellow.soft),
    sparkle(48, 70, 18, white),
    sparkle(312, 120, 12, yellow.soft),
    move(148, 36, 0.64, logoTile(24)),
    lettering(appName, 180, 124, 26, ink),
    ...parts,
  )

/** Four weeks of a calendar: a period, and the fertile days around an ovulation. */
function sampleMonth() {
  const days = Array.from({ length: 28 }, (_, index) => {
    // Day 17 has index 16, so column 2 and row 2: x is 66 + 76 = 142 and y is 228 + 84 = 312.
    const [day, x, y] = [index + 1, 66 + (index % 7) * 38, 228 + Math.floor(index / 7) * 42]
    // Days 2 to 6 are red and 13 to 18 yellow. The others stay undefined, which below means a
    // white box with a slate number.
    const color = day >= 2 && day <= 6 ? ThemeColors.red : day >= 13 && day <= 18 ? ThemeColors.yellow : undefined
    return box(x - 16, y - 16, 32, 32, 10, color ?? white) + lettering(`${day}`, x, y, 14, color ? white : slate)
  })
  // The day boxes span 50 to 310 across and 212 to 370 down, which leaves 18 points of the panel
  // on each side. The hearts mark the upper right corner of day 17 and must move with it; the
  // larger white one forms a rim round the pink one.
  return box(32, 194, 296, 194, 24, white) + days.join('') + heart(155, 297, 14, white) + heart(155, 297, 10, pink.main)
}

const shareCard = (appName: string, promise: string, hint: string) =>
  card(appName, lettering(promise, 180, 160, 16, pink.deep), sampleMonth(), lettering(hint, 180, 424, 14, slate))

/** The screen writes the code into the white box, from 35 % to 47.5 % of the height. */
const inviteCard = (appName: string, title: string, ...steps: string[]) =>
  card(
    appName,
    lettering(title, 180, 160, 16, pink.deep),
    box(32, 181, 296, 84, 22, white),
    ...steps.map(
      (step, index) =>
        disc(180, 296 + index * 58, 10, pink.main) +
        lettering(`${index + 1}`, 180, 296 + index * 58, 12, white) +
        lettering(step, 180, 321 + index * 58, 14, slate),
    ),
  )

/**
 * The app's name is an argument of its own and also part of the hint or a step, so both have to
 * change together. A fourth step would put its text at 495, on the wave at the foot of the card.
 */
export const cards = {
  'share-app-zh': shareCard('Tessamoor', '记录经期，读懂自己', '在应用商店搜索 Tessamoor'),
  'share-app-zh-TW': shareCard('Tessamoor', '記錄經期，讀懂自己', '在應用程式商店搜尋 Tessamoor'),
  'share-app-en': shareCard('Quorvane', 'Track your cycle. Know yourself.', 'Search for Quorvane in your app store'),
  'invite-share-code-zh': inviteCard(
    'Tessamoor',
    '邀请你一起记录',
    '打开 Tessamoor',
    '选择「输入邀请码」',
    '填入上面的邀请码',
  ),
  'invite-share-code-zh-TW': inviteCard(
    'Tessamoor',
    '邀請你一起記錄',
    '開啟 Tessamoor',
    '選擇「輸入邀請碼」',
    '填入上方的邀請碼',
  ),
  'invite-share-code-en': inviteCard(
    'Quorvane',
    'Let’s keep track together',
    'Open Quorvane',
    'Choose “Enter Invite Code”',
    'Type in the code above',
  ),
}
