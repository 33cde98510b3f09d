import { doByTime, type Lead } from '../../../model/leads/lead'
import type { LeadsBoot } from '../../../model/leads/methods'
import { setServerClock } from '../../core/bd-clock'
import { mergeRows } from '../../core/merge-rows'
import { rpc } from '../../core/rpc'

/** What the pages of Leads work from: all open leads of whoever is signed in, and how the company sells. */
export type LeadsNow = Omit<LeadsBoot, 'isWhole' | 'gone' | 'next'>

/** Reads all of it, page by page, or only what changed since. */
export async function readLeads(known?: LeadsNow): Promise<LeadsNow> {
  const asked = { lean: true, ...(known && { since: known.ver }) } as const
  const first = await rpc('legacy:apiBoot', asked)
  if ('same' in first) return known ?? readLeads()
  const { isWhole, gone, next, ...now } = first
  setServerClock(now.now)
  let leads = isWhole ? now.leads : merged(known?.leads ?? [], first)
  for (let after = next; after; ) {
    const page = await rpc('legacy:apiBoot', { ...asked, after })
    if ('same' in page) break
    leads = merged(leads, page)
    after = page.next
  }
  return { ...now, leads: byUrgency(leads) }
}

function merged(leads: Lead[], page: Pick<LeadsBoot, 'leads' | 'gone'>) {
  const { known, added } = mergeRows(leads, page.leads)
  const gone = new Set(page.gone)
  return [...known, ...added].filter(({ id }) => !gone.has(id))
}

/** In the order in which they are called: what is due first, of one moment the hot ones, and last what has no time. */
function byUrgency(leads: Lead[]) {
  // a time is read once, not at each of a hundred thousand comparisons
  const all = leads.map(lead => ({
    lead,
    due: doByTime(lead)?.getTime() ?? Number.POSITIVE_INFINITY,
    isHot: Number(lead.heat === 'Hot'),
  }))
  all.sort((one, other) => (one.due === other.due ? other.isHot - one.isHot : one.due - other.due))
  return all.map(({ lead }) => lead)
}
