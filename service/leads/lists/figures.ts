/*
 * Works out the sales figures for a range of days, for one person or for everybody. The leads that
 * came in then are read once as a cohort, grouped by owner, source, progress and outcome, and the
 * funnel, sources, lost reasons and part of each person's row are added up from it. Calls come
 * from the daily counts, while meetings and payments are counted by their own moments, whenever
 * the lead came in. Days are compared as text throughout, so the bounds of each range rely on how
 * strings sort.
 */
import { addDays, daysOf, laterOf } from '../../../model/dates'
import {
  type FiguresAsked,
  FUNNEL_KEYS,
  type FunnelKey,
  type LeadsFigures,
  type PersonFigures,
} from '../../../model/leads/figures'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { everyone } from '../../people'
import { CallDays, gotTo, isSelfFound, LeadCalls, Leads, type StoredLead } from '../leads'
import { revenueOf } from '../prices/revenue'
import { salesSetup } from '../setup/sales-setup'
import { checkWorksLeads, runsSales, salesTeam } from '../sight'
import { nowOf } from '../work/change-lead'
import { ownDay } from './own-day'

const MOST_DAYS = 60
const LATEST = 8

/** What was done in some days, and what came of the leads that came in then; all from counts, however many those are. */
export function leadsFigures(
  call: ReadCall,
  { from, to, person: asked, before }: FiguresAsked,
): LeadsFigures {
  // none of their own would read as if nothing had been sold
  checkWorksLeads(call)
  // Whoever doesn't run sales gets their own figures, whatever person they asked for. Undefined
  // stands for everybody and can only come from someone who runs sales.
  const person = runsSales(call) ? asked : call.me.id
  const leads = call.seen(Leads)
  const whose: Where<StoredLead> = person === undefined ? {} : { owner: person }
  const came = isAllTime(call, { from, to }) ? whose : { ...whose, cameOn: { from, to } }
  // Each row stands for many leads, so whatever reads the cohort has to add up `count` and not the
  // number of rows.
  const cohort = leads
    .totals(['owner', 'cameFrom', 'got', 'closedAs', 'lost'], { where: came })
    .map(cohortPart)
  const calls = callDays(call, { from, to }, person)
  const { style, word } = salesSetup.get(call)
  return {
    began: call.records(Leads).first({}, { by: 'cameOn' })?.cameOn,
    days: byDay(calls, cameOn => leads.totals(['cameOn'], { where: { ...whose, cameOn } }), { from, to }),
    ...{ total: sumOf(calls, one => one.calls), answered: sumOf(calls, one => one.reached) },
    totalBefore: before ? sumOf(callDays(call, before, person), one => one.calls) : 0,
    firstCall: medianOf(leads.totals(['firstCall'], { where: came })),
    funnel: Object.fromEntries(
      FUNNEL_KEYS.map(key => [key, reaching(cohort, key)]),
    ) as LeadsFigures['funnel'],
    sources: sourcesOf(cohort),
    lost: reasonsOf(cohort),
    meetings: meetingsOf(leads.totals(['demoStatus'], { where: { ...whose, demoAt: momentsIn(from, to) } })),
    customers: {
      won: leads.count({ ...whose, paidOn: momentsIn(from, to) }),
      paying: leads.count({ ...whose, ...PAYING }),
    },
    ...(runsSales(call) && { revenue: revenueOf(call, { from, to }) }),
    people: peopleOf(call, { from, to }, person, cohort),
    ...(person !== undefined && { worked: workedBy(call, person, from, to) }),
    latest: person === undefined ? [] : latestCalls(call, person),
    ...{ selling: { style, word }, today: ownDay(call) },
  }
}

/**
 * Both ends belong to the range.
 */
interface Days {
  from: string
  to: string
}

/** No lead came before these days or after them: without asking for the day, a hundred thousand are counted in half the time. */
const isAllTime = (call: ReadCall, { from, to }: Days) =>
  !call.records(Leads).first({ cameOn: { to: addDays(from, -1) } }) &&
  !call.records(Leads).first({ cameOn: { from: addDays(to, 1) } })

/** Leads that came in, by what they have in common. */
interface CohortPart {
  owner: string
  source: string
  /**
   * The bits of `GOT`, added together.
   */
  got: number
  /** why they were closed, empty where they weren't or became customers */
  lost: string
  count: number
}

