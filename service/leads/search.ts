/*
 * Tells the search which records to look through for leads and how a found one is shown and
 * opened.
 */
import { stageNumber } from '../../model/leads/lead'
import type { SearchSource } from '../kernel/module'
import { Leads, type StoredLead } from './leads'

/** Leads by name, business or phone number. */
export const search: SearchSource<StoredLead> = {
  key: 'leads',
  label: 'Leads',
  listedBy: 'leads.lead.get',
  kind: Leads,
  among: () => [{}],
  last: { closed: true },
  // An open lead shows its business alone; a closed one adds "Customer" at stage 7, else "Closed".
  hit: (_call, lead) => ({
    id: lead.id,
    title: lead.name,
    sub: [lead.biz, lead.closed && (stageNumber(lead) === 7 ? 'Customer' : 'Closed')]
      .filter(Boolean)
      .join(' · '),
    page: 'leads.lead',
    params: { id: lead.id },
  }),
}
