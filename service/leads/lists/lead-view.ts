import { heatOf, type Lead } from '../../../model/leads/lead'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import type { StoredLead } from '../leads'
import { nowOf } from '../work/change-lead'

/** A lead as whoever may see it reads it. */
export function leadView(call: ReadCall) {
  const now = nowOf(call)
  return (lead: Rec<StoredLead>): Lead => ({
    // of a thousand at once: put together from several parts, they would take ten times as long
    id: lead.id,
    name: lead.name,
    phone: lead.phone,
    email: lead.email,
    biz: lead.biz,
    website: lead.website,
    page: lead.page,
    cameIn: lead.cameIn,
    cameFrom: lead.cameFrom,
    adForm: lead.adForm,
    owner: lead.owner,
    heat: heatOf(lead, now),
    stage: lead.stage,
    cstep: lead.cstep,
    closed: lead.closed,
    lost: lead.lost,
    doBy: lead.doBy,
    followUp: lead.followUp,
    linkSentAt: lead.linkSentAt,
    demoAt: lead.demoAt,
    demoStatus: lead.demoStatus,
    callsMade: lead.callsMade,
    lastOutcome: lead.lastOutcome,
    account: lead.account,
    paidOn: lead.paidOn,
    plan: lead.plan,
    cancelledOn: lead.cancelledOn,
    cancelReason: lead.cancelReason,
    notes: lead.notes,
    profile: lead.profile,
    hasNotes: lead.hasNotes,
    ...(lead.lastCall && { lastCall: lead.lastCall }),
    ...(lead.again && { again: lead.again }),
  })
}
