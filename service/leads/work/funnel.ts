/*
 * Moves a lead through the later steps of a sale: meeting, trial account, payment or closing.
 * moveAlong picks the step, and logMeeting records how a booked meeting went. Each step first gets
 * the lead through openLead, which refuses a closed one, then checks its own conditions, and ends
 * in changeLead, whose undo key goes back to the caller. Stages are written as labels made from
 * the sales setup.
 */
import { addDays, clockText, dayLabel, parseBdDateTime } from '../../../model/dates'
import { UNQUALIFIED } from '../../../model/leads/call-log'
import { meetingWords, stageLabel } from '../../../model/leads/journey'
import type { MeetingState } from '../../../model/leads/lead'
import type { FunnelData, FunnelStep, Undoable } from '../../../model/leads/methods'
import { atHour, nextWorkday } from '../../../model/leads/rules'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { Leads, type StoredLead } from '../leads'
import { priceSettings, salesDays } from '../prices/price-settings'
import { sellTo } from '../prices/sales'
import { salesSetup } from '../setup/sales-setup'
import { salesTeam } from '../sight'
import { changeLead, nowOf, openLead, tellOfClosing } from './change-lead'
import { closing, standing } from './closing'

/** Minutes that lie between two meetings of the team. */
const MEETING_GAP = 45

export const dayAndTime = (at: string) => {
  const time = parseBdDateTime(at)
  return time ? `${dayLabel(time)}, ${clockText(time)}` : ''
}

/** A meeting is booked, an account made, the first payment came, or the lead is closed. */
export function moveAlong(
  call: ChangeCall,
  id: string,
  step: FunnelStep,
  { at = '', plan = '', reason = '' }: FunnelData,
): Undoable {
  if (step === 'demo') return bookMeeting(call, id, at)
  if (step === 'account') return startTrial(call, id, at)
  // Whatever is not a meeting, an account or a payment ends in closeLead, which refuses to go on
  // without a reason.
  return step === 'paid' ? win(call, id, plan, at) : closeLead(call, id, reason)
}

function bookMeeting(call: ChangeCall, id: string, at: string) {
  const lead = openLead(call, id)
  const setup = salesSetup.get(call)
  const { W, w } = meetingWords(setup)
  // Times are compared as texts, which works because year, month, day and hour stand in that
  // order. An empty time sorts before any other and is refused here, before checkGap tries to read
  // it.
  if (at <= nowOf(call)) refuse(`That time has passed. Choose a later one for the ${w}.`)
  checkGap(call, id, at, w)
  const isAgain = lead.demoAt !== ''
  return changeLead(
    call,
    lead,
    {
      ...{ demoAt: at, doBy: at, followUp: '', stage: stageLabel(setup, 4) },
      demoStatus: lead.demoStatus === 'No-show' ? 'Rebooked after no-show' : 'Scheduled',
    },
    [{ what: `${W} ${isAgain ? 'rebooked' : 'booked'}`, detail: dayAndTime(at) }],
  )
}

function checkGap(call: ReadCall, id: string, at: string, w: string) {
  const time = (parseBdDateTime(at) as Date).getTime()
  // The limits lie one minute inside the gap, as exactly 45 minutes apart is allowed. For a
  // meeting at 11:00 the search runs from 10:16 to 11:44, so others at 10:15 and 11:45 don't stand
  // in its way.
  const near = (minutes: number) => new Date(time + minutes * 60_000).toISOString().slice(0, 19)
  // Looks through the leads of the whole team, whoever owns them. The lead itself is left out, or
  // moving its meeting by ten minutes would clash with its own old time; closed leads and meetings
  // that are over or called off don't count either.
  const other = call
    .records(Leads)
    .find({ demoAt: { from: near(1 - MEETING_GAP), to: near(MEETING_GAP - 1) } })
    .find(
      one => one.id !== id && !one.closed && !['Attended', 'Cancelled', 'No-show'].includes(one.demoStatus),
    )
  if (!other) return
  const whose =
    other.owner === call.me.id ? 'You have' : `${everyone(call).nameOf(other.owner) || 'The team'} has`
  refuse(
    `${whose} a ${w} at ${clockText(parseBdDateTime(other.demoAt) as Date)}. Choose a time at least ${MEETING_GAP} minutes away.`,
  )
}

