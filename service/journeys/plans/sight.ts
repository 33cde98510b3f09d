import type { PlanScope } from '../../../model/journeys/plan'
import type { ReadCall } from '../../kernel/call'
import { scopeOf } from '../../people'
import type { StoredPlan, StoredPlanStep } from './plans'
import { ownParts } from './who-does'

/** What the caller may do with somebody's plan. */
export function scopeFor(call: ReadCall, person: string): PlanScope {
  const scope = scopeOf(call, person, 'training')
  return scope === 'all' ? 'admin' : scope === 'directory' ? 'other' : scope
}

/** Whoever answers for them starts and changes their plan. */
export const answersFor = (call: ReadCall, { person }: Pick<StoredPlan, 'person'>) =>
  ['admin', 'manager'].includes(scopeFor(call, person))

export const isRunBy = (call: ReadCall, { person }: Pick<StoredPlan, 'person'>) =>
  scopeFor(call, person) === 'admin'

/** A step is done by whom it's for. People admins can stand in for colleagues, and managers where nobody is the buddy. */
export function isToDoBy(
  call: ReadCall,
  { person, buddy }: Pick<StoredPlan, 'person' | 'buddy'>,
  { doer, step: { owner } }: Pick<StoredPlanStep, 'doer' | 'step'>,
) {
  if (doer && ownParts(call).includes(doer)) return owner === 'J' || person !== call.me.id
  const scope = scopeFor(call, person)
  if (scope === 'admin') return ['M', 'A'].includes(owner) || (owner === 'B' && !buddy)
  return scope === 'manager' && owner === 'B' && !buddy
}
