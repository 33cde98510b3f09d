/*
 * Answers what somebody has to do, which meetings they have, what is due, what needs them now and
 * what is late or blocked, as five skills exported together at the end. A skill gets the values
 * understood from the question, asks for data through `work.ask` and returns lines of text under
 * titles. For a person's own tasks, ownWork joins My work with the leads to call, filters split
 * that by date, and section and pointsOf make lines of it. Days are text compared as strings, with
 * an empty one for no date, so each filter has to mind the empty case.
 */
import { outranks } from '../../../model/access'
import { byDue, isBehind, isTaskOpen } from '../../../model/compliance/task'
import { addDays, shortDay } from '../../../model/dates'
import { dueDateText, dueText } from '../../../model/due-date-text'
import type { MeetingState } from '../../../model/leads/lead'
import { formatMoney } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import type { DashboardScope } from '../../../model/projects/dashboard'
import type { ItemsPage } from '../../../model/projects/methods'
import type { MyWorkTask } from '../../../model/projects/my-work'
import type { Project } from '../../../model/projects/project'
import { STATE_LABELS, type WorkItem } from '../../../model/projects/work'
import { timeText } from '../../../model/time/pattern-words'
import { byUrgency } from '../../../model/waiting'
import { lowerFirst, plural, pluralWord } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { filingLine, filingsOf } from '../../compliance'
import type { Member } from '../../kernel/caller'
import { MOST_URGENT_FIRST } from '../../kernel/most-urgent-first'
import { pointsOf } from '../../kernel/points'
import { roleIn } from '../../kernel/rights'
import {
  type Group,
  oneOf,
  skill,
  someDays,
  someForm,
  someGroup,
  someName,
  type Work,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { lastDayBeforeWork } from '../../time'
import { itemLink, openItemsOf } from './find-item'
import { leadsDue, leadsOf } from './leads-due'
import {
  MY_PROJECTS,
  NO_PROJECT,
  ownProjects,
  projectLink,
  projectMeant,
  THEIR_PROJECTS,
  whatIsLeft,
} from './project-skills'

/** "What are my tasks?", "and my team's?": their work, and not who they are */
const OF_THEIR_TEAM = writtenSo(
  "^(?:and|what about|how about|ar|আর) (?:(?:for|of|those of) )?(?<group>(?:my|our|amar|amader|আমার|আমাদের) (?:team|people|line|টিম|লাইন)(?:['’]s)?)(?:s| ?e?r|ের)?[^\\p{L}\\p{M}]*$",
)

/**
 * Splits the open work into what is late, what is due in the days asked for, what has no date and
 * what is due sooner, and says of the rest only how much it is. Without days, the first three hold
 * all there is.
 */
const myWeek = skill({
  name: 'my_work',
  title: 'Look at what you have to do',
  module: 'projects',
  by: 'projects.mywork',
  asked: [
    "What's on my plate {when}?",
    'What do I have to do {when}?',
    'Show my tasks',
    'What should I work on next?',
    'What is next?',
    'How many tasks do I have?',
    'আমার কী কী কাজ আছে?',
    'আমার কোন কাজগুলো বাকি?',
    'আর কয়টা কাজ বাকি আছে?',
    'What are my tasks {when}?',
    'What am I supposed to do {when}?',
    'আমার কাজগুলো দেখাও',
    '{when} আমাকে কী করতে হবে?',
    'What have I got on {when}?',
    'What is left for me to do?',
    'আমার কি কোনো কাজ বাকি?',
    '{when} আমার কী কী আছে?',
    "What's my work {when}?",
    'Which tasks do I have?',
    'আমার হাতে কী কাজ আছে?',
    'What should I do next?',
    'আজ আমার কী কাজ?',
    'Which tasks are mine {when}?',
  ],
  takes: { when: someDays('the days to look at; without it, all that is open') },
  // A question such as “and my team's?” goes over to the skill `team_load`, with the matched words
  // as its group. Anything else returns undefined and isn't taken for a follow-up here.
  next(text) {
    const { group } = OF_THEIR_TEAM.exec(text)?.groups ?? {}
    return group ? { skill: 'team_load', values: { group } } : undefined
  },
  async run(work, { when }) {
    // Without days, `until` falls back to today, so leads to be called later are not added, while
    // the items of My work come whatever their date.
    const { items, waiting } = await ownWork(work, when?.to)
    const late = lateOf(work, items)
    // The days off that follow belong to the question: if `when.to` is a Thursday and Friday is
    // off, `last` is that Friday, and what is due on it must be done before.
    const last = when && (await lastDayBeforeWork(work, work.me.id, when.to))
    // Undated work falls out here, as an empty `due` sorts before today. It is picked up by
    // `undated`, which for certain days takes only what is already being done.
    const ahead = items.filter(
      ({ due }) => due >= work.today && (!when || !last || (due >= when.from && due <= last)),
    )
    const isBeforeOff = when && ahead.some(({ due }) => due > when.to)
    const undated = items.filter(({ due, status }) => !due && (!when || status === STATE_LABELS.doing))
    const all = [...late, ...ahead.sort(byDue), ...undated]
    const days = when ? ` ${when.label}` : ''
    const page = work.link('My work', 'projects.mywork')
    const sooner = when ? items.filter(({ due }) => due >= work.today && due < when.from).sort(byDue) : []
    // The lists above don't overlap, so what is left is a subtraction: of 10 items with 2 late, 3
    // ahead, 1 undated and 1 sooner, 3 others remain. Without days, `all` holds every item and
    // this is 0.
    const others = items.length - all.length - sooner.length
    const rest = others ? `${plural(others, 'other thing')} can wait: see ${page}.` : ''
    const answers = section(
      'Waiting for your answer',
      waiting.map(({ text, page, params }) => work.link(text, page, params)),
      page,
    )
    // next week, what is due tomorrow is to be done already
    const before = section(
      'Due before that',
      [...sooner.filter(isOther), ...sooner.filter(isLead)].map(taskLine(work)),
      page,
    )
    if (!all.length)
      return {
        text: [
          when ? `Nothing is due for you${days}.` : NOTHING_OPEN,
          ...before,
          ...(rest ? [rest] : []),
          ...answers,
        ].join('\n'),
      }
    const isLate = late.length ? ` ${late.length} of them ${pluralWord(late.length, 'is', 'are')} late.` : ''
    return {
      text: [
        all.length === 1 && late.length
          ? `You have one thing to do${days}, and it is late.`
          : `You have ${plural(all.length, 'thing')} to do${days}.${isLate}`,
        ...pointsOf(all.filter(isOther), taskLine(work), page),
        ...(isBeforeOff ? [beforeOff(work, when.to, last)] : []),
        ...leadsToCall(work, all),
        ...before,
        ...(rest ? [rest] : []),
        ...answers,
      ].join('\n'),
      found: plural(all.length, 'thing'),
      isWritten: true,
    }
  },
})

/** My work names only the leads with whom a call is agreed: all others that are due by then are to be called as well. */
async function ownWork(work: Work, until = work.today) {
  const { items, waiting } = await work.ask('projects.mywork')
  // A lead can come from both sources. Those that My work already named are left out by id, or
  // they would be listed and counted twice.
  const known = new Set(items.map(({ id }) => id))
  const toCall = (await leadsDue(work, work.me.id, until)).filter(({ id }) => !known.has(id))
  return { items: [...items, ...toCall], waiting }
}

/** Sellers may have more of them than an answer holds, which would hide all else. */
const leadsToCall = (work: Work, items: MyWorkTask[]) =>
  section(
    'Leads to call or follow up',
    items.filter(isLead).map(taskLine(work)),
    work.link('Today', 'leads.today'),
  )

const isLead = ({ source }: MyWorkTask) => source === 'leads'
const isOther = (item: MyWorkTask) => !isLead(item)

/** "You don't work on Fri 1 Jan, so what is due then is to be done today." */
function beforeOff({ today }: Work, day: string, last = day) {
  // With `day` a Thursday, a `last` of Friday reads “on Fri”, a `last` of Saturday “from Fri to
  // Sat”. `last` has to lie after `day`, or the span would run backwards.
  const first = shortDay(addDays(day, 1), true)
  const days = addDays(day, 1) === last ? `on ${first}` : `from ${first} to ${shortDay(last, true)}`
  return `You don’t work ${days}, so what is due then is to be done ${day === today ? 'today' : `by ${shortDay(day, true)}`}.`
}

const NOTHING_OPEN = 'You have nothing to do: no open task is yours.'

/** "With whom?", "kar kar sathe?" */
const WITH_WHOM = new RegExp(
  '^(?:(?:and|ar|আর) )?(?:with whom?|whom? with|who (?:is|are) (?:it|they|those) with|(?:(?:ka[dt]?er|kar|কাদের|কার) ){1,2}(?:sh?athe|sh?onge|সাথে|সঙ্গে))[^\\p{L}\\p{M}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

const OWN = writtenSo('(?<![\\p{L}\\p{M}])(?:i|my|me|ami|amar|আমি|আমার)(?![\\p{L}\\p{M}])')

/**
 * Joins what has a time in My work with the meetings agreed with leads, and sorts both by time. If
 * the person has none, a question without “I” or “my” is answered with the meetings of others, as
 * far as they can see them.
 */
const meetings = skill({
  name: 'my_meetings',
  title: 'Look which meetings you have',
  module: 'projects',
  by: 'projects.mywork',
  asked: [
    'Do I have a meeting {when}?',
    'When is my meeting {when}?',
    'Which meetings do I have {when}?',
    'What is on my calendar {when}?',
    'আমার {when} মিটিং কয়টায়?',
    '{when} আমার কোনো মিটিং আছে?',
  ],
  takes: { when: someDays('the days to look at; without it, the next seven') },
  // each stands with whom it is
  next: (text, values) => (WITH_WHOM.test(text) ? { skill: 'my_meetings', values } : undefined),
  async run(work, { when = nextDays(work) }) {
    const { items } = await work.ask('projects.mywork')
    // `when` is a day and a time in one text: its first ten characters are held against the days
    // asked for, both ends included, and the whole text gives the order. Entries with an empty
    // `when` fall out, so the lines below can cut the hour out of it.
    const then = <One extends { when: string }>(all: One[]) =>
      all
        .filter(({ when: at }) => at && at.slice(0, 10) >= when.from && at.slice(0, 10) <= when.to)
        .sort((one, other) => one.when.localeCompare(other.when))
    const found = then([...items, ...(await meetingsWithLeads(work))])
    const page = work.link('My work', 'projects.mywork')
    const linesOf = (some: Pick<MyWorkTask, 'title' | 'when' | 'page' | 'params'>[]) =>
      pointsOf(
        some,
        ({ title, when: at, page, params }) =>
          `${shortDay(at.slice(0, 10), true)}, ${timeText(at.slice(11, 16))}: ${work.link(title, page, params)}`,
        page,
      )
    // The empty owner below matters: leadsOf takes '' for everybody, while undefined would fall
    // back to the person's own leads, where nothing was found just now.
    if (!found.length) {
      // "any meetings on Saturday?", of whoever leads sellers
      const others = OWN.test(work.asked ?? '') ? [] : then(await meetingsWithLeads(work, ''))
      return {
        text: [
          `Nothing with a time is planned for you ${when.label}. I know interviews, calls and meetings with customers, and no others: see ${page}.`,
          ...(others.length ? ['Others are to meet leads then:', ...linesOf(others)] : []),
        ].join('\n'),
        ...(others.length && { isWritten: true }),
      }
    }
    return {
      text: [`You have ${plural(found.length, 'appointment')} ${when.label}:`, ...linesOf(found)].join('\n'),
      found: plural(found.length, 'appointment'),
      isWritten: true,
    }
  },
})

/** My work names only the calls that they agreed on. */
const meetingsWithLeads = async (work: Work, owner?: string) =>
  (await leadsOf(work, owner))
    .filter(({ demoAt, demoStatus }) => demoAt && !isOver(demoStatus))
    .map(({ id, name, demoAt, W }) => ({
      ...{ title: `${W} with ${name}`, when: demoAt, page: 'leads.lead', params: { id } },
    }))

/** With what the company calls a meeting with them. */
const isOver = (status: MeetingState) => ['Attended', 'Cancelled', 'No-show'].includes(status)

/** "My projects", "the tasks on my" */
const OWN_PROJECTS = new RegExp(
  `(?:${MY_PROJECTS}|(?<![\\p{L}\\p{M}])(?:my|our|amar|amader|আমার|আমাদের))$`.normalize('NFKC'),
  'iu',
)

/** "Who has something overdue or due by Sunday?" */
const OR_LATE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:overdue|late|behind|deri)(?= (?:or|and|ba|ar|r) )|(?<= (?:or|and|ba|ar|r) (?:already )?)(?:overdue|late|behind|deri))(?![\\p{L}\\p{M}])',
)

