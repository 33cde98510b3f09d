/*
 * Counts how well the books are backed by papers: filed documents, proposals to approve, payments
 * without evidence, missing papers and papers that prove something. The number of unproven
 * payments comes from one helper, so the company-wide counts and the list of what lacks papers
 * agree on it.
 */
import type { LackingPapers } from '../../../model/documents/sorting'
import type { EvidenceCounts } from '../../../model/money/evidence'
import { SEES_MONEY } from '../../../model/money/rights'
import { sumOf } from '../../../model/numbers'
import { Documents, isReading } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { hasRight } from '../../kernel/rights'
import { evidenceIn } from '../close/place-months'
import { Proofs } from '../entries/proofs'
import { Places } from '../places/place-records'
import { sortSummary } from '../sorting/sort-list'
import { missingPapers, openMonths } from './missing-papers'

/** Of the whole company, whatever of it the caller opens. Proposals are heavy to work out, and some pages know them. */
export function evidenceCounts(call: ReadCall, withMatches = true): EvidenceCounts {
  // Read papers are found by taking the unread from the total: 40 filed with 6 not read yet gives
  // 34.
  const documents = call.records(Documents)
  const ofBooks = { module: 'accounting', status: 'filed' } as const
  const total = documents.count(ofBooks)
  return {
    docs: {
      total,
      read: total - documents.count({ ...ofBooks, readAt: null }),
      reading: isReading(call),
    },
    to_approve: (withMatches && sortSummary(call)?.to_approve) || 0,
    unsupported: unprovenPayments(call),
    missing: missingPapers(call).items.length,
    linked: provingPapers(call),
  }
}

/** Payments of the months that are still open. */
function unprovenPayments(call: ReadCall) {
  const months = openMonths(call)
  const squareOf = evidenceIn(call, months)
  const places = call.records(Places).find()
  // Each place is asked for each open month, and a place without gaps in a month adds nothing.
  return sumOf(places, ({ id }) => sumOf(months, month => squareOf(id, month).missing))
}

/** Where payments are proven, for whoever sees them. */
export const lacksPapers = (call: ReadCall): LackingPapers[] =>
  hasRight(call, SEES_MONEY)
    ? [{ key: 'payments', label: 'Payments', count: unprovenPayments(call), page: 'money.close' }]
    : []

/**
 * Totals are grouped by document, so a paper that proves three entries counts once; removed proofs
 * are left out.
 */
const provingPapers = keptWhile(
  [Proofs],
  call => call.records(Proofs).totals(['document'], { where: { removed: '' } }).length,
)
