/**
 * Holds the pixel sizes of both views, the column template built from them, and the day tints,
 * where today wins over quiet.
 */
export type GridView = 'week' | 'month'

export const SIZES = {
  week: { name: 236, head: 78, day: 118, row: 68, avatar: 34 },
  month: { name: 220, head: 64, day: 38, row: 48, avatar: 28 },
}
export const GROUP_HEIGHT = 44

export const columnsOf = (view: GridView, days: number) =>
  `${SIZES[view].name}px repeat(${days}, minmax(${SIZES[view].day}px, 1fr))`

export const columnTint = (isToday: boolean, isQuiet: boolean) =>
  isToday ? 'bg-violet/6' : isQuiet ? 'bg-foreground/3' : ''