/**
 * “When” counts only at the start, so that “tell me when” doesn't match, while কবে and its
 * spellings may stand anywhere.
 */
const ASKS_DAY = writtenSo('(?:^(?:by )?when|(?<![\\p{L}\\p{M}])(?:kobe|কবে|কবের))(?![\\p{L}\\p{M}])')

/**
 * Three answers in one: of named projects, of a group or everybody, or, with none of these, of the
 * person. Only the last looks beyond work items, at leads, filings and the other sources of My
 * work.
 */
const whatIsDue = skill({
  name: 'work_due',
  title: 'Look what is due',
  module: 'projects',
  by: 'projects.mywork',
  asked: [
    "What's due {when}?",
    'What is due for me {when}?',
    'What should be finished {when}?',
    '{when} কী কী শেষ করতে হবে?',
    'What must be ready {when}?',
    'কোন কাজগুলো {when} শেষ করতে হবে?',
    'What do I have to finish {when}?',
    '{when} কী কী জমা দিতে হবে আমাকে?',
    'Whose work is due {when}?',
    'Who has something due {when}?',
    'What is due {when} in the {project} project?',
    'Which tasks of the {project} project are due {when}?',
    '{project} প্রকল্পে {when} কী কী শেষ করতে হবে?',
  ],
  takes: {
    when: someDays('the days to look at; without it, the next seven'),
    group: someGroup,
    all: oneOf('where they ask whose it is, or for everybody’s', {
      all: [
        'who',
        'whose',
        'everybody',
        'everyone',
        'ke',
        'kar',
        'kader',
        'kara',
        'কে',
        'কার',
        'কাদের',
        'কারা',
        'সবার',
      ],
    }),
    project: someName('only those of one project, by its name', ['projects']),
    led: someForm('only where they ask for their own projects, in their words', THEIR_PROJECTS),
    whose: oneOf('only where they ask for their own', {
      own: ['my', 'mine', 'i', 'me', 'ami', 'amar', 'amake', 'আমি', 'আমার', 'আমাকে'],
    }),
    late: someForm('only where they ask for what is late as well, in their words', OR_LATE),
  },
  // `led` holds words such as “my projects”, not a name. whatIsLeft is asked with them just to see
  // whether the text means late work, and the words are then handed on as `led` instead of
  // `project`.
  next: (text, { project, led }) =>
    whatIsLeft(text, { project }) ??
    (led && whatIsLeft(text, { project: led })?.skill === 'work_behind'
      ? { skill: 'work_behind', values: { led } }
      : undefined),
  async run(work, { when: said, group, all, project, led, whose, late: orLate }) {
    // "when does cutting have to be done?" isn't about the next days
    const isAnyDay = (group ?? project ?? led) && ASKS_DAY.test(work.asked ?? '')
    // Days that were said go first. Otherwise a question for a date looks from today to a far end,
    // and the rest to the next seven days.
    const asked =
      said ?? (isAnyDay ? { from: work.today, to: '2098-12-31', label: 'from today on' } : nextDays(work))
    // The empty `from` sorts before any date, which lets late work through the lower bound. It
    // also makes the count of late things further down 0, since no date is before it, and so
    // nothing is told twice.
    const when = orLate ? { ...asked, from: '', label: `${asked.label} or late already` } : asked
    const called = project ?? led
    if (called) {
      const projects = await projectsMeant(work, called)
      return projects.length ? dueOfAll(work, when, { projects, group }) : NO_PROJECT
    }
    if (group || all) return dueOfAll(work, when, { group })
    const isDue = ({ due }: { due: string }) => due >= when.from && due <= when.to
    const next = nextDays(work)
    // Fetches up to the later of the two ends: `coming` looks seven days ahead even when the days
    // asked for end sooner, as on a Friday for “this week”.
    const { items } = await ownWork(work, when.to > next.to ? when.to : next.to)
    const boot = await whereOpen(filingsOf(work))
    const open = boot?.tasks.filter(isTaskOpen) ?? []
    const filings = open.filter(isDue).sort(byDue)
    // Where the filings can be read, they are listed from there, and their copies under My work
    // are dropped. Otherwise `boot` is empty, and My work's own entries for compliance are kept.
    const own = items.filter(({ source }) => !boot || source !== 'compliance')
    const due = own.filter(isDue).sort(byDue)
    // Counts only what the lists don't show. If the days asked for began two days ago, something
    // due yesterday is listed, and something due three days ago is counted here.
    const late = [...own, ...open].filter(({ due }) => due && due < work.today && due < when.from).length
    // whoever leads others asks for theirs as well
    const ofOthers =
      whose || !ledBy(work.me)
        ? []
        : (await dueSeen(work, when)).filter(({ assigneeId }) => assigneeId !== work.me.id)
    // Own things, filings and those of others together. A title further down compares this with
    // `ofOthers` to see whether anything else is listed: 3 of 3 means that the other parts are
    // empty.
    const count = due.length + filings.length + ofOthers.length
    const page = work.link('My work', 'projects.mywork')
    // at the end of a week, My work shows the next days under “This week”
    const isNow = when.from < when.to && when.from <= work.today && work.today <= when.to
    // Tells what comes next only if nothing else was found, and only for a period of more than one
    // day that today is part of.
    const coming = count || !isNow ? [] : own.filter(({ due }) => due > when.to && due <= next.to).sort(byDue)
    return {
      text: [
        ...(count
          ? []
          : [
              `Nothing${whose || !ledBy(work.me) ? ' of yours' : ''} is due ${when.label}, as far as you can see in ${page}.`,
            ]),
        ...section('Yours', due.filter(isOther).map(taskLine(work)), page),
        ...section('Yours after that', coming.map(taskLine(work)), page),
        ...leadsToCall(work, due),
        ...section(
          'Filings of the company',
          boot ? filings.map(filingLine(work, boot)) : [],
          work.link('Compliance', 'compliance.tasks', { f: 'open' }),
        ),
        ...section(
          count > ofOthers.length ? 'Of others' : `Nothing of yours is due ${when.label}, but this of others`,
          ofOthers.map(whoseAndWhen(work)),
          work.link('Items', 'projects.issues'),
        ),
        ...(late ? [`${plural(late, 'thing')} ${pluralWord(late, 'is', 'are')} late already.`] : []),
      ].join('\n'),
      found: plural(count, 'thing'),
      isWritten: true,
    }
  },
})

