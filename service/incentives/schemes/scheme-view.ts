/*
 * Shapes schemes for the screens: one in full for its designer, one as a row in a list, and the
 * choices that the designer offers. Both views take their status and upcoming versions from the
 * same helpers, and find the rules in force through versionIn. Nothing is stored here; it is all
 * worked out from the records on each call.
 */
import { ROLES } from '../../../model/access'
import type {
  DesignerOptions,
  IncentiveScheme,
  SchemeBody,
  SchemeRow,
  SchemeStatus,
} from '../../../model/incentives/scheme'
import { audienceText } from '../../../model/incentives/words/audience-text'
import { FUNCTIONS } from '../../../model/people/choices'
import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { earnsIn } from '../earners/switches'
import { runsIncentives } from '../sight'
import { approvedIncentiveMonths } from '../statements/approved-incentives'
import { thisMonth } from '../statements/open-months'
import { productPrices } from './product-prices'
import { needScheme, type Scheme, versionIn } from './scheme-records'

/** All of a scheme, for whoever designs it. */
export function schemeView(call: ReadCall, id: string): IncentiveScheme {
  const scheme = needScheme(call, id)
  const { rev, versions, draft, retiredFrom } = scheme
  // Strictly this month's version: it is missing before the first start and after a stop, where a
  // row falls back to the newest one.
  const live = versionIn(scheme, thisMonth(call))
  // Version 0 means never published. The data to edit is the draft, or else the newest version,
  // even if that one starts later. A scheme has at least one of the two, which the cast relies on.
  return {
    ...{ id, rev, status: statusOf(scheme), version: versions[0]?.version ?? 0 },
    ...(live && { live: { version: live.version, from: live.from } }),
    upcoming: upcomingOf(call, scheme),
    hasDraft: Boolean(draft),
    ...(retiredFrom && { retiredFrom }),
    lockedMonths: approvedIncentiveMonths(call),
    versions: versions.map(({ version, from, by, note, data }) => ({
      ...{ version, from, by: everyone(call).nameOf(by), note, data },
    })),
    data: draft ?? (versions[0]?.data as SchemeBody),
  }
}

/** The same in a list, with the rules of a month; those that it had last, or will have first, where none are in force. */
export function schemeRow(call: ReadCall, scheme: Scheme, month = thisMonth(call)): SchemeRow {
  const { id, draft, versions } = scheme
  const live = versionIn(scheme, month) ?? versions[0]
  // Only a scheme that was never published gets its name and template from the draft; otherwise a
  // new name shows here once it is published.
  const { name, template } = live?.data ?? (draft as SchemeBody)
  return {
    ...{ id, name, template, status: statusOf(scheme) },
    hasDraft: runsIncentives(call) && Boolean(draft),
    upcoming: upcomingOf(call, scheme),
    ...(live && {
      live: {
        ...{ version: live.version, from: live.from, summary: live.data.summary },
        audience: audienceText(live.data.audience, everyone(call).nameOf),
      },
    }),
  }
}

function statusOf({ versions, retiredFrom }: Scheme): SchemeStatus {
  if (!versions.length) return 'Draft'
  // A stop counts as soon as it is set: a scheme that ends from 2026-09 is Retired in 2026-07
  // already, though its rules are still in force.
  return retiredFrom ? 'Retired' : 'Active'
}

/** The next one first; one whose months a later version took over never comes. */
const upcomingOf = (call: ReadCall, scheme: Scheme) =>
  scheme.versions
    .filter(({ version, from }) => from > thisMonth(call) && versionIn(scheme, from)?.version === version)
    .map(({ version, from }) => ({ version, from }))
    .sort((one, other) => (one.from < other.from ? -1 : 1))

export function designerOptions(call: ReadCall): DesignerOptions {
  const { list, nameOf } = everyone(call)
  // Whoever asks is never marked as off, even if they are, because publishing doesn't switch them
  // on either.
  const people = list
    .filter(person => isOnStaff(person) && hasStarted(person) && person.role !== 'guest')
    .map(({ id, function: fn, team, role }) => ({
      ...{ id, name: nameOf(id), fn, team, role },
      isOff: id !== call.me.id && !earnsIn(call, id, thisMonth(call)),
    }))
  // What people have now, once each and without blanks. Functions in use are added to the fixed
  // list, so one that is missing there can still be chosen.
  const inUse = (key: 'fn' | 'team') => [...new Set(people.map(one => one[key]).filter(Boolean))].sort()
  const prices = productPrices(call)
  // Products without a price stay among the prices but aren't offered as plans.
  return {
    ...{ thisMonth: thisMonth(call), prices, people },
    plans: prices.flatMap(({ plan, monthly, once }) => (monthly || once ? plan : [])),
    functions: [...new Set([...FUNCTIONS, ...inUse('fn')])],
    teams: inUse('team'),
    roles: ROLES.filter(role => role !== 'guest'),
  }
}
