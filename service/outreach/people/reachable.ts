import { isUndecided } from '../../../model/hiring/application'
import { isWonStage } from '../../../model/leads/lead'
import type { OutreachPlan } from '../../../model/outreach/plan'
import { nameWithoutLinks } from '../../../model/words'
import { Applications, listedJob } from '../../hiring'
import type { ReadCall } from '../../kernel/call'
import { Leads, sellerNow } from '../../leads'

/** Somebody whom a plan may call or write to, with what its texts say of them. */
export interface Reachable {
  id: string
  name: string
  phone: string
  email: string
  /** what `{job}` or `{business}` stands for; a job's title is the company's own, such as "Node.js developer" */
  about: string
  /** who of the company answers for them; empty for nobody */
  owner: string
  /** whoever that is reviews them without knowing who they are */
  isBlind: boolean
  /** calls that colleagues made */
  calls: number
  /** why nothing more is to go out to them; empty while it may */
  over: string
}

export type Audience = OutreachPlan['audience']

export const reachable = (call: ReadCall, audience: Audience, id: string): Reachable | undefined =>
  audience === 'leads' ? lead(call, id) : applicant(call, id)

function lead(call: ReadCall, id: string): Reachable | undefined {
  const found = call.records(Leads).get(id)
  if (!found || found.isErased) return undefined
  const { name, phone, email, biz, owner, closed, callsMade } = found
  const over = isWonStage(found) ? 'customer' : closed ? 'closed' : ''
  return {
    ...{ id, name, phone, email, about: nameWithoutLinks(biz), owner: sellerNow(call, owner) },
    ...{ isBlind: false, calls: callsMade, over },
  }
}

function applicant(call: ReadCall, id: string): Reachable | undefined {
  const found = call.records(Applications).get(id)
  if (!found || found.purgedAt) return undefined
  const { name, phone, email, status, job, isBlind } = found
  const { title = '', managerId = '' } = listedJob(call, job) ?? {}
  const over = isUndecided(status) ? '' : 'decided'
  return { id, name, phone, email, about: title, owner: managerId, isBlind, calls: 0, over }
}
