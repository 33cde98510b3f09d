/*
 * Pairs recent filed papers that aren't in the books yet with the records they may prove.
 * likelyLinks gathers the candidates that still wait for a paper and settles who gets what;
 * suggestedLinks shapes the outcome for display and marks as ready whatever reaches CERTAIN.
 */
import { addDays, todayBd } from '../../../model/dates'
import type { ProvenRecord, SuggestedLink } from '../../../model/money/papers'
import { type Document, Documents, isInBooks } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { CERTAIN, PROVING, provenBy } from './proven-entry'

const LOOKED_BACK = 120
export const MOST = 200

interface LikelyLink {
  paper: Rec<Document>
  proven: ProvenRecord
}

/** Papers that nobody has used yet, each with what most likely waits for it: no record gets two at once. */
export function likelyLinks(call: ReadCall): LikelyLink[] {
  const found = unlinkedPapers(call)
    .flatMap(paper =>
      provenBy(call, paper)
        .filter(({ waits }) => waits)
        .map(proven => ({ paper, proven })),
    )
    .sort((one, other) => other.proven.confidence - one.proven.confidence)
  // The surest pair wins and blocks both its sides. If A fits R1 best, then A with R2 and B with
  // R1 fall away, while B with R2 may still follow.
  const taken = new Set<string>()
  return found.filter(({ paper: { id }, proven: { record } }) => {
    const isFree = !taken.has(id) && !taken.has(record)
    if (isFree) taken.add(id).add(record)
    return isFree
  })
}

export const suggestedLinks = (call: ReadCall): { items: SuggestedLink[] } => ({
  items: likelyLinks(call).map(({ paper: { id, title }, proven }) => {
    const { record, label, amount_p, reason, confidence } = proven
    return {
      ...{ record, label, amount_p, reason },
      document: { id, title },
      isReady: confidence >= CERTAIN,
    }
  }),
})

/**
 * The limit of 200 counts before papers already in the books are left out, so fewer may remain.
 */
const unlinkedPapers = (call: ReadCall) =>
  call
    .seen(Documents)
    .find(latestPapers(call), { by: 'at', down: true, limit: MOST })
    .filter(({ id }) => !isInBooks(call, id))

export const latestPapers = (call: ReadCall) => ({
  ...{ status: 'filed', personId: '', type: { in: PROVING } },
  at: { from: addDays(todayBd(call.now), -LOOKED_BACK) },
})
