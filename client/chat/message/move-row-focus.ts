import type { KeyboardEvent } from 'react'
import { placeAfter } from '../../ui/place-after'

type Place = (here: number, rows: number) => number

const MOVES: Record<string, Place> = {
  ArrowDown: here => here + 1,
  ArrowUp: here => here - 1,
  Home: () => 0,
  End: (_, rows) => rows - 1,
}

/** Keys on a row itself: to its tools, or to another row of its list. */
export function moveRowFocus(event: KeyboardEvent<HTMLElement>) {
  const { key, target, currentTarget: row } = event
  if (target !== row) return
  if (key === 'Enter' || key === ' ') {
    event.preventDefault()
    row.querySelector<HTMLElement>('[role=toolbar] button')?.focus()
  }
  const move = MOVES[key]
  if (!move) return
  event.preventDefault()
  const rows = [...(row.closest('[data-chat-list]') ?? document).querySelectorAll<HTMLElement>('[data-mid]')]
  const next = rows[move(rows.indexOf(row), rows.length)]
  next?.focus({ preventScroll: true })
  next?.scrollIntoView({ block: 'nearest' })
}

/** Keys on one of a message's tools: to the next one, or back to the row. */
export function moveToolFocus(event: KeyboardEvent<HTMLElement>, focusRow: () => void) {
  const { key, target, currentTarget: toolbar, defaultPrevented } = event
  // menus that a tool opened lie elsewhere on the page, yet their events come by
  if (defaultPrevented || !toolbar.contains(target as Node)) return
  const tools = [...toolbar.querySelectorAll('button')]
  const next = tools[placeAfter(key, tools.indexOf(target as HTMLButtonElement), tools.length)]
  if (!next && key !== 'Escape') return
  event.preventDefault()
  if (next) next.focus()
  else focusRow()
}
