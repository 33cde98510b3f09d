/*
 * Lists who can earn incentives and changes that, by adding switches that hold from a month on;
 * earlier ones stay as the history. Whether somebody is on is worked out from their switches each
 * time and not stored, so the order in which switches were added matters. `couldEarn` decides who
 * is listed, who can be switched and whose unpaid sales are reported. Amounts earned so far come
 * from the worked-out current month.
 */
import { laterOf, monthLater, monthYear } from '../../../model/dates'
import type { EarnerRow, IncentiveEligibility } from '../../../model/incentives/methods'
import type { SchemeBody } from '../../../model/incentives/scheme'
import { formatTaka } from '../../../model/money-text'
import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { isFor } from '../earn/is-for'
import { isOwner } from '../sight'
import { earnerIn } from '../statements/month-facts-of'
import { thisMonth, workedOut } from '../statements/open-months'
import { payingCustomers } from '../statements/sold-things'
import { isOnIn, Switches, switches } from './switches'

/** Everybody who could earn, switched on or off. */
export function eligibility(call: ReadCall): IncentiveEligibility {
  const month = thisMonth(call)
  const customers = payingCustomers(call)
  const earned = earnedSoFar(call)
  const { nameOf } = everyone(call)
  const people = couldEarn(call).map(({ id, role, function: fn }): EarnerRow => {
    const changes = switches(call).get(id) ?? []
    const eligible = isOnIn(changes, month)
    const starts = [...new Set(changes.map(({ from }) => from))].sort()
    // A later start counts as the next change if the outcome differs from now. With “off from
    // February” made first and “on from January” made after it, February is on as well, so no
    // change is announced.
    const next = starts.find(from => from > month && isOnIn(changes, from) !== eligible)
    return {
      ...{ id, name: nameOf(id), you: id === call.me.id, role, fn, eligible },
      ...{ customers: customers.get(id) ?? 0, soFar: earned.get(id) ?? 0 },
      since: eligible ? onSince(changes, starts, month) : '',
      ...(next && { next: { on: !eligible, from: next } }),
      history: changes.toReversed().map(({ on, from, by, note }) => ({ on, from, by: nameOf(by), note })),
    }
  })
  return { month, canChange: isOwner(call), people }
}

const couldEarn = (call: ReadCall) =>
  everyone(call).list.filter(person => isOnStaff(person) && hasStarted(person) && person.role !== 'guest')

/** What schemes pay each person in the current month by now. */
const earnedSoFar = (call: ReadCall) =>
  new Map(
    workedOut(call, thisMonth(call)).totals.map(({ person, total, byScheme }) => [
      person,
      total - (byScheme[''] ?? 0),
    ]),
  )

type Changes = Parameters<typeof isOnIn>[0]

/** The first month of the time without a break that reaches to this one. */
function onSince(changes: Changes, starts: string[], month: string) {
  // With on from October, off from November and on from January, asked in February: the last start
  // that is off has index 1, so January is returned. Without one that is off the index is -1, and
  // the first start is taken.
  const before = starts.filter(from => from <= month)
  const off = before.findLastIndex(from => !isOnIn(changes, from))
  return before[off + 1] ?? month
}

/** As far ahead as the screen offers, with room for a plan. */
const MONTHS_AHEAD = 12

export function switchEarner(call: ChangeCall, person: string, on: boolean, from: string, note: string) {
  if (person === call.me.id)
    refuse('Nobody switches their own incentives on or off. Ask another owner.', 'forbidden')
  const found = couldEarn(call).find(({ id }) => id === person)
  if (!found) return refuse('Only people who work here can earn incentives.', 'notfound')
  const month = thisMonth(call)
  if (from < month) refuse(`Changes start in ${monthYear(month)} or later: what was earned before stays.`)
  if (from > monthLater(month, MONTHS_AHEAD)) refuse('Choose a month within a year from now.')
  // Something can be lost only by switching off from the current month, as earlier months are
  // refused above. It has to be read before the switch is added, which would take the amount out
  // of the month.
  const soFar = on || from > month ? 0 : (earnedSoFar(call).get(person) ?? 0)
  const lost = soFar > 0 ? `: the ${formatTaka(soFar)} that you earned in it so far no longer counts` : ''
  call.records(Switches).add({ person, on, from, note, by: call.me.id, at: call.now.toISOString() })
  notify(call, {
    ...{ to: person, kind: 'general', event: 'incentives.rules', link: 'incentives.home' },
    text: `You ${on ? 'can' : 'no longer'} earn incentives from ${monthYear(from)}${lost}`,
  })
}

/** Everybody whom a scheme is for, but the caller: whoever works leads is switched on one by one, once they sell. */
export function switchOnFor(call: ChangeCall, { name, audience }: SchemeBody, month: string) {
  // A scheme that began in an earlier month switches people on from the current one, so months
  // that are over don't change.
  const from = laterOf(month, thisMonth(call))
  const made = {
    ...{ on: true, from, note: `For “${name}”`.slice(0, 200) },
    ...{ by: call.me.id, at: call.now.toISOString() },
  }
  // Whoever is on in that month already gets no second switch, so their history doesn't grow with
  // each scheme.
  for (const person of couldEarn(call))
    if (
      person.id !== call.me.id &&
      !isOnIn(switches(call).get(person.id), from) &&
      isFor({ ...audience, worksLeads: false }, earnerIn(call, person, from))
    )
      call.records(Switches).add({ ...made, person: person.id })
}

/** Names of those who work here and sold to paying customers, and earn nothing for it. */
export function unpaidSellers(call: ReadCall) {
  const month = thisMonth(call)
  const customers = payingCustomers(call)
  return couldEarn(call)
    .filter(({ id }) => customers.has(id) && !isOnIn(switches(call).get(id), month))
    .map(({ id }) => everyone(call).nameOf(id))
}
