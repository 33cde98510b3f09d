/*
 * Lets people sort uploads without automatic filing getting in between. A hold belongs to one
 * person and one document and runs out by itself, so a page that is simply closed blocks nothing
 * for long. Holding answers with the state of each document asked for, also of those that couldn't
 * be held: who else is at it, where it went, and which places are suggested.
 */
import type { SortAsked, SortHold } from '../../../model/documents/sorting'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { documentKinds, SHELVES } from '../document-kinds'
import { type Document, Documents } from '../documents'
import { documentScope, mayEdit, seenAmong } from '../reach'
import { sourceLabel } from '../source-label'
import { Holds, holdersOf } from './hold-records'
import { Placements } from './placement-records'
import { keptBy, mayDecide, recordPlacements } from './record-placements'

const MINUTES = 10

/** Keeps automatic filing away from what the caller sorts, all that waits when nothing is named. */
export function holdDocuments(call: ChangeCall, asked: SortAsked) {
  // An ISO time in UTC, which holdersOf compares as text with the present. Held at 10:00, a
  // document is free again from 10:10.
  const until = new Date(call.now.getTime() + MINUTES * 60_000).toISOString()
  const documents = documentsAsked(call, asked)
  for (const document of documents)
    if (document.status === 'review' && isEditable(call, document))
      call
        .records(Holds)
        .put({ id: `${document.id}:${call.me.id}`, document: document.id, person: call.me.id, until })
  return { items: documents.map(document => holdOf(call, document)) }
}

export function releaseDocuments(call: ChangeCall, { ids }: { ids: string[] }) {
  // Looks only among the caller's own holds, so nobody can release a colleague's.
  for (const { id, document } of call.records(Holds).find({ person: call.me.id }))
    if (ids.includes(document)) call.records(Holds).remove(id)
}

/**
 * Named documents come in whatever status they have, as far as the caller sees them; without names
 * it is only what waits. Both stop at MOST.
 */
export const documentsAsked = (call: ReadCall, { ids }: SortAsked) =>
  ids ? seenAmong(call, ids, MOST) : call.seen(Documents).find({ status: 'review' }, { limit: MOST })

/** So many are sorted at a time. */
const MOST = 200

export const isEditable = (call: ReadCall, document: Rec<Document>) =>
  mayEdit(call, documentScope(call, document.personId), document)

function holdOf(call: ReadCall, document: Rec<Document>): SortHold {
  const { id, status, module } = document
  const holders = holdersOf(call, id).map(({ person }) => person)
  // Several people can hold the same document; the first besides the caller is the one named.
  const other = holders.find(person => person !== call.me.id)
  const canEdit = isEditable(call, document)
  const placement = call.records(Placements).get(id)
  // The place of the upload itself counts only while it waits. Links to records are added where
  // the caller may decide on them, and those decided already are filtered out below.
  const links = [
    ...(placement && status === 'review' ? [placement] : []),
    ...recordPlacements(call, id).filter(one => mayDecide(call, one)),
  ]
  return {
    id,
    held: holders.includes(call.me.id),
    heldBy: everyone(call).nameOf(other),
    filed:
      status === 'review' ? '' : { label: placeOf(call, document), undo: filingOf(call, document).can_undo },
    canEdit,
    module,
    moduleLabel: sourceLabel(module),
    links: links
      .filter(one => one.status === 'review')
      .map(({ id, area, label, score }) => ({ id, area, label, score })),
  }
}

/** Whether the caller may take back that it filed itself. */
export const filingOf = (call: ReadCall, document: Rec<Document>) => ({
  can_undo:
    document.status === 'filed' &&
    Boolean(document.before) &&
    isEditable(call, document) &&
    !keptBy(call, document.id),
})

/** "It went to Rafi Islam's record." */
function placeOf(call: ReadCall, { personId, type }: Document) {
  // A type that is no longer among the kinds falls to the shelf for other papers.
  const kind = documentKinds(call).find(({ key }) => key === type)
  const shelf = SHELVES[(kind?.shelf ?? 'other') as keyof typeof SHELVES]
  return personId
    ? `It went to ${everyone(call).nameOf(personId)}'s record.`
    : `It went to the shelf ${shelf}, as ${kind?.label}.`
}
