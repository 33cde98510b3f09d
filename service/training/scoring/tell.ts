/*
 * Writes the messages that follow scoring: the result for the learner, and word of used-up tries
 * for those who can give another. Both are sent through notify with a link to a training page.
 */
import { GIVES_COURSES, RUNS_TRAINING } from '../../../model/training/rights'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone, managersOf, withRole } from '../../people'
import { editionOf } from '../courses/courses'
import type { Assignment } from '../giving/assignments'

type Given = Rec<Assignment>

/**
 * The title put into these texts comes from the edition that the learner was given, by its
 * version.
 */
const RESULTS = {
  passed: (title: string) => `You passed ${title}. Well done!`,
  failed: (title: string) => `${title}: not this time. Have a look at the answers, then try again.`,
  back: (title: string) => `${title} came back from your reviewer, with a note.`,
  lesson: (title: string) => `Your reviewer scored a lesson of ${title}.`,
}

export function tellResult(call: ChangeCall, assignment: Given, result: keyof typeof RESULTS) {
  const { person, course, version } = assignment
  notify(call, {
    ...{ to: person, kind: 'decision', event: 'training.result' },
    text: RESULTS[result](editionOf(call, course, version).title),
    link: linkToCourse(assignment),
  })
}

/** Their manager talks to them before they get another try; whoever runs training does where none of theirs can give one. */
export function tellTriesUsedUp(call: ChangeCall, { person, course }: Given, what: string) {
  const { byId, nameOf } = everyone(call)
  const giving = withRole(call, GIVES_COURSES.role, GIVES_COURSES.area, 'change')
  // The message asks for one more try, so managers who may not change given courses are left out.
  // If none remains, it goes to those who run training, without the learner themselves.
  const managers = managersOf(byId.get(person)).filter(id => giving.includes(id))
  const running = withRole(call, RUNS_TRAINING.role, RUNS_TRAINING.area, 'change')
  notify(call, {
    ...{
      to: managers.length ? managers : running.filter(id => id !== person),
      kind: 'review',
      event: 'training.usedUp',
      about: person,
    },
    text: `${nameOf(person)} has used all tries of ${what || 'a lesson'}. Talk it through, then give them one more.`,
    link: `training.courses?holders=${course}`,
  })
}

/**
 * The course's id alone wouldn't tell whose copy to open, so the assignment's id goes along as
 * “a”.
 */
export const linkToCourse = ({ id, course }: Pick<Given, 'id' | 'course'>) =>
  `training.course?id=${course}&a=${id}`
