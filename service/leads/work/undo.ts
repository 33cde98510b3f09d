/*
 * Takes a stored undo by its token, checks that it may still be used, and then puts the old field
 * values back on the lead. History entries and a logged call that came with the change go too, and
 * a sale follows the lead, so every check stands before the first write.
 */
import { isCancelled } from '../../../model/leads/lead'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { LeadCalls, LeadHistory, Leads, type StoredLead } from '../leads'
import { endSale } from '../prices/sales'
import { runsSales } from '../sight'
import { LeadUndos, nowOf, tellSales } from './change-lead'
import { countCall } from './count-call'
import { readCallsAnew } from './read-calls-anew'
import { checkStayedAway } from './reopen'

/** Takes back one change of a lead, as long as nothing was built on it. */
export function undoChange(call: ChangeCall, token: string) {
  const undo = call.records(LeadUndos).get(token)
  const lead = undo && call.seen(Leads).get(undo.lead)
  const isTheirs = undo?.by === call.me.id || runsSales(call)
  if (!undo || !lead || !isTheirs || undo.until < call.now.toISOString())
    return refuse('It is too late to take this back. Correct it on the page of the lead.', 'stale')
  // of a call and its meeting one may have gone through before the other failed: both are asked for again
  if (undo.isDone) return
  const names = Object.keys(undo.after) as (keyof StoredLead)[]
  // Only fields that the change set are compared: a later change of another field doesn't stand in
  // the way.
  if (names.some(name => JSON.stringify(lead[name] ?? null) !== JSON.stringify(undo.after[name])))
    refuse('This lead has changed since. Open it to see how it stands.', 'stale')
  if (isCancelled(lead) && undo.before.cancelledOn === '') checkStayedAway(call, lead)

  const before = call.records(Leads).change(lead.id, undo.before)
  for (const id of undo.entries) call.records(LeadHistory).remove(id)
  if (undo.call) {
    // Has to come before the removal, as the count is lowered from the record itself.
    countCall(call, call.records(LeadCalls).need(undo.call), -1)
    call.records(LeadCalls).remove(undo.call)
    readCallsAnew(call, lead.id)
  }
  // If the change made the sale, before.sale is empty and the sale is reversed today; if it took
  // the sale away, reversedOn is emptied again.
  const sale = lead.sale || before.sale
  if (sale && (lead.sale !== before.sale || lead.cancelledOn !== before.cancelledOn))
    endSale(call, sale, {
      cancelledOn: before.cancelledOn.slice(0, 10),
      reversedOn: before.sale ? '' : nowOf(call).slice(0, 10),
    })
  call.records(LeadUndos).change(token, { isDone: true })
  tellSales(call, [lead.owner, before.owner])
}
