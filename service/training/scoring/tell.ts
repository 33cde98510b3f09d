import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone, managersOf } from '../../people'
import { editionOf } from '../courses/courses'
import type { Assignment } from '../giving/assignments'

type Given = Rec<Assignment>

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

/** Their manager talks to them before they get another try. */
export function tellTriesUsedUp(call: ChangeCall, { person, course }: Given, what: string) {
  const { byId, nameOf } = everyone(call)
  notify(call, {
    ...{ to: managersOf(byId.get(person)), kind: 'review', event: 'training.usedUp', about: person },
    text: `${nameOf(person)} has used all tries of ${what || 'a lesson'}. Talk it through, then give them one more.`,
    link: `training.courses?holders=${course}`,
  })
}

export const linkToCourse = ({ id, course }: Pick<Given, 'id' | 'course'>) =>
  `training.course?id=${course}&a=${id}`