/** The one called by its name, or all of “my projects” */
async function projectsMeant(work: Work, called: string) {
  // Words for one's own projects may stand for several; a name gives one or none. An empty list
  // means that nothing fits, and callers answer with NO_PROJECT.
  if (OWN_PROJECTS.test(called)) return ownProjects(work)
  const project = await projectMeant(work, called, () => true)
  return project ? [project] : []
}

/**
 * `dueBefore` leaves its own day out, as lateSeen uses it with today, so the day after `to` is
 * passed: for work due by the 12th it asks with the 13th. The lower bound is applied here.
 */
const dueSeen = async (work: Work, { from, to }: { from: string; to: string }) =>
  ((await work.ask('projects.issues', { dueBefore: addDays(to, 1) })) as WorkItem[])
    .filter(({ due }) => due >= from)
    .sort(byDue)

/** Of everybody whose work they see, or of those alone. */
async function dueOfAll(
  work: Work,
  when: ReturnType<typeof nextDays>,
  { group, projects }: { group?: Group | undefined; projects?: Project[] },
) {
  const due = (await dueSeen(work, when)).filter(
    ({ assigneeId, projectId }) =>
      (!group || group.has(assigneeId)) && (!projects || projects.some(({ id }) => id === projectId)),
  )
  const page = work.link('Items', 'projects.issues')
  const names = projects && joinNames(projects.map(project => projectLink(work, project)))
  const those = [names && `in ${names}`, group?.label, when.label].filter(Boolean).join(' ')
  if (!due.length) return { text: `No work item is due ${those}, as far as you can see in ${page}.` }
  return {
    text: [
      `**${plural(due.length, 'work item')}** ${pluralWord(due.length, 'is', 'are')} due ${those}:`,
      ...pointsOf(due, whoseAndWhen(work), page),
    ].join('\n'),
    found: plural(due.length, 'item'),
    isWritten: true as const,
  }
}

