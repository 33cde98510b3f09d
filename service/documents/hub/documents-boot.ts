import { AREA_LABELS } from '../../../model/access'
import type { DocumentSource } from '../../../model/documents/document'
import {
  DOCUMENT_ACCESS,
  DOCUMENT_VIEWS,
  type DocumentsBoot,
  type DocumentView,
} from '../../../model/documents/hub'
import type { ReadCall } from '../../kernel/call'
import { everyone, isPeopleAdmin } from '../../people'
import { documentKinds, SHELVES } from '../document-kinds'
import { Documents } from '../documents'
import { managesDocuments, seenDocuments } from '../reach'
import { viewOf } from './list-documents'
import { askable, requestsBy, requestsTo } from './requests'

const ACCESS_LABELS = { everyone: 'Everyone', managers: 'Managers', hr: 'HR and owners', owners: 'Owners' }

/** Everything the hub needs beside its list. */
export function documentsBoot(call: ReadCall & { prepared: string }): DocumentsBoot {
  const kinds = documentKinds(call)
  const groups = call
    .records(Documents)
    .totals(['type', 'module'], { where: { ...seenDocuments(call), status: 'filed' } })
  const countOf = (counts: (group: (typeof groups)[number]) => boolean) =>
    groups.filter(counts).reduce((sum, { count }) => sum + count, 0)
  const shelfOf = new Map<unknown, string>(kinds.map(({ key, shelf }) => [key, shelf]))
  const modules = [...new Set(groups.map(({ module }) => module as DocumentSource))]
  return {
    counts: { ...viewCounts(call), all: countOf(() => true) },
    me: { filing: managesDocuments(call), canManage: managesDocuments(call) },
    shelves: Object.entries(SHELVES).map(([key, label]) => ({
      key,
      label,
      count: countOf(({ type }) => shelfOf.get(type) === key),
    })),
    modules: modules
      .filter(key => key !== 'hub')
      .map(key => ({
        key,
        label: AREA_LABELS[key as keyof typeof AREA_LABELS],
        count: countOf(({ module }) => module === key),
      })),
    kinds,
    access: DOCUMENT_ACCESS.map(key => ({ key, label: ACCESS_LABELS[key] })),
    people: owners(call),
    askable: askable(call),
    asks: requestsTo(call),
    asked: requestsBy(call),
    sections: { accounting: { can_see: false, can_use: false } },
    unread: call.prepared,
  }
}

function viewCounts(call: ReadCall) {
  const seen = seenDocuments(call)
  const count = (view: DocumentView) =>
    view === 'filing' || view === 'all'
      ? 0
      : call.records(Documents).count({ ...seen, ...viewOf(call, view) })
  return Object.fromEntries(DOCUMENT_VIEWS.map(view => [view, count(view)])) as DocumentsBoot['counts']
}

/** Whom a document can belong to: those to whose record the caller may add. */
function owners(call: ReadCall) {
  const { list, nameOf } = everyone(call)
  const mine = isPeopleAdmin(call) ? list : list.filter(({ id }) => id === call.me.id)
  return mine.map(({ id }) => ({ id, name: nameOf(id) }))
}
