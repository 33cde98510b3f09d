import { useState } from 'react'
import { monthEnd, todayBd } from '../../../model/dates'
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
  const [choice, setChoice] = useState<ReportChoice>(() => ({
    ...{ kind, period: 'fy', day: 'today', year: 'last', compare: 'none', monthly: false },
    custom: reportPeriod('fy', today, { from: today, to: today }),
  }))
  const yearStart = reportPeriod('fy', today, choice.custom, setup?.fy_start).from
  const isFirstYear = Boolean(
    setup?.books_from && ((setup.first_to ?? '') >= today || yearStart <= setup.books_from),
  )
  const shown: ReportChoice = isFirstYear && choice.year === 'last' ? { ...choice, year: 'running' } : choice
  return {
    ...{ choice: shown, isFirstYear },
    params: reportParams(shown, today, setup?.fy_start),
    choose: (change: Partial<ReportChoice>) => setChoice({ ...choice, ...change }),
  }
}

function reportParams(choice: ReportChoice, today: string, firstMonth?: number): ReportParams {
  const { kind, custom, monthly } = choice
  const compare = COMPARED.includes(kind) ? choice.compare : 'none'
  switch (REPORTS[kind].over) {
    case 'year':
      return { last: {}, running: { to: today }, custom: { to: custom.to } }[choice.year]
    case 'day':
      return { to: { today, last_month: monthEnd(today, -1), custom: custom.to }[choice.day], compare }
    default:
      return {
        ...reportPeriod(choice.period, today, custom, firstMonth),
        ...(monthly && MONTHLY.includes(kind) ? { compare: 'none', by: 'month' } : { compare, by: 'total' }),
      }
  }
}