type Counted = Record<'owner' | 'cameFrom' | 'got' | 'closedAs' | 'lost', unknown> & { count: number }

/**
 * A cancelled lead was a customer first, so its reason isn't counted among the lost ones. An empty
 * source becomes 'Unknown', which keeps these leads together under one name.
 */
const cohortPart = ({ owner, cameFrom, got, closedAs, lost, count }: Counted): CohortPart => ({
  ...{ owner: String(owner ?? ''), source: String(cameFrom || 'Unknown'), got: Number(got), count },
  lost: closedAs && closedAs !== 'cancelled' ? String(lost ?? '') : '',
})

/**
 * Each step is tested by its own bit, not by the highest one reached: a `got` of 5 is 1 + 4, so it
 * counts as in and booked but not as reached.
 */
const reaching = (cohort: CohortPart[], key: FunnelKey) =>
  sumOf(cohort, ({ got, count }) => (gotTo(got, key) ? count : 0))

/**
 * The empty reason is dropped, so open leads, customers and those closed without a reason don't
 * show up here.
 */
const reasonsOf = (cohort: CohortPart[]): LeadsFigures['lost'] =>
  [...new Set(cohort.map(({ lost }) => lost))]
    .filter(Boolean)
    .map(reason => ({
      reason,
      count: sumOf(cohort, ({ lost, count }) => (lost === reason ? count : 0)),
    }))
    .sort((one, other) => other.count - one.count)

/**
 * An empty `paidOn` sorts before '1' and a year sorts after it, so this bound means "has any day
 * at all".
 */
const PAYING = { paidOn: { from: '1' }, cancelledOn: '' }
/**
 * 'T99' sorts after every hour of the last day and before the next day, so 23:59 on that day still
 * falls within. A bare day without a time fits as well.
 */
const momentsIn = (from: string, to: string) => ({ from, to: `${to}T99` })

/**
 * Without a person the counts of all callers are added into one row per day.
 */
const callDays = (call: ReadCall, day: Days, person?: string) =>
  call
    .records(CallDays)
    .sums(['day'], ['calls', 'reached'], { day, ...(person !== undefined && { by: person }) })

function byDay(
  counts: { day: string; calls: number; reached: number }[],
  arrivalsIn: (days: Days) => { cameOn: unknown; count: number }[],
  { from, to }: Days,
): LeadsFigures['days'] {
  // Going back 59 days from `to` leaves 60 with both ends counted. Of a range of 90 days the last
  // 60 are shown, while the totals beside them still cover all 90.
  const shown = { from: laterOf(from, addDays(to, 1 - MOST_DAYS)), to }
  const known = new Map(counts.map(one => [one.day, one]))
  const came = new Map(arrivalsIn(shown).map(({ cameOn, count }) => [cameOn, count]))
  // Going through the calendar instead of the counts keeps days on which nothing happened, as
  // zeros. With 12 calls of which 5 were answered, `missed` is 7.
  return daysOf(shown.from, to).map(day => {
    const { calls = 0, reached = 0 } = known.get(day) ?? {}
    return { day, cameIn: came.get(day) ?? 0, reached, missed: calls - reached }
  })
}

/** Of an even count the upper one in the middle. */
function medianOf(counts: { firstCall: unknown; count: number }[]) {
  // Leads that nobody has called yet hold -1 and would pull the median down.
  const known = counts
    .filter(one => Number(one.firstCall) >= 0)
    .sort((one, other) => Number(one.firstCall) - Number(other.firstCall))
  // The rows are walked until more than half of the leads are passed. Two leads at 5 minutes, one
  // at 10 and one at 30 make 4, so `middle` is 2: the first row reaches 2, which isn't more, and
  // the second reaches 3, which gives 10.
  const middle = Math.floor(sumOf(known, ({ count }) => count) / 2)
  let passed = 0
  for (const { firstCall, count } of known) {
    passed += count
    if (passed > middle) return Number(firstCall)
  }
  // No lead has been called, which must stay apart from a median of 0 minutes.
  return null
}

