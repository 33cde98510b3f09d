import { bdMoment, todayBd, weekStart } from '../../../model/dates'
import type { FilingPlacement, FilingStatus, SortAsked } from '../../../model/documents/sorting'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { type Document, Documents } from '../documents'
import { requestsBy } from '../hub/requests'
import { editedDocument, managesDocuments, mayEdit, seenAmong, seenDocument } from '../reach'
import { readLater } from '../reading/read-document'
import { fileAsSuggested, reclaimDocument } from './file-documents'
import { documentsAsked, isEditable } from './holds'
import { type Placement, Placements } from './placements'

const SHOWN = 100

/** What was filed by itself, and what waits for somebody to say where it belongs. */
export function filingStatus(call: ReadCall): FilingStatus {
  const waiting = documentsAsked(call, {})
  const placed = waiting.map(document => ({ document, placement: call.records(Placements).get(document.id) }))
  const review = placed.flatMap(({ document, placement }) =>
    placement?.status === 'review' ? [shownPlacement(call, document, placement)] : [],
  )
  const filed = call
    .records(Placements)
    .find({ status: { in: ['filed', 'undone'] } }, { by: 'at', down: true, limit: SHOWN })
    .flatMap(placement => {
      const [document] = seenAmong(call, [placement.id])
      return document ? [shownPlacement(call, document, placement)] : []
    })
  const week = weekStart(todayBd(call.now))
  const documents = call.records(Documents)
  const unread = documents.count({ readAt: null, file: { not: '' } })
  const total = documents.count()
  return {
    review,
    filed,
    unplaced: placed
      .filter(({ document, placement }) => document.readAt && !placement)
      .map(({ document }) => ({
        docId: document.id,
        title: document.title,
        type: 'Other',
        why: document.words ? 'Nothing in it says what it is.' : 'It has no words that can be read.',
      })),
    counts: {
      filedWeek: filed.filter(({ status, by, at }) => status === 'filed' && by === VEXO && at >= week).length,
      review: review.filter(({ can }) => can).length,
    },
    settings: { auto: true },
    can: { run: managesDocuments(call) },
    progress: { read: total - unread, total },
    budget: true,
    needs: [
      { key: 'to_sort', label: 'Uploads to sort', count: waiting.length, page: 'documents.hub' },
      {
        key: 'asked',
        label: 'Documents you asked for',
        count: requestsBy(call).length,
        page: 'documents.hub',
      },
    ],
  }
}

const VEXO = 'Vexo filing'

function shownPlacement(
  call: ReadCall,
  document: Rec<Document>,
  { id, status, by, at, ...place }: Rec<Placement>,
): FilingPlacement {
  return {
    ...place,
    id,
    docId: id,
    title: document.title,
    status: status as FilingPlacement['status'],
    by: by ? everyone(call).nameOf(by) : VEXO,
    at: bdMoment(new Date(at)),
    can: isEditable(call, document),
  }
}

/** Reads them again, as more may be known by now. */
export function readAgain(call: ChangeCall, asked: SortAsked) {
  for (const { id, file } of documentsAsked(call, asked)) if (file) readLater(call, id)
}

export function acceptPlacement(call: ChangeCall, id: string) {
  seenDocument(call, id)
  if (!fileAsSuggested(call, [id]).filed) refuse('Somebody filed this already.', 'stale')
  call.records(Placements).change(id, { status: 'filed', by: call.me.id, at: call.now.toISOString() })
}

export function rejectPlacement(call: ChangeCall, id: string, reason: string) {
  editedDocument(call, id, mayEdit)
  call.records(Placements).change(id, { status: 'rejected', by: call.me.id }, reason)
}

export function undoPlacement(call: ChangeCall, id: string) {
  reclaimDocument(call, id)
  call.records(Placements).change(id, { status: 'undone' })
}
