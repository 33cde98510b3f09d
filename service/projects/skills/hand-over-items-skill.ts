/*
 * Hears a wish to move open work from one person to another and answers with one bulk act to be
 * agreed to, a question, or a plain sentence. What is heard becomes from, who, items and part; run
 * then reads the open items of from, narrows them by key, and builds the act with its undo. When
 * from holds nothing any more, justGiven looks at what was last done in the thread, so that a
 * correction of the name still finds its items.
 */
import type { WorkItem } from '../../../model/projects/work'
import { plural } from '../../../model/words'
import { seenIn } from '../../kernel/as-seen'
import { handedOver } from '../../kernel/handed-over'
import {
  act,
  needed,
  notInPart,
  skill,
  somebody,
  somePart,
  someText,
  Unclear,
  undoBy,
  type Work,
} from '../../kernel/skill'
import { KEY, soonest } from './find-item'

const workHandedOver = handedOver(
  '(?:open )?(?:(?<part>\\p{L}{3,15}) )?(?:tasks|items|work|to-?dos|jobs|(?<one>task|item|to-?do|job))',
  '(?:kaj|task|কাজ|টাস্ক) ?(?:gulo|gula|guli|গুলো|গুলি|গুলা)',
)

/** An item is given on by its name, and all that somebody has to do by theirs: no task is called “Priya”. */
export const handOverItems = skill({
  name: 'items_hand_over',
  title: 'Give the work of somebody to another',
  module: 'projects',
  by: 'projects.issue.bulk',
  asked: [
    "Hand over all of {from}'s tasks to {who}",
    "Move {from}'s tasks to {who}",
    "Pass {from}'s tasks on to {who}",
    '{from} এর কাজগুলো {who} কে দিয়ে দাও',
    '{from} এর সব কাজ {who} কে বুঝিয়ে দাও',
  ],
  hears(text) {
    // A noun in the singular lands in items as it was said, for instance “task”. Where run finds
    // no key in it, it asks which one is meant as soon as more than one item is open.
    const { part, one, ...said } = workHandedOver(text)
    return said.who ? { ...said, ...(part && { part }), ...(one && { items: one }) } : undefined
  },
  takes: {
    from: needed(somebody('whose work it is now'), 'Whose work?'),
    who: needed(somebody('who does it from now on'), 'Who takes it?'),
    items: someText('the keys of those that are meant, where not all are'),
    part: somePart,
  },
  async run(work, { from, who, items = '', part }) {
    const page = work.link('Items', 'projects.issues')
    const whose = from.id === work.me.id ? 'You have' : `${from.name} has`
    if (from.id === who.id) return { text: `That work is with ${who.name} already: see ${page}.` }
    if (part)
      return notInPart(
        part,
        `I hand over an item that you name, or all that somebody has. Choose others in ${page}, and hand them out there.`,
      )
    const theirs = ((await work.ask('projects.issues', { of: from.id })) as WorkItem[]).toSorted(soonest)
    const given = theirs.length ? undefined : await justGiven(work, from.id, who.id)
    const open = given?.items ?? theirs
    if (!open.length) return { text: `${whose} no open item that you can see in ${page}.` }
    // match gives null, not an empty list, when no key is there, and without any items named null
    // means all that is open. Upper case lets “ops-3” equal the key OPS-3.
    const keys = items.toUpperCase().match(new RegExp(KEY, 'gi'))
    const meant = keys ? open.filter(({ key }) => keys.includes(key)) : open
    // This stands before the question: with 21 open items and no key the answer is that they are
    // too many, while 20 still pass.
    if (meant.length > AT_ONCE)
      return {
        text: `${whose} ${meant.length} open items, too many to hand over from here. Choose them in ${page}, and hand them out there.`,
      }
    if (!meant.length || (items && !keys && open.length > 1))
      throw new Unclear('items', {
        question: 'Which of these?',
        multi: true,
        options: open.slice(0, OFFERED).map(({ key, title }) => ({ label: `${key} ${title}` })),
      })
    const { teams } = await work.ask('projects.boot')
    const isInTeam = ({ teamId }: WorkItem) =>
      teams.some(({ id, members }) => id === teamId && members.includes(who.id))
    const ids = meant.map(({ id }) => id)
    // Serves both directions: with from for the act, with who for its undo.
    const seenWith = (assigneeId: string) =>
      seenIn(
        'projects.issues',
        [{ ids }],
        // what somebody finished meanwhile stays theirs
        meant.map(({ id, doneAt }) => ({ id, assigneeId, doneAt })),
      )
    return {
      acts: [
        act('projects.issue.bulk', [ids, { assigneeId: who.id }], {
          title: `Give ${plural(meant.length, 'item')} of ${from.name} to ${who.name}${given ? ` instead of ${given.to}` : ''}`,
          details: meant.map(({ key, title }) => ({ k: key, v: title })),
          show: { page: 'projects.issues', params: {} },
          // whoever gets them is told, and sees them from then on
          weight: meant.every(isInTeam) ? 'danger' : 'access',
          seen: given?.seen ?? seenWith(from.id),
          undo: {
            ...undoBy('projects.issue.bulk', [ids, { assigneeId: from.id }]),
            seen: seenWith(who.id),
          },
        }),
      ],
      isWritten: true,
    }
  },
})

/** "Give my work to Imran", "no, Rakib", once that is done: what Imran was given goes on to Rakib. */
async function justGiven(work: Work, from: string, who: string) {
  const [{ fn, undo } = {}] = await work.ask('vexo.done', work.thread)
  const [ids, back] = (fn === 'projects.issue.bulk' && undo?.args) || []
  // The last act counts only if its undo would give the items back to from, which shows that they
  // came from there.
  if (!undo?.seen || (back as { assigneeId?: string })?.assigneeId !== from) return undefined
  const items = (await work.ask('projects.issues', { ids: ids as string[] })) as WorkItem[]
  // The set leaves one holder if they are still together. Nobody, several holders, or from or who
  // as the holder mean that there is nothing to pass on.
  const [holder, ...others] = new Set(items.map(({ assigneeId }) => assigneeId))
  if (!holder || others.length || [from, who].includes(holder)) return undefined
  const { name } = await work.ask('people.get', holder)
  return { items, seen: undo.seen, to: name }
}

/** Whoever says yes sees each of them. */
const AT_ONCE = 20
/**
 * With 12 open items the last four are not among the options.
 */
const OFFERED = 8
