// The main tabs, the header's tabs, and the stretched pieces that make the edges of bars and drawers.
import { drawing } from '../kit/drawing.ts'
import { icon, line, type Outline } from '../kit/lineIcon.ts'
import { blue, gray, ink, pink, white, yellow } from '../kit/palette.ts'
import { box, dots, fade, fill, move, ring, stroke, within } from '../kit/shapes.ts'
import * as outline from './outlines.ts'

const HEADER = '#F8F9FB'
const SHADOW = '#6D7FB6'
const DRAWER = '#F5F7FC'

const tab = (name: string, shape: string) => ({
  [`${name}-selected`]: line(shape, ink, pink.soft),
  [`${name}-unselected`]: line(shape, gray.deep),
})

export const tabIcons = {
  ...tab('home', 'house'),
  ...tab('stat', 'chart-bar'),
  ...tab('search', 'compass'),
  ...tab('me', 'user'),
}

const headerTab = (name: string, shape: string | Outline) => ({
  [`${name}-gray`]: line(shape, gray.deep),
  [`${name}-dark`]: line(shape, ink, white),
})

const more = (color: string) => icon(dots('48,128 128,128 208,128', 22, color))

/** The header's lower edge, along a path from left to right. */
const headerEdge = (width: number, edge: string, ...parts: string[]) =>
  drawing(width, 10, fill(`${edge}V0H-1Z`, HEADER), stroke(edge, gray.pale, 1), ...parts)

const hanger = (x: number) => stroke(`M${x} 2V10`, gray.soft, 1.5) + ring(x, 2.5, 1.75, yellow.main, 1.2, white)

export const bannerIcons = {
  'menu-dark': icon(stroke('M28 52H228M28 128H164M28 204H228', ink, 26)),
  'more-dark': more(ink),
  'more-gray': more(gray.deep),
  'config-gray': line('gear-six', gray.deep),
  'border-line': headerEdge(16, 'M-1 1.5H17'),
  'border-arc': headerEdge(120, 'M-1 1.5H4C24 1.5 30 9.5 60 9.5S96 1.5 116 1.5H121'),
  'border-hook': headerEdge(120, 'M-1 1.5H121', hanger(36), hanger(84)),
  ...headerTab('calendar', 'calendar-dots'),
  ...headerTab('period', outline.cycle),
  ...headerTab('menstrual', 'drop'),
  ...headerTab('weight', outline.scales),
  ...headerTab('temperature', 'thermometer'),
  ...headerTab('height', outline.heightRule),
  ...headerTab('sleep', 'moon-stars'),
  ...headerTab('status', 'chart-bar'),
  ...headerTab('year-calendar', 'squares-four'),
}

/**
 * A sheet below an edge, with a shadow. The shadow is a stack of faint strokes, because a blur would fade where a
 * piece is cut and show a seam beside the next one.
 */
const sheet = (edge: string, color: string) =>
  [10, 7.5, 5, 3, 1.5].map((width) => fade(0.028, stroke(edge, SHADOW, width))).join('') +
  fill(`${edge}V100H-20Z`, color)

const drawerTop =
  sheet('M0 60V38A18 18 0 0 1 18 20H58C70 20 68 7 82 7H108C122 7 120 20 132 20H172A18 18 0 0 1 190 38V60', DRAWER) +
  box(84, 13, 22, 4, 2, gray.soft)
const drawerPiece = (left: number, width: number) => drawing(width, 35, move(-left, 0, 1, drawerTop))

export const bottomDrawerIcons = {
  'border-arc-left': drawerPiece(0, 20),
  'border-line': drawerPiece(30, 10),
  'border-handle': drawerPiece(55, 80),
  'border-arc-right': drawerPiece(170, 20),
}

const hump = sheet('M-20 27H12C30 27 30 10 50 10S70 27 88 27H120', white)

export const tabBar = {
  'icon-tab-bar-rect': drawing(16, 87, sheet('M-20 27H36', white)),
  // It overlaps the strips by a point on each side, where a second shadow would show as a line.
  'icon-tab-bar-round': drawing(100, 87, within(box(1, 0, 98, 87, 0, white), hump), box(0, 27, 100, 60, 0, white)),
}

/** Stretched over the chosen day of a chart. */
export const chartColumn = drawing(
  8,
  120,
  `<linearGradient id="down" x2="0" y2="1"><stop stop-color="${blue.light}" stop-opacity="0"/>`,
  `<stop offset="1" stop-color="${blue.light}" stop-opacity=".55"/></linearGradient>`,
  box(0, 0, 8, 120, 0, 'url(#down)'),
)
