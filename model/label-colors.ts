/** The colours of what people name themselves: labels, teams, projects, roles. They look alike in light and dark. */
export const LABEL_COLORS = {
  gray: { dot: '#8E8E99', soft: 'hsl(240 5% 50% / .12)', name: 'Grey' },
  red: { dot: '#E5484D', soft: 'hsl(358 75% 59% / .12)', name: 'Red: broken, late' },
  rose: { dot: '#E54666', soft: 'hsl(345 75% 59% / .12)', name: 'Rose' },
  orange: { dot: '#F76B15', soft: 'hsl(24 94% 53% / .12)', name: 'Orange' },
  amber: { dot: '#E2A336', soft: 'hsl(39 75% 55% / .14)', name: 'Amber: money, attention' },
  yellow: { dot: '#D5AE39', soft: 'hsl(45 65% 53% / .14)', name: 'Yellow' },
  lime: { dot: '#7CB342', soft: 'hsl(89 46% 48% / .14)', name: 'Lime' },
  green: { dot: '#30A46C', soft: 'hsl(151 55% 42% / .12)', name: 'Green: good, done' },
  teal: { dot: '#12A594', soft: 'hsl(173 80% 36% / .12)', name: 'Teal: customers' },
  cyan: { dot: '#00A2C7', soft: 'hsl(191 100% 39% / .12)', name: 'Cyan' },
  blue: { dot: '#3E63DD', soft: 'hsl(226 70% 55% / .12)', name: 'Blue: requests, improvements' },
  indigo: { dot: '#5B5BD6', soft: 'hsl(240 60% 60% / .12)', name: 'Indigo' },
  violet: { dot: '#8E4EC6', soft: 'hsl(272 51% 54% / .12)', name: 'Violet: new things, ideas' },
  purple: { dot: '#AB4ABA', soft: 'hsl(292 45% 51% / .12)', name: 'Purple' },
  pink: { dot: '#D6409F', soft: 'hsl(322 65% 55% / .12)', name: 'Pink' },
  brown: { dot: '#A07553', soft: 'hsl(26 32% 48% / .14)', name: 'Brown' },
}
export type LabelColor = keyof typeof LABEL_COLORS

export const isLabelColor = (text: string): text is LabelColor => Object.hasOwn(LABEL_COLORS, text)

/** A colour of one's own, in place of one of the palette. */
export const isHexColor = (text: string) => /^#[\da-f]{6}$/i.test(text)

export const colorDot = (color: string) => (isHexColor(color) ? color : ofPalette(color).dot)

/** To stand behind a text. */
export const colorSoft = (color: string) => (isHexColor(color) ? `${color}1f` : ofPalette(color).soft)

const ofPalette = (name: string) => LABEL_COLORS[isLabelColor(name) ? name : 'gray']

/** Dark enough for white letters on it. */
export const colorTile = (color: string) => `color-mix(in srgb, ${colorDot(color)}, black 35%)`
