import type { Poisha } from '../poisha'
import type { DrillSpec } from './drill'

/** Everything the money home shows, as of the same moment. */
export interface OverviewFigures {
  /** nothing is recorded yet */
  first_run: boolean
  /** one sentence on the state of the books; empty when there's nothing to flag */
  status: string
  today: string
  /** the last entry that the figures count */
  hwm_seq: number
  runway: Runway
  cash: {
    total_p: Poisha
    /** a warning, if any */
    sub: string
    places: number
    held: { total_p: Poisha; places: { name: string; as_of: string }[] }
  }
  /** of the last complete month */
  result: {
    month: string
    profit_p: Poisha
    /** nothing where the two months can't be compared */
    change_p: Poisha | null
    prev_month: string
    /** its salaries aren't approved yet, as those of the month before are */
    lacks_salaries: boolean
    drill: DrillSpec
  }
  /** salaries are paid here, and those of the month that goes on aren't approved yet */
  salaries_to_come: boolean
  owed: {
    to_us_p: Poisha
    we_owe_p: Poisha
    /** what of it is late */
    to_us_overdue_p: Poisha
    we_owe_overdue_p: Poisha
  }
  /** how cash came from what it was to what it is */
  why: {
    from: string
    to: string
    opening_p: Poisha
    closing_p: Poisha
    steps: { label: string; value_p: Poisha; drill: DrillSpec }[]
  }
  /** oldest first */
  flows: {
    month: string
    /** still running */
    partial: boolean
    in_p: Poisha
    out_p: Poisha
    balance_p: Poisha
    drill: DrillSpec
  }[]
  where: CostSpan
  /** since the books start */
  where_all: CostSpan
  /** what is proposed for the books, for whoever may approve it */
  sort?: SortSummary | undefined
  /** most money first */
  needs: NeedItem[]
  filings: {
    id: string
    /** what the books owe with it, as below; nothing for other tasks */
    key: string
    title: string
    due_on: string
    amount_p: Poisha | null
    /** as much of it as the books still owe for the time before its period */
    earlier_p: Poisha
    /** the reader may open its task */
    seen: boolean
    /** it was marked so, and the books have no payment for it */
    done?: true
  }[]
  /** owed to the government, or as salaries, with no day for it in Compliance */
  books_due: { key: string; label: string; amount_p: Poisha }[]
  /** somebody told Compliance what the company files, so that no day there means that nothing is due */
  tracks_filings: boolean
}

/** Of a filing that is done by its task alone. */
export const NO_PAYMENT = 'marked done, but the books have no payment'

/** Days in which filings count as due soon. */
export const SIX_WEEKS = 42

/** What the figures of the books lack, and what is to be paid next: asked far more often than all that stands on Money's home. */
export interface StillToCome extends Pick<OverviewFigures, 'filings' | 'books_due'> {
  /** they hold nothing from before */
  books_from: string
  /** months whose salaries nobody approved yet, up to the one that runs */
  without_salaries: string[]
}

export interface SortSummary {
  /** nothing about them asks for a look */
  to_approve: number
  lines: number
  money_p: Poisha
}

export interface Runway {
  /** three complete months are in the books */
  enough: boolean
  /** money coming in covers the running costs */
  positive: boolean
  /** in tenths of a month */
  months_x10: number | null
  /** after paying what is due within 30 days */
  cautious_x10: number | null
  /** what a month costs */
  burn_p: Poisha
  /** the month from which there will be enough */
  history_from: string
}

export interface CostSpan {
  from: string
  to: string
  /** biggest first */
  rows: { key: string; label: string; value_p: Poisha; drill: DrillSpec }[]
}

export interface NeedItem {
  key: string
  text: string
  money_p: Poisha
  /** 2 is due within a week, 3 late */
  urgency: 0 | 1 | 2 | 3
  verb: string
  why: string
  go: { page: string; params: Record<string, string> }
}

export interface HomeCardFigures {
  cash_p: Poisha
  places: { name: string; as_of: string; stale: boolean }[]
  runway: Runway
  next_filing: OverviewFigures['filings'][number] | null
  /** the opening balances aren't confirmed yet */
  provisional: boolean
}

/** "about 4.5 months", "about 2 years" of tenths of a month */
export function runwayText(tenths: number) {
  if (tenths >= 240) return `about ${Math.round(tenths / 120)} years`
  const months = tenths / 10
  return `about ${months} ${months === 1 ? 'month' : 'months'}`
}
