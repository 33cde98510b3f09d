/*
 * Hands leads from one owner to another in one go and tells the people concerned. Each lead is
 * checked and changed in turn, while two maps gather who was given what and who lost what. The
 * notices go out after the loop from these maps, so that somebody who gets ten leads reads one
 * message and not ten. The answer counts the changed leads by new owner.
 */
import { joinNames } from '../../../model/names'
import { plural } from '../../../model/words'
import { awaitsCheckpoint } from '../../journeys'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { Leads, type StoredLead } from '../leads'
import { leadView } from '../lists/lead-view'
import { checkMayAssign, salesLevel } from '../sight'
import { calledInNotices, changeLead, linkToLead } from './change-lead'
import { handedOver } from './handed'

/** Gives leads to those who are to work them, or to nobody; who gets or loses some hears of all at once. */
export function assignLeads(call: ChangeCall, owners: Record<string, string>, note: string) {
  checkMayAssign(call)
  const per: Record<string, number> = {}
  const given = new Map<string, string[]>()
  const taken = new Map<string, Rec<StoredLead>[]>()
  for (const [id, owner] of Object.entries(owners)) {
    const lead = call.seen(Leads).get(id)
    // Leads that the caller can't see, or that are with this owner already, are passed over in
    // silence: they get no history line, no notice and no place in the count.
    if (!lead || lead.owner === owner) continue
    if (owner) checkMayWork(call, owner, leadView(call)(lead).heat === 'Hot')
    changeLead(call, lead, { owner }, [handedOver(owner, lead.owner, note)])
    per[owner || 'nobody'] = (per[owner || 'nobody'] ?? 0) + 1
    if (owner) given.set(owner, [...(given.get(owner) ?? []), lead.id])
    // This is still the record as it was read before the change, so its owner is the former one.
    if (lead.owner) taken.set(lead.owner, [...(taken.get(lead.owner) ?? []), lead])
  }
  for (const [owner, ids] of given) tellOwner(call, owner, ids, note)
  for (const [owner, leads] of taken) tellFormerOwner(call, owner, leads, owners)
  return { per }
}

/** Whoever sells it from now on earns the commission. */
function tellFormerOwner(
  call: ChangeCall,
  to: string,
  leads: Rec<StoredLead>[],
  owners: Record<string, string>,
) {
  // Two leads that went to one seller and a third to nobody make a set of two with 'nobody yet' in
  // it: that is mixed, and the notice leaves out where they went. Two different sellers are both
  // named, and so is 'nobody yet' when it stands alone.
  const next = new Set(leads.map(({ id }) => everyone(call).nameOf(owners[id]) || 'nobody yet'))
  const isMixed = next.size > 1 && next.has('nobody yet')
  const [first] = leads
  const what = first && leads.length === 1 ? calledInNotices(first) : plural(leads.length, 'lead')
  notify(call, {
    ...{ to, kind: 'leads', event: 'lead.taken', link: 'leads.today' },
    text: `No longer yours: ${what}${isMixed ? '' : `. Now with ${joinNames([...next])}`}`,
  })
}

export function checkMayWork(call: ReadCall, owner: string, isHot: boolean) {
  const name = everyone(call).nameOf(owner)
  if (salesLevel(call, owner) === 'Off')
    refuse(
      awaitsCheckpoint(call, owner, 'L')
        ? `${name} works no live leads yet: a checkpoint of the onboarding has to be signed first.`
        : `${name} doesn’t work with leads. An owner can change that in Roles and access.`,
    )
  // Asked apart from the check above, as somebody may work leads and still have to wait for hot
  // ones.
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
