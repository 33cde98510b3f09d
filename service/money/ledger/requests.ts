import type { MoneyApproval } from '../../../model/money/close'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { kind } from '../../kernel/store/kind'
import type { Journal, Line } from './ledger-records'

/** An entry that has its number, and isn't in the books yet. */
export interface HeldEntry {
  journal: string
  lines: (Pick<Line, 'account' | 'net'> & Partial<Line>)[]
  movesCash: boolean
}

/** Something in the books for which a second person is needed. */
export interface MoneyRequest {
  kind: MoneyApproval['kind']
  state: 'waiting' | 'approved' | 'declined'
  /** the month it concerns */
  month: string
  /** posted together, in this order, or not at all */
  entries: HeldEntry[]
  /** the entry that it undoes */
  undoes: string
  reason: string
  by: string
  at: string
  decided?: {
    by: string
    at: string
    /** why it was declined */
    why: string
    /** there was nobody else who could */
    alone: boolean
  }
}

export const Requests = kind<MoneyRequest>('acc_request', {
  area: 'money',
  personal: ['reason', 'entries'],
  columns: ['state', 'month', 'undoes', 'at', 'kind'],
  indexes: [['undoes', 'state'], ['month', 'state'], ['state', 'at'], ['at']],
})

/** What an entry that waits for approval will do in the books. */
export const heldLines = (call: ReadCall, { id, request }: Rec<Journal>) =>
  (request &&
    call
      .records(Requests)
      .need(request)
      .entries.find(({ journal }) => journal === id)?.lines) ||
  []

/** The reversal of an entry that still waits for somebody's approval. */
export const undoingOf = (call: ReadCall, journal: string) =>
  call.records(Requests).first({ undoes: journal, state: 'waiting' })
