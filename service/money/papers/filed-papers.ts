/*
 * Moves documents into or out of the books as they are filed, and links them to the records they
 * prove. Filing a paper and giving a record a number both end in the same search for the best
 * match, because either one can come first. Placements made or taken back elsewhere are carried
 * over to the links of the books, for records of the books only.
 */
import type { Events } from '../../../model/events'
import type { RecordLink } from '../../../model/money/papers'
import {
  Documents,
  isInBooks,
  linkDocument,
  linkedTo,
  MONEY_KINDS,
  placeAtRecord,
  takeForBooks,
} from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { booksOf } from '../books'
import { proveEntry } from '../entries/proofs'
import { carries, paperFacts, proofKindOf } from './paper-facts'
import { CERTAIN, provenBy } from './proven-entry'
import { linkPaper, partsOf, takePaperOff } from './record-papers'
import { refuseLink } from './refused-links'
import { latestPapers, MOST } from './suggested-links'

/** A bill is Money's as soon as it is filed, whoever sent it; what turns out to be something else isn't. */
export function sortFiledPaper(call: ChangeCall, { document }: Events['document.filed']) {
  // A paper that is in the books already was dealt with, so neither its module nor its links are
  // touched again.
  if (booksOf.get(call).state === 'off' || isInBooks(call, document)) return
  const { type, personId, module, access } = call.records(Documents).need(document)
  // Papers that belong to a person stay out of the books, whatever their type.
  if (personId) return
  // A money paper that everyone can open isn't taken over; if it stands in accounting, it goes to
  // the hub like any other kind. Links are looked for in each case.
  if (MONEY_KINDS.includes(type) && access !== 'everyone') takeForBooks(call, document)
  else if (module === 'accounting') call.records(Documents).change(document, { module: 'hub' })
  linkWhatItProves(call, document)
}

/** What clearly fits is linked at once; a likely one waits for somebody who records money. */
function linkWhatItProves(call: ChangeCall, id: string) {
  const document = call.records(Documents).need(id)
  // Matches that don't wait are passed over; of the others the first one counts.
  const found = provenBy(call, document).find(({ waits }) => waits)
  if (!found) return
  const { record, label, reason, confidence: score, checks } = found
  // A check whose outcome is null keeps its label but gets no `ok`, so unknown isn't stored as
  // failed.
  const place = {
    ...{ target: 'money' as const, record, label, reason, score },
    checks: checks.map(({ ok, label }) => ({ label, ...(ok !== null && { ok }) })),
  }
  const linking = placeAtRecord(call, id, place, score >= CERTAIN)
  if (!linking) return
  // Proof of a journal entry is a record of its own with a kind; other records get a plain link.
  const [kind, ref] = partsOf(record)
  if (kind === 'acc_journal') proveEntry(linking, ref, { document: id, kind: proofKindOf(document.type) })
  else linkDocument(linking, id, { kind, ref, label })
}

/** A bill often comes before anybody records what it was for. */
export const linkNumbered = job<{ ref: string }>('money.numbered-papers', {
  run(call, { ref }) {
    // The number only picks out papers worth another look among the latest ones. Which record a
    // paper goes to is decided by the full match, so it need not be the one with this number.
    const papers = call.records(Documents).find(latestPapers(call), { by: 'at', down: true, limit: MOST })
    for (const paper of papers)
      if (carries(paperFacts(paper), ref) && !isInBooks(call, paper.id)) linkWhatItProves(call, paper.id)
  },
})

export function linkPlacedPaper(call: ChangeCall, { document, record }: Events['document.placed']) {
  if (record.startsWith('acc_')) linkPaper(call, record as RecordLink, { doc_id: document }, undefined)
}

export function unlinkPlacedPaper(
  call: ChangeCall,
  { document, record, isRefused }: Events['document.unplaced'],
) {
  if (!record.startsWith('acc_')) return
  if (isRefused) refuseLink(call, record as RecordLink, document)
  // The link may be gone by now, and then there is nothing to take off; a refusal is noted before
  // this either way.
  if (linkedTo(call, record).includes(document))
    takePaperOff(call, record as RecordLink, document, 'Taken back after it was linked by itself')
}

/** What was filed before the books began, or before bills were Money's. */
export function takeFiledPapers(call: ChangeCall) {
  if (booksOf.get(call).state === 'off') return
  const filed = {
    module: 'hub',
    personId: '',
    status: { in: ['filed', 'archived'] },
    neverFiled: { not: true },
  }
  // This only takes papers into the books; it doesn't look for what they prove.
  for (const { id } of call.records(Documents).find({ ...filed, type: { in: MONEY_KINDS } }))
    takeForBooks(call, id)
}
