/*
 * Shows how far filing has come and carries out what people decide about it. Everything turns on
 * placements: one for an upload has the id of its document, while a link to a record has an id of
 * its own and names its document. Accepting, rejecting and undoing therefore look for a link first
 * and hand that to decidePlacement; otherwise they change the upload itself and then its
 * placement.
 */
import { bdMoment, dayBegins, todayBd, weekStart } from '../../../model/dates'
import type { FilingPlacement, FilingStatus, SortAsked } from '../../../model/documents/sorting'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { everyone, RIGHTS_FROM } from '../../people'
import { documentKinds } from '../document-kinds'
import { type Document, Documents } from '../documents'
import { requestsBy } from '../hub/requests'
import { editedDocument, managesDocuments, mayEdit, seenAmong, seenDocument } from '../reach'
import { readInTurn, readLater, unreadDocuments } from '../reading/read-document'
import { isIdentity } from '../reading/without-sealed'
import { fileAsSuggested, reclaimDocument } from './file-documents'
import { documentsAsked, isEditable } from './holds'
import { type Placement, Placements } from './placement-records'
import { decidePlacement, keptBy, mayDecide, unlinkPlaced } from './record-placements'

/**
 * Taken from the store before it is checked who sees the documents, so a list can come out shorter
 * though more would be there.
 */
const SHOWN = 100

/** What was filed by itself, and what waits for somebody to say where it belongs. */
export function filingStatus(call: ReadCall): FilingStatus {
  const waiting = documentsAsked(call, {})
  const placed = waiting.map(document => ({ document, placement: call.records(Placements).get(document.id) }))
  const review = waitingPlacements(call, waiting)
  const kinds = new Map(documentKinds(call).map(({ key, label }) => [key, label]))
  // The suggested type goes first, as a paper in To sort may not have its final one yet.
  const labelOf = ({ suggest, type }: Document) => kinds.get(suggest?.type ?? type) ?? 'Other'
  const week = weekStart(todayBd(call.now))
  const documents = call.records(Documents)
  // A document without a file has nothing to read, so it counts as read: of 10 documents with 3
  // files unread, the progress is 7 of 10.
  const unread = documents.count({ readAt: null, file: { not: '' } })
  const total = documents.count()
  return {
    review,
    filed: lastPlacements(call, { status: { in: ['filed', 'undone'] } }),
    unplaced: placed
      .filter(({ document, placement }) => document.readAt && (!placement || placement.status === 'rejected'))
      .map(({ document, placement }) => ({
        docId: document.id,
        title: document.title,
        type: labelOf(document),
        why: placement ? "It doesn't belong where Vexo thought." : whyUnplaced(document),
      })),
    counts: {
      filedWeek: call.records(Placements).count({
        ...{ status: 'filed', at: { from: dayBegins(week) }, by: '' },
        // what it proves besides makes no second document of it
        document: null,
      }),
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
      ...call.modules.list.flatMap(module => module.lacksPapers?.(call) ?? []),
    ],
  }
}

/** How many placements the caller can agree to, for the navigation, which is drawn far more often than any of them changes. */
export function waitsForCaller(call: ReadCall) {
  const known = waitingKnown(call)
  // Callers share one map, so the key starts with who asks. The last writes to the kinds that
  // papers can prove follow, and a change to one of those leads to a new count.
  const { company, modules, me } = call
  // whoever is given a task decides on its papers from then on
  const key = [me.id, ...[...modules.proven.values()].map(kind => company.lastWrite(kind))].join()
  // A count of 0 is kept like any other, as ?? only counts anew where there is none.
  const count = known.get(key) ?? countWaiting(call)
  known.set(key, count)
  return count
}

/**
 * Writes to these kinds aren't part of the key in waitsForCaller, so they have to be named here.
 */
const waitingKnown = keptWhile([Documents, Placements, ...RIGHTS_FROM], () => new Map<string, number>())

/**
 * Never more than 300: up to 200 uploads, as documentsAsked stops there, and up to 100 links.
 */
const countWaiting = (call: ReadCall) =>
  waitingPlacements(call, documentsAsked(call, {})).filter(({ can }) => can).length

/** Of uploads in To sort, and links to records. */
const waitingPlacements = (call: ReadCall, uploads: Rec<Document>[]) => [
  ...uploads.flatMap(document => {
    // Looked up by the document's own id, so this finds the place of the upload and not its links
    // to records.
    const placement = call.records(Placements).get(document.id)
    return placement?.status === 'review' ? [shownPlacement(call, document, placement)] : []
  }),
  ...lastPlacements(call, { status: 'review', document: { from: '' } }),
]

