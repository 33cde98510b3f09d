/*
 * Puts together what the incentives home shows for one month: earnings, trend, schemes, questions
 * and what waits for somebody to act. `runsIncentives` splits the answer: whoever passes it gets
 * the whole list of schemes and the warnings, others get the schemes that cover people whose
 * statements they read, and empty values for the warnings. Nothing is changed here.
 */
import type { IncentiveHome } from '../../model/incentives/methods'
import type { BySchemeId } from '../../model/incentives/statement'
import { sumOf } from '../../model/numbers'
import type { ReadCall } from '../kernel/call'
import { everyone } from '../people'
import { isFor } from './earn/is-for'
import { unpaidSellers } from './earners/eligibility'
import { earnsIn } from './earners/switches'
import { Questions } from './questions/question-records'
import { lateSince } from './questions/question-view'
import { withoutRate } from './schemes/commission-rates'
import { allSchemes, type Scheme, versionIn } from './schemes/scheme-records'
import { schemeRow } from './schemes/scheme-view'
import { isOwner, runsIncentives, seesStatementOf } from './sight'
import { oldestToApprove } from './statements/approve-month'
import { approvedMonth } from './statements/approved-incentives'
import { earningsIn, schemeNames } from './statements/month-earnings'
import { earnerIn } from './statements/month-facts-of'
import { thisMonth } from './statements/open-months'
import { trendTo } from './statements/trend'

/** A month of incentives, and the ones before it: of everybody for who designs schemes, else of whom the caller answers for. */
export function incentivesHome(call: ReadCall, asked: string): IncentiveHome {
  // An empty month stands for the current one. The lists of `unpaidSellers` and `withoutRate` and
  // the counts of questions don't take the month, so they are the same whichever is asked for.
  const month = asked || thisMonth(call)
  const canEdit = runsIncentives(call)
  const { nameOf } = everyone(call)
  const earned = earningsIn(call, month)
  const trend = trendTo(call, month)
  const questions = call.seen(Questions)
  return {
    ...{ canEdit, canResolve: isOwner(call), me: call.me.id, meEligible: earnsIn(call, call.me.id, month) },
    locked: Boolean(approvedMonth(call, month)),
    total: sumOf(earned, ({ total }) => total),
    byScheme: addedUp(earned.map(({ byScheme }) => byScheme)),
    names: schemeNames(call, earned),
    people: earned.map(({ person: id, total, byScheme }) => ({ id, name: nameOf(id), total, byScheme })),
    trend,
    trendNames: Object.fromEntries(
      trend.flatMap(({ people }) => Object.keys(people).map(id => [id, nameOf(id)])),
    ),
    schemes: canEdit
      ? allSchemes(call).map(scheme => schemeRow(call, scheme))
      : schemesCovering(call, month).map(scheme => schemeRow(call, scheme, month)),
    yours: schemesCovering(call, month, id => id === call.me.id).map(({ id }) => id),
    toApprove: canEdit ? oldestToApprove(call) : '',
    openQuestions: questions.count({ status: 'Open' }),
    lateQuestions: questions.count({ status: 'Open', raisedAt: { to: lateSince(call) } }),
    unpaidSellers: canEdit ? unpaidSellers(call) : [],
    withoutRate: canEdit ? withoutRate(call) : [],
  }
}

/**
 * Sums by scheme: { a: 200 } and { a: 100, b: 50 } give { a: 300, b: 50 }. No earners give an
 * empty object.
 */
function addedUp(all: BySchemeId[]) {
  const sums: BySchemeId = {}
  for (const one of all)
    for (const [scheme, amount] of Object.entries(one)) sums[scheme] = (sums[scheme] ?? 0) + amount
  return sums
}

/** In force in a month, and for somebody of these: without them, the caller or whose statements they read. */
function schemesCovering(call: ReadCall, month: string, sees = seesStatementOf(call)): Scheme[] {
  // Whoever is switched off in the month is left out first, so a scheme whose audience they would
  // fit isn't listed on their account.
  const people = everyone(call)
    .list.filter(({ id }) => sees(id) && earnsIn(call, id, month))
    .map(person => earnerIn(call, person, month))
  return allSchemes(call).filter(scheme => {
    // The audience is that of the version in force in the month asked for; a scheme without one
    // then is skipped.
    const version = versionIn(scheme, month)
    return version && people.some(person => isFor(version.data.audience, person))
  })
}