function startTrial(call: ChangeCall, id: string, at: string) {
  const lead = openLead(call, id)
  const setup = salesSetup.get(call)
  // The day alone is kept, and the account gets a fixed hour. With 14 trial days, a trial that
  // starts on 2026-12-01 falls due on 2026-12-15 at midnight.
  const day = pastDay(call, at)
  return changeLead(
    call,
    lead,
    {
      ...{ account: `${day}T10:00:00`, stage: stageLabel(setup, 6), followUp: '' },
      doBy: `${addDays(day, setup.trialDays)}T00:00:00`,
    },
    [{ what: 'Account created', detail: 'Trial started' }],
  )
}

function win(call: ChangeCall, id: string, plan: string, at: string) {
  const lead = openLead(call, id)
  const day = pastDay(call, at)
  // An empty plan passes while the company has no products set up, as there is nothing to choose
  // from then.
  if (plan === '' && priceSettings(call).products.length) refuse('Say what they bought.')
  // The sale is made first because its result is stored on the lead and told with the win. What
  // standing keeps comes from the lead as it was read, so it is the stage from before the win.
  const sale = sellTo(call, lead, plan, day)
  const won = changeLead(
    call,
    lead,
    {
      ...{ stage: stageLabel(salesSetup.get(call), 7), closed: true, plan, paidOn: `${day}T10:00:00` },
      ...{ doBy: '', followUp: '', cstep: '', sale, before: standing(lead) },
    },
    [{ what: 'Won', detail: plan }],
  )
  call.tell('lead.won', { lead: id, sale })
  tellOfWin(call, lead.owner || call.me.id)
  return won
}

/** Nobody else's customers are named: sellers see their own alone. */
function tellOfWin(call: ChangeCall, seller: string) {
  const news = {
    kind: 'team',
    text: `${everyone(call).nameOf(seller)} won a deal.`,
    link: 'leads.team',
  } as const
  const others = salesTeam(call).filter(({ id }) => id !== seller)
  notify(call, { ...news, to: others.map(({ id }) => id), event: 'lead.won', about: seller })
  call.tell('channels.told', news)
}

function closeLead(call: ChangeCall, id: string, reason: string) {
  const lead = openLead(call, id)
  if (!reason) refuse('Say why this lead is closed.')
  const how = reason.startsWith(UNQUALIFIED) ? 'unqualified' : 'lost'
  tellOfClosing(call, lead, reason)
  return changeLead(call, lead, closing(lead, reason), [{ what: `Closed: ${how}`, detail: reason }])
}

/** How a meeting went. */
export function logMeeting(call: ChangeCall, id: string, demoStatus: MeetingState): Undoable {
  const lead = openLead(call, id)
  const setup = salesSetup.get(call)
  if (!lead.demoAt) refuse(`No ${meetingWords(setup).w} is booked with ${lead.name}.`, 'stale')
  const next = atHour(nextWorkday(nowOf(call).slice(0, 10), salesDays(call)), setup.rules.startHour)
  // A meeting that was attended moves the lead on to the next stage. With any other result the
  // stage stays, and just the status and the next due time change.
  const moved: Partial<StoredLead> = demoStatus === 'Attended' ? { stage: stageLabel(setup, 5) } : {}
  return changeLead(call, lead, { demoStatus, followUp: '', doBy: next, ...moved }, [
    { what: `${meetingWords(setup).W} logged`, detail: demoStatus },
  ])
}

function pastDay(call: ReadCall, at: string) {
  // Without a date it is today. Days compare as texts of ten characters; today itself is allowed,
  // tomorrow is refused.
  const today = nowOf(call).slice(0, 10)
  const day = at.slice(0, 10) || today
  if (day > today) refuse('That day is still to come.')
  return day
}
