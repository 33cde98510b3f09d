/*
 * Answers what is open, done, not started or without anybody in a project, for all who work there
 * or for one person. The run goes from the narrowest reading to the widest: a milestone, the
 * project that the named work shares, loose items that speak of the thing, all that one person
 * has, and at last a project. A helper that returns undefined says that its reading doesn't fit,
 * and the run goes on, so the order of the calls decides the answer. Projects keep counts of their
 * own, which can be higher than the number of items the asker sees; the wording allows for that.
 */
import { dueText } from '../../../model/due-date-text'
import type { Project } from '../../../model/projects/project'
import type { WorkItem } from '../../../model/projects/work'
import { plural, pluralWord } from '../../../model/words'
import { UNMISTAKABLE_MONTH, writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { oneOf, skill, somebody, someName, someText, type Work } from '../../kernel/skill'
import { isOpen, itemLink, itemsById, itemsNamed, soonest } from './find-item'
import {
  NO_PROJECT,
  ownProjects,
  projectLink,
  projectMeant,
  projectsCalled,
  THEIR_PROJECTS,
  whatIsLeft,
} from './project-skills'

/**
 * Many of these contain a word of DONE, as “not done” contains “done”. A new word there may need
 * its denied form here.
 */
const STILL_OPEN = [
  ...['not done', 'not finished', "isn't done", "aren't done", "isn't finished", "aren't finished"],
  ...['not complete', 'not completed', 'not closed', 'be done', 'be finished', 'unfinished'],
  ...['shesh hoy nai', 'shesh hoyni', 'shesh hoy ni', 'shesh na', 'shesh korte', 'shesh kora baki'],
  ...['শেষ হয়নি', 'শেষ হয় নাই', 'শেষ হয় নি', 'শেষ না', 'শেষ করতে', 'শেষ করা বাকি'],
  // "the collar is done, what is left for Nordhem?"
  ...['left', 'remaining', 'pending', 'missing', 'baki', 'বাকি'],
]
const DONE = ['done', 'finished', 'complete', 'completed', 'closed', 'shesh', 'শেষ', 'hoye gese', 'হয়ে গেছে']
const UNTOUCHED = [
  ...['not started', 'not begun', 'not yet started', "hasn't started", "haven't started", 'nobody started'],
  ...['not been started', 'not been begun', "haven't been started", "hasn't been started"],
  ...["isn't started", "aren't started", 'shuru hoy nai', 'shuru hoyni', 'shuru hoy ni', 'shuru kore nai'],
  ...['shuru kori nai', 'shuru korini', 'শুরু করি নাই', 'শুরু করিনি'],
  ...['শুরু হয়নি', 'শুরু হয় নাই', 'শুরু হয় নি', 'শুরু করেনি'],
]
/** "Shuru kori nai" says who as well. */
const THEIR_OWN: string[] = [
  ...['my', 'mine', 'i', 'me', 'ami', 'amar', 'amake', 'আমার', 'আমি', 'আমাকে'],
  ...['shuru kori nai', 'shuru korini', 'শুরু করি নাই', 'শুরু করিনি'],
]
const FREE = [
  ...['nobody', 'no one', 'unassigned', 'not assigned', 'not taken', 'without anybody', 'no owner'],
  ...['karo name nai', 'karo name nei', 'keu ney nai', 'keu nei', 'keu nai'],
  ...['কারো নামে নেই', 'কারো নামে নাই', 'কেউ নেয়নি', 'কেউ নেই', 'কেউ নাই'],
]

export const projectItems = skill({
  name: 'project_items',
  title: 'Look what is left to do in a project',
  module: 'projects',
  by: 'projects.issues',
  asked: [
    'Which tasks are left in the project {project}?',
    'What is left to do on {project}?',
    'What is left to do for {project}?',
    'Which tasks of {project} are mine?',
    '{project} এর কোন কোন কাজ আমার কাছে আছে?',
    'Who works on the project {project}?',
    'Who works on {project}?',
    'Who is working on the {project} order?',
    'Who does what in {project}?',
    '{project} প্রকল্পে কী কী কাজ বাকি?',
    '{project} এর জন্য আর কী কী বাকি?',
    '{project} কোন কোন কাজ এখনো বাকি?',
    '{project} এর আর কয়টা কাজ বাকি?',
    '{project} প্রকল্পে কে কে কাজ করছে?',
    'Which tasks of {project} are done?',
    'How many {project} tasks are done?',
    'What is finished in {project}?',
    'What is not finished yet in {project}?',
    'Which tasks of {project} are not started yet?',
    'Which tasks of {project} have nobody?',
    '{project} এর কোন কাজগুলো শেষ?',
    'What does {who} have left to do on {project}?',
    '{project} এ {who} এর কী কী কাজ বাকি?',
    'What is {who} doing for {project}?',
  ],
  hears(text) {
    // No project is passed on, though the question belongs here: the run then has to find out
    // which one is meant.
    if (OF_THAT_ONE.test(text)) return {}
    // The English pattern has one group in each of its two halves, and only the half that matched
    // fills its own, hence the first filled one. The group of the first half still begins with
    // “before”, which is cut off later.
    const milestone = (BEFORE_MILESTONE.exec(text) ?? BEFORE_IN_BANGLA.exec(text))?.slice(1).find(Boolean)
    if (milestone) return { milestone }
    // “which of the Nordhem tasks are mine” gives the project “Nordhem” and `whose` “own”.
    const project = OWN_IN_PROJECT.map(said => said.exec(text)?.[1]).find(Boolean)
    return project ? { project, whose: 'own' } : undefined
  },
  takes: {
    project: someName('the project, by its name; without it, they are asked which', ['projects']),
    whose: oneOf('only those that they have themselves', {
      own: THEIR_OWN,
    }),
    who: somebody('only those that this person has'),
    milestone: someText('only what a milestone still waits for: its name, or what is to be reached'),
    state: oneOf('only those that are done, not started or without anybody; without it, all that is open', {
      open: STILL_OPEN,
      done: DONE,
      untouched: UNTOUCHED,
      free: FREE,
    }),
  },
  next: whatIsLeft,
  async run(work, { project: named, whose, who, milestone, state = 'open' }) {
    // "amar project er kon kaj baki" asks for all that is left in theirs
    const isOfOwn = !named && whose && THEIR_PROJECTS.test(work.asked ?? '')
    // Where “my” belongs to the project, as in “my project”, it must not narrow the items to the
    // asker as well.
    const doer = whose && !isOfOwn ? work.me : who
    // Tried before all else. If no single milestone fits, its words are used again below as the
    // name of a project.
    const before = milestone && (await itemsBefore(work, milestone))
    if (before) return before
    // "what's left before the sixth floor opens?" is asked of that project
    const said = named ?? milestone?.replace(new RegExp(AROUND_MILESTONE, 'giu'), '')
    // Only for words taken from a milestone; a project named outright needs no search through the
    // items.
    const around = named || !said ? undefined : await projectAround(work, said)
    // Kept to the plain question about open work. A state or a person needs the later branches,
    // which know how to narrow by them.
    const about = said && !around && state === 'open' && !doer ? await itemsAbout(work, said) : undefined
    if (about) return about
    // "amar kon kaj gula ekhono shuru kori nai" is asked of all that they have
    if (doer && !said && state === 'untouched' && work.page.page !== 'projects.project')
      return untouchedOf(work, doer)
    // Left empty unless they asked about their own projects, and an empty list sets no limit in
    // the check below.
    const own = isOfOwn ? await ownProjects(work) : []
    const project =
      around ?? (await projectMeant(work, said, one => !own.length || own.some(({ id }) => id === one.id)))
    if (!project) return NO_PROJECT
    // From here on only open items are meant; the other states have their own wording and counts.
    if (state !== 'open') return itemsIn(work, project, state, doer)
    const all = (await work.ask('projects.issues', { project: project.id })) as WorkItem[]
    // Narrowed here and not in the request, because the answer for somebody with nothing open
    // tells how many others there are.
    const open = doer ? all.filter(({ assigneeId }) => assigneeId === doer.id) : all
    const name = projectLink(work, project)
    if (!all.length) return { text: `No item of ${name} that you can see is open.` }
    // Only reached with a `doer`: without one `open` is `all`, and an empty `all` has returned
    // already.
    if (!open.length)
      return {
        text: `${doer && doer.id !== work.me.id ? `${work.person(doer.id, doer.name)} has` : 'You have'} no open item in ${name}${doer?.id === work.me.id ? '' : ' that you can see'}. ${plural(all.length, 'other')} ${pluralWord(all.length, 'is', 'are')} open there.`,
      }
    // some may belong to a team that they can't look into
    const inAll = doer ? 0 : project.total - project.done
    // With 20 items in the project, 8 of them done and 9 open ones in sight, this reads “12 open
    // items …, of which you can see 9”. For one person `inAll` is 0 and nothing is added, as the
    // project's counts cover everybody.
    const seen = inAll > all.length ? `, of which you can see ${all.length}` : ''
    return {
      text: [
        `**${plural(seen ? inAll : open.length, 'open item')}**${ofDoer(work, doer)} in ${name}${seen}:`,
        ...pointsOf(open.toSorted(soonest), item => lineOf(work, item, Boolean(doer)), name),
      ].join('\n'),
      found: plural(open.length, 'item'),
      isWritten: true,
    }
  },
})

/** "What is still open before the first size set can be approved?"; a month is closed in the books */
const BEFORE_MILESTONE = writtenSo(
  `^(?!.*(?<![\\p{L}\\p{M}])(?:books?|month|salar\\p{L}+|payroll|beton|eid|puja|lunch|noon|tomorrow|weekend|holidays?|\\p{L}+day|${UNMISTAKABLE_MONTH})(?![\\p{L}\\p{M}]))(?:`,
  "(?:(?:and|so|ok)[\\s,]+)*(?:what|which|anything|how many)(?:['’]?s)? (?=[^,;?]*(?:open|left|missing|remaining|pending|to (?:do|finish)|(?:be|get|is|are) (?:done|finished)|unfinished))[^,;?]*? (before (?:we (?:(?:can|could|may) )?(?:ship|send|open|start|launch|finish|deliver) (?:to )?(?!(?:it|that|this|them|in)(?!\\p{L}))|(?!(?:i|we|you|s?he|they|it|that|this)\\s))[^,;?]{3,80}?)[\\s?.!]*$",
  "|(?:what|which|anything)(?:['’]?s)? [^,;?]*?(?:open|left|missing|remaining|pending)[^,;?]*? (?:in|for|of) (the milestone [^,;?]{3,60}?|the [^,;?]{3,60}? milestone)[\\s?.!]*$",
  ')',
)
/** "Audit er age ki ki kaj baki?", "অডিটের আগে কোন কাজগুলো এখনো বাকি": a day or a feast is no milestone */
const BEFORE_IN_BANGLA = writtenSo(
  `^(?!.*(?<![\\p{L}\\p{M}])(?:books?|month|mash?|beton|salar\\p{L}+|eid|puja|lunch|chh?uti|meeting|tarikh|[a-z]+bar|kal|aj|মাস|বেতন|ঈদ|পূজা|ছুটি|মিটিং|তারিখ|[\\p{L}\\p{M}]+বার|কাল|আজ|${UNMISTAKABLE_MONTH})(?:e?r|ের|র)?(?![\\p{L}\\p{M}]))`,
  '([^,;?\\d]{3,60}?)(?: (?:er|r|এর)|ের|র|(?: (?:ship|send|open|deliver\\p{L}*|শিপ|ওপেন))? ?(?:kor|ho(?:b|w)|ja(?:b|w)|pathan|pathano|chh?ar|করা|হওয়া|যাওয়া|পাঠানো|ছাড়া)(?:ar|r|র)) (?:ag(?:e|ey)|আগে) (?=.*(?:kaj|task|item|কাজ|টাস্ক|ki ki|কী কী|কি কি))(?=.*(?:baki|left|pending|বাকি))[^;]*$',
)
/**
 * Strips what surrounds the name: “before the sixth floor opens” becomes “sixth floor”. Users
 * rebuild it with the `g` flag, so that one replace cuts at both ends.
 */
const AROUND_MILESTONE = writtenSo(
  '^(?:before )?(?:we (?:(?:can|could|may) )?\\p{L}+ (?:to )?)?(?:the )?(?:milestone )?| (?:can|could|is|are|gets?|will|opens?|starts?|begins?|ends?|ships?|leaves?|go(?:es)? out)(?!\\p{L}).*$| milestone$',
)

/** "Before Nordhem can approve the size set" */
const WHO_DOES_IT = /^.* (?:can|could|may|will) \p{L}+ /iu

/** What a milestone still waits for; nothing where none is called so. */
async function itemsBefore(work: Work, called: string) {
  const { projects, milestones } = await work.ask('projects.boot')
  // Leaves out milestones of archived projects, and those whose project is not in the list.
  const open = milestones.filter(({ projectId }) =>
    projects.some(({ id, archived }) => id === projectId && !archived),
  )
  // Two readings of the words, and the first that finds a milestone counts. “before Nordhem can
  // approve the size set” is first tried as “Nordhem”, and then, with everything up to the verb
  // cut off, as “the size set”.
  const [only, ...others] =
    [called.replace(new RegExp(AROUND_MILESTONE, 'giu'), ''), called.replace(WHO_DOES_IT, '')]
      .map(name => work.called(open, one => one.name, name))
      .find(found => found.length) ?? []
  const project = projects.find(({ id }) => id === only?.projectId)
  // Several milestones of that name settle nothing, so the run goes on as if none had been found.
  if (!only || !project || others.length) return undefined
  const all = (await work.ask('projects.issues', { project: project.id })) as WorkItem[]
  // The request knows only the project, so its open items are narrowed to the milestone here.
  const left = all.filter(({ milestoneId }) => milestoneId === only.id)
  const due = only.target && `, ${dueText(only.target, work.today)}`
  const which = `“${only.name}” (${projectLink(work, project)}${due})`
  if (!left.length)
    return { text: `Nothing that you can see is open for ${which}.`, isWritten: true as const }
  return {
    text: [
      `**${plural(left.length, 'open item')}** for ${which}:`,
      ...pointsOf(left.toSorted(soonest), item => lineOf(work, item), projectLink(work, project)),
    ].join('\n'),
    found: plural(left.length, 'item'),
    isWritten: true as const,
  }
}

/**
 * Fits the asker as well as a person named in `who`, so both pass through the same code.
 */
interface Doer {
  id: string
  name: string
}

/**
 * Brings its own leading space, so that it can be set right behind a word and leaves no gap when
 * empty.
 */
const ofDoer = (work: Work, doer: Doer | undefined) =>
  !doer ? '' : doer.id === work.me.id ? ' of yours' : ` of ${work.person(doer.id, doer.name)}`

/**
 * With `isOfOne` the heading already says whose items these are, and the name is left off each
 * line. An item with no facts left is printed as its link alone.
 */
function lineOf(work: Work, item: WorkItem, isOfOne = false) {
  const { assigneeName, due } = item
  const day = due && dueText(due, work.today)
  const facts = [!isOfOne && (assigneeName || 'nobody has it'), day].filter(Boolean)
  return [itemLink(work, item), facts.join(', ')].filter(Boolean).join(': ')
}

/** "What is left before the jackets can ship?" is asked of the project that all work on jackets belongs to. */
async function projectAround(work: Work, said: string) {
  const { projects } = await work.ask('projects.boot')
  // A project that bears the name itself is left to the usual search in the run.
  if (projectsCalled(work, projects, said).length) return undefined
  const named = await itemsNamed(work, said)
  // Loaded again by id to learn the `projectId` of each.
  const items = await itemsById(
    work,
    named.map(({ id }) => id),
  )
  // The set folds items of one project into one value. A second value means that the work is
  // spread over several projects, and then none is picked.
  const [only, ...others] = new Set(items.map(({ projectId }) => projectId))
  return others.length ? undefined : projects.find(({ id, archived }) => id === only && !archived)
}

/** "What is left to do for the samples?", where no project is called so but some of the work is */
async function itemsAbout(work: Work, said: string) {
  const { projects } = await work.ask('projects.boot')
  // The same check as in `projectAround`: a project of that name goes before items that merely
  // mention it.
  if (projectsCalled(work, projects, said).length) return undefined
  const named = await itemsNamed(work, said)
  const items = (
    await itemsById(
      work,
      named.map(({ id }) => id),
    )
  ).filter(isOpen)
  // Undefined and not “nothing is open”, so that the run can still look for a project or ask for
  // one.
  if (!items.length) return undefined
  return {
    text: [
      `**${plural(items.length, 'open item')}** ${pluralWord(items.length, 'speaks', 'speak')} of that:`,
      ...pointsOf(items.toSorted(soonest), item => lineOf(work, item), work.link('Items', 'projects.issues')),
    ].join('\n'),
    found: plural(items.length, 'item'),
    isWritten: true as const,
  }
}

/**
 * `done` lets every item through because its request brings nothing but finished ones; the other
 * two pick from the open ones.
 */
const NARROWED = {
  done: { isMeant: () => true, label: 'done' },
  untouched: { isMeant: ({ startedAt }: WorkItem) => !startedAt, label: 'not started yet' },
  free: { isMeant: ({ assigneeId }: WorkItem) => !assigneeId, label: 'without anybody who does it' },
}

async function itemsIn(work: Work, project: Project, state: keyof typeof NARROWED, doer: Doer | undefined) {
  const { isMeant, label } = NARROWED[state]
  // `isDone` is left out altogether for the other states, whose requests bring open items.
  const asked = { project: project.id, ...(state === 'done' && { isDone: true as const }) }
  const all = (await work.ask('projects.issues', asked)) as WorkItem[]
  const found = all.filter(item => isMeant(item) && (!doer || item.assigneeId === doer.id))
  const name = projectLink(work, project)
  const theirs = ofDoer(work, doer)
  if (!found.length) return { text: `No item${theirs} in ${name} that you can see is ${label}.` }
  // some may belong to a team that they can't look into
  const inAll = state === 'done' ? project.done : project.total - project.done
  // The project's counts cover everybody, so they are compared with what is in sight only if no
  // person was asked for.
  const isPart = !doer && inAll > all.length
  // For finished items the project's own number is used: 15 done with 10 in sight reads “15 items
  // … done, of which you can see 10”. How many of the unseen open items are untouched or free
  // cannot be told from the counts, so there the number found stands, “as far as you can see”.
  const count = isPart && state === 'done' ? inAll : found.length
  const seen = isPart
    ? state === 'done'
      ? `, of which you can see ${found.length}`
      : ', as far as you can see'
    : ''
  // Nobody has any of the `free` items, so saying it on each line would add nothing.
  const line = (item: WorkItem) =>
    [itemLink(work, item), state !== 'free' && (item.assigneeName || 'nobody has it')]
      .filter(Boolean)
      .join(': ')
  return {
    text: [
      `**${plural(count, 'item')}**${theirs} in ${name} ${pluralWord(count, 'is', 'are')} ${label}${seen}:`,
      ...pointsOf(found.toSorted(soonest), line, name),
    ].join('\n'),
    found: plural(count, 'item'),
    isWritten: true as const,
  }
}

/**
 * Runs only if no project was said and they aren't on a project's page, so it covers all projects
 * of that person.
 */
async function untouchedOf(work: Work, doer: Doer) {
  const all = (await work.ask('projects.issues', { of: doer.id })) as WorkItem[]
  // Shares its test with `itemsIn`, which keeps “not started” the same in both answers.
  const found = all.filter(NARROWED.untouched.isMeant)
  const page = work.link('Items', 'projects.issues')
  if (!found.length) return { text: `Every open item${ofDoer(work, doer)} was started: see ${page}.` }
  return {
    text: [
      `**${plural(found.length, 'item')}**${ofDoer(work, doer)} ${pluralWord(found.length, 'is', 'are')} not started yet:`,
      ...pointsOf(found.toSorted(soonest), item => lineOf(work, item, true), page),
    ].join('\n'),
    found: plural(found.length, 'item'),
    isWritten: true as const,
  }
}

/** "Oitar kaj gula ke kortese", after several were listed: they are asked which. */
const OF_THAT_ONE = new RegExp(
  "^(?:(?:oi|o|sh?e|e|ei)(?:tar|ta r)|(?:ওই|ও|সে|এ|এই)টার) (?:(?:kaj|task) ?(?:gulo|gula|guli)|(?:কাজ|টাস্ক) ?(?:গুলো|গুলা|গুলি)) (?:ke|কে)(?: (?:ke|কে))? (?:kor|কর)[\\p{L}\\p{M}]+[?।.!]*$|^who (?:does|is doing|works on|is working on) (?:its|that one['’]s) (?:tasks|items|work)[?.!]*$".normalize(
    'NFKC',
  ),
  'iu',
)

/** "Nordhem er kon kon kaj amar kache ache", "ষষ্ঠ তলার আর কী কী কাজ আমার বাকি", "which of the Nordhem tasks are mine" */
const OWN_IN_PROJECT = [
  '^(?!aa?j|kal|ei |amar|আজ|কাল|এই |আমার|[^?]*(?:bar|week|sh?optah?|ma?sh?|বার|সপ্তাহ|মাস)(?: ?e?r|ের) )(.{2,60}?)(?: (?:er|e|r)| ?এর|ের|(?<! আ)র)(?: (?:aro?|আরো?))? (?:(?:kon|ki|কোন|কী|কি) )+(?:kaj|task|কাজ|টাস্ক) ?(?:gulo|gula|গুলো)? ?(?:amar|আমার)(?: (?:ka(?:s|ch)e|hate|কাছে|হাতে))?(?: (?:ekhono |এখনো )?(?:baki|বাকি))?(?: (?:as|ach)h?e| আছে)?[?।.!]*$',
  '^which (?:of the )?(?!(?:of|late|open|overdue|urgent|new|other|unfinished|these|those) )(.{2,60}?) (?:tasks|items|work) (?:are|is) mine[?.!]*$',
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))
