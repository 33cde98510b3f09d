/*
 * Moves a milestone to another day on request, from the sentence to a proposal that can be undone.
 * Text goes first through milestoneMoved, which splits it into a name and the words of a day;
 * milestoneRatherThanItem looks up a name among the milestones of projects that are not archived.
 * milestoneDueOn takes the milestone and a day in the form of its `target`, since it compares the
 * two, and so not the words that milestoneMoved returns.
 */
import { dueDateText } from '../../../model/due-date-text'
import type { Milestone } from '../../../model/projects/project'
import { writtenSo } from '../../assistant'
import { seenIn } from '../../kernel/as-seen'
import { act, type Found, type Proposal, Unclear, undoBy, type Work } from '../../kernel/skill'
import { itemsNamed, KEY } from './find-item'

/** "Move the milestone “First size set approved” to 12 Feb", "লাইন বসানোর মাইলস্টোন ১১ তারিখে নাও" */
export function milestoneMoved(text: string) {
  // The first form that matches wins. “Move the milestone First size set approved to 12 Feb” fills
  // `named`, “move the size set milestone to 12 Feb” fills `called`, and the default brings both
  // into one. The word “milestone” is put behind the name again, so that milestoneRatherThanItem
  // doesn't look for a work item first.
  const { named, called = named, day } = MOVED.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
  return called && day ? { milestone: `${called.replaceAll(/[“”"]/g, '')} milestone`, day } : undefined
}
const MOVED = [
  '^(?:(?:please|pls|can you) )*(?:move|push|change|set|put|shift|delay|postpone|bring)(?: (?:back|off|forward))? (?:the )?(?:milestone (?<named>[^,:?]{3,80}?)|(?<called>[^,:?]{3,80}?) milestone)(?: (?:back|forward|date))? (?:to|until|till|for) (?<day>[^,:?]{2,30})$',
  '^(?<called>[^,:?]{3,80}?) (?:milestone|মাইলস্টোন) ?(?:ta|er tarikh|টা|ের তারিখ)? (?<day>[^,:?]{2,30}?) (?:kor|n|d|কর|ন|দ)[\\p{L}\\p{M}]+(?: (?:jao|dao|যাও|দাও))?[\\s.!।]*$',
].map(form => writtenSo(form))

/** "Push the lines installed milestone back by 3 days", "first size set approve er tarikh 12 feb koro" */
export async function milestoneRatherThanItem(work: Work, typed = ''): Promise<Milestone | undefined> {
  const said = typed.replaceAll(/[“”"]/g, '').trim()
  // “size set milestone” becomes “size set” here. If nothing was taken off, `said` equals `name`,
  // and below a work item of that name goes first.
  const name = said.replace(CALLED_MILESTONE, '').trim()
  if (!name || IS_KEY.test(said)) return undefined
  const { projects, milestones } = await work.ask('projects.boot')
  const open = milestones.filter(({ projectId }) =>
    projects.some(({ id, archived }) => id === projectId && !archived),
  )
  const called = work.called(open, milestone => milestone.name, name)
  const [milestone, ...others] = called
  // "the size set" is a piece of work before it is a part of “First size set approved”
  if (!milestone || (said === name && (await itemsNamed(work, name)).length)) return undefined
  if (!others.length) return milestone
  throw new Unclear('item', {
    question: 'Which milestone?',
    options: called.slice(0, OFFERED).map(one => ({ label: `${one.name} milestone` })),
  })
}

const CALLED_MILESTONE = writtenSo(
  "^(?:the )?milestone |(?:[’']s)? (?:milestone|মাইলস্টোন)(?: ?(?:ta|er|টা|ের))?$",
)
const IS_KEY = new RegExp(`^(?:${KEY}\\b|(?:it|this|that)$)`, 'i')
const OFFERED = 6

export async function milestoneDueOn(
  work: Work,
  { id, projectId, name, target }: Milestone,
  day: string,
): Promise<Proposal | Found> {
  const project = await work.ask('projects.project', projectId)
  const page = { page: 'projects.project', params: { id: projectId } } as const
  if (!project.canManage)
    return {
      text: `Only those who run ${work.link(project.name, page.page, page.params)} can change its milestones: ask its lead.`,
      isWritten: true,
    }
  if (day === target)
    throw new Unclear('day', {
      question: `That milestone is due ${dueDateText(day, work.today)} as it is. By which day instead?`,
      options: [],
    })
  const [before, after] = [target, day].map(one => one && dueDateText(one, work.today))
  const change = (day: string) => ({ id, projectId, name, target: day })
  // The milestone as it stands before each step: the old day for the change, the new one for
  // taking it back.
  const seen = (day: string) =>
    seenIn('projects.project', [projectId], { milestones: [{ id, name, target: day }] })
  return {
    acts: [
      act('projects.milestone.save', [change(day)], {
        title: `Make the milestone “${name}” due ${after}`,
        details: [
          { k: 'Project', v: project.name },
          { k: 'Due', v: `${before || 'No date'} → ${after}` },
        ],
        show: page,
        seen: seen(target),
        undo: { ...undoBy('projects.milestone.save', [change(target)]), seen: seen(day) },
      }),
    ],
    isWritten: true,
  }
}
