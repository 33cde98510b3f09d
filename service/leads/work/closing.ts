import { STAGES } from '../../../model/leads/journey'
import type { StoredLead } from '../leads'

/** Closes a lead with a reason; where it stood is kept, as it may come back. */
export const closing = (lead: StoredLead, lost: string): Partial<StoredLead> => ({
  ...{ lost, closed: true, followUp: '', doBy: '', before: standing(lead) },
  stage: lost.startsWith('Unqualified') ? STAGES.unqualified : STAGES.lost,
})

export const standing = ({ stage, demoStatus, cstep, doBy, followUp }: StoredLead): StoredLead['before'] => ({
  stage,
  demoStatus,
  cstep,
  doBy,
  followUp,
})
