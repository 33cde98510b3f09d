import { heatOf, type Lead } from '../../../model/leads/lead'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import type { StoredLead } from '../leads'
import { nowOf } from '../work/change-lead'

/** A lead as whoever may see it reads it. */
export function leadView(call: ReadCall) {
  const now = nowOf(call)
  return (lead: Rec<StoredLead>): Lead => {
    const { id, name, phone, email, biz, website, page, cameIn, cameFrom, adForm, owner, stage, cstep } = lead
    const { closed, lost, doBy, followUp, demoAt, demoStatus, callsMade, lastOutcome, lastCall, account } =
      lead
    const { linkSentAt, paidOn, plan, cancelledOn, cancelReason, notes, profile, hasNotes } = lead
    return {
      ...{ id, name, phone, email, biz, website, page, cameIn, cameFrom, adForm, owner, stage, cstep },
      ...{ closed, lost, doBy, followUp, demoAt, demoStatus, callsMade, lastOutcome, account, linkSentAt },
      ...{ paidOn, plan, cancelledOn, cancelReason, notes, profile, hasNotes, heat: heatOf(lead, now) },
      ...(lastCall && { lastCall }),
    }
  }
}
