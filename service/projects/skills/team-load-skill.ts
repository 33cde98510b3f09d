/*
 * Answers who has how much open work, by one of three ways. A question about one's own projects is
 * counted from the items of those projects, whoever asks. Other questions need somebody who leads
 * others, and are read from the dashboard within that scope. If a group was named and none of its
 * people are in the dashboard's list, the items of each of them are asked for instead.
 */
import { shortDay } from '../../../model/dates'
import { dueText } from '../../../model/due-date-text'
import { groupBy } from '../../../model/group-by'
import { joinNames } from '../../../model/names'
import type { WorkItem } from '../../../model/projects/work'
import { plural, pluralWord } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { type Group, oneOf, skill, someForm, someGroup, type Work } from '../../kernel/skill'
import { itemLink, soonest } from './find-item'
import { ledBy } from './my-work-skills'
import { NO_PROJECT, ownProjects, projectLink } from './project-skills'

/**
 * Wordings that choose “least”. Those about taking on more work belong here too, since the answer
 * is whoever has the fewest open items.
 */
const LEAST: string[] = [
  ...[
    'free',
    'least',
    'fewest',
    'less work',
    'little work',
    'no work',
    'nothing to do',
    'not working on anything',
    'not doing anything',
    'has time',
    'no open',
    'no task',
    'without a task',
    'without any task',
    'kono kaj nai',
    'task chara',
  ],
  ...[
    'more work',
    'another task',
    'new task',
    'one more',
    'take on',
    'room for more',
    'khali',
    'kom',
    'kaj nai',
    'kaj nei',
  ],
  ...['boshe', 'notun kaj', 'কম', 'খালি', 'ফ্রি', 'বসে', 'নতুন কাজ', 'কাজ নেই', 'কাজ নাই'],
]

