import {
  CLOSED_GROUPS,
  type ClosedAsked,
  type ClosedGroup,
  type ClosedLeads,
} from '../../../model/leads/methods'
import type { PageAsked } from '../../../model/page'
import type { ReadCall } from '../../kernel/call'
import { Leads } from '../leads'
import { leadView } from './lead-view'

const GROUPS = Object.keys(CLOSED_GROUPS) as ClosedGroup[]

/** Closed leads, those that came in last first. */
export function closedLeads(
  call: ReadCall,
  { typed = '', group, from, to, ...asked }: ClosedAsked,
): ClosedLeads {
  const records = call.seen(Leads)
  const touched = from || to ? { lastTouch: { ...(from && { from }), ...(to && { to }) } } : {}
  const where = { closedAs: { in: group ? [group] : GROUPS }, ...touched }
  const page = typed.trim()
    ? records.search(typed, { where, ...asked })
    : records.page({ where, by: 'cameIn', down: true, ...asked })
  const totals = records.totals(['closedAs'], { where: { closedAs: { in: GROUPS }, ...touched } })
  return {
    ...{ items: page.items.map(leadView(call)), next: page.next },
    counts: Object.fromEntries(
      GROUPS.map(key => [key, totals.find(({ closedAs }) => closedAs === key)?.count ?? 0]),
    ) as ClosedLeads['counts'],
  }
}

/** Who pays, the newest first. */
export function customers(call: ReadCall, asked: PageAsked) {
  const where = { paidOn: { from: '1' }, cancelledOn: '' }
  const page = call.seen(Leads).page({ where, by: 'paidOn', down: true, ...asked })
  return { items: page.items.map(leadView(call)), next: page.next, total: call.seen(Leads).count(where) }
}

/** By name, business, phone, or the id that somebody read out. */
export function findLeads(call: ReadCall, typed: string) {
  const byId = call.seen(Leads).get(typed.trim())
  const found = call.seen(Leads).search(typed, { limit: 50 }).items
  return (byId ? [byId, ...found] : found).map(leadView(call))
}
