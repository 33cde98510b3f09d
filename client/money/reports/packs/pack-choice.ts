import { monthEnd, monthStart, monthYear } from '../../../../model/dates'
import { PACKS, type PackKind, type PackParams } from '../../../../model/money/packs'

/** What somebody picked over a pack; days and month stay as they go on to the next. */
export interface PackChoice {
  kind: PackKind
  /** the place among the ways to say when */
  when: 'usual' | 'other' | 'picked'
  /** its first day */
  month: string
  from: string
  to: string
}

export const firstChoice = (kind: PackKind, today: string): PackChoice => ({
  ...{ kind, when: 'usual', month: monthStart(today, -1), from: monthStart(today), to: today },
})

/** How each sort of pack says when; the first sends nothing. */
export const WHEN = {
  month: { usual: 'Last month', other: 'This month so far', picked: 'A month' },
  day: { usual: 'Today', other: 'End of last month', picked: 'A date' },
  dates: { usual: 'This year so far', picked: 'Dates' },
} as const

export function packParams({ kind, when, month, from, to }: PackChoice, today: string): PackParams {
  if (when === 'usual') return {}
  const { over } = PACKS[kind]
  if (over === 'dates') return { from, to }
  if (over === 'day') return { to: when === 'other' ? monthEnd(today, -1) : to }
  const last = monthEnd(month)
  return { to: when === 'other' || last > today ? today : last }
}

const MONTHS_BACK = 24

export const monthChoices = (today: string) =>
  Array.from({ length: MONTHS_BACK }, (_, back) => monthStart(today, -back)).map(
    month => [month, monthYear(month)] as const,
  )