/** In somebody's first days that is what they can go on with. */
async function firstSteps({ ask, link }: Work) {
  const { items, dismissed } = await ask('start.state')
  if (dismissed) return []
  // Steps that are done, or lead to no page, vanish, as flatMap drops the empty array. With none
  // left there is no title either.
  const steps = items.flatMap(({ done, label, hint, page, params }) =>
    done || !page ? [] : `- ${link(label, page, params)}: ${lowerFirst(hint)}`,
  )
  return steps.length ? ['**Good first steps:**', ...steps] : []
}

/** "Anything that's stuck on me today?", "aj amar kache ki ki atke ache": what others wait for, and their own work */
const STUCK_ON_ME = writtenSo(
  "^(?:(?:is|are) there |have i got |do i have )?(?:any ?thing|what(?:[’']?s| is)?)(?: (?:else|all))?(?: that(?:[’']?s| is)| thats)? waiting for me (?:today|right now|now|this morning)(?!\\p{L})",
  '|^(?:aj|ajke|আজ|আজকে) (?:amar|আমার) (?:kachh?e|kase|jonn?[oe]|কাছে|জন্য) (?:ki|কি|কী)(?: (?:ki|কি|কী))? (?:atk|jhul|opekkh|আটক|ঝুল|অপেক্ষ)',
)

