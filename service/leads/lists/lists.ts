import {
  CLOSED_GROUPS,
  type ClosedAsked,
  type ClosedGroup,
  type ClosedLeads,
} from '../../../model/leads/methods'
import type { PageAsked } from '../../../model/page'
import { withListedFields } from '../../fields'
import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { Leads, type StoredLead } from '../leads'
import { leadView } from './lead-view'

const GROUPS = Object.keys(CLOSED_GROUPS) as ClosedGroup[]
/** Whoever pays is closed as well, and in none of the groups. */
const CLOSED = { closed: true, closedAs: { not: '' } } as const
/** Of what fits a search, so many are counted. */
const MOST_COUNTED = 999

/** Closed leads, those that came in last first. */
export function closedLeads(
  call: ReadCall,
  { typed = '', group, from, to, ...asked }: ClosedAsked,
): ClosedLeads {
  const records = call.seen(Leads)
  const touched = from || to ? { lastTouch: { ...(from && { from }), ...(to && { to }) } } : {}
  // either way one index holds them in the order in which they are shown
  const where = group ? { closedAs: group, ...touched } : { ...CLOSED, ...touched }
  const page = typed.trim()
    ? records.search(typed, { where, ...asked })
    : records.page({ where, by: 'cameIn', down: true, ...asked })
  return {
    ...{ items: withListedFields(call, 'lead', page.items.map(leadView(call))), next: page.next },
    total: records.count({ closedAs: { in: GROUPS } }),
    counts: countsOf(call, typed, touched),
  }
}

function countsOf(call: ReadCall, typed: string, touched: Where<StoredLead>): ClosedLeads['counts'] {
  const records = call.seen(Leads)
  const totals = typed.trim()
    ? GROUPS.map(closedAs => {
        const among = [{ where: { closedAs, ...touched } }]
        return { closedAs, count: records.best(typed, { among, limit: 1, counted: MOST_COUNTED }).total }
      })
    : records.totals(['closedAs'], { where: { closedAs: { in: GROUPS }, ...touched } })
  return Object.fromEntries(
    GROUPS.map(key => [key, totals.find(({ closedAs }) => closedAs === key)?.count ?? 0]),
  ) as ClosedLeads['counts']
}

/** Who pays, the newest first. */
export function customers(call: ReadCall, { owner, ...asked }: PageAsked & { owner?: string | undefined }) {
  const where = { paidOn: { from: '1' }, cancelledOn: '', ...(owner && { owner }) }
  const page = call.seen(Leads).page({ where, by: 'paidOn', down: true, ...asked })
  const items = withListedFields(call, 'lead', page.items.map(leadView(call)))
  return { items, next: page.next, total: call.seen(Leads).count(where) }
}

/** By name, business, phone, or the id that somebody read out. */
export function findLeads(call: ReadCall, typed: string) {
  const byId = call.seen(Leads).get(typed.trim())
  // “Karim and Sons” may be written with “&”, for which nobody searches
  const found = call.seen(Leads).search(typed.replaceAll(' and ', ' & '), { limit: 50 }).items
  return (byId ? [byId, ...found] : found).map(leadView(call))
}
