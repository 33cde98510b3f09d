/*
 * Offers papers as proof for records in the books. The pairs come from likelyLinks and keep their
 * order; here they are narrowed by the type of paper and by date, then shaped for the list.
 */
import { monthEnd, todayBd } from '../../../model/dates'
import { RECORDS_MONEY } from '../../../model/money/rights'
import type { SortRequest, SortScope, SortSuggestion } from '../../../model/money/sorting'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { CERTAIN } from '../papers/proven-entry'
import { likelyLinks } from '../papers/suggested-links'
import { idOf } from './proposal'
import { sortDocument } from './sort-document'

const TYPES: Partial<Record<SortScope, string>> = { bills: 'bill', invoices: 'invoice' }

/** Papers that probably prove something in the books, the surest first. */
export function proofProposals(call: ReadCall, { scope }: SortRequest): SortSuggestion[] {
  if (scope === 'bank' || scope === 'directors') return []
  // Scopes that TYPES doesn't name leave this undefined, and then papers of every type pass.
  const type = TYPES[scope]
  // Compared with the date of what is proven, not of the paper, and the last day itself counts. On
  // 10 December 2026 the close scope reaches to 30 November, the others to 10 December.
  const until = scope === 'close' ? monthEnd(todayBd(call.now), -1) : todayBd(call.now)
  const can_confirm = hasRight(call, RECORDS_MONEY)
  return likelyLinks(call)
    .filter(({ paper, proven }) => (!type || paper.type === type) && proven.date <= until)
    .map(({ paper, proven }) => {
      const { record, label, date, amount_p = 0, reason, confidence, checks } = proven
      return {
        id: idOf({ kind: 'proof', document: paper.id, record }),
        ...{ kind: 'proof', group: 'proof', target: label, reason, confidence, checks, can_confirm },
        document: sortDocument(call, paper),
        view: {
          ...{ what: `Proof for ${label}`, amount_p, currency: 'BDT', counterparty: paper.title, date },
        },
        preselect: confidence >= CERTAIN,
      }
    })
}
