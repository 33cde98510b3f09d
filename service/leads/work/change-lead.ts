import { formatBdDateTime, wallTimeOf } from '../../../model/dates'
import { nameWithoutLinks } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { kind, type Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { LeadHistory, Leads, type StoredEntry, type StoredLead } from '../leads'
import { salesLevel, salesTeam } from '../sight'

/** On the clock by which leads are worked. */
export const nowOf = ({ now }: ReadCall) => formatBdDateTime(wallTimeOf(now))

/** What a change was before, so that it can be taken back for a quarter of an hour. */
interface LeadUndo {
  lead: string
  by: string
  before: Partial<StoredLead>
  after: Partial<StoredLead>
  /** ids of lines of its history that go with it */
  entries: string[]
  /** the call that was logged, by its id */
  call: string
  until: string
  isDone?: true
}

export const LeadUndos = kind<LeadUndo>('lead_undo', {
  area: null,
  download: false,
  columns: ['lead', 'until'],
  indexes: [['lead'], ['until']],
})

const UNDO_MINUTES = 15

type Happened = Pick<StoredEntry, 'what' | 'detail' | 'handed'>

/** The one way to change a lead: its history says what happened, and whoever works it hears of it. Answers the key that undoes it. */
export function changeLead(
  call: ChangeCall,
  lead: Rec<StoredLead>,
  fields: Partial<StoredLead>,
  happened: Happened[] = [],
  logged = '',
) {
  const changed = call.records(Leads).change(lead.id, fields)
  const entries = happened.map(one => tellHistory(call, lead.id, one).id)
  tellSales(call, [lead.owner, changed.owner])
  call.tell('lead.changed', { lead: lead.id })
  forgetUndos(call)
  const names = Object.keys(fields) as (keyof StoredLead)[]
  const pick = (from: StoredLead) => Object.fromEntries(names.map(name => [name, from[name] ?? null]))
  const undo = call.records(LeadUndos).add({
    id: randomText(24),
    ...{ lead: lead.id, by: whoCalls(call), before: pick(lead), after: pick(changed), entries, call: logged },
    until: new Date(call.now.getTime() + UNDO_MINUTES * 60_000).toISOString(),
  })
  return { lead: changed, undo: undo.id }
}

/** What nobody can take back any more; a few with each change, so that none waits for many. */
function forgetUndos(call: ChangeCall) {
  const undos = call.records(LeadUndos)
  for (const { id } of undos.find({ until: { to: call.now.toISOString() } }, { by: 'until', limit: 5 }))
    undos.erase(id)
}

export const tellHistory = (
  call: ChangeCall,
  lead: string,
  { what, detail, ...more }: Happened & Partial<Pick<StoredEntry, 'from' | 'isNote' | 'by'>>,
) =>
  call.records(LeadHistory).add({
    ...{ lead, at: nowOf(call), by: whoCalls(call), from: '' },
    ...{ what, detail, isNote: false, ...more },
  })

/** Nobody where an enquiry came in on its own. */
const whoCalls = (call: ChangeCall) => (call.caller.way === 'member' ? call.me.id : '')

/** Open pages of who works these leads, of those who run sales, and of those who hand out what nobody works yet. */
export function tellSales(call: ChangeCall, owners: string[]) {
  const hears = owners.includes('') ? ['Manager', 'Assigner'] : ['Manager']
  const others = salesTeam(call).flatMap(({ id }) => (hears.includes(salesLevel(call, id)) ? id : []))
  for (const person of new Set([...owners.filter(Boolean), ...others])) call.touch('leads', person)
}

/** Somebody else ended work of theirs: without it, they would look for it in vain. */
export function tellOfEnd(call: ChangeCall, owner: string, text: string, link = 'leads.today') {
  if (owner && owner !== call.me.id)
    notify(call, { to: owner, kind: 'leads', event: 'lead.taken', text, link })
}

export const tellOfClosing = (call: ChangeCall, lead: Rec<StoredLead>, reason: string) =>
  tellOfEnd(call, lead.owner, `Closed: ${calledInNotices(lead)}. ${reason}`, linkToLead(lead.id))

/** As notices call it, which are mailed as well; many a form asks for no name, and a number stands in its place. */
export const calledInNotices = ({ name }: Pick<StoredLead, 'name'>) =>
  /^[+\d\s-]+$/.test(name) ? name : nameWithoutLinks(name)

/** As notices name its page. */
export const linkToLead = (id: string) => `leads.lead?id=${id}`

export const seenLead = (call: ReadCall, id: string) => call.seen(Leads).need(id)

/** For whatever can't happen to one that is closed. */
export function openLead(call: ReadCall, id: string) {
  const lead = seenLead(call, id)
  if (lead.closed) refuse(`${lead.name} is closed. Reopen the lead first, from its page.`, 'stale')
  return lead
}
