/*
 * Holds the rules between two tries of a test: how long somebody rests after a fail, and what
 * happens when no try is left. The end of the rest is kept as text in the lesson run and compared
 * with the clock at the next try.
 */
import { clockText, dayMonthShort, dayOfMoment, wallTimeOf } from '../../../model/dates'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { Assignments } from '../giving/assignments'
import { tellTriesUsedUp } from '../scoring/tell'
import type { CourseRun } from './own-course'
import type { LessonRun } from './work'

/**
 * No hours, or 0, give an empty text, which means no rest. With 4 hours, a fail at 10:00 rests
 * until 14:00.
 */
export const restsUntil = (call: ChangeCall, hours = 0) =>
  hours ? new Date(call.now.getTime() + hours * 3_600_000).toISOString() : ''

export function checkHasRested(call: ChangeCall, { cooldownUntil }: Pick<LessonRun, 'cooldownUntil'>) {
  // Both are ISO texts in UTC of the same length, so comparing them as text compares the moments.
  // An empty text sorts before them and lets the try through.
  if (cooldownUntil > call.now.toISOString())
    refuse(
      `Your next try opens at ${clockText(wallTimeOf(new Date(cooldownUntil)))} on ${dayMonthShort(dayOfMoment(cooldownUntil))}. Read the lessons again until then.`,
    )
}

/** Nothing more can be answered until a manager gives them another try. */
export function needCoaching(call: ChangeCall, { assignment }: CourseRun, what: string) {
  call.records(Assignments).change(assignment.id, { status: 'Needs coaching' })
  tellTriesUsedUp(call, assignment, what)
}