const lastPlacements = (call: ReadCall, where: Where<Placement>) =>
  call
    .records(Placements)
    .find(where, { by: 'at', down: true, limit: SHOWN })
    .flatMap(placement => {
      // A link names its document, and the place of an upload shares its id. Documents that the
      // caller doesn't see are dropped here with their placements.
      const [document] = seenAmong(call, [placement.document ?? placement.id])
      return document ? [shownPlacement(call, document, placement)] : []
    })

const VEXO = 'Vexo filing'

function whyUnplaced(document: Document) {
  // Comes before the look at its words, as an identity paper would otherwise be said to have none
  // that can be read.
  if (isIdentity(document)) return "Papers that prove who somebody is aren't read. Say whose it is."
  return document.words ? 'Nothing in it says what it is.' : 'It has no words that can be read.'
}

function shownPlacement(call: ReadCall, document: Rec<Document>, placement: Rec<Placement>): FilingPlacement {
  const { id, target, area, label, reason, checks, score, status, by, at, record } = placement
  // A link is decided by whoever may decide on its record. An upload takes the right to edit it,
  // and once filed it must not be kept by a record, as it couldn't be taken back then.
  const can = record
    ? mayDecide(call, placement)
    : isEditable(call, document) && (status !== 'filed' || !keptBy(call, document.id))
  return {
    ...{ id, docId: document.id, target, area, score },
    // what the books hold is nobody else's to read
    ...(record && !can ? { label: 'One of its records', reason: '', checks: [] } : { label, reason, checks }),
    title: document.title,
    status: status as FilingPlacement['status'],
    by: by ? everyone(call).nameOf(by) : VEXO,
    at: bdMoment(new Date(at)),
    can,
  }
}

/** Reads what waits again, as more may be known by now, and what couldn't be read before. */
export function readAgain(call: ChangeCall, asked: SortAsked) {
  // Those without a file are passed over, as there is nothing to read in them.
  const ids = documentsAsked(call, asked).flatMap(({ id, file }) => (file ? [id] : []))
  // Documents that were named are read for themselves. Otherwise all that waits goes in turn, for
  // managers together with what was never read; the set keeps one that is in both lists from being
  // read twice.
  if (asked.ids) for (const id of ids) readLater(call, id)
  else
    readInTurn(
      call,
      [...new Set([...ids, ...(managesDocuments(call) ? unreadDocuments(call) : [])])],
      call.me.id,
    )
}

export function acceptPlacement(call: ChangeCall, id: string) {
  const found = placementAtRecord(call, id)
  if (found) return decidePlacement(call, found, 'filed')
  seenDocument(call, id)
  // Filing comes first, so a refusal leaves the placement as it was. A count of 0 means that the
  // document has left To sort meanwhile.
  if (!fileAsSuggested(call, [id]).filed) refuse('Somebody filed this already.', 'stale')
  call.records(Placements).change(id, { status: 'filed', by: call.me.id, at: call.now.toISOString() })
}

/** The one of this id, if it is a link to a record, for whoever sees its document. */
function placementAtRecord(call: ReadCall, id: string) {
  const placement = call.records(Placements).get(id)
  // The place of an upload has no `document`, so the caller goes on with the id as that of the
  // upload.
  if (!placement?.document) return undefined
  seenDocument(call, placement.document)
  return placement
}

export function rejectPlacement(call: ChangeCall, id: string, reason: string) {
  const found = placementAtRecord(call, id)
  if (found) return decidePlacement(call, found, 'rejected')
  editedDocument(call, id, mayEdit)
  // The document stays in To sort. The status is what keeps placeDocument from suggesting a place
  // for it again.
  call.records(Placements).change(id, { status: 'rejected', by: call.me.id }, reason)
}

export function undoPlacement(call: ChangeCall, id: string) {
  const found = placementAtRecord(call, id)
  if (found) return decidePlacement(call, found, 'undone')
  // What was linked on account of this paper is undone before the paper itself goes back to To
  // sort.
  unlinkPlaced(call, id)
  reclaimDocument(call, id)
  // A paper filed by hand may have no placement, or one with another status. Where it is marked
  // undone, placeDocument leaves it alone, so it doesn't file itself again at once.
  if (call.records(Placements).get(id)?.status === 'filed')
    call.records(Placements).change(id, { status: 'undone' })
}
