import { defaultFilter } from 'cmdk'
import type { ReactNode } from 'react'

export interface PaletteGroup {
  heading: string
  rows: PaletteRow[]
}

export interface PaletteRow {
  id: string
  /** what the typed text is compared with, or how well it matches already */
  match: string | number
  /** without it the row only tells something */
  select?(): void
  draw(): ReactNode
}

/** Of what the service found: below what begins as typed, so that Enter keeps its meaning when the answer comes. */
export const FOUND = 0.95
/** Letters strewn over a text are no match. */
export const LEAST = 0.16
const MOST = 50

/** Keeps what matches the typed text, the best first; without one everything in its own order. */
export function rankGroups(groups: PaletteGroup[], typed: string): PaletteGroup[] {
  const text = typed.trim()
  const scoreOf = ({ match }: PaletteRow) => {
    if (!text) return 1
    return typeof match === 'number' ? match : defaultFilter(match, text)
  }
  return groups
    .map(({ heading, rows }) => {
      const kept = rows
        .map(row => ({ row, score: scoreOf(row) }))
        .filter(({ score }) => score >= LEAST)
        .sort((one, other) => other.score - one.score)
      return { heading, rows: kept.slice(0, MOST).map(({ row }) => row), best: kept[0]?.score ?? 0 }
    })
    .filter(({ best }) => best)
    .sort((one, other) => other.best - one.best)
}
