import type { ChangeCall } from '../../kernel/call'
import { Leads } from '../leads'
import { changeLead } from './change-lead'
import { handedOver } from './handed'
import { tellOfNewLeads } from './new-lead-mail'

/** Whoever hands out leads finds them among those that nobody has. */
export function releaseLeads(call: ChangeCall, owner: string) {
  for (const lead of call.records(Leads).find({ owner, closed: false }))
    changeLead(call, lead, { owner: '' }, [handedOver('', owner, '')])
  tellOfNewLeads(call)
}
