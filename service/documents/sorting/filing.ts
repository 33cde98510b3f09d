import { bdMoment, dayBegins, todayBd, weekStart } from '../../../model/dates'
import type { FilingPlacement, FilingStatus, SortAsked } from '../../../model/documents/sorting'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { documentKinds } from '../document-kinds'
import { type Document, Documents } from '../documents'
import { requestsBy } from '../hub/requests'
import { editedDocument, managesDocuments, mayEdit, seenAmong, seenDocument } from '../reach'
import { isIdentity, readInTurn, readLater, unreadDocuments } from '../reading/read-document'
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
  const kinds = new Map(documentKinds(call).map(({ key, label }) => [key, label]))
  const labelOf = ({ suggest, type }: Document) => kinds.get(suggest?.type ?? type) ?? 'Other'
  const week = weekStart(todayBd(call.now))
  const documents = call.records(Documents)
  const unread = documents.count({ readAt: null, file: { not: '' } })
  const total = documents.count()
  return {
    review,
    filed,
    unplaced: placed
      .filter(({ document, placement }) => document.readAt && (!placement || placement.status === 'rejected'))
      .map(({ document, placement }) => ({
        docId: document.id,
        title: document.title,
        type: labelOf(document),
        why: placement ? "It doesn't belong where Vexo thought." : whyUnplaced(document),
      })),
    counts: {
      filedWeek: call.records(Placements).count({ status: 'filed', at: { from: dayBegins(week) }, by: '' }),
      review: review.filter(({ can }) => can).length,
    },
    settings: { auto: true },
    can: { run: managesDocuments(call) },
    progress: { read: total - unread, total },
    budget: true,
    needs: [
      {
        key: 'to_sort',
        label: 'Uploads to sort',
        count: call.seen(Documents).count({ status: 'review' }),
        page: 'documents.hub',
      },
      {
        key: 'asked',
        label: 'Documents you asked for',
        count: requestsBy(call).length,
        // they are listed over this very page
        page: '',
      },
    ],
  }
}

const VEXO = 'Vexo filing'

function whyUnplaced(document: Document) {
  if (isIdentity(document)) return "Papers that prove who somebody is aren't read. Say whose it is."
  return document.words ? 'Nothing in it says what it is.' : 'It has no words that can be read.'
}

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

/** Reads what waits again, as more may be known by now, and what couldn't be read before. */
export function readAgain(call: ChangeCall, asked: SortAsked) {
  const ids = documentsAsked(call, asked).flatMap(({ id, file }) => (file ? [id] : []))
  if (asked.ids) for (const id of ids) readLater(call, id)
  else
    readInTurn(
      call,
      [...new Set([...ids, ...(managesDocuments(call) ? unreadDocuments(call) : [])])],
      call.me.id,
    )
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
  if (call.records(Placements).get(id)?.status === 'filed')
    call.records(Placements).change(id, { status: 'undone' })
}
