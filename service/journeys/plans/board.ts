/*
 * Builds the board of joiners for the caller: a row for each plan, the stages of the running ones
 * merged into one order, and the number of steps that wait for the caller's review. The plans are
 * read once and feed both the rows and the stages. Plans that are over stay in the rows for a
 * while but add no stages.
 */
import { addDays, todayBd } from '../../../model/dates'
import { EVERYONE_TRACK } from '../../../model/journeys/journey'
import type { JoinerBoard, JoinerBoardRow } from '../../../model/journeys/plan'
import { stageTitleOf } from '../../../model/journeys/vocabulary'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Plans, type StoredPlan } from './plans'
import { stepsToReview } from './to-review'
import { companyWorkdays, workingDaysBetween } from './workdays'

/** How long a plan that is over still counts: joiners of years ago say little of today's first weeks. */
const COUNTED = 365

/** Everybody whose first weeks the caller looks after. */
export function joinerBoard(call: ReadCall): JoinerBoard {
  const since = addDays(todayBd(call.now), -COUNTED)
  // Running plans count however old they are; those that are over need an `endedOn` within the
  // last 365 days. The caller's own plan is left out.
  const plans = call
    .seen(Plans)
    .find({ any: [{ status: 'Active' }, { status: { in: ['Done', 'Ended'] }, endedOn: { from: since } }] })
    .filter(({ person }) => person !== call.me.id)
  const rowOf = boardRows(call)
  return {
    plans: plans.map(rowOf).sort((one, other) => one.name.localeCompare(other.name)),
    stages: stagesOf(plans.filter(({ status }) => status === 'Active')),
    waitingOnYou: stepsToReview(call).length,
  }
}

/**
 * Looks up people, workdays and today once and returns the function that makes a row, so a long
 * board doesn't repeat these for each plan.
 */
function boardRows(call: ReadCall) {
  const { byId, nameOf } = everyone(call)
  const isWorkday = companyWorkdays(call)
  const today = todayBd(call.now)
  return ({
    id,
    person: pid,
    track,
    role,
    stages,
    status,
    standing,
    startDate,
    signed,
    endedOn,
  }: Rec<StoredPlan>): JoinerBoardRow => {
    // What is named here is kept out of `counts`, which is spread into the row as it is; a new
    // field of `standing` would therefore show up on the board by itself.
    const { stage: current, since, sentBack: _sent, late: _late, ...counts } = standing
    const stage = status === 'Done' ? 'done' : current
    return {
      ...{ id, pid, name: nameOf(pid), manager: nameOf(byId.get(pid)?.managerId), startDate, status, stage },
      ...{ track, ...(track !== EVERYONE_TRACK && role && { role: { t: role.t } }) },
      stageTitle: stageTitleOf(stages, stage),
      daysInStage: workingDaysBetween(since, endedOn || today, isWorkday),
      ...counts,
      gateL: signed.L ?? '',
    }
  }
}

/** Of all journeys together: a stage that others lack stands behind the one that it follows. */
function stagesOf(plans: Pick<StoredPlan, 'stages'>[]) {
  // With journeys A, C and then A, B, C: A is known at 0, so `at` becomes 1; B is new and goes in
  // at 1; C is then found at 2. The result is A, B, C. The title of a stage is the one met first.
  const all: { id: string; t: string }[] = []
  for (const { stages } of plans) {
    let at = 0
    for (const { id, t } of stages) {
      const known = all.findIndex(stage => stage.id === id)
      if (known < 0) all.splice(at, 0, { id, t })
      at = (known < 0 ? at : known) + 1
    }
  }
  return all
}
