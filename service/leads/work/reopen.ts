/*
 * Undoes the end of a lead, and marks paying customers as cancelled. Lead and sale are two records
 * that must agree, so both directions run their checks first, then change the sale through endSale
 * and the lead through changeLead. Reopening takes one of three paths: a cancellation is lifted
 * while the win stands, a lost lead goes back to where it was, and a win is reversed along with
 * its sale. The history entry written on cancelling later decides who may lift it.
 */
import { shortDate } from '../../../model/dates'
import { STAGES } from '../../../model/leads/journey'
import { isCancelled, isWonStage } from '../../../model/leads/lead'
import { intoCallingHours } from '../../../model/leads/rules'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { LeadHistory, type StoredLead } from '../leads'
import { salesDays } from '../prices/price-settings'
import { endSale, Sales } from '../prices/sales'
import { salesSetup } from '../setup/sales-setup'
import { runsSales, salesLevel, sellerNow } from '../sight'
import { calledInNotices, changeLead, nowOf, seenLead } from './change-lead'
import { sameAs } from './edit-lead'

/** Takes back whatever ended a lead: a cancellation, a win or a closing. What was written about it stays. */
export function reopenLead(call: ChangeCall, id: string, reason: string) {
  const lead = seenLead(call, id)
  if (lead.isErased) refuse('The personal details of this lead were erased, so there is nobody to call.')
  if (!lead.closed) refuse(`${lead.name} is open already.`, 'stale')
  // Tested before the win, as a cancelled customer is still at the won stage: further down, the
  // whole win would be undone instead of the cancellation.
  if (isCancelled(lead)) {
    checkMayTakeBack(call, id)
    checkStayedAway(call, lead)
    endSale(call, lead.sale, { cancelledOn: '' })
    return changeLead(call, lead, { cancelledOn: '', cancelReason: '' }, [
      { what: 'Cancellation undone', detail: reason },
    ])
  }
  const now = nowOf(call)
  // Where no earlier state was kept, the lead starts again as reached, without a meeting or a step
  // of the company's own.
  const before = lead.before ?? { stage: STAGES.reached, demoStatus: '' as const, cstep: '' }
  const { doBy = '', followUp = '' } = before
  // The earlier state is spread first so that the fields after it win. A doBy still ahead stays;
  // one that has passed, or is missing, gives way to a time within calling hours, counted from
  // now.
  const back: Partial<StoredLead> = {
    ...{ ...before, followUp, closed: false, lost: '', before: undefined },
    owner: sellerNow(call, lead.owner),
    // a time that was agreed still holds, such as that of a meeting
    doBy: doBy > now ? doBy : intoCallingHours(now, salesSetup.get(call).rules, salesDays(call)),
  }
  if (!isWonStage(lead)) return changeLead(call, lead, back, [{ what: 'Reopened', detail: reason }])
  if (!runsSales(call)) refuse('Only managers of Leads undo a win. Ask one of them.', 'forbidden')
  endSale(call, lead.sale, { reversedOn: nowOf(call).slice(0, 10) })
  // Needs the lead as it was read, since the change below empties the sale by which the seller is
  // found.
  tellSeller(call, lead, 'The win was undone')
  return changeLead(call, lead, { ...back, paidOn: '', plan: '', sale: '' }, [
    { what: 'Win undone', detail: reason },
  ])
}

/** Commission hangs on it: nobody overrules who noted that a customer left, but those who run sales. */
function checkMayTakeBack(call: ChangeCall, lead: string) {
  const history = call.records(LeadHistory).find({ lead }, { by: 'at' })
  // The last entry counts: after a cancellation was undone and noted again, it is the second
  // person who may take it back.
  const by = history.findLast(({ what }) => what === CANCELLED)?.by
  if (!by || by === call.me.id || runsSales(call)) return
  refuse(
    `${everyone(call).nameOf(by) || 'Somebody else'} noted that they cancelled. Only managers of Leads take that back: ask one of them.`,
    'forbidden',
  )
}

/** Nobody is worked, or pays, twice. */
export function checkStayedAway(call: ReadCall, lead: Rec<StoredLead>) {
  // Another lead of the same person blocks this while it is open or a paying customer. One that
  // was lost, or has cancelled too, doesn't.
  const back = sameAs(call, lead, lead.id)
  if (back && (!back.closed || (isWonStage(back) && !isCancelled(back))))
    refuse(`${lead.name} came back as a new lead since. If they never left, close that one first.`)
}

/**
 * Written to the history and searched for there: with other words here, entries already stored
 * would no longer be found, and the check on who noted them would let everybody through.
 */
const CANCELLED = 'Customer cancelled'

/** A paying customer stopped paying. */
export function cancelCustomer(
  call: ChangeCall,
  id: string,
  { reason, text = '', on }: { reason: string; text?: string | undefined; on: string },
) {
  const lead = seenLead(call, id)
  const mayCancel =
    runsSales(call) || lead.owner === call.me.id || (!lead.owner && salesLevel(call) === 'Assigner')
  if (!mayCancel) refuse('Only their seller and managers of Leads can do this.', 'forbidden')
  if (!isWonStage(lead) || lead.cancelledOn) refuse(`${lead.name} is no paying customer.`, 'stale')
  const first = lead.paidOn.slice(0, 10)
  // Both are days written year first, so comparing them as text gives their order. The day of the
  // first payment itself is allowed.
  if (on < first) refuse(`They first paid on ${shortDate(first)}. Choose that day or a later one.`)
  if (on > nowOf(call).slice(0, 10)) refuse("The date can't be in the future.")
  endSale(call, lead.sale, { cancelledOn: on })
  tellSeller(call, lead, 'Marked as cancelled')
  const cancelReason = [reason, text].filter(Boolean).join(': ')
  const { undo } = changeLead(call, lead, { cancelledOn: `${on}T00:00:00`, cancelReason }, [
    { what: CANCELLED, detail: cancelReason },
  ])
  return { cancelledOn: on, undo }
}

/** Commission may go with it. They needn't work the lead any more, so the notice opens their own list. */
function tellSeller(call: ChangeCall, lead: StoredLead, what: string) {
  // Taken from the sale, not from the lead's owner, who may have changed since. Without a sale
  // nobody is told.
  const seller = call.records(Sales).get(lead.sale)?.seller
  if (!seller || seller === call.me.id) return
  notify(call, {
    ...{ to: seller, kind: 'leads', event: 'lead.taken', link: 'leads.today' },
    text: `${what}: ${calledInNotices(lead)}. Commission on it may be taken back`,
  })
}
