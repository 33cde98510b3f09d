import { plural } from '../../../model/words'
import { awaitsCheckpoint } from '../../journeys'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { Leads } from '../leads'
import { leadView } from '../lists/lead-view'
import { checkMayAssign, salesLevel } from '../sight'
import { calledInNotices, changeLead, linkToLead } from './change-lead'
import { handedOver } from './handed'

/** Gives leads to those who are to work them, or to nobody; who gets some hears of all at once. */
export function assignLeads(call: ChangeCall, owners: Record<string, string>, note: string) {
  checkMayAssign(call)
  const per: Record<string, number> = {}
  const given = new Map<string, string[]>()
  for (const [id, owner] of Object.entries(owners)) {
    const lead = call.seen(Leads).get(id)
    if (!lead || lead.owner === owner) continue
    if (owner) checkMayWork(call, owner, leadView(call)(lead).heat === 'Hot')
    changeLead(call, lead, { owner }, [handedOver(owner, lead.owner, note)])
    per[owner || 'nobody'] = (per[owner || 'nobody'] ?? 0) + 1
    if (owner) given.set(owner, [...(given.get(owner) ?? []), lead.id])
  }
  for (const [owner, ids] of given) tellOwner(call, owner, ids, note)
  return { per }
}

export function checkMayWork(call: ReadCall, owner: string, isHot: boolean) {
  const name = everyone(call).nameOf(owner)
  if (salesLevel(call, owner) === 'Off')
    refuse(
      awaitsCheckpoint(call, owner, 'L')
        ? `${name} works no live leads yet: a checkpoint of the onboarding has to be signed first.`
        : `${name} doesn’t work with leads. An owner can change that in Roles and access.`,
    )
  if (isHot && awaitsCheckpoint(call, owner, 'H'))
    refuse(`${name} gets no hot leads yet: a checkpoint of the onboarding has to be signed first.`)
}

export function tellOwner(call: ChangeCall, to: string, ids: string[], note = '') {
  const [first = ''] = ids
  const text =
    ids.length === 1
      ? `A lead for you: ${calledInNotices(call.records(Leads).need(first))}`
      : `${plural(ids.length, 'lead')} for you`
  notify(call, {
    ...{ to, kind: 'leads', event: 'lead.given', text: note ? `${text}. “${note}”` : text },
    link: ids.length === 1 ? linkToLead(first) : 'leads.today',
  })
}