const sourcesOf = (cohort: CohortPart[]): LeadsFigures['sources'] =>
  [...new Set(cohort.map(({ source }) => source))]
    .map(source => {
      const own = cohort.filter(part => part.source === source)
      return {
        source,
        count: reaching(own, 'in'),
        meetings: reaching(own, 'booked'),
        won: reaching(own, 'paid'),
      }
    })
    .sort((one, other) => other.count - one.count)

const meetingsOf = (counts: { demoStatus: unknown; count: number }[]) => {
  // A status that no lead has is missing from the totals and counts as 0. `booked` takes in every
  // status, so it can be more than joined and missed together.
  const of = (state: string) => counts.find(({ demoStatus }) => demoStatus === state)?.count ?? 0
  return { booked: sumOf(counts, ({ count }) => count), joined: of('Attended'), missed: of('No-show') }
}

function peopleOf(
  call: ReadCall,
  { from, to }: Days,
  person: string | undefined,
  cohort: CohortPart[],
): PersonFigures[] {
  const leads = call.seen(Leads)
  // Counts for all owners in one grouped read and hands back a lookup, so the number of reads
  // doesn't grow with the team. An owner without such leads gets 0.
  const byOwner = (where: Where<StoredLead>) => {
    const counts = new Map(leads.totals(['owner'], { where }).map(({ owner, count }) => [owner, count]))
    return (id: string) => counts.get(id) ?? 0
  }
  const calls = call.records(CallDays).sums(['by'], ['calls', 'reached'], { day: { from, to } })
  const open = byOwner({ closed: false })
  const late = byOwner({ closed: false, ...pastDue(call) })
  const [lost, unqualified] = [byOwner({ closedAs: 'lost' }), byOwner({ closedAs: 'unqualified' })]
  const paying = byOwner(PAYING)
  const won = byOwner({ paidOn: momentsIn(from, to) })
  const met = byOwner({ demoAt: momentsIn(from, to) })
  const held = byOwner({ demoStatus: 'Attended' })
  // The empty id adds a row for leads that nobody owns; its name and last call stay empty without
  // being looked up.
  const people = person === undefined ? [...salesTeam(call).map(({ id }) => id), ''] : [person]
  return people.map(id => {
    const made = calls.find(({ by }) => by === id)
    const came = cohort.filter(({ owner }) => owner === id)
    const found = came.filter(({ source }) => isSelfFound(source))
    return {
      id,
      name: id && everyone(call).nameOf(id),
      calls: made?.calls ?? 0,
      answered: made?.reached ?? 0,
      open: open(id),
      late: late(id),
      cameIn: reaching(came, 'in'),
      converted: reaching(came, 'paid'),
      selfFound: reaching(found, 'in'),
      ...{ demos: met(id), demosDone: held(id), won: won(id), paying: paying(id) },
      lost: lost(id) + unqualified(id),
      last: (id && call.records(LeadCalls).first({ by: id }, { by: 'when', down: true })?.when) || '',
    }
  })
}

/** Midnight stands for the whole day: what is due today isn't late. */
function pastDue(call: ReadCall): Where<StoredLead> {
  // Two ranges leave out exactly today's midnight. Cutting its last character gives a text that
  // sorts after all of yesterday but before midnight itself, and adding a dot gives one just after
  // it. At 15:00 a lead due at 14:00 is late, while one due today at midnight becomes late only
  // tomorrow. Starting from '1' skips leads without a due time.
  const now = nowOf(call)
  const midnight = `${now.slice(0, 10)}T00:00:00`
  return {
    any: [{ doBy: { from: '1', to: midnight.slice(0, -1) } }, { doBy: { from: `${midnight}.`, to: now } }],
  }
}

/**
 * Grouped by lead, so five calls to the same one count once.
 */
const workedBy = (call: ReadCall, by: string, from: string, to: string) =>
  call.records(LeadCalls).totals(['lead'], { where: { by, when: momentsIn(from, to) } }).length

function latestCalls(call: ReadCall, by: string): LeadsFigures['latest'] {
  // The limit applies before leads out of the caller's sight are dropped, so fewer than `LATEST`
  // may come back.
  const calls = call.records(LeadCalls).find({ by }, { by: 'when', down: true, limit: LATEST })
  return calls.flatMap(({ lead, when, outcome, note }) => {
    const seen = call.seen(Leads).get(lead)
    return seen ? { lead, name: seen.name, when, outcome, note } : []
  })
}
