import type { EvidenceCounts } from '../../../model/money/evidence'
import { sumOf } from '../../../model/numbers'
import { Documents, isReading } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { evidenceIn } from '../close/place-months'
import { Proofs } from '../entries/proofs'
import { Places } from '../places/place-records'
import { sortSummary } from '../sorting/sort-list'
import { missingPapers, openMonths } from './missing-papers'

/** Of the whole company, whatever of it the caller opens. Proposals are heavy to work out, and some pages know them. */
export function evidenceCounts(call: ReadCall, withMatches = true): EvidenceCounts {
  const documents = call.records(Documents)
  const ofBooks = { module: 'accounting', status: 'filed' } as const
  const total = documents.count(ofBooks)
  const months = openMonths(call)
  const squareOf = evidenceIn(call, months)
  const places = call.records(Places).find()
  return {
    docs: {
      total,
      read: total - documents.count({ ...ofBooks, readAt: null }),
      reading: isReading(call),
    },
    to_approve: (withMatches && sortSummary(call)?.to_approve) || 0,
    unsupported: sumOf(places, ({ id }) => sumOf(months, month => squareOf(id, month).missing)),
    missing: missingPapers(call).items.length,
    linked: provingPapers(call),
  }
}

const provingPapers = keptWhile(
  [Proofs],
  call => call.records(Proofs).totals(['document'], { where: { removed: '' } }).length,
)
