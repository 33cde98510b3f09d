import { addDays, isoDate, parseBdDateTime, sameDay } from '../../../model/dates'
import { doByTime, type Lead } from '../../../model/leads/lead'
import { nowBd } from '../../core/bd-clock'
import { type LeadJourney, stepFor } from '../words/lead-journey'

/** A meeting, a call back, or any other step that is due. */
export type DueKind = 'dm' | 'cb' | 'du'

export interface DueLead {
  lead: Lead
  at: Date
  kind: DueKind
}

export interface DayPlan {
  /** the one that waits longest first */
  late: Lead[]
  /** still to come today */
  later: DueLead[]
  /** agreed for a time of today, past ones too; what each is called stands beside it */
  fixed: (DueLead & { what: string })[]
  /** how many are due tomorrow */
  tomorrow: number
}

const AGREED: Record<string, string> = { callback: 'Call back', later: 'Ask again' }

/** What a day holds for these leads. */
export function planDay(leads: Lead[], journey: LeadJourney): DayPlan {
  const now = nowBd()
  const plan: DayPlan = { late: [], later: [], fixed: [], tomorrow: 0 }
  const isToday = (time?: Date) => time !== undefined && sameDay(time, now)
  for (const lead of leads) {
    const step = stepFor(journey, lead).id
    const agreed = AGREED[step]
    const time = parseBdDateTime(step === 'demo' ? lead.demoAt : agreed && lead.followUp)
    const at = isToday(time) ? time : undefined
    const kind = step === 'demo' ? 'dm' : agreed ? 'cb' : 'du'
    // midnight stands for any time of the day
    if (at && (step === 'demo' || !lead.followUp.endsWith('T00:00:00')))
      plan.fixed.push({ lead, at, kind, what: agreed ?? journey.W })

    const due = doByTime(lead)
    if (!due) continue
    if (due < now) plan.late.push(lead)
    else if (isToday(due)) plan.later.push({ lead, at: at && (step === 'demo' || at > now) ? at : due, kind })
    else if (isoDate(due) === addDays(isoDate(now), 1)) plan.tomorrow++
  }
  const dueTime = (lead: Lead) => doByTime(lead)?.getTime() ?? 0
  plan.late.sort((one, other) => dueTime(one) - dueTime(other))
  plan.fixed.sort((one, other) => one.at.getTime() - other.at.getTime())
  return plan
}
