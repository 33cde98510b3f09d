import { addDays, daysOf, laterOf } from '../../../model/dates'
import type { FunnelKey, LeadsFigures, PersonFigures } from '../../../model/leads/figures'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { CallDays, gotTo, LeadCalls, Leads, type StoredLead } from '../leads'
import { runsSales, salesTeam } from '../sight'

interface Asked {
  from: string
  to: string
  person?: string | undefined
}

const FUNNEL: FunnelKey[] = ['in', 'reached', 'booked', 'held', 'trial', 'paid']
const MOST_DAYS = 60
const LATEST = 11

/** What was done in some days, and what came of the leads that came in then; all from counts, however many those are. */
export function leadsFigures(call: ReadCall, { from, to, person: asked }: Asked): LeadsFigures {
  const person = runsSales(call) ? asked : call.me.id
  const leads = call.seen(Leads)
  const whose: Where<StoredLead> = person === undefined ? {} : { owner: person }
  const days = { day: { from, to }, ...(person !== undefined && { by: person }) }
  const cohort = leads.totals(['got'], { where: { ...whose, cameOn: { from, to } } })
  const calls = call.records(CallDays).sums(['day'], ['calls', 'reached'], days)
  return {
    calls: callsByDay(calls, from, to),
    total: sumOf(calls, one => one.calls),
    answered: sumOf(calls, one => one.reached),
    firstCall: medianOf(leads.totals(['firstCall'], { where: { ...whose, cameOn: { from, to } } })),
    funnel: Object.fromEntries(
      FUNNEL.map(key => [key, sumOf(cohort, ({ got, count }) => (gotTo(Number(got), key) ? count : 0))]),
    ) as LeadsFigures['funnel'],
    sources: sourcesOf(leads.totals(['cameFrom', 'got'], { where: { ...whose, cameOn: { from, to } } })),
    lost: leads
      .totals(['lost'], {
        where: { ...whose, closedAs: { in: ['lost', 'unqualified', 'other'] }, cameOn: { from, to } },
      })
      .flatMap(({ lost, count }) => (lost ? { reason: String(lost), count } : []))
      .sort((one, other) => other.count - one.count),
    meetings: meetingsOf(leads.totals(['demoStatus'], { where: { ...whose, demoAt: meetingsIn(from, to) } })),
    people: peopleOf(call, { from, to, person }),
    latest: person === undefined ? [] : latestCalls(call, person),
  }
}

const meetingsIn = (from: string, to: string) => ({ from, to: `${to}T99` })

function callsByDay(counts: { day: unknown; calls: number; reached: number }[], from: string, to: string) {
  const known = new Map(counts.map(one => [one.day, one]))
  return daysOf(laterOf(from, addDays(to, 1 - MOST_DAYS)), to).map(day => {
    const { calls = 0, reached = 0 } = known.get(day) ?? {}
    return { day, reached, missed: calls - reached }
  })
}

/** Of an even count the upper one in the middle. */
function medianOf(counts: { firstCall: unknown; count: number }[]) {
  const known = counts
    .filter(one => Number(one.firstCall) >= 0)
    .sort((one, other) => Number(one.firstCall) - Number(other.firstCall))
  const middle = Math.floor(sumOf(known, ({ count }) => count) / 2)
  let passed = 0
  for (const { firstCall, count } of known) {
    passed += count
    if (passed > middle) return Number(firstCall)
  }
  return null
}

function sourcesOf(counts: { cameFrom: unknown; got: unknown; count: number }[]): LeadsFigures['sources'] {
  const sources = new Map<string, LeadsFigures['sources'][number]>()
  for (const { cameFrom, got, count } of counts) {
    const source = String(cameFrom || 'Unknown')
    const known = sources.get(source) ?? { source, count: 0, meetings: 0, won: 0 }
    sources.set(source, {
      source,
      count: known.count + count,
      meetings: known.meetings + (gotTo(Number(got), 'booked') ? count : 0),
      won: known.won + (gotTo(Number(got), 'paid') ? count : 0),
    })
  }
  return [...sources.values()].sort((one, other) => other.count - one.count)
}

const meetingsOf = (counts: { demoStatus: unknown; count: number }[]) => {
  const of = (state: string) => counts.find(({ demoStatus }) => demoStatus === state)?.count ?? 0
  return { joined: of('Attended'), missed: of('No-show') }
}

function peopleOf(call: ReadCall, { from, to, person }: Asked): PersonFigures[] {
  const people = person === undefined ? [...salesTeam(call).map(({ id }) => id), ''] : [person]
  const leads = call.seen(Leads)
  const calls = call.records(CallDays).sums(['by'], ['calls', 'reached'], { day: { from, to } })
  const closed = leads.totals(['owner', 'closedAs'], {})
  const paying = leads.totals(['owner'], { where: { paidOn: { from: '1' }, cancelledOn: '' } })
  const met = leads.totals(['owner'], { where: { demoAt: meetingsIn(from, to) } })
  const held = leads.totals(['owner'], { where: { demoStatus: 'Attended' } })
  const countOf = (counts: { owner: unknown; count: number }[], id: string) =>
    counts.find(({ owner }) => owner === id)?.count ?? 0
  return people.map(id => {
    const made = calls.find(({ by }) => by === id)
    return {
      ...{ id, calls: made?.calls ?? 0, answered: made?.reached ?? 0 },
      worked: id
        ? call.records(LeadCalls).totals(['lead'], { where: { by: id, when: { from, to: `${to}T99` } } })
            .length
        : 0,
      ...{ demos: countOf(met, id), demosDone: countOf(held, id), won: countOf(paying, id) },
      lost: sumOf(closed, ({ owner, closedAs, count }) =>
        owner === id && ['lost', 'unqualified'].includes(String(closedAs)) ? count : 0,
      ),
      last: (id && call.records(LeadCalls).first({ by: id }, { by: 'when', down: true })?.when) || '',
    }
  })
}

function latestCalls(call: ReadCall, by: string): LeadsFigures['latest'] {
  const calls = call.records(LeadCalls).find({ by }, { by: 'when', down: true, limit: LATEST })
  return calls.flatMap(({ lead, when, outcome, note }) => {
    const seen = call.seen(Leads).get(lead)
    return seen ? { lead, name: seen.name, when, outcome, note } : []
  })
}
