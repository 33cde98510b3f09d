import type { Poisha } from '../poisha'
import type { IntentId } from './intents'

/** What a figure is made of: the lines of the books that it adds up. */
export interface DrillSpec {
  accounts?: string[] | undefined
  place?: string | undefined
  party?: string | undefined
  /** only what moved the company's cash, or only what didn't */
  cash?: boolean | undefined
  /** of these accounts only what falls on some of its days */
  partly?: PartOfDays | undefined
  /** of what is owed by name, only the contacts that owe (1), or are owed (-1), on a day */
  sided?: OwedSide | undefined
  /** of the company's bank accounts and cards, only those that aren't overdrawn (1), or are (-1), on a day */
  held?: OwedSide | undefined
  /** only entries that were for this */
  intent?: IntentId | undefined
  /** -1 where the figure counts the other side */
  sign: 1 | -1
  from: string
  to: string
  /** the last entry that the figure counts */
  hwm: number
  /** what `from` to `to` is called */
  label: string
}

export interface OwedSide {
  sign: 1 | -1
  on: string
}

interface PartOfDays {
  accounts: string[]
  from?: string | undefined
  to?: string | undefined
  /** but for VAT that nobody can claim back, which always stands with what begins on a day */
  unclaimable?: boolean | undefined
}

export type DrillBy = 'account' | 'party' | 'month'

export interface DrillSummary {
  total_p: Poisha
  rows: { key: string; label: string; n: number; value_p: Poisha; drill: DrillSpec }[]
}

export interface DrillPage {
  total_p: Poisha
  count: number
  /** newest first */
  lines: {
    journal_id: string
    line_no: number
    entry_date: string
    no: string
    account: string
    party: string
    text: string
    value_p: Poisha
    /** the entry was taken back, or takes one back */
    undone: boolean
    /** there before the books began */
    opening: boolean
  }[]
  next?: string | undefined
}
