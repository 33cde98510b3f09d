import type { FieldBearer } from '../kernel/module'
import { Leads } from './leads'
import { runsSales } from './sight'

/** Whoever works a lead fills in what the company asks about it. */
export const leadFields: FieldBearer = {
  area: 'leads',
  companyModule: 'leads',
  rights(call) {
    const isSeen = call.sees(Leads)
    return id => {
      const lead = call.records(Leads).get(id)
      if (!lead || !isSeen(lead)) return undefined
      return lead.isErased ? 'none' : 'change'
    }
  },
  listed: call =>
    runsSales(call)
      ? undefined
      : call
          .seen(Leads)
          .pick({}, ['owner'])
          .map(([id]) => id),
}
