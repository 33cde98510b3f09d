import { defaultFilter } from 'cmdk'
import type { ReactNode } from 'react'
import { normalForm } from '../../../model/normal-form'

export interface PaletteGroup {
  heading: string
  rows: PaletteRow[]
  /** how many are drawn, where there can be thousands */
  most?: number
}

export interface PaletteRow {
  id: string
  /** what the typed text is compared with, or how well it matches already */
  match: string | number
  /** of a thing to do or a page: what else people call it */
  words?: string
  /** without it the row only tells something */
  select?(): void
  draw(): ReactNode
}

/** Of what the service found: below what begins as typed, so that Enter keeps its meaning when the answer comes. */
export const FOUND = 0.95
/** Things to do and pages that go by every typed word stand above records that mention them. */
const CALLED = 0.96
/** Letters strewn over a text are no match. */
export const LEAST = 0.16

/** Keeps what matches the typed text, the best first; without one everything in its own order. */
export function rankGroups(groups: PaletteGroup[], typed: string): PaletteGroup[] {
  const text = normalForm(typed.trim())
  const scoreOf = ({ match, words }: PaletteRow) => {
    if (!text) return 1
    if (typeof match === 'number') return match
    if (words === undefined) return defaultFilter(match, text)
    // ড় alone can be written in two ways
    const names = normalForm(`${match} ${words}`)
    return Math.max(defaultFilter(names, text), isCalled(names, text) ? CALLED : 0)
  }
  return groups
    .map(({ heading, rows, most }) => {
      const kept = rows
        .map(row => ({ row, score: scoreOf(row) }))
        .filter(({ score }) => score >= LEAST)
        .sort((one, other) => other.score - one.score)
      return { heading, rows: kept.slice(0, most).map(({ row }) => row), best: kept[0]?.score ?? 0 }
    })
    .filter(({ best }) => best)
    .sort((one, other) => other.best - one.best)
}

function isCalled(names: string, typed: string) {
  const known = names.toLowerCase().split(/[\s:,()]+/)
  return typed
    .toLowerCase()
    .split(/\s+/)
    .every(word => known.some(name => name.startsWith(word)))
}
