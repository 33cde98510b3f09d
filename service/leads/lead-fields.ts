import type { FieldBearer } from '../kernel/module'
import { Leads } from './leads'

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
  listed: call => call.seen(Leads).ids({ closed: false }),
}
