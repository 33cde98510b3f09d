import { addDays, clockText, dayText, parseBdDateTime } from '../../../model/dates'
import {
  type AfterCall,
  ASK_AGAIN_REASON,
  type CallSaved,
  type LeadCallLog,
  noContact,
  OUTCOMES,
  WRONG_NUMBER,
} from '../../../model/leads/call-log'
import { hasTalked, STAGES } from '../../../model/leads/journey'
import { askedAt, type LeadCall, stageNumber, triesMade } from '../../../model/leads/lead'
import { atHour, intoCallingHours, nextTry, nextWorkday } from '../../../model/leads/rules'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { LeadCalls, Leads, type StoredLead } from '../leads'
import { salesDays } from '../prices/price-settings'
import { salesSetup } from '../setup/sales-setup'
import { changeLead, nowOf, openLead, tellOfClosing } from './change-lead'
import { closing } from './closing'
import { countCall } from './count-call'

/** Notes a call and moves the lead on: to its next try, to the time that was agreed, or out of the list. */
export function logCall(call: ChangeCall, id: string, log: LeadCallLog): CallSaved {
  const lead = openLead(call, id)
  const k = lead.callsMade + 1
  const outcome = OUTCOMES[log.outcome]
  const when = beganAt(call, log)
  const made: LeadCall = { k, when, outcome, note: log.note }
  const logged = call.records(LeadCalls).add({
    ...{ ...made, lead: id, by: call.me.id, isReached: log.reached === 'yes' },
    ...{ day: when.slice(0, 10), hour: Number(when.slice(11, 13)) },
  })
  countCall(call, logged, 1)
  const next = whatFollows(call, lead, log)
  const { undo, lead: changed } = changeLead(
    call,
    lead,
    {
      ...{ callsMade: k, lastOutcome: outcome, lastCall: made, lastTouch: logged.day },
      profile: { ...lead.profile, ...log.profile },
      // a note that somebody adds later doesn't keep the call from being taken back
      ...(log.note && { hasNotes: true }),
      ...(lead.firstCall < 0 && { firstCall: minutesBetween(askedAt(lead), when) }),
      ...next,
    },
    [{ what: `Call ${k} logged`, detail: [outcome, log.note].filter(Boolean).join(' · ') }],
    logged.id,
  )
  if (changed.closed) tellOfClosing(call, changed, changed.lost)
  // apart from the change: a note written later must not keep the call from being taken back
  if (log.note) call.records(Leads).change(id, { notedAt: when })
  return { undo, k, written: written(call, changed, log) }
}

/** Whoever is about to log it sees first when the lead is due next. */
export function afterCall(call: ReadCall, id: string, log: LeadCallLog): AfterCall {
  const lead = openLead(call, id)
  const { doBy = lead.doBy, lost = '' } = whatFollows(call, lead, log)
  return { due: doBy, lost }
}

/** Told by the caller's device. What can't be is now: calls count for the score of their day. */
function beganAt(call: ReadCall, { startedAt }: LeadCallLog) {
  const now = nowOf(call)
  const dayBefore = `${addDays(now.slice(0, 10), -1)}${now.slice(10)}`
  return startedAt > now || startedAt < dayBefore ? now : startedAt
}

type Move = Partial<StoredLead>

function whatFollows(call: ReadCall, lead: Rec<StoredLead>, log: LeadCallLog): Move {
  const { outcome, next, callBackAt, lost = '', revisitAt } = log
  const { rules } = salesSetup.get(call)
  const isWorkday = salesDays(call)
  const now = nowOf(call)
  const tomorrow = atHour(nextWorkday(now.slice(0, 10), isWorkday), rules.startHour)
  const reached = stageNumber(lead) >= 3 ? {} : { stage: STAGES.reached }
  const isBooked = ['Scheduled', 'Rebooked after no-show'].includes(lead.demoStatus)
  // whoever confirms a meeting that is still to come isn't late before it
  const usual = isBooked && lead.demoAt > now ? lead.demoAt : tomorrow
  const agreed = (at?: string) => (at ? { followUp: at, doBy: at } : { followUp: '', doBy: usual })
  switch (outcome) {
    case 'int':
      if (next === 'cbset' && !callBackAt) refuse('Say when to call back.')
      return { ...reached, ...agreed(next === 'cbset' || next === 'info' ? callBackAt : undefined) }
    case 'cb':
      if (!callBackAt) refuse('Say when to call back.')
      return { ...reached, ...agreed(callBackAt) }
    case 'not':
      if (lost === ASK_AGAIN_REASON)
        return { stage: STAGES.nurture, ...agreed(revisitAt ?? refuse('Say when to ask again.')) }
      return closing(lead, lost || refuse('Say why they said no.'))
    case 'unq':
      return closing(lead, lost || refuse('Say why they are no fit.'))
    case 'wrong':
      return closing(lead, WRONG_NUMBER)
    default: {
      // a time that they asked for counts more than the number of tries
      if (callBackAt) return { ...tried(lead), ...agreed(callBackAt) }
      const due = nextTry(rules, askedAt(lead), triesMade(lead) + 1, now, isWorkday)
      if (due) return { ...tried(lead), followUp: '', doBy: due }
      return hasTalked(lead)
        ? { followUp: '', doBy: intoCallingHours(tomorrow, rules, isWorkday) }
        : closing(lead, noContact(rules.maxTries))
    }
  }
}

const tried = (lead: StoredLead): Move =>
  stageNumber(lead) >= 2 || lead.stage === STAGES.nurture ? {} : { stage: STAGES.tried }

function minutesBetween(from: string, to: string) {
  const [start, end] = [from, to].map(text => parseBdDateTime(text)?.getTime())
  return start && end ? Math.max(0, Math.round((end - start) / 60_000)) : 0
}

/** What the seller reads after saving. */
function written(call: ReadCall, lead: StoredLead, { reached }: LeadCallLog) {
  if (lead.closed) return [{ k: 'Closed', v: lead.lost }]
  const { rules } = salesSetup.get(call)
  const due = parseBdDateTime(lead.doBy)
  const when = due ? `${dayText(due, { weekday: true })}, ${clockText(due)}` : ''
  const tries = triesMade(lead)
  const isTry = reached === 'no' && !lead.followUp && tries < rules.maxTries
  return [
    {
      k: isTry ? 'Next try' : 'Next',
      v: isTry ? `${when} (call ${tries + 1} of ${rules.maxTries})` : when,
    },
  ]
}
