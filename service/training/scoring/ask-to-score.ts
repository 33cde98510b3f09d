/*
 * Looks after the wait between sending something in and having it scored. Asking stores a record,
 * plans a reminder for the moment the review is due, and tells the reviewers. Stopping takes back
 * the record and the reminder; if the reminder does run, it goes to the builders of the course.
 */
import type { CourseLesson } from '../../../model/training/course'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { courseBuilders } from '../courses/course-builders'
import type { CourseRun } from '../learning/own-course'
import { rulesFor } from '../learning/progress'
import { ToScore, toScoreId, type Waiting } from './course-reviews'
import { reviewersOf } from './reviewers'

const REVIEWED_WITHIN = 24

/** Puts what was sent in before its reviewers; answers until when they are to score it. */
export function askToScore(
  call: ChangeCall,
  { assignment, edition }: CourseRun,
  kind: Waiting['kind'],
  lesson?: CourseLesson,
) {
  const { id, person, course } = assignment
  const rules = lesson ? rulesFor(lesson, edition.rules) : edition.rules
  // A limit in the rules wins, even 0; only a missing one falls back to 24 hours. Sent in at 10:00
  // without a limit, it is expected by 10:00 UTC the next day.
  const hours = rules.reviewSlaH ?? REVIEWED_WITHIN
  const expectedBy = new Date(call.now.getTime() + hours * 3_600_000).toISOString()
  const waiting = {
    ...{ assignment: id, person, course, kind, lesson: lesson?.id ?? '', expectedBy },
    since: call.now.toISOString(),
  }
  // A lesson goes by its own id and anything else by its kind, as in 'a1 check' or 'a1
  // assignment'. The review looks the record up by the same key.
  const key = toScoreId(id, lesson?.id ?? kind)
  const records = call.records(ToScore)
  // A record that is already there stays as it is, with its since, so asking again adds no second
  // entry.
  if (!records.get(key)) records.add({ id: key, ...waiting })
  // The job carries the key of the record, which is how stopAsking can call it off.
  call.later(tellIfLate, { key }, { at: new Date(expectedBy), key })
  notify(call, {
    to: reviewersOf(call, person, rules),
    ...{ kind: 'review', event: 'training.toScore', about: person, link: 'training.reviews' },
    text: `${everyone(call).nameOf(person)} waits for your review: ${lesson?.t || edition.title}`,
  })
  const text = 'Answers in a course wait for a review.'
  // The text for channels names neither the person nor the course, unlike the notice above.
  call.tell('channels.told', { kind: 'review', text, link: 'training.reviews' })
  return expectedBy
}

/**
 * Can be called for something that no longer waits: the record is removed only if it is there.
 */
export function stopAsking(call: ChangeCall, key: string) {
  const records = call.records(ToScore)
  if (records.get(key)) records.remove(key)
  call.forget(tellIfLate, key)
}

/** Whoever built the course hears of a review that takes too long. */
export const tellIfLate = job<{ key: string }>('training.tellIfLate', {
  run(call, { key }) {
    const waiting = call.records(ToScore).get(key)
    // Without the record nothing waits any more, so nobody is told.
    if (!waiting) return
    const { person, course } = waiting
    notify(call, {
      to: courseBuilders(call, course),
      kind: 'overdue',
      event: 'training.lateReview',
      about: person,
      link: 'training.reviews',
      text: `${everyone(call).nameOf(person)} still waits for a review that should have come by now`,
    })
    const text = 'The review of a course is late.'
    call.tell('channels.told', { kind: 'overdue', text, link: 'training.reviews' })
  },
})
