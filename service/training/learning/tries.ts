import { clockText, dayMonthShort, dayOfMoment, wallTimeOf } from '../../../model/dates'
import type { CourseRules } from '../../../model/training/course'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { Assignments } from '../giving/assignments'
import { tellTriesUsedUp } from '../scoring/tell'
import type { CourseRun } from './own-course'
import { type LessonRun, NO_RUN } from './work'

export const restsUntil = (call: ChangeCall, hours = 0) =>
  hours ? new Date(call.now.getTime() + hours * 3_600_000).toISOString() : ''

export function checkHasRested(call: ChangeCall, { cooldownUntil }: Pick<LessonRun, 'cooldownUntil'>) {
  if (cooldownUntil > call.now.toISOString())
    refuse(
      `Your next try opens at ${clockText(wallTimeOf(new Date(cooldownUntil)))} on ${dayMonthShort(dayOfMoment(cooldownUntil))}. Read the lessons again until then.`,
    )
}

/** One that was used up opens again once somebody grants another. */
export function checkHasTry(run: Pick<LessonRun, 'tries' | 'extra'>, rules: CourseRules) {
  if (triesLeft(run, rules) === 0)
    refuse('Your tries are used up. Your manager can give you one more, once you have talked it through.')
}

/** Nothing where there is no limit. */
export const triesLeft = (
  { tries, extra }: Pick<LessonRun, 'tries' | 'extra'> = NO_RUN,
  { maxAttempts }: CourseRules,
) => (maxAttempts ? Math.max(0, maxAttempts + extra - tries) : undefined)

/** Nothing more can be answered until a manager gives them another try. */
export function needCoaching(call: ChangeCall, { assignment }: CourseRun, what: string) {
  call.records(Assignments).change(assignment.id, { status: 'Needs coaching' })
  tellTriesUsedUp(call, assignment, what)
}
