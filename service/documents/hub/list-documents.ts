/*
 * Turns a filter into one page of the documents that the caller may see. The view gives the basic
 * condition and the caller's choices are laid over it, key by key; `call.seen` keeps the result
 * within the caller's reach, and each record then becomes an item for the screen. Paging by
 * `after` relies on the same filter and sort from page to page.
 */
import { addDays, dayBegins, monthStart, todayBd } from '../../../model/dates'
import type { DocumentFilter, DocumentPage, DocumentView } from '../../../model/documents/hub'
import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { documentKinds } from '../document-kinds'
import { type Document, Documents } from '../documents'
import { linkedTo } from '../links'
import { documentItems } from './document-item'
import { starsOf } from './stars'

const EXPIRING = 30

export function listDocuments(call: ReadCall, filter: DocumentFilter): DocumentPage {
  // What expires is sorted by its date unless the caller chooses otherwise; other views start with
  // the latest change.
  const { after, limit, view = 'all', sort = view === 'expiring' ? 'expiry' : 'updated' } = filter
  const where = { ...viewOf(call, view, filter), ...chosen(call, filter) }
  const page = call.seen(Documents).page({
    where: typeof where.personId === 'string' ? ofOnePerson(where) : where,
    ...ORDERS[sort],
    after,
    limit,
  })
  return { ...page, items: page.items.map(documentItems(call)) }
}

/** They are few: with a choice of states SQLite finds them first, and doesn't go through everybody's in order. */
const ofOnePerson = ({ status, ...where }: Where<Document>): Where<Document> => ({
  ...where,
  status: typeof status === 'string' ? { in: [status] } : status,
})

const ORDERS = {
  updated: { by: 'changedAt', down: true },
  added: { by: 'at', down: true },
  expiry: { by: 'until' },
  name: { by: 'title' },
} as const

export function viewOf(
  call: ReadCall,
  view: DocumentView,
  { within = EXPIRING, validOn }: Pick<DocumentFilter, 'within' | 'validOn'> = {},
): Where<Document> {
  const today = todayBd(call.now)
  switch (view) {
    case 'review':
    case 'archived':
    case 'withdrawn':
      return { status: view }
    case 'mine':
      return { status: 'filed', personId: call.me.id }
    case 'expiring':
      // On 1 December with 30 days, this reaches 31 December.
      return { status: 'filed', until: { from: validOn, to: addDays(today, within) } }
    case 'starred':
      // Stars outlast archiving, so this view takes in both states.
      return { status: { in: ['filed', 'archived'] }, id: { in: [...starsOf(call)] } }
    case 'recent':
      return { status: 'filed', at: { from: dayBegins(monthStart(today)) } }
    default:
      return { status: 'filed' }
  }
}

/**
 * A choice that is missing or blank adds no key, which leaves the view's own condition in place.
 * The end of a period is the beginning of the day after `to`: for 1 December that is the start of
 * the 2nd, so the whole last day counts.
 */
function chosen(call: ReadCall, { person, shelf, type, module, link, from, to, q }: DocumentFilter) {
  const kinds = shelf && documentKinds(call).filter(kind => kind.shelf === shelf)
  return {
    ...(person && { personId: person }),
    ...(kinds && { type: { in: kinds.map(({ key }) => key) } }),
    ...(type && { type }),
    ...(q && { typed: q }),
    ...(module && { module }),
    ...(link && { id: { in: linkedTo(call, link) } }),
    ...(from && { at: { from: dayBegins(from), ...(to && { to: dayBegins(addDays(to, 1)) }) } }),
  }
}
