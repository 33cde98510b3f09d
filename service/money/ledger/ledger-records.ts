import type { EntryCard, EntryShape } from '../../../model/money/entry'
import type { EntryDir, IntentId } from '../../../model/money/intents'
import { SEES_MONEY } from '../../../model/money/rights'
import type { Poisha } from '../../../model/poisha'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'

/** One event in the books. It is never changed, but for what tells which later ones undid or corrected it. */
export interface Journal {
  no: string
  /** counts all entries of the company; 0 for one that waits for approval, or was never given it */
  posted: number
  date: string
  shape: EntryShape
  dir: EntryDir
  intent: IntentId | ''
  /** as somebody typed it */
  card: EntryCard | null
  /** where company money came in or left */
  place: string
  /** one line saying what it was */
  what: string
  text: string
  /** the number of a bill, kept once for each supplier */
  ref: string
  party: string
  amount: Poisha
  by: string
  at: string
  /** what it is booked for in another module, or the founder money it belongs to */
  source: string
  /** ids of the entries that it undoes or corrects, and of those that did so to it */
  reverses: string
  reversedBy: string
  corrects: string
  correctedBy: string
  /** why it was undone or corrected */
  why: string
  /** what asks for its approval, if that is needed */
  request?: string
  /** the day it belongs to, where that one's month was closed already */
  lateFor?: string
  /** of a journal: the customers to whom what it took off their account was due, so it bills them nothing */
  movesDue?: string[]
  /** proves that it is as it was posted */
  seal?: string
}

/** Stands for what undid an entry that never reached the books. */
export const DISCARDED = 'discarded'

export const Journals = kind<Journal>('acc_journal', {
  area: 'money',
  seenBy: seenWith(SEES_MONEY),
  personal: ['text', 'card'],
  foundBy: { texts: ['what', 'text', 'no', 'ref'], unless: 'reversedBy' },
  columns: [
    'date',
    'posted',
    'place',
    'party',
    'ref',
    'source',
    'by',
    'amount',
    'reverses',
    'reversedBy',
    'intent',
  ],
  indexes: [
    ['source'],
    ['ref'],
    ['party', 'ref'],
    ['party', 'posted'],
    ['party', 'intent', 'posted'],
    ['by', 'posted'],
    ['date', 'amount', 'reversedBy', 'reverses'],
    ['posted', 'date'],
    ['intent', 'date'],
  ],
})

/** One side of an entry. */
export interface Line {
  journal: string
  line: number
  posted: number
  date: string
  account: string
  place: string
  party: string
  dept: string
  /** a debit is more than nothing, a credit less */
  net: Poisha
  /** the amount in the currency in which it moved, in hundredths, and the rate it was worth */
  cur: string
  fc: number
  rate: string
  text: string
  /** the entry brought company cash in, or took some away; opening balances and moves between its places do neither */
  cash: boolean
}

export const Lines = kind<Line>('acc_line', {
  area: null,
  personal: ['text'],
  columns: ['journal', 'posted', 'date', 'account', 'place', 'party', 'net', 'fc', 'cash'],
  indexes: [
    ['journal'],
    ['place', 'posted'],
    ['place', 'date'],
    ['place', 'net', 'date'],
    ['account', 'date', 'posted', 'cash', 'party', 'net'],
    ['party', 'account', 'date'],
  ],
})

/** What the lines of a month come to, so that no figure reads ten years of them. */
export interface Balance {
  month: string
  account: string
  place: string
  party: string
  cash: boolean
  net: Poisha
  fc: number
  lines: number
  /** the day of the last one */
  last: string
}

export const Balances = kind<Balance>('acc_balance', {
  area: null,
  columns: ['month', 'account', 'place', 'party', 'cash', 'net', 'fc', 'lines', 'last'],
  // hundreds of thousands are added up from the first alone
  indexes: [
    ['account', 'month', 'place', 'cash', 'party', 'net', 'fc', 'lines', 'last'],
    ['place'],
    ['party'],
  ],
})

/** What came into the company's cash in a month, and what left it; moves between its own places are neither. */
export const CashMonths = kind<{ in: Poisha; out: Poisha }>('acc_cash_month', { area: null })

export const CASH_ACCOUNTS = ['1110', '1120', '1130', '1140']
