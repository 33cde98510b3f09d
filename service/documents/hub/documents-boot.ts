/*
 * Gathers what the hub shows around its list: counts, shelves, modules, kinds, people and
 * requests. Counts of filed documents come from one query grouped by type and module, which is
 * summed up in different ways; the other views are counted one by one. Both kinds of count are
 * kept in maps that callers with the same reach share, until a document changes. The rest is
 * worked out anew on each call.
 */
import type { DocumentSource } from '../../../model/documents/document'
import {
  DOCUMENT_ACCESS,
  DOCUMENT_ACCESS_LABELS,
  DOCUMENT_VIEWS,
  type DocumentsBoot,
  type DocumentView,
} from '../../../model/documents/hub'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import type { Where } from '../../kernel/store/where'
import { everyone, isPeopleAdmin } from '../../people'
import { documentKinds, SHELVES } from '../document-kinds'
import { type Document, Documents } from '../documents'
import { managesDocuments } from '../reach'
import { unreadKinds } from '../reading/read-text'
import { waitsForCaller } from '../sorting/filing'
import { decidesLinks } from '../sorting/record-placements'
import { sourceLabel } from '../source-label'
import { viewOf } from './list-documents'
import { askable, requestsBy, requestsTo } from './requests'
import { starsOf } from './stars'

/** Everything the hub needs beside its list. */
export function documentsBoot(call: ReadCall): DocumentsBoot {
  const kinds = documentKinds(call)
  const groups = filedGroups(call)
  // Adds up the groups that fit. With 4 of type 'other' from 'hub' and 2 from 'docs', all is 6 and
  // the module 'docs' gets 2. As 'hub' is left out of the modules, their counts needn't add up to
  // all.
  const countOf = (counts: (group: (typeof groups)[number]) => boolean) =>
    groups.filter(counts).reduce((sum, { count }) => sum + count, 0)
  // A type that no kind knows has no shelf here: its documents count in all, but on none of the
  // shelves.
  const shelfOf = new Map<unknown, string>(kinds.map(({ key, shelf }) => [key, shelf]))
  // Taken from the groups, so a module appears only once the caller sees a filed document from it.
  const modules = [...new Set(groups.map(({ module }) => module as DocumentSource))]
  return {
    counts: {
      ...viewCounts(call),
      all: countOf(() => true),
      filing: seesFiling(call) ? waitsForCaller(call) : 0,
    },
    me: { filing: seesFiling(call), canManage: managesDocuments(call) },
    shelves: Object.entries(SHELVES).map(([key, label]) => ({
      key,
      label,
      count: countOf(({ type }) => shelfOf.get(type) === key),
    })),
    modules: modules
      .filter(key => key !== 'hub')
      .map(key => ({
        key,
        label: sourceLabel(key),
        count: countOf(({ module }) => module === key),
      })),
    kinds,
    access: DOCUMENT_ACCESS.map(key => ({ key, label: DOCUMENT_ACCESS_LABELS[key] })),
    people: owners(call),
    askable: askable(call),
    asks: requestsTo(call),
    asked: requestsBy(call),
    unread: unreadKinds,
  }
}

/** Also whoever decides what proves something in their part of the product. */
const seesFiling = (call: ReadCall) => managesDocuments(call) || decidesLinks(call)

/** What the caller sees of each type from each module; counted again once a document changed. */
function filedGroups(call: ReadCall) {
  const known = groupsKnown(call)
  // What the caller may see is the key, not who they are: two people with the same reach share one
  // result, and those with different reach never get each other's numbers.
  const key = JSON.stringify(Documents.seenBy(call))
  const groups = known.get(key) ?? countGroups(call)
  known.set(key, groups)
  return groups
}

const groupsKnown = keptWhile([Documents], () => new Map<string, ReturnType<typeof countGroups>>())

/**
 * Only filed documents count here; uploads in To sort, the archive and withdrawn papers stay out
 * of all, the shelves and the modules.
 */
const countGroups = (call: ReadCall) =>
  call.seen(Documents).totals(['type', 'module'], { where: { status: 'filed' } })

/**
 * Every view gets a number, as the result is built from the whole list of views. For 'all' and
 * 'filing' it is a 0 that documentsBoot overwrites, which is why it spreads this first. Without
 * any stars 'starred' is 0 too, and no query is made for it.
 */
function viewCounts(call: ReadCall) {
  const isLeftOut = (view: DocumentView) =>
    view === 'all' || view === 'filing' || (view === 'starred' && !starsOf(call).size)
  const count = (view: DocumentView) => (isLeftOut(view) ? 0 : countKnown(call, viewOf(call, view)))
  return Object.fromEntries(DOCUMENT_VIEWS.map(view => [view, count(view)])) as DocumentsBoot['counts']
}

/** Those who see thousands of papers open the hub far more often than one of them changes. */
function countKnown(call: ReadCall, where: Where<Document>) {
  const known = countsKnown(call)
  // The condition belongs in the key beside the reach, since the views of one caller share this
  // map and would otherwise take each other's counts.
  const key = JSON.stringify([Documents.seenBy(call), where])
  // A kept 0 is an answer as well: ?? takes it, where || would count again each time.
  const count = known.get(key) ?? call.seen(Documents).count(where)
  known.set(key, count)
  return count
}

const countsKnown = keptWhile([Documents], () => new Map<string, number>())

/** Whom a document can belong to: those to whose record the caller may add. */
function owners(call: ReadCall) {
  const { list, nameOf } = everyone(call)
  // Anyone but a People admin gets a list with just themselves, or an empty one if they aren't
  // among the people.
  const mine = isPeopleAdmin(call) ? list : list.filter(({ id }) => id === call.me.id)
  return mine.map(({ id }) => ({ id, name: nameOf(id) }))
}