/**
 * Gathers what is late, what is due before the next working day, what is marked as urgent and what
 * others wait for. The answers that others wait for come first, unless the most urgent is asked
 * for first: then the person's own late or due work leads.
 */
const needsMe = skill({
  name: 'needs_me',
  title: 'Look what needs your attention',
  module: 'projects',
  by: 'projects.mywork',
  asked: [
    'What needs my attention today?',
    'What is important today?',
    'What should I look at first?',
    'What should I do first today?',
    'What needs me today?',
    'Is anything urgent?',
    'Are there any problems?',
    'আজ আমার কী দেখা দরকার?',
    'আজ জরুরি কী আছে?',
    'Is there a problem that I should know about?',
    'কোথায় সমস্যা হচ্ছে?',
    'জরুরি কিছু আছে?',
  ],
  // An empty object still means that the sentence was heard; undefined means that it wasn't.
  // `first` can come only from here, as the pattern given for it under `takes` matches no text.
  hears(text) {
    const [first] = MOST_URGENT_FIRST.exec(text) ?? []
    const isMeant =
      STUCK_ON_ME.test(text) || (first && /^what needs (?:me|my attention)(?!\p{L})/iu.test(text))
    return isMeant ? { ...(first && { first }) } : undefined
  },
  // heard with what they ask for: what waits for approval is another question
  takes: { first: someForm('only where they want the most urgent first, in their words', /(?!)/) },
  async run(work, { first }) {
    const { items, waiting: unsorted } = await ownWork(work)
    const waiting = unsorted.toSorted(byUrgency)
    // On the day before days off, what is due on those counts as today's: with Friday and Saturday
    // off, work due on Saturday needs attention on Thursday.
    const last = await lastDayBeforeWork(work, work.me.id, work.today)
    const today = items.filter(({ due }) => due >= work.today && due <= last)
    const isBeforeOff = today.some(({ due }) => due > work.today)
    const tasks = [...lateOf(work, items), ...today]
    // Priority 1 is what is told as urgent. What is late or due already is left out, so that it is
    // neither listed nor counted a second time.
    const urgent = (await openItemsOf(work)).filter(
      ({ id, priority }) => priority === 1 && !tasks.some(task => task.id === id),
    )
    // One entry may stand for several decisions: an entry with a count of 3 and one without a
    // count make 4. The title tells this sum, while the points below it are the entries.
    const decisions = sumOf(waiting, ({ count = 1 }) => count)
    if (!tasks.length && !urgent.length && !decisions)
      return {
        text: [
          'Nothing needs you today: nothing of yours is late or due, and nobody waits for your answer.',
          ...(await firstSteps(work)),
        ].join('\n'),
      }
    const page = work.link('My work', 'projects.mywork')
    const own = section(
      isBeforeOff ? 'Late, or due before you work again' : 'Late or due today',
      tasks.filter(isOther).map(taskLine(work)),
      page,
    )
    const asked = decisions
      ? [
          `**${plural(decisions, 'thing')} ${pluralWord(decisions, 'waits', 'wait')} for your answer:**`,
          ...pointsOf(waiting, ({ text, page, params }) => `${work.link(text, page, params)}`, page),
        ]
      : []
    return {
      text: [
        // what is late already can wait the least
        ...(first ? [...own, ...asked] : [...asked, ...own]),
        ...leadsToCall(work, tasks),
        ...(tasks.length
          ? []
          : [
              `Nothing of yours is late${urgent.length ? ' or due today' : ', due today or marked as urgent'}.`,
            ]),
        ...section(
          'Marked as urgent',
          urgent.map(item => itemLink(work, item)),
          page,
        ),
      ].join('\n'),
      found: plural(tasks.length + urgent.length + decisions, 'thing'),
      isWritten: true,
    }
  },
})

