/*
 * Keeps the company's goals: lists them with their progress, saves them, and removes them. A goal
 * with a metric or any number of its own is measured by those numbers; one without goes by the
 * work counted in its unarchived projects, and both end up as whole per cent from 0 to 100.
 * Managers change everything, while an owner below them moves only the current number. Removing a
 * goal also unties its projects, so that none points at a goal that is gone.
 */
import { outranks } from '../../../model/access'
import { dayOfMoment, daysBetween, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { Goal as GoalRow, GoalSave } from '../../../model/projects/project'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { roleIn } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { checkIsColleague } from '../colleague'
import { type Goal, Goals, Projects } from './projects'
import { percentDone, workCounts } from './work-counts'

export const managesGoals = (call: ReadCall) => outranks(roleIn(call.me, 'projects'), 'manager')

/** What the company aims for: everybody on staff sees it. */
export function goalRows(call: ReadCall): GoalRow[] {
  // One day serves for every goal, and the unarchived projects are grouped once up front, so that
  // the loop below only looks them up by goal.
  const today = todayBd(call.now)
  const workOf = workCounts(call)
  const projects = groupBy(
    call
      .records(Projects)
      .find()
      .filter(({ archived }) => !archived),
    ({ goalId }) => goalId,
  )
  return call
    .records(Goals)
    .find()
    .map(({ seq: _seq, rev: _rev, createdAt, ...goal }) => ({
      ...goal,
      measured: isMeasured(goal),
      progress: isMeasured(goal)
        ? wayGone(goal)
        : percentDone(sumOf((projects.get(goal.id) ?? []).map(({ id }) => workOf(id)))),
      expected: goal.status === 'active' ? timeGone(dayOfMoment(createdAt), goal.target, today) : null,
    }))
}

export function saveGoal(call: ChangeCall, { id, ...fields }: GoalSave) {
  const goals = call.records(Goals)
  if (!id) {
    if (!managesGoals(call)) refuse('Owners and managers set the goals of the company.', 'forbidden')
    if (!fields.name) refuse('Give the goal a name.')
    if (fields.ownerId) checkIsColleague(call, fields.ownerId)
    // Later spreads win: the defaults first, then the caller as owner, then whatever was sent, so
    // a goal saved without an owner belongs to whoever made it.
    return goals.add({ ...NEW_GOAL, ownerId: call.me.id, ...fields, createdAt: call.now.toISOString() }).id
  }
  const before = goals.need(id)
  if (!managesGoals(call)) {
    // whoever owns a goal moves its number; the editor sends the rest along as it was
    if (before.ownerId !== call.me.id)
      refuse('Whoever owns the goal, or a manager, moves its number.', 'forbidden')
    if (differs(before, fields))
      refuse('Only its number is yours to change. Ask a manager for the rest.', 'forbidden')
  }
  if (fields.ownerId && fields.ownerId !== before.ownerId) checkIsColleague(call, fields.ownerId)
  return goals.change(id, fields).id
}

/** Its projects stay; whoever answered for it hears that it is gone. */
export function deleteGoal(call: ChangeCall, id: string) {
  if (!managesGoals(call)) refuse('Owners and managers remove goals.', 'forbidden')
  // Read before the goal is removed, since the notice quotes its name; an owner who removes their
  // own goal gets no notice.
  const { name, ownerId } = call.records(Goals).need(id)
  if (ownerId && ownerId !== call.me.id)
    notify(call, {
      ...{ to: ownerId, kind: 'projects', event: 'work.moved', link: 'projects.goals' },
      text: `${call.me.name} removed your goal “${name}”`,
    })
  call.records(Goals).remove(id)
  const projects = call.records(Projects)
  for (const project of projects.find({ goalId: id })) projects.change(project.id, { goalId: '' })
}

const NEW_GOAL: Omit<Goal, 'ownerId' | 'createdAt'> = {
  name: '',
  about: '',
  target: '',
  status: 'active',
  metric: '',
  from: null,
  to: null,
  now: null,
}

/**
 * Leaves the number itself out and skips fields that weren't sent, so an owner may send the whole
 * goal back unchanged.
 */
const differs = (before: Rec<Goal>, { now: _now, ...fields }: Omit<GoalSave, 'id'>) =>
  Object.entries(fields).some(([name, value]) => value !== undefined && value !== before[name as keyof Goal])

/**
 * A zero counts as a number here; only null means that none was given.
 */
const isMeasured = ({ metric, from, to, now }: Pick<Goal, 'metric' | 'from' | 'to' | 'now'>) =>
  Boolean(metric) || [from, to, now].some(number => number !== null)

/** Along the way from where a number started to where it should be; it may as well go down. */
function wayGone({ from, to, now }: Pick<Goal, 'from' | 'to' | 'now'>) {
  // From 40 to 10 with 25 now, the way is -30 and -15 of it is gone, which makes 50 per cent. A
  // missing start or end counts as 0, and a missing current number as no movement. Without any way
  // to go, having a number at all means 100.
  const start = from ?? 0
  const way = (to ?? 0) - start
  const gone = (now ?? start) - start
  return way ? percentOf(gone / way) : now === null ? 0 : 100
}

/** Per cent of the time to a day that is gone; null without that day. */
export function timeGone(from: string, target: string, today: string) {
  if (!target) return null
  // At least one day, so that a target on or before the first day doesn't divide by zero or turn
  // the sign.
  return percentOf(daysBetween(from, today) / Math.max(1, daysBetween(from, target)))
}

const percentOf = (share: number) => Math.min(100, Math.max(0, Math.round(share * 100)))

const sumOf = (counts: { done: number; total: number }[]) => ({
  done: counts.reduce((sum, { done }) => sum + done, 0),
  total: counts.reduce((sum, { total }) => sum + total, 0),
})
