import { addDays, todayBd } from '../../../model/dates'
import type { SuggestedLink } from '../../../model/money/papers'
import { Documents, isInBooks } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { PROVING, provenBy } from './proven-entry'

const LOOKED_BACK = 120
export const MOST = 200

/** Papers that nobody has used yet, each with what most likely waits for it: no record gets two at once. */
export function suggestedLinks(call: ReadCall): { items: SuggestedLink[] } {
  const found = unlinkedPapers(call)
    .flatMap(paper =>
      provenBy(call, paper)
        .filter(({ waits }) => waits)
        .map(proven => ({ paper, proven })),
    )
    .sort((one, other) => other.proven.confidence - one.proven.confidence)
  const taken = new Set<string>()
  return {
    items: found.flatMap(({ paper, proven: { record, label, amount_p, reason } }) => {
      if (taken.has(paper.id) || taken.has(record)) return []
      taken.add(paper.id).add(record)
      return { record, label, amount_p, reason, document: { id: paper.id, title: paper.title } }
    }),
  }
}

const unlinkedPapers = (call: ReadCall) =>
  call
    .seen(Documents)
    .find(latestPapers(call), { by: 'at', down: true, limit: MOST })
    .filter(({ id }) => !isInBooks(call, id))

export const latestPapers = (call: ReadCall) => ({
  ...{ status: 'filed', personId: '', type: { in: PROVING } },
  at: { from: addDays(todayBd(call.now), -LOOKED_BACK) },
})
