import type { ChangeCall } from '../../kernel/call'
import { Leads } from '../leads'
import { MESSAGES } from '../setup/first-messages'
import { nowOf, seenLead, tellHistory, tellSales } from './change-lead'

const WHAT = { call: 'Dialled', wa: 'WhatsApp sent', mail: 'Email opened' }
type ContactWay = keyof typeof WHAT

/** Somebody opened a call or a message; what came of it they log themselves. */
export function noteDial(call: ChangeCall, id: string, way: ContactWay, purpose: string) {
  const lead = seenLead(call, id)
  tellHistory(call, id, { what: WHAT[way], detail: purpose })
  if (way !== 'call' && purpose === MESSAGES.book?.[0])
    call.records(Leads).change(id, { linkSentAt: nowOf(call) })
  tellSales(call, [lead.owner])
}
