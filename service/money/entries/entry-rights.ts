/*
 * Decides whether an entry may be changed or deleted, and words the reason if not. The checks run
 * from the state of the entry (discarded, waiting, locked, already undone) to where it came from,
 * and the first that applies answers. Their order matters, because several can hold for one
 * journal.
 */
import { monthYear } from '../../../model/dates'
import { FINANCE } from '../../../model/money/rights'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { booksOf } from '../books'
import { monthOf, statusOf } from '../close/month-records'
import { isOtherCertificate } from '../invoices/certificates'
import { isOfIncentives } from '../ledger/book-incentives'
import { DISCARDED, type Journal } from '../ledger/ledger-records'
import { undoingOf } from '../ledger/requests'
import { loanObstacle } from '../owners/tranche-records'
import { callerOf } from '../rights'

/** Why an entry can't be changed or deleted here; nothing when it can. */
export function changeObstacle(call: ReadCall, journal: Rec<Journal>) {
  const { id, shape, reversedBy, correctedBy, no, by, date, posted } = journal
  const hasFinance = hasRight(call, FINANCE)
  // `reversedBy` holds this marker instead of a journal's id, so it must be tested before the
  // plain check below, which would call the entry undone.
  if (reversedBy === DISCARDED) return `${no} never got into the books.`
  // Whoever recorded a waiting entry may still go on, as may Finance.
  if (!posted && !hasFinance && by !== callerOf(call)) return `${no} waits for approval.`
  if (undoingOf(call, id)) return `A change of ${no} waits for approval.`
  // Only a soft-closed month is refused here, only for posted entries and only without Finance.
  if (posted && !hasFinance && statusOf(call, monthOf(date)) === 'soft_closed')
    return `${monthYear(date)} is locked. Somebody with Finance can change this entry.`
  // Comes before the check of `reversedBy`, so that a corrected entry that has both set points to
  // its successor.
  if (correctedBy) return `${no} was corrected already. Change the one that took its place.`
  if (reversedBy) return `${no} was undone already.`
  if (shape === 'quick' || shape === 'founder' || shape === 'bank') return loanObstacle(call, journal)
  // Without Finance a loan falls through to the later checks and, at the end, to its words in
  // `OWNERS_OF`.
  if (shape === 'loan' && hasFinance) return undefined
  if (isOfIncentives(journal))
    return 'This comes from Incentives. Take back there that it was paid, or open its month again.'
  if (isOtherCertificate(call, journal))
    return hasFinance ? undefined : 'Somebody with Finance can take this certificate back.'
  if (shape === 'opening' && hasFinance && booksOf.get(call).state === 'setup') return undefined
  return OWNERS_OF[shape]
}

/**
 * Quick, founder and bank entries have returned before this is read, hence their exclusion; the
 * type demands words for each remaining shape.
 */
const OWNERS_OF: Record<Exclude<Journal['shape'], 'quick' | 'founder' | 'bank'>, string> = {
  opening: 'Somebody with Finance corrects opening balances in Money settings.',
  loan: 'Somebody with Finance can delete this: then it waits to be converted again.',
  terms: 'This follows from the terms of founder money. Change those.',
  reversal: 'This entry undid another one. Record what is missing anew.',
  manual: 'Another journal puts this one right: write it in Month-end.',
  invoice: 'This belongs to an invoice. Undo it there.',
  shares: 'This comes from the company book. Void the shares there.',
  salary: 'This comes from an approved month of salaries. Reopen that one in Salary.',
}
