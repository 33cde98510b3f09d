/** The colours people choose from for what they name themselves, such as types and places. */
export const PALETTE_NAMES = ['violet', 'sky', 'orange', 'rose', 'slate']

const COLORS: Record<string, string> = {
  violet: '--c1',
  sky: '--c7',
  orange: '--c2',
  rose: '--c5',
  slate: '--c-other',
  // no longer offered, still stored
  emerald: '--c7',
  teal: '--c7',
  amber: '--c2',
}

export const colorVar = (name: string) => `var(${COLORS[name] ?? COLORS.violet})`