/** "Who has no late tasks?", "who isn't behind with their work?" */
const IN_TIME =
  /(?<!\p{L})(?:no|not|nothing|never|\p{L}+n['’]?t)(?: any| running| at all)? (?:late|overdue|behind)(?!\p{L})/iu

/** "Who's got the most open tasks in my projects?", "amar project gula te kar kaj sobcheye beshi?" */
const MOST_IN_OWN_PROJECTS = writtenSo(
  "^who(?:['’]?s| is| has| have)?(?: got)? (?:the )?most(?: (?:open|left|to do|work|tasks?|items?)){0,4} (?:in|on|across) (?:all )?(?:my|our)(?: own)? projects?[^\\p{L}\\p{N}]*$",
  '|^who (?:in|on) (?:my|our)(?: own)? projects? has(?: got)? (?:the )?most(?: (?:open|left|to do|work|tasks?|items?)){0,4}[^\\p{L}\\p{N}]*$',
  '|^(?:amar|amader|আমার|আমাদের) (?:project|প্রজেক্ট|প্রকল্প) ?(?:gul[ao]|গুল[োা])? ?(?:te|e|r|তে|ে|র)? (?:kar|কার)(?: (?:ka[sc]h?h?e|hate|কাছে|হাতে))?(?: (?:kaj|কাজ))? (?:sh?obche?ye|সবচেয়ে) (?:besh?i|বেশি)(?: (?:kaj|কাজ))?(?: (?:a[cs]h?h?e|ase|আছে))?[^\\p{L}\\p{N}]*$',
)

/**
 * The word lists and patterns used in takes are read while the module loads, so they must stay
 * above this. MOST_LOOKED_UP is read only during a run and may stand below.
 */
export const teamLoad = skill({
  name: 'team_load',
  title: 'Look who has how much work',
  module: 'projects',
  by: 'projects.dashboard',
  asked: [
    'Who has too much work?',
    'Who is overloaded?',
    'Who has the most open tasks?',
    'Who has time for more work?',
    'Who is late with their tasks?',
    'Who is behind with their tasks?',
    'Which tasks have no owner?',
    'How busy is my team?',
    "Show my team's work",
    'কার হাতে বেশি কাজ?',
    'Who can take on more work?',
    'কার কাজ পিছিয়ে আছে?',
    'কার হাতে কাজ নেই?',
    'Who is running behind with their work?',
    'Who has not finished their work?',
    'এখনও কার কাজ শেষ হয়নি?',
    'Who is overdue?',
    'Who has the least to do?',
    "Show everybody's tasks",
    'সবার কাজ দেখাও',
    'Who is free for a new task?',
    'কার হাতে কাজ কম?',
  ],
  takes: {
    group: someGroup,
    first: oneOf('where they ask who has the least to do, or the most', {
      least: LEAST,
      most: ['most work', 'most open', 'most tasks', 'most items', 'busiest', 'beshi kaj', 'বেশি কাজ'],
    }),
    inTime: someForm('only where they ask who is late with nothing, in their words', IN_TIME),
    led: someForm(
      'only where they ask who has most in their own projects, in their words',
      MOST_IN_OWN_PROJECTS,
    ),
  },
  // The pattern is anchored at both ends, so the whole message has to be this question. Then led
  // is set straight from the text, which sends run to mostInOwnProjects.
  hears: text => (MOST_IN_OWN_PROJECTS.test(text) ? { led: text } : undefined),
  async run(work, { group, first, inTime, led }) {
    // Comes before the check of scope, so that somebody who leads nobody still gets an answer
    // about their own projects.
    if (led) return mostInOwnProjects(work)
    const scope = ledBy(work.me)
    if (!scope)
      return { text: 'I can tell that to those who lead others. Ask me what somebody is working on.' }
    const { people, unassigned } = await work.ask('projects.dashboard', scope)
    const page = work.link('Work insights', 'projects.insights', { scope })
    // With “least” the fewest open items come first, with “most” the most. Without either, late
    // items count before open ones: somebody with 1 late of 3 open stands above somebody with 9
    // open and none late, while “most” turns these two round.
    const busiest = people
      .filter(({ id }) => !group || group.has(id))
      .toSorted((one, other) =>
        first === 'least'
          ? one.open - other.open
          : (first ? 0 : other.overdue - one.overdue) || other.open - one.open,
      )
    // of a large company, only the busiest are counted there
    if (!busiest.length && group) return workOfGroup(work, group)
    // A named group without anybody listed has returned above, so this concerns everybody in
    // scope. If there are items of nobody, the answer goes on, so that they are still told.
    if (!busiest.length && !unassigned)
      return { text: `Nobody whose work you can see in ${page} has an open item.` }
    // Used only when the count isn't zero and no group was named, because items of nobody can't be
    // put down to a group.
    const nobodys = `${plural(unassigned, 'item')} ${pluralWord(unassigned, 'belongs', 'belong')} to nobody: see ${page}.`
    // inTime changes the heading and not the order. A count of 0 late is filtered out of a
    // person's line, so a line without “late” means in time, as the heading says.
    return {
      text: [
        busiest.length
          ? `Open work${group ? ` ${group.label}` : ''}, ${first === 'least' ? 'the least first. Whoever isn’t listed has none' : first ? 'the most first' : inTime ? 'those who are late first. Without “late” in their line, somebody is in time' : 'the most troubled first'}:`
          : 'Nobody whose work you can see has an open item.',
        ...pointsOf(
          busiest,
          ({ id, name, open, overdue, leave: [leave] }) =>
            [
              `${work.person(id, name)}: ${plural(open, 'item')}`,
              overdue && `${overdue} late`,
              leave && `on leave from ${shortDay(leave.from)}`,
            ]
              .filter(Boolean)
              .join(', '),
          page,
        ),
        ...(group ? [] : [unassigned ? nobodys : 'Every open item that you can see has somebody.']),
      ].join('\n'),
      found: plural(busiest.length, 'person', 'people'),
      // whoever has time may well be somebody who isn't listed
      ...((first === 'least' || inTime) && { people: [] }),
    }
  },
})

/**
 * Asks for the items of all own projects at once, puts them in one list and groups them by
 * assignee, so a person with 2 items in one project and 3 in another counts as 5. Items without an
 * assignee form a group too, which is dropped before sorting.
 */
async function mostInOwnProjects(work: Work) {
  const projects = await ownProjects(work)
  if (!projects.length) return NO_PROJECT
  const open = (
    await Promise.all(
      projects.map(({ id }) => work.ask('projects.issues', { project: id }) as Promise<WorkItem[]>),
    )
  ).flat()
  const names = joinNames(projects.map(project => projectLink(work, project)))
  const people = [...groupBy(open, ({ assigneeId }) => assigneeId)]
    .filter(([id]) => id)
    .toSorted(([, one], [, other]) => other.length - one.length)
  if (!people.length) return { text: `Nobody has an open item that you can see in ${names}.` }
  // The list is sorted, so if the first and the last have equally many, everybody has: 4, 4, 4 is
  // the same, 5, 4, 4 is not. A single person passes this as well, hence the check for more than
  // one below.
  const isSame = people[0]?.[1].length === people.at(-1)?.[1].length
  return {
    text: [
      `Open work in ${names}, as far as you can see, ${isSame && people.length > 1 ? 'nobody with more than the others' : 'the most first'}:`,
      ...pointsOf(
        people,
        ([id, items]) => `${work.person(id, items[0]?.assigneeName ?? '')}: ${plural(items.length, 'item')}`,
        work.link('Items', 'projects.issues'),
      ),
    ].join('\n'),
    found: plural(people.length, 'person', 'people'),
  }
}

/** Those of another team aren't counted there, though some of their work is open to everybody. */
async function workOfGroup(work: Work, group: Group) {
  const page = work.link('Items', 'projects.issues')
  const people = group.people()
  // Checked before anything is asked for. A group of exactly 30 is still looked up.
  if (people.length > MOST_LOOKED_UP)
    return { text: `I can't count the open work ${group.label}: look at it in ${page}.` }
  const each = await Promise.all(people.map(of => work.ask('projects.issues', { of }) as Promise<WorkItem[]>))
  // Sorted after joining, so the order runs across the whole group and not person by person.
  const open = each.flat().toSorted(soonest)
  if (!open.length) return { text: `Nobody ${group.label} has an open item that you can see in ${page}.` }
  const found = plural(open.length, 'open item')
  return {
    text: [
      `**${found}** ${group.label}, as far as you can see:`,
      ...pointsOf(
        open,
        item =>
          `${itemLink(work, item)}: ${[item.assigneeName, item.due && dueText(item.due, work.today)].filter(Boolean).join(', ')}`,
        page,
      ),
    ].join('\n'),
    found,
    isWritten: true as const,
  }
}

/**
 * workOfGroup sends one request for each person, all at the same time, so this bounds how many go
 * out for one question.
 */
const MOST_LOOKED_UP = 30