/**
 * The pattern spans the whole sentence, so “who has those?” matches, but “who has those needles?”
 * doesn't and is no follow-up here.
 */
const WHO_HAS_THOSE = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:who(?:'s| is| has| have|se are)?(?: got| doing| working on| on)? (?:those|them|these|that(?: one)?|it)|(?:ogula|egula|oita|eita|ওগুলো|এগুলো|ওটা|এটা) (?:ke kor\\S+|kar(?: kache| hate)?|কে কর\\S+|কার(?: কাছে| হাতে)?))[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Is anything blocked?", "which of my tasks wait for others?", "konta atke ache" */
const STUCK = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:block(?:ed|ing|s)?|wait(?:ing|s)? (?:for|on)|stuck|held up|on hold|at(?:ke|ka)\\S*|আটক\\S*)(?![\\p{L}\\p{M}])',
)

/** "Nordhem er order e kon kaj ta pichiye ache?", "নর্ডহেমের অর্ডারে কোন কাজ দেরি হচ্ছে?" */
const LATE_IN_PROJECT = writtenSo(
  '^(?!(?:amar|amader|ei|oi|kon|আমার|আমাদের|এই|ওই|কোন) )(?<project>[^,?]{2,60}? ?(?:order|project|অর্ডার|প্রজেক্ট|প্রকল্প))(?: ?(?:t?e|er|তে|এ|এর)|ে|ের)? (?:(?:ki|কি) )?(?:kono?|কোনো?)(?: (?:kon|কোন))? ?(?:kaj|task|কাজ|টাস্ক)? ?(?:ta|gul[ao]|টা|গুল[োা])? ',
  '(?:late|deri(?: te)?|pich?h?iye|লেট|দেরি(?:তে)?|পিছিয়ে)(?: (?:a[cs]h?h?e|ase|porse|hocch?h?e|hoise|hoye gese|আছে|পড়েছে|হচ্ছে|হয়েছে|হয়ে গেছে))?[^\\p{L}\\p{N}]*$',
)

/**
 * Tells “which of my tasks are blocked or late?” from a question for blocked work alone, which is
 * answered without the late work.
 */
const LATE_AS_WELL = writtenSo('(?<![\\p{L}\\p{M}])(?:late|overdue|behind|due|deri|লেট|দেরি)')

/**
 * The narrowest question is answered first: a group, then projects, then the person's own work,
 * and without any of these everything late that they can see. In the last two, blocked work comes
 * before the late one if it was asked for, and otherwise after it.
 */
