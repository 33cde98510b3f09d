/*
 * Answers a caller with the open leads in their sight and what goes with them: who they are, their
 * team, the sales settings, colleagues' meetings and their own day. The mark given out as `ver`
 * comes back as `since`. If it still matches, the answer is only `same`; if changes can be told
 * from it, only these are sent; otherwise the open leads are listed from the start. Both ways go
 * by pages, with `next` handed back as `after`.
 */
import { OUTCOMES } from '../../../model/leads/call-log'
import type { BookedMeeting, LeadsBoot, LeadsMe } from '../../../model/leads/methods'
import { productLabels } from '../../../model/leads/products'
import type { ReadCall } from '../../kernel/call'
import { changesSince, knownUpTo, listMark } from '../../kernel/known-list'
import { everyone } from '../../people'
import { longAway } from '../../time'
import { CallDays, Leads } from '../leads'
import { Prices, priceSettings } from '../prices/price-settings'
import { SalesSetup, salesSetup } from '../setup/sales-setup'
import { closeReasons, salesOf } from '../setup/setup-answer'
import { salesLevel, salesTeam } from '../sight'
import { nowOf } from '../work/change-lead'
import { pickupHours } from '../work/count-call'
import { managersOfLeads } from '../work/new-lead-mail'
import { leadView } from './lead-view'
import { ownDay } from './own-day'

/** Each further page waits for the one before. */
const AT_ONCE = 2000

interface BootAsked {
  lean: true
  since?: string | undefined
  after?: string | undefined
}

/** All open leads of the caller, page by page; whoever holds them hears only what changed. */
export function leadsBoot(call: ReadCall, { since = '', after }: BootAsked): LeadsBoot | { same: true } {
  // a new day brings new counts
  const sight = [salesLevel(call), nowOf(call).slice(0, 10)]
  // The answer carries settings, prices and call counts besides leads, so the mark is taken over
  // all four kinds.
  const ver = listMark(call, [Leads, SalesSetup, Prices, CallDays], sight)
  // With `after` the caller is still fetching pages, so a matching mark must not end the run
  // before the last one.
  if (since === ver && !after) return { same: true }
  const known = knownUpTo(call, since, sight)
  const view = leadView(call)
  const belongs = call.sees(Leads)
  const page =
    known === undefined
      ? {
          ...call.seen(Leads).page({ where: { closed: false }, by: 'cameIn', limit: AT_ONCE, after }),
          gone: [],
        }
      : changesSince(call, Leads, {
          ...{ seq: known, after, limit: AT_ONCE },
          // A changed lead stays in the list only while it is open and in the caller's sight, the
          // same two conditions that the full listing sets.
          belongs: lead => !lead.closed && belongs(lead),
        })
  return {
    ...{ ver, now: nowOf(call), lean: true, me: meOf(call), leads: page.items.map(view), gone: page.gone },
    ...{ isWhole: known === undefined, next: page.next },
    hasClosed: call.seen(Leads).first({ closed: true }) !== undefined,
    ...settingsOf(call),
    demos: othersMeetings(call),
    ...{ ...ownDay(call), pickup: pickupHours.get(call).hours },
  }
}

function meOf(call: ReadCall): LeadsMe {
  const level = salesLevel(call)
  const { id, name, email } = call.me
  const team = salesTeam(call).map(person => person.id)
  const away = longAway(call, team)
  return {
    ...{ id, name, email, role: everyone(call).byId.get(id)?.jobTitle ?? '' },
    ...{ admin: level === 'Manager', assigner: level === 'Assigner' },
    team: team.map(id => ({ id, name: everyone(call).nameOf(id), awayUntil: away.get(id) })),
    managers: namesOfManagers(call),
  }
}

function namesOfManagers(call: ReadCall) {
  const all = managersOfLeads(call)
  // Owners are named only where nobody else manages leads: an owner and one manager give just the
  // manager, two owners alone give both.
  const others = all.filter(({ role }) => role !== 'owner')
  return (others.length ? others : all).slice(0, 2).map(({ id }) => everyone(call).nameOf(id))
}

function settingsOf(call: ReadCall) {
  const { done, sections, journey, rules } = salesSetup.get(call)
  return {
    setup: { done, sections, maxTries: rules.maxTries, ...(journey && { journey }) },
    ...{ sales: salesOf(call), outcomes: OUTCOMES },
    lists: { lost: closeReasons(call), plans: productLabels(priceSettings(call).products) },
    callHours: [rules.startHour, rules.stopHour] as [number, number],
  }
}

/** When colleagues meet somebody: nobody books the same time. */
function othersMeetings(call: ReadCall): BookedMeeting[] {
  // managers have them among their leads, and whoever sells nothing has no meetings to plan
  if (['Manager', 'Off'].includes(salesLevel(call))) return []
  // Records are read past the caller's sight here, so little of each is passed on and `biz` stays
  // empty. Leads that the caller sees are left out, as their meetings come with the leads
  // themselves.
  const isSeen = call.sees(Leads)
  return call
    .records(Leads)
    .find({ demoAt: { from: nowOf(call).slice(0, 10) } })
    .flatMap(lead =>
      lead.closed || isSeen(lead) || ['Attended', 'Cancelled', 'No-show'].includes(lead.demoStatus)
        ? []
        : { id: lead.id, at: lead.demoAt, by: lead.owner, name: lead.name, biz: '' },
    )
}
