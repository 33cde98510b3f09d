/*
 * Keeps what was picked over a report and turns it into the params to ask for. The choice given
 * back and its params come from the same adjusted value, so filters and report agree. reportParams
 * reads only the fields the kind of report uses; the rest wait for the next one.
 */
import { useState } from 'react'
import { monthEnd, todayBd } from '../../../model/dates'
import { type BookYears, yearOfBooks } from '../../../model/money/financial-year'
import {
  COMPARED,
  MONTHLY,
  REPORTS,
  type ReportKind,
  type ReportParams,
  type ReportPeriod,
  reportPeriod,
} from '../../../model/money/reports'
import { useSetup } from '../kit/use-setup'

/** What somebody picked over a report; it stays as they go from one report to the next. */
export interface ReportChoice {
  kind: ReportKind
  period: ReportPeriod
  day: 'today' | 'last_month' | 'custom'
  year: 'last' | 'running' | 'custom'
  compare: 'none' | 'prior' | 'year'
  monthly: boolean
  /** one pair for whichever report asks for days */
  custom: { from: string; to: string }
}

export function useReportChoice(kind: ReportKind) {
  const today = todayBd()
  const { data: setup } = useSetup()
  const { first_from = '', first_to = '', fy_start = 7, turns, books_from } = setup ?? {}
  const books = { first_from, first_to, fy_start, turns }
  const [choice, setChoice] = useState<ReportChoice>(() => ({
    ...{ kind, period: 'fy', day: 'today', year: 'last', compare: 'none', monthly: false },
    custom: reportPeriod('fy', today, { from: today, to: today }, books),
  }))
  // ISO dates compare correctly as text. For books from 2026-07-01, a year starting that day gives
  // true, and one starting 2027-07-01 gives false.
  const isFirstYear = Boolean(books_from && yearOfBooks(books, today).from <= books_from)
  // Worked out on each render and not stored, so 'last' comes back by itself once a year is over.
  const shown: ReportChoice = isFirstYear && choice.year === 'last' ? { ...choice, year: 'running' } : choice
  return {
    ...{ choice: shown, isFirstYear },
    params: reportParams(shown, today, books),
    // custom is replaced whole, so a caller changing one day must send both.
    choose: (change: Partial<ReportChoice>) => setChoice({ ...choice, ...change }),
  }
}

function reportParams(choice: ReportChoice, today: string, books: BookYears): ReportParams {
  const { kind, custom, monthly } = choice
  const compare = COMPARED.includes(kind) ? choice.compare : 'none'
  switch (REPORTS[kind].over) {
    case 'year':
      return { last: {}, running: { to: today }, custom: { to: custom.to } }[choice.year]
    case 'day':
      return { to: { today, last_month: monthEnd(today, -1), custom: custom.to }[choice.day], compare }
    default:
      // By month wins over a comparison, which is then sent as 'none'.
      return {
        ...reportPeriod(choice.period, today, custom, books),
        ...(monthly && MONTHLY.includes(kind) ? { compare: 'none', by: 'month' } : { compare, by: 'total' }),
      }
  }
}