const behind = skill({
  name: 'work_behind',
  title: 'Look what is late or blocked',
  module: 'projects',
  by: 'projects.mywork',
  asked: [
    "What's overdue?",
    'Is anything overdue?',
    'Overdue',
    'What is late in my team?',
    "What's blocked or overdue?",
    'What is running late?',
    'How many tasks are late?',
    'Show late tasks',
    'Which work is stuck?',
    'Which of my tasks wait for somebody else?',
    'কোন কাজগুলোর সময় পেরিয়ে গেছে?',
    'Which tasks are past their date?',
    'What should have been finished by now?',
    'কোন কাজ আটকে আছে?',
    'কোন কাজ দেরি হচ্ছে?',
    'Which jobs are not done on time?',
    'কার কাজ সময়মতো শেষ হয়নি?',
    'Which jobs are running behind?',
    'Which tasks are late?',
    'What did we not finish?',
    'কোন কোন কাজ সময়মতো হয়নি?',
    'কোন কাজগুলো দেরি হয়ে গেছে?',
    'Is anything overdue in the project {project}?',
    'Which tasks of the {project} project are late?',
    'What is late in the {project} project?',
    '{project} প্রকল্পে কোন কাজ দেরি হচ্ছে?',
  ],
  hears(text) {
    const project = LATE_IN_PROJECT.exec(text)?.groups?.project
    return project ? { project } : undefined
  },
  takes: {
    group: someGroup,
    project: someName('only those of one project, by its name', ['projects']),
    led: someForm('only where they ask for their own projects, in their words', THEIR_PROJECTS),
    whose: oneOf('only where they ask for their own', {
      own: ['my', 'mine', 'i', 'ami', 'amar', 'আমার', 'আমি'],
    }),
    stuck: someForm('only where they ask what is blocked, in their words', STUCK),
  },
  // each stands with whoever has it
  next: (text, values) => (WHO_HAS_THOSE.test(text) ? { skill: 'work_behind', values } : undefined),
  async run(work, { group, project, led, whose, stuck }) {
    // Lets everything through unless they asked for their own. `mine` is the wording that goes
    // with it, and both are handed on together, so that filter and text agree.
    const isMeant = ({ assigneeId }: WorkItem) => !whose || assigneeId === work.me.id
    const mine = whose ? ' of yours' : ''
    if (group) {
      const late = await lateOfGroup(work, group, isMeant, mine)
      const held = stuck ? await heldItems(work, item => group.has(item.assigneeId) && isMeant(item)) : []
      const none = stuck && !held.length ? [`No work item ${group.label} is marked as waiting.`] : []
      return { ...late, text: [...none, ...held, late.text].join('\n') }
    }
    const called = project ?? led
    // In “my projects”, “my” says whose the projects are and not whose the tasks. The filter for
    // own work is therefore lifted there; with a project called by its name it holds.
    if (called)
      return OWN_PROJECTS.test(called)
        ? lateOfProjects(work, called, () => true, '')
        : lateOfProjects(work, called, isMeant, mine)
    const own = lateOf(work, (await ownWork(work)).items)
    const blocked = (await openItemsOf(work)).filter(item => item.blocked)
    const page = work.link('My work', 'projects.mywork')
    const waiting = section(
      'Yours, but waiting for other work',
      blocked.map(item => itemLink(work, item)),
      page,
    )
    if (whose) {
      const late = [
        ...section('Your late work', own.filter(isOther).map(taskLine(work)), page),
        ...leadsToCall(work, own),
      ]
      const held = [...(await heldItems(work, isMeant)), ...waiting]
      // “Which of my tasks are blocked?” ends here with the blocked ones alone. Once a word like
      // “late” or “due” stands beside it, both parts are told.
      if (stuck && !LATE_AS_WELL.test(work.asked ?? ''))
        return {
          text:
            held.join('\n') || `None of yours is marked as waiting for somebody or something: see ${page}.`,
          isWritten: true,
        }
      const told = [
        ...(late.length ? late : [`None of yours is late: see ${page}.`]),
        ...(await lateWhereTheyLead(work)),
      ]
      return { text: (stuck ? [...held, ...told] : [...told, ...held]).join('\n'), isWritten: true }
    }
    // Late work of projects, filings and leads has its own part in this answer, so only the other
    // sources of My work are left for “Also late”.
    const others = own.filter(({ source }) => !['projects', 'compliance', 'leads'].includes(source))
    const items = await lateItems(work)
    const besides = [
      ...(await lateFilings(work)),
      ...(await lateInvoices(work)),
      ...section('Also late', others.map(taskLine(work)), page),
      ...leadsToCall(work, own),
    ]
    // whoever asks for their own work isn't answered by the company's bills alone
    const late =
      besides.length && !items.length ? ['No work item is late.', ...besides] : [...items, ...besides]
    // People who lead nobody hear of waiting work in general only if they ask what is blocked.
    // Their own blocked items in `waiting` are told either way.
    const held = [...(stuck || ledBy(work.me) ? await heldItems(work) : []), ...waiting]
    const told = late.length ? late : ['Nothing is late, as far as you can see.']
    if (stuck && !held.length) held.push('No work item is marked as waiting, as far as you can see.')
    return { text: (stuck ? [...held, ...told] : [...told, ...held]).join('\n'), isWritten: true }
  },
})

/** Of anybody, as far as they are seen. */
const lateSeen = async (work: Work) =>
  ((await work.ask('projects.issues', { dueBefore: work.today })) as WorkItem[]).sort(byDue)

const whoseAndWhen = (work: Work) => (item: WorkItem) =>
  `${itemLink(work, item)}: ${item.assigneeName || 'nobody has it'}, ${dueDateText(item.due, work.today)}`

/** “Him” or “them” afterwards */
const whoHave = (items: WorkItem[]) => ({
  people: [...new Set(items.flatMap(({ assigneeId }) => assigneeId || []))],
})

type IsMeant = (item: WorkItem) => boolean

async function lateOfGroup(work: Work, group: Group, isMeant: IsMeant, mine: string) {
  const late = (await lateSeen(work)).filter(item => group.has(item.assigneeId) && isMeant(item))
  const page = work.link('Items', 'projects.issues')
  if (!late.length)
    return { text: `No work item${mine} ${group.label} is late, as far as you can see in ${page}.` }
  return {
    text: [
      `**${plural(late.length, 'work item')}${mine} ${group.label} ${pluralWord(late.length, 'is', 'are')} late:**`,
      ...pointsOf(late, whoseAndWhen(work), page),
    ].join('\n'),
    ...whoHave(late),
    isWritten: true as const,
  }
}

