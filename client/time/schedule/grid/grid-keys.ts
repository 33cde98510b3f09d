import type { KeyboardEvent } from 'react'
import type { GridItem } from './grid-items'

/** The arrow keys also reach the days above the people and the names before their days. */
export const DAYS = 'days'
export const NAME = -1

const STEPS: Record<string, [down: number, aside: number]> = {
  ArrowUp: [-1, 0],
  ArrowDown: [1, 0],
  ArrowLeft: [0, -1],
  ArrowRight: [0, 1],
}

/** What a cell is found by: the key of its line, and its day. */
export const cellName = (line: string | undefined, day: number) => `${line} ${day}`

/** Moves the focus to the next cell; `show` builds its line first, where only those in view are. */
export function moveByKey(
  event: KeyboardEvent<HTMLElement>,
  items: GridItem[],
  show: (place: number) => void,
) {
  const { key, currentTarget: grid, target } = event
  const [line = '', day = ''] = ((target as HTMLElement).dataset.cell ?? '').split(' ')
  const step = STEPS[key]
  if (!line || !step) return
  event.preventDefault()
  const [down, aside] = step
  const people = items.flatMap((item, place) => (item.kind === 'r' ? [{ ...item, place }] : []))
  const at = people.findIndex(one => one.key === line) + down
  const next = people[at]
  if (next) show(next.place)
  const name = cellName(at < 0 ? DAYS : next?.key, Number(day) + aside)
  requestAnimationFrame(() => grid.querySelector<HTMLElement>(`[data-cell="${name}"]`)?.focus())
}