async function lateOfProjects(work: Work, called: string, isMeant: IsMeant, mine: string) {
  const projects = await projectsMeant(work, called)
  if (!projects.length) return NO_PROJECT
  const late = (await lateSeen(work)).filter(
    item => projects.some(({ id }) => id === item.projectId) && isMeant(item),
  )
  const name = joinNames(projects.map(project => projectLink(work, project)))
  if (!late.length)
    return {
      text: `No work item${mine || ' that you can see'} in ${name} is late.`,
      isWritten: true as const,
    }
  return {
    text: [
      `**${plural(late.length, 'work item')}${mine} in ${name} ${pluralWord(late.length, 'is', 'are')} late:**`,
      ...pointsOf(late, whoseAndWhen(work), work.link('Items', 'projects.issues')),
    ].join('\n'),
    ...whoHave(late),
    isWritten: true as const,
  }
}

/** Whoever leads a project answers for what others do in it. */
async function lateWhereTheyLead(work: Work) {
  const { projects } = await work.ask('projects.boot')
  const led = new Set(
    projects.flatMap(({ id, leadId, archived }) => (leadId === work.me.id && !archived ? id : [])),
  )
  // Whoever leads no project causes no request for late work. Their own late items are left out
  // below, as the caller tells those under “Your late work”.
  const late = led.size ? await lateSeen(work) : []
  const ofOthers = late.filter(({ projectId, assigneeId }) => led.has(projectId) && assigneeId !== work.me.id)
  return section(
    'Late in projects that you lead',
    ofOthers.map(whoseAndWhen(work)),
    work.link('Items', 'projects.issues'),
  )
}

async function lateItems(work: Work) {
  const late = await lateSeen(work)
  const isOwn = late.some(({ assigneeId }) => assigneeId === work.me.id)
  return [
    ...(late.length
      ? [
          `**${plural(late.length, 'work item')} ${pluralWord(late.length, 'is', 'are')} late${isOwn ? '' : ', none of them yours'}:**`,
        ]
      : []),
    ...pointsOf(late, whoseAndWhen(work), work.link('Items', 'projects.issues')),
  ]
}

/** What whoever leads others would want to get going again, and whoever has it */
async function heldItems(work: Work, isMeant: IsMeant = () => true) {
  const [{ teams }, { rows }] = await Promise.all([
    work.ask('projects.boot'),
    work.ask('projects.issues', { doneDays: 0, limit: MOST_READ }) as Promise<ItemsPage>,
  ])
  // “Waiting” is known by the category of a state, not by its name: the ids with it are gathered
  // from the teams and held against the state of each item. A state that no team lists counts as
  // not waiting.
  const waits = new Set(
    teams.flatMap(({ states }) => states.flatMap(({ id, cat }) => (cat === 'waiting' ? id : []))),
  )
  return section(
    'Waiting for somebody or something',
    rows.filter(item => waits.has(item.stateId) && isMeant(item)).map(whoseAndWhen(work)),
    work.link('Items', 'projects.issues'),
  )
}
/**
 * Asked with this limit, `projects.issues` is read as a page with `rows`, and without one as a
 * plain list, as in lateSeen. Items beyond the limit aren't looked at.
 */
const MOST_READ = 1000

/**
 * The wider scope is tried first, so a manager who also ranks high enough in projects gets
 * “company”. The skills here only ask whether there is a scope at all: undefined stands for
 * somebody who leads nobody.
 */
export const ledBy = (me: Member): DashboardScope | undefined => {
  if (outranks(roleIn(me, 'projects'), 'admin')) return 'company'
  return me.role === 'manager' ? 'team' : undefined
}

async function lateFilings(work: Work) {
  const boot = await whereOpen(filingsOf(work))
  if (!boot) return []
  const late = boot.tasks.filter(task => isBehind(task, work.today)).sort(byDue)
  return section(
    'Late filings',
    late.map(filingLine(work, boot)),
    work.link('Compliance', 'compliance.tasks', { f: 'action' }),
  )
}

async function lateInvoices(work: Work) {
  const standing = await whereOpen(work.ask('acc.invoices.overview'))
  if (!standing?.overdue_p) return []
  const page = work.link('Invoices', 'money.invoices')
  return section('Late payments', [`${formatMoney(standing.overdue_p)} from customers: see ${page}`], page)
}

/**
 * An empty list gives an empty array, so callers can spread the result without checking and no
 * title stands alone.
 */
const section = (title: string, lines: string[], page: string) =>
  lines.length ? [`**${title}:**`, ...pointsOf(lines, line => line, page)] : []

/**
 * Both ends are included where these days are used, so today and seven more are looked at.
 */
const nextDays = ({ today }: Work) => ({ from: today, to: addDays(today, 7), label: 'in the next 7 days' })

/**
 * The check for a date is needed, as an empty `due` sorts before today and would pass as late. The
 * sort works on the filtered copy and leaves `items` in its order.
 */
const lateOf = (work: Work, items: MyWorkTask[]) =>
  items.filter(({ due }) => due && due < work.today).sort(byDue)

/**
 * Joins key and title, leaving out whichever is empty. Work without a date gets the link alone,
 * with no words for the day.
 */
export const taskLine =
  (work: Work) =>
  ({ key, title, due, page, params }: MyWorkTask) => {
    const link = work.link([key, title].filter(Boolean).join(' '), page, params)
    if (!due) return link
    return `${link}: ${dueText(due, work.today)}`
  }

export const myWorkSkills = [myWeek, meetings, whatIsDue, needsMe, behind]
