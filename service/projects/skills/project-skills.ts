/*
 * Answers questions about projects and goals, asked in English or in Bangla, and prepares cards
 * that begin a project or post an update on one. Each skill gives sample questions, reads its
 * values from the text, partly through its own `hears`, and builds the answer in `run`. The
 * answers draw on 'projects.boot', narrow it to running projects where several could be meant, and
 * end in standingOfProject for one or listOf for many. Short follow-ups go through `next`, which
 * names a skill and hands over the values to keep. Where a name fits no project or several,
 * projectMeant throws Unclear, so the asker has to choose.
 */
import { dayOfMoment } from '../../../model/dates'
import { dueDateText } from '../../../model/due-date-text'
import { nameTold } from '../../../model/name-told'
import { joinNames } from '../../../model/names'
import type { ProjectsBootAnswer } from '../../../model/projects/boot'
import {
  type Goal,
  HEALTH_LABELS,
  type Milestone,
  PROJECT_STATUS_LABELS,
  type Project,
} from '../../../model/projects/project'
import { rateProject, TONE_ORDER } from '../../../model/projects/rate-project'
import { lowerFirst, plural, upperFirst } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { leftIn } from '../../kernel/as-seen'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import {
  act,
  dueDay,
  type Found,
  MADE,
  type Next,
  needed,
  oneOf,
  skill,
  somebody,
  someDay,
  someDays,
  someForm,
  someName,
  someText,
  Unclear,
  undoBy,
  type Work,
} from '../../kernel/skill'
import { isDayAlone } from './due-in-message'
import { asksBegin, howEachStands, itemLink, itemsNamed, openItemsOf } from './find-item'

/**
 * With one value in the table, `whose` is either 'own' or undefined, and the callers test it as a
 * plain yes or no. It has to stand above the skills, because they use it while they are being
 * built, at module load. The same holds for the patterns that are handed to someForm.
 */
const WHOSE = oneOf('only those that they lead or work in', {
  own: ['my', 'mine', 'am i', 'do i', 'ami', 'আমার', 'আমি'],
})

/** "Why is it at risk?", "keno risk e", "ঝুঁকিতে কেন?" */
const WHY_AT_RISK = writtenSo(
  "^(?:(?:and|but|so|ar|kintu|আর|কিন্তু) )?(?:why(?: is|['’]?s)?(?: it| that| this| the first one)?(?: at| in)? (?:risk|trouble)|(?:(?:[eo]i?ta|এটা|ওটা) )?(?:keno|কেন) (?:at )?(?:risk|jhuki|রিস্ক|ঝুঁকি) ?(?:te|e|তে|এ|ে)?|(?:(?:[eo]i?ta|এটা|ওটা) )?(?:risk|jhuki|রিস্ক|ঝুঁকি) ?(?:te|e|তে|এ|ে)? (?:keno|কেন))(?: (?:a[cs]h?e|ase|porse|আছে))?[^\\p{L}\\p{N}]*$",
)

/** "Will it be finished this week?", not "what happened there this week?" */
const READY_THEN = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:finish(?:ed)?|done|ready|complete[d]?|over|open|make it|in time|on time|by|till|until|before|sh?esh|hobe|শেষ|হবে|মধ্যে|moddhe)(?![\\p{L}\\p{M}])',
)

/** "Who leads which project?", "kon project ke dekhe?" */
const WHO_LEADS_EACH = writtenSo(
  '^who (?:leads|runs|manages|is leading|is running) (?:(?:which|what|all|each|every|the|our|of) )+projects?[^\\p{L}]*$',
  '|^(?:kon|কোন) (?:project|প্রজেক্ট|প্রকল্প) ?(?:ta|টা)? (?:ke|কে) (?:dekh|chala|দেখ|চালা)[\\p{L}\\p{M}]+[^\\p{L}\\p{M}]*$',
)

/**
 * Answers about one project, but falls back to a list, to the leads of all or to single items,
 * depending on what was said. LED_BY and FEW_ITEMS are declared further down, which works because
 * they are read when a question comes in and not while the skill is built. `whyAtRisk` can be
 * named here because function declarations are hoisted.
 */
const howProjectGoes = skill({
  name: 'project_standing',
  title: 'Look how a project goes',
  module: 'projects',
  by: 'projects.project',
  asked: [
    'How is the project {project} going?',
    'How is the {project} project going?',
    'How is {project} going?',
    'When does the project {project} end?',
    'Is {project} on track?',
    'Is {project} on time?',
    'Who leads the project {project}?',
    'What happened in {project}?',
    'Why is {project} late?',
    'Is {project} late?',
    'Is {project} in trouble?',
    'How many items are done in {project}?',
    'When is the next milestone of {project}?',
    'What is the next milestone for {project}?',
    'When is {project} finished?',
    'Is our project on track?',
    'How is my project going?',
    'How far along is {project}?',
    'Progress of {project}',
    'How is {project} doing?',
    '{project} প্রকল্প কতদূর?',
    'Is the {project} late?',
    'Will the {project} be ready in time?',
    '{project} এর কাজ কতদূর?',
    'Where are we with {project}?',
    'What is the status of the {project} project?',
    '{project} প্রজেক্টের কী অবস্থা?',
    '{project} প্রজেক্টের অবস্থা কী?',
    '{project} এর প্রস্তুতি কেমন?',
  ],
  // Two forms are read straight from the text. WHO_LEADS_EACH must be tried first: "who leads
  // which project?" fits LED_BY as well, and would be taken for a project called "which project".
  hears(text) {
    if (WHO_LEADS_EACH.test(text)) return { led: text }
    // The English and the Bangla form capture under different group names, and the default folds
    // them into one. When nothing matches, both are undefined and the values are left to the
    // ordinary reading of the question.
    const { led, ledInBangla = led } = LED_BY.exec(text)?.groups ?? {}
    return ledInBangla ? { project: ledInBangla } : undefined
  },
  takes: {
    project: someName('the project, by its name', ['projects']),
    whose: WHOSE,
    when: someDays('by when they need it'),
    risk: someForm('only where they ask why one is at risk or off track, in their words', WHY_AT_RISK),
    ready: someForm('only where they ask whether it will be finished by then, in their words', READY_THEN),
    led: someForm('only where they ask who leads each, in their words', WHO_LEADS_EACH),
  },
  next: whyAtRisk,
  // The order of the checks decides the answer: who leads each, then the single troubled project,
  // then the general account, then items by that name, and last the one project that is meant.
  // Each step relies on the earlier ones having returned.
  async run(work, { project: said, whose, when, risk, ready, led }) {
    const { page, params } = work.page
    if (led) return leadsOf(work, await runningProjects(work))
    // True for a name that says something, or when a project is open on the screen. nameIn turns
    // "my project" or "it" into an empty string, so such words alone do not count as naming one.
    const isOne = nameIn(said) || (page === 'projects.project' && params.id)
    // "Why is it at risk?" without a name is settled when exactly one running project is reported
    // as off track or at risk. With two or more, or none, `others` or `troubled` fails the next
    // check and the question goes on to goingOn. The projects are not fetched here unless that was
    // asked.
    const [troubled, ...others] = risk && !isOne ? (await runningProjects(work)).filter(isInTrouble) : []
    if (troubled && !others.length) return standingOfProject(work, troubled)
    if (!isOne) return goingOn(work, whose)
    // "how is the polo costing going?" is asked of a single piece of work
    const name = nameIn(said)
    const { projects } = await work.ask('projects.boot')
    // "ar marker ta?"
    const title = name.replace(/(?<=\S) (?:ta|টা)$/iu, '')
    // Items are searched when a name was said and no project answers to it, so a project wins over
    // an item of the same name. The trailing "ta" is cut for this search alone: "marker ta" is
    // looked up as "marker", while the project search still gets the name as it was said.
    const items = name && !projectsCalled(work, projects, name).length ? await itemsNamed(work, title) : []
    // Up to three items are told one by one. With four or more the name is too vague for that, and
    // it goes on to projectMeant as the name of a project.
    if (items.length && items.length <= FEW_ITEMS) return howEachStands(work, items)
    const project = await projectMeant(work, said, isRunning)
    if (!project) return NO_PROJECT
    // The text is taken apart from the rest of the answer so that a line about the plan can be put
    // in front, while `found`, `stands` and `isWritten` pass through unchanged.
    const { text, ...found } = await standingOfProject(work, project)
    const { status, target } = project
    // The plan line needs a question about being ready, a day still ahead, a project that is not
    // done and a set target. When asked about the week ending on the 14th, a target on the 10th
    // gives "Planned to be finished by then" and one on the 20th gives "Not planned". If anything
    // is missing, `plan` is falsy and drops out of the join below.
    const isAsked = ready && when && when.to > work.today && status !== 'done' && target
    const plan =
      isAsked &&
      `${target <= when.to ? 'Planned to be finished by then' : 'Not planned to be finished by then'}.`
    return { ...found, text: [plan, text].filter(Boolean).join('\n') }
  },
})

/** Only who leads each, for whoever asks that */
async function leadsOf(work: Work, projects: Project[]): Promise<Found> {
  // `people` may be absent from the answer, hence the empty default. A project without a lead and
  // one whose lead is not among the people both read "led by nobody".
  const { people = [] } = await work.ask('projects.boot')
  const leadOf = ({ leadId }: Project) => people.find(({ id }) => id === leadId)?.name ?? 'nobody'
  return {
    text: pointsOf(
      projects,
      project => `${projectLink(work, project)}: led by ${leadOf(project)}`,
      work.link('Projects', 'projects.list'),
    ).join('\n'),
    found: plural(projects.length, 'project'),
    isWritten: true,
  }
}

/** "Who is responsible for the audit project?", "audit project er dayitte ke?" */
const LED_BY = writtenSo(
  "^(?:who(?:['’]?s| is)? (?:responsible for|in charge of|leading|running|managing|leads|runs|manages)|whose(?: project)? is) (?:the |our )?(?<led>[^,?]{2,60}? project)[^\\p{L}\\p{N}]*$",
  '|^(?<ledInBangla>[^,?]{2,60}? (?:project|প্রকল্প|প্রজেক্ট)) ?(?:e?r|ta|ের|টার?)? (?:(?:dayitt?[eo]|দায়িত্বে?) (?:ke|kar|কে|কার)|(?:ke|কে) (?:dekh|chala|দেখ|চালা)[\\p{L}\\p{M}]+)(?: (?:a[cs]h?en?|asen?|আছেন?))?[^\\p{L}\\p{N}]*$',
)

/** "How is the sixth floor going?", "who is responsible for it?" */
const WHO_LEADS_IT = writtenSo(
  "^(?:(?:and|so|ar|আর) )?(?:who(?:['’]?s| is)? (?:responsible|in charge|(?:leading|running|managing|leads|runs|manages)(?= ))(?: (?:for|of))?(?: (?:it|that|this))?|(?:[eo]i?tar |এটার |ওটার )?(?:ke (?:dayitt?e|responsible)|dayitt?e ke|কে দায়িত্বে|দায়িত্বে কে)(?: (?:a[cs]h?en?|asen?|আছেন?))?)[^\\p{L}\\p{N}]*$",
)

const FEW_ITEMS = 3

/** "How are our projects going?", "keno risk e": of the one that was said to be, its last update tells why */
function whyAtRisk(text: string, before: Record<string, unknown>): Next | undefined {
  // `before` holds the values of the question just answered. The follow-up text itself is passed
  // as `risk`, which makes `run` look for the one project in trouble when no project was carried
  // over. Any other follow-up falls to whatIsLeft, which needs a project.
  const { project, whose } = before
  return WHY_AT_RISK.test(text)
    ? { skill: 'project_standing', values: { project, whose, risk: text } }
    : whatIsLeft(text, before)
}

/** "How is the sixth floor going?", "how many are left?", "who has the most?": what is open there, and who has each */
export function whatIsLeft(text: string, { project }: Record<string, unknown>): Next | undefined {
  // Without a carried project all four tests fail and nothing follows. The first pattern that fits
  // wins, so who leads, what is stuck and what the problem is are settled before the broad
  // question of what is left. Who leads and what the problem is both repeat the project's
  // standing, since that tells the lead and the late items.
  if (project && WHO_LEADS_IT.test(text)) return { skill: 'project_standing', values: { project } }
  if (project && STUCK_THERE.test(text)) return { skill: 'work_behind', values: { project } }
  if (project && PROBLEM_THERE.test(text)) return { skill: 'project_standing', values: { project } }
  return project && LEFT_THERE.test(text) ? { skill: 'project_items', values: { project } } : undefined
}

const PROBLEM =
  '(?:problems?|issues?|trouble|risks?|gaps?|delays?|worry|worries|weak(?:est)? (?:point|spot)s?)'
/** "Why?", "any problem?", "what's the biggest gap?", "kono problem ase?", "kontar deri hobe mone hoy": how it goes, and what is late there */
export const PROBLEM_THERE = writtenSo(
  `^(?:(?:and|so|but|ar|আর) )?(?:${[
    `(?:is there |are there |do you see |do we have )?(?:any|a) (?:big |real |other )?${PROBLEM}(?: (?:there|with it|in it|so far))?`,
    `what(?:['’]?s| is| are)(?: the| our)?(?: (?:biggest|main|worst|real|only))? ${PROBLEM}(?: there)?`,
    `(?:which|what) (?:one|task|item|part|of them)(?: is| has| makes)?(?: the| a)? ${PROBLEM}`,
    'what (?:can|could|may|might) (?:go wrong|be late|delay it)|why(?: is that| so)?|keno|কেন',
    '(?:(?:kono?|কোনো?) )?(?:problem|sh?omosh?sh?a|jhamela|risk|সমস্যা|ঝামেলা|প্রবলেম)(?: (?:ki|কি))? (?:a[cs]h?h?e|ase|আছে)(?: (?:ki|naki|কি|নাকি))?',
    '(?:kon|কোন) ?(?:ta|টা)(?:r|র)? (?:deri|late|দেরি|লেট) (?:hobe|hote pare|হবে|হতে পারে)(?: (?:mone|মনে) (?:ho|হ)[\\p{L}\\p{M}]*)?',
  ].join('|')})[^\\p{L}\\p{M}\\p{N}]*$`,
)

const STUCK = 'stuck|late|blocked|behind|delayed|overdue'
/** "Which one is stuck?", "kothay atke ache?" */
const STUCK_THERE = new RegExp(
  `^(?:(?:and|so|but|ar|আর) )?(?:${[
    `(?:what|which|where|is any(?:thing)?|any(?:thing)?)(?: (?:one|ones|item|items|task|tasks|part|of them))?(?:['’]?s| is| are| is it)? (?:${STUCK})`,
    "what(?:['’]?s| is) (?:holding|keeping) (?:it|us|this) (?:up|back)",
    '(?:kon|kono|ki|kot?ha[iy]|কোন|কোনো|কি|কী|কোথায়) ?(?:ta|ti|gul[ao]|টা|টি|গুল[োা])?(?: ?(?:kaj|task|কাজ|টাস্ক) ?(?:ta|gul[ao]|টা|গুল[োা])?)?(?: (?:ki|কি))? (?:[ae]tk[ae]|late|deri|আটকে|আটকা|লেট|দেরি)(?: (?:\\S*[ac]h?h?e|[ag]se|porse|ho\\S+|আছে|গেছে|আছে|হ\\S+|পড়ে\\S*))?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/**
 * Bangla word order is free, so this piece is allowed both before and after the question in
 * LEFT_THERE: "etar koyta baki" and "koyta baki etar" both fit.
 */
const ITS = '(?:(?:o|e|oi|ei|she)(?:ta|tar)|(?:ও|এ|ওই|এই|সে)টার)'
/**
 * LEFT_THERE allows this in three places: "ekhane ke kaj kore", "ke ekhane kaj kore" and "ke kaj
 * kore ekhane". The ending য় stands in an alternation and not in a character class, because NFKC
 * writes it as two code points and a class would match just one of them.
 */
const THERE =
  '(?:(?:[eo]|ei|oi)ta?(?:y|te|i ?te)|[eo]te|[eo]?kh?ane|(?:[এও]|এই|ওই)টা(?:য়|তে)|[এও]তে|[এও]খানে)(?: niye| নিয়ে)?'
/**
 * Anchored at both ends, so a longer sentence that merely contains "how many left" is not taken
 * for a follow-up. The pattern is brought to NFKC before it is compiled, and the text it is tested
 * on has to be in that form too, or Bangla letters such as য় would not match.
 */
const LEFT_THERE = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    "(?:how many|how much|what|which)(?: (?:ones|items|tasks|of them))?(?:['’]?s| is| are)?(?: still)? (?:left|open|remaining|to do|not done)",
    `(?:${ITS} )?(?:(?:ar|aro|ekhono|আর|আরও|এখনো|এখনও) )?(?:(?:koy|koto) ?(?:ta|ti|gulo)?|ki(?: ki)?|(?:কয়|কত) ?(?:টা|টি|গুলো)?|কী(?: কী)?|কি(?: কি)?) (?:(?:kaj|কাজ) )?(?:baki|বাকি)(?: (?:ach?h?e|ase|আছে))?(?: ${ITS}| (?:ar|ebong|o|আর|এবং|ও) (?:kar |কার )?(?:kar|কার) (?:ka[sc]h?h?e|hate|কাছে|হাতে))?`,
    "who(?:['’]?s| is| are| all)* (?:working|works?) (?:on|in|at) (?:it|that|this|them|those|there)",
    `(?:${THERE} )?(?:ke(?: ke)?|kara|কে(?: কে)?|কারা) (?:${THERE} )?(?:kaj|কাজ) (?:kor|কর)[\\p{L}\\p{M}]*(?: ${THERE})?`,
    "who(?:['’]?s| is| has)? (?:got )?(?:the )?(?:most|them|these|those|what)(?: (?:items|tasks|work|of them))?",
    '(?:kar|ka[dt]er|কার|কাদের) (?:kar |কার )?(?:ka[sc]h?h?e|hate|কাছে|হাতে)(?: (?:sh?obche?ye )?besh?i| (?:সবচেয়ে )?বেশি)?(?: (?:ach?h?e|ase|আছে))?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/**
 * Gathers everything told about one project: its updates, milestones and late items from the
 * project's own answer, and the lead's name from the people in 'projects.boot'. Lines for which
 * there is nothing to say are left out by spreading an empty array. `stands` carries the same
 * facts in a form meant for yes or no questions.
 */
export async function standingOfProject(work: Work, project: Project): Promise<Found> {
  const { updates, milestones, lateItems } = await work.ask('projects.project', project.id)
  const lead = (await work.ask('projects.boot')).people?.find(({ id }) => id === project.leadId)
  // The next milestone is the unfinished one with the earliest day. With one at 100% for the 1st,
  // one at 40% for the 20th and one at 0% for the 12th, the one for the 12th is told. Those
  // without a day are filtered out first, since an empty day would sort to the front.
  const [next] = milestones.filter(({ progress, target }) => progress < 100 && target).sort(byTarget)
  const { status, done, total, progress, start, target } = project
  const { label, notes } = rateProject(project, work.today)
  // The rating is told for a started project and left out for any other status, where the status
  // label is enough. As a label always goes in for a started one, `standing.length` below also
  // serves as the test for "started" when lateness is decided: a planned or finished project is
  // not called late for a day gone by.
  const standing = status === 'started' ? [label, ...notes] : []
  // The first entry is taken as the latest update, so this counts on the updates coming newest
  // first.
  const [last] = updates
  return {
    text: [
      ...(asksBegin(work.asked)
        ? [
            start
              ? `${start > work.today ? 'To begin' : 'Begun'} on **${dueDateText(start, work.today)}**.`
              : 'No first day is set for it.',
          ]
        : []),
      `${projectLink(work, project)}: ${[PROJECT_STATUS_LABELS[status], ...standing.map(lowerFirst)].join(', ')}.`,
      total ? `- ${done} of ${plural(total, 'item')} done (${progress}%)` : '- No items yet',
      ...lateItems.map(
        item =>
          `- Late: ${itemLink(work, item)}, with ${item.assigneeName || 'nobody'}, was due ${dueDateText(item.due, work.today)}`,
      ),
      ...(lead ? [`- Led by ${lead.name}`] : []),
      ...(next ? [`- Next milestone: ${next.name}, ${dueDateText(next.target, work.today)}`] : []),
      ...(target ? [`- To be finished by ${dueDateText(target, work.today)}`] : []),
      ...(last
        ? [`- ${last.authorName}, ${dueDateText(dayOfMoment(last.at), work.today)}: ${quote(last.body)}`]
        : []),
    ].join('\n'),
    found: project.name,
    stands: {
      is: {
        ...{ ready: status === 'done', done: status === 'done', started: status !== 'planned' },
        // what is late in it may not make it late
        late: standing.length && target && target < work.today ? true : lateItems.length ? undefined : false,
      },
      ...(last && { why: '' }),
    },
    isWritten: true,
  }
}

/**
 * Days are compared as text, which gives the order of the calendar as long as they are written
 * year first with fixed widths. Callers drop entries without a day beforehand.
 */
const byTarget = (one: Milestone, other: Milestone) => one.target.localeCompare(other.target)

/**
 * Answers about several projects at once. The values pick the road: `end` alone orders by target,
 * `about` puts the troubled ones first, `when` keeps those ending within the days asked for, and
 * with none of them goingOn gives the general account.
 */
const allProjects = skill({
  name: 'projects_list',
  title: 'Look which projects there are',
  module: 'projects',
  by: 'projects.boot',
  asked: [
    'Which projects are running?',
    'Show my projects',
    'How many projects do we have?',
    'Is any project late or at risk?',
    'Which project is in trouble?',
    'Which projects are behind?',
    'Which projects end {when}?',
    'Which project finishes first?',
    'How are our projects going?',
    'কোন কোন প্রকল্প চলছে?',
    'কোন প্রকল্প পিছিয়ে আছে?',
    'What are we working on?',
    'প্রকল্পগুলো কেমন চলছে?',
    'Which projects are overdue?',
    'কোন প্রজেক্ট পিছিয়ে আছে?',
    'Which orders are behind?',
    'কোন অর্ডারের কাজ পিছিয়ে আছে?',
  ],
  takes: {
    whose: WHOSE,
    when: someDays('the days in which they are to be finished; without it, all'),
    about: oneOf('where they ask which go wrong', {
      trouble: [
        'behind',
        'late',
        'at risk',
        'overdue',
        'delayed',
        'off track',
        'পিছিয়ে',
        'দেরি',
        'pichiye',
        'deri',
      ],
    }),
    end: oneOf('where they ask which one is to be finished first or last', {
      first: [
        'first',
        'earliest',
        'nearest',
        'soonest',
        'next',
        'sobar age',
        'sobcheye age',
        'সবার আগে',
        'সবচেয়ে আগে',
      ],
      last: ['last', 'latest', 'sobar pore', 'sobar sheshe', 'সবার পরে', 'সবার শেষে'],
    }),
  },
  // "Which of them will be late?" asks the same list again with `about` set and the earlier values
  // kept. A bare "why?" makes sense only after a question about trouble, hence the test of
  // `before.about`. It then goes to project_standing, where any filled `risk` counts as asking for
  // the reason, whatever its words are.
  next: (text, before) =>
    WILL_BE_LATE.test(text)
      ? { skill: 'projects_list', values: { ...before, about: 'trouble' } }
      : before.about && (ONLY_WHY.test(text) || WHY_AT_RISK.test(text))
        ? { skill: 'project_standing', values: { whose: before.whose, risk: text } }
        : undefined,
  async run(work, { whose, when, about, end }) {
    // First or last counts when it is asked by itself. Together with a period or with trouble,
    // those decide and `end` is passed over.
    if (end && !when && !about) return inOrder(work, end)
    // "which orders are at risk this week?" asks how they stand now, whenever they are to be finished
    const isNow = about && when && when.from <= work.today && work.today <= when.to
    // `behind` gives undefined when nothing is late or when a single project is running, and then
    // goingOn answers. Asking about their own projects skips `behind` altogether, because it would
    // put everybody's projects in front of theirs.
    if (!when || isNow)
      return (about && !whose && behind(work, await runningProjects(work))) || goingOn(work, whose)
    // Both ends of the period count, so a target on its first or last day is in. A project without
    // a target fails the comparison and drops out.
    const ending = (await runningProjects(work)).filter(
      ({ target }) => target >= when.from && target <= when.to,
    )
    return ending.length
      ? listOf(work, ending)
      : {
          text: `No project that you can see is to be finished ${when.label}: see ${work.link('Projects', 'projects.list')}.`,
        }
  },
})

const LATE = '(?:late|delayed|behind|at risk)'
/** Of the projects just told: "which of them will be late?", "konta late hobe mone hocche", "ওগুলোর মধ্যে কোনটা ঝুঁকিতে আছে" */
export const WILL_BE_LATE = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    `(?:which|what)(?: ones?| projects?| orders?)?(?: of (?:them|those|these))?(?: do you think)? (?:(?:will|might|may|could|can) be|(?:is|are)(?: (?:going|likely) to be)?|(?:will|might|may) (?:get|run)) ${LATE}(?: of (?:(?:being|running|getting) ${LATE}|(?:a )?delays?))?`,
    `(?:is|are) any(?: one)?(?: of (?:them|those|these))? ${LATE}`,
    `(?:(?:(?:[eo]i?|she)gul[aoi] ?r|[eo]r|(?:[এও]ই?|সে)গুল[োা]র|[এও]র) (?:mod+h?e|মধ্যে) )?(?:kon ?(?:ta|ti|gul[ao])|কোন ?(?:টা|টি|গুল[োা])) (?:${[
      '(?:late|deri|লেট|দেরি)(?: (?:hobe|hote pare|হবে|হতে পারে)(?: (?:mone ho[iy]?\\S*|mone hocch?he|মনে হ\\S+))?| (?:ach?h?e|ase|ho(?:cch?h?e|iche|ise|ye g\\S+)|আছে|হ(?:চ্ছে|ইছে|য়েছে|য়ে গ\\S+)))?',
      '(?:(?:late|deri|লেট|দেরি) (?:ho(?:ba|wa|ya|oa)r|হ(?:বা|ওয়া)র) )?(?:risk|jh?u[nk]?ki|রিস্ক|ঝুঁকি) ?(?:t?e|তে|ে|এ)(?: (?:ach?h?e|ase|আছে))?',
    ].join('|')})`,
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/** "Which projects are behind?", "why?" */
const ONLY_WHY = writtenSo(
  "^(?:(?:and|but|so|ar|kintu|আর|কিন্তু) )?(?:why(?: is that| so|['’]?s that)?|(?:(?:eto|এত) )?(?:keno|কেন))(?: (?:late|behind|deri|pichh?iye|দেরি|পিছিয়ে))?[^\\p{L}\\p{N}]*$",
)

/** Whoever asks which one is behind reads that first, and not all that go on. */
export function behind(work: Work, running: Project[]) {
  // Being late here means either a reported health that is off track or at risk, or a target
  // already gone by. Both lists keep the order they came in, so the most urgent stays first within
  // each. With A past its day, B fine and C at risk, the list reads A, C, B.
  const late = running.filter(project => isInTrouble(project) || isPastDay(work, project))
  const [first] = late
  // With a single running project undefined is returned even if it is late, which lets the caller
  // fall through to goingOn and its fuller account of that one.
  if (!first || running.length === 1) return undefined
  const rest = running.filter(project => !late.includes(project))
  const { found, text, isWritten } = listOf(work, [...late, ...rest])
  const names = joinNames(late.map(project => projectLink(work, project)))
  return { found, isWritten, text: `${names} ${late.length > 1 ? 'are' : 'is'} at risk or late. ${text}` }
}

/** Whoever asks which one is to be finished first reads that, and then the others. */
async function inOrder(work: Work, end: 'first' | 'last') {
  // Projects without a target cannot be ranked and are left out, so the count in the list may be
  // lower than the number of running ones. If none has a target, the general account is given
  // instead.
  const dated = (await runningProjects(work))
    .filter(({ target }) => target)
    .toSorted((one, other) => one.target.localeCompare(other.target))
  const [first, ...others] = end === 'first' ? dated : dated.toReversed()
  if (!first) return goingOn(work, undefined)
  const { text, ...found } = listOf(work, [first, ...others])
  const day = dueDateText(first.target, work.today)
  return { ...found, text: `${projectLink(work, first)} is to be finished ${end}, by ${day}. ${text}` }
}

/** The only project that somebody leads tells more of itself than a list. */
async function goingOn(work: Work, whose: 'own' | undefined) {
  const running = await runningProjects(work)
  // Their own projects are looked up when they ask for them. If they have none, all running ones
  // are told in their place, with a sentence in front that says so.
  const own = whose ? await withMe(work, running) : []
  const [first, ...others] = own.length ? own : running
  // A single project is told in full, whether it is the only running one or the only one of their
  // own.
  if (first && !others.length) return standingOfProject(work, first)
  const { text, ...found } = listOf(work, own.length ? own : running)
  const isForAll = whose && !own.length && running.length > 0
  return {
    ...found,
    text: isForAll ? `You lead none of these, and have no open item in them. ${text}` : text,
  }
}

/**
 * Kept as text beside the compiled pattern, so that it can also be built into a longer one. The
 * look behind stops a match inside a word: "army projects" does not count as "my projects".
 */
export const MY_PROJECTS =
  '(?<![\\p{L}\\p{M}])(?:my|our|amar|amader|আমার|আমাদের) (?:own )?(?:projects?|প্রকল্প|প্রজেক্ট)[\\p{L}\\p{M}]*'
export const THEIR_PROJECTS = new RegExp(MY_PROJECTS.normalize('NFKC'), 'iu')

export const ownProjects = async (work: Work) => withMe(work, await runningProjects(work))

/** Those that they lead; else those that they belong to or do something in. */
async function withMe(work: Work, projects: Project[]) {
  // Leading outweighs taking part: whoever leads one project and has items in three others gets
  // just the one. The open items are fetched only when they lead nothing, which saves a request in
  // the other case.
  const led = projects.filter(({ leadId }) => leadId === work.me.id)
  if (led.length) return led
  const items = new Set((await openItemsOf(work)).map(({ projectId }) => projectId))
  return projects.filter(({ id, members }) => members.includes(work.me.id) || items.has(id))
}

/**
 * Planned, finished and archived projects all fall outside. The lists, the fallbacks and the
 * default choice for a question without a name rest on this one rule.
 */
const isRunning = ({ archived, status }: Project) => !archived && status === 'started'

/**
 * Sorts by rising rank. `filter` has already made a new array, so the sort does not reorder the
 * one held in the answer. Of two projects whose tone ranks 1, the one reported in trouble counts
 * as 0.5 and comes first.
 */
const runningProjects = async (work: Work) =>
  (await work.ask('projects.boot')).projects
    .filter(isRunning)
    .sort((one, other) => urgencyOf(work, one) - urgencyOf(work, other))

/** The most troubled are told first: of those that need a look alike, what was said to go wrong comes before what nobody said a word of. */
const urgencyOf = (work: Work, project: Project) =>
  TONE_ORDER[rateProject(project, work.today).tone] - (isInTrouble(project) ? 0.5 : 0)

/**
 * The day itself still counts as in time: a target of today is not past, one of yesterday is.
 * Without a target nothing is past.
 */
const isPastDay = ({ today }: Work, { target }: Project) => Boolean(target) && target < today

/**
 * Looks at the recorded health alone and not at any date. A project may therefore be in trouble
 * well ahead of its target, or past its day without being in trouble, which is why `behind` tests
 * both.
 */
const isInTrouble = ({ health }: Project) => health === 'off_track' || health === 'at_risk'

/**
 * Lists the projects in the order given, so sorting is up to the caller. An empty list gives a
 * sentence without `found` or `isWritten`; callers that spread the rest of the result rely on that
 * being allowed.
 */
export function listOf(work: Work, projects: Project[]) {
  const page = work.link('Projects', 'projects.list')
  if (!projects.length) return { text: `No project that you can see is in progress: see ${page}.` }
  const line = (project: Project) => {
    const { progress, target } = project
    const { label, notes } = rateProject(project, work.today)
    // Label and notes stand in the middle of a sentence, hence the lower first letter. A missing
    // target leaves an empty fact, which the filter takes out before joining.
    const facts = [
      ...[label, ...notes].map(lowerFirst),
      `${progress}% done`,
      target && `to be finished by ${dueDateText(target, work.today)}`,
    ]
    return `${projectLink(work, project)}: ${facts.filter(Boolean).join(', ')}`
  }
  const found = plural(projects.length, 'project')
  // The two counts overlap, as a project that is past its day and at risk is in both. With four
  // running, one past its day and two in trouble, the heading reads "4 projects in progress, 1
  // past its day, 2 at risk or off track:".
  const late = projects.filter(project => isPastDay(work, project)).length
  const troubled = projects.filter(isInTrouble).length
  const text = [
    `${found} in progress, ${late || 'none'} past ${late > 1 ? 'their' : 'its'} day${troubled ? `, ${troubled} at risk or off track` : ''}:`,
    ...pointsOf(projects, line, page),
  ].join('\n')
  return { text, found, isWritten: true as const }
}

/**
 * Reads a name with its lead and days out of one sentence, and returns an act that describes the
 * new project. `run` itself saves nothing; the call to 'projects.project.save' is in the act,
 * together with the details to show and the way to undo it.
 */
const addProject = skill({
  name: 'project_add',
  title: 'Begin a project',
  module: 'projects',
  by: 'projects.project.save',
  asked: [
    'Create a project “{name}”',
    'Start a new project called {name}',
    'Make a project for {name}, led by {who}',
    'নতুন একটা প্রকল্প খোলো: {name}',
    '{name} নামে একটা প্রকল্প বানাও',
  ],
  hears(text) {
    const [, typed = ''] = NEW_PROJECT.exec(text) ?? NEW_PROJECT_IN_BANGLA.exec(text) ?? []
    // The closing punctuation goes first, because the terms are matched at the very end of the
    // text. "Fire doors, from Sunday, done by Friday" then loses "done by Friday", next "from
    // Sunday", and "Fire doors" is left as the name, provided isDayAlone takes both as days.
    const { rest, ...told } = withoutOthers(withoutTerms(typed.replace(/[\s.!।]+$/u, '')))
    const name = rest.replace(/^[\s"“:,]+|[\s"”:,.]+$/g, '')
    // If nothing but quotes and punctuation is left, the whole reading is given up, the lead and
    // the days included.
    return name ? { name, ...told } : undefined
  },
  takes: {
    name: needed(someText('what it is called'), 'What is it called?'),
    who: somebody('who leads it; without it, they themselves'),
    from: someDay('when it starts, where they say so'),
    until: dueDay('by when it is to be finished'),
  },
  async run(work, { name: typed, who = work.me, from, until }) {
    const boot = await work.ask('projects.boot')
    // Checked before a team is sought, so somebody not on staff learns the real reason and is not
    // told that a team is missing.
    if (!boot.me.staff) return { text: 'Projects are made by people on staff.' }
    // The team follows the person who will lead, not the one who asks. It is undefined only when
    // no team is open.
    const own = teamFor(who.id, boot)
    if (!own)
      return { text: `There is no team for it yet: begin in ${work.link('Projects', 'projects.list')}.` }
    const name = upperFirst(nameTold(typed))
    // The days are spread in when they were said, so an unset one is absent from the saved record
    // and from the details instead of standing there empty. The same `name` goes into both, which
    // keeps the card true to what is saved.
    return {
      acts: [
        act(
          'projects.project.save',
          [
            {
              ...{ name, teamId: own.id, leadId: who.id },
              ...(from && { start: from }),
              ...(until && { target: until }),
            },
          ],
          {
            title: `Begin the project “${name}”`,
            // everybody sees it
            weight: 'danger',
            details: [
              { k: 'Project', v: name },
              { k: 'Led by', v: who.name },
              ...(from ? [{ k: 'Starts', v: dueDateText(from, work.today) }] : []),
              ...(until ? [{ k: 'To be finished by', v: dueDateText(until, work.today) }] : []),
              { k: 'Team', v: own.name },
            ],
            show: { page: 'projects.list', params: {} },
            // what was posted or planned there would go with it
            undo: {
              ...undoBy('projects.project.delete', [MADE]),
              asLeft: leftIn('projects.project', [MADE], [...ITS_STATE, 'total', 'updates', 'milestones']),
            },
          },
        ),
      ],
    }
  },
})

/**
 * The project's own fields that the undo of a new project looks at. `total`, `updates` and
 * `milestones` are added where the list is used, to cover what others have put into it since.
 */
const ITS_STATE = [
  ...(['name', 'summary', 'doc', 'status', 'start', 'target'] as const),
  ...(['teamId', 'leadId', 'goalId', 'members', 'archived'] as const),
]

/** Where somebody's work goes: their own team or that of their project, as far as it is open, else that of whoever asks. */
export function teamFor(
  id: string,
  { me, teams, projects }: Pick<ProjectsBootAnswer, 'me' | 'teams' | 'projects'>,
) {
  // Limited teams are ruled out from the start. The asker's home team is tried first, so somebody
  // who belongs to both A and B gets B when B is the asker's home. Next comes any open team they
  // belong to, then the team of an unarchived project they work in, and last the home team. With
  // no open team, `home` is undefined and so is the result.
  const open = teams.filter(({ limited }) => !limited)
  const home = open.find(team => team.id === me.homeTeam) ?? open[0]
  const theirs = projects.filter(({ archived, members }) => !archived && members.includes(id))
  return (
    [home, ...open].find(team => team?.members.includes(id)) ??
    open.find(team => theirs.some(({ teamId }) => teamId === team.id)) ??
    home
  )
}

/**
 * Takes everything after the word "project" as one piece of 3 to 120 characters, the lead and the
 * days included; withoutTerms takes them off later. "Called", "named", "for" and "about" are
 * swallowed, so "start a new project called Fire doors" gives "Fire doors".
 */
const NEW_PROJECT =
  /^(?:please )?(?:create|start|make|open|begin|add|set up) (?:an? )?(?:new )?project(?: (?:called|named|for|about))?[\s:,]+(.{3,120})$/i
/** "Notun ekta project kholo, nam eid collection, dayitto imran er" */
const NEW_PROJECT_IN_BANGLA =
  /^(?:notun |নতুন )?(?:ekta |একটা )?(?:notun |নতুন )?(?:project|প্রকল্প|প্রজেক্ট) (?:kholo|khulo|banao|koro|shuru koro|খোলো|বানাও|করো|শুরু করো)[\s:,]+(?:(?:nam|naam|নাম)[\s:]+)?(.{3,120})$/iu

/**
 * Values as they were typed, not yet read as a person or a day. A term that was not said must be
 * absent, and not present as undefined, because withoutTerms tests with `in` whether a key is
 * taken.
 */
interface Terms {
  who?: string
  from?: string
  until?: string
}

/** "…, led by Rubel, from 5 January, done by 31 March": in any order, none of it is a part of the name. */
function withoutTerms(rest: string, told: Terms = {}): Terms & { rest: string } {
  // Takes one term off the end and starts again on what is left, so the terms may come in any
  // order. Every round leaves a shorter text, which is what ends the recursion.
  for (const term of TERMS) {
    const { name = '', ...found } = term.exec(rest)?.groups ?? {}
    const terms = Object.entries(found).filter(([, said]) => said)
    // Each key is accepted once, and a second mention stays in the name. A day counts only if the
    // phrase is a day and nothing more, which keeps a title such as "House by the sea" whole as
    // long as isDayAlone refuses "the sea". "Before" is cut for this test alone and stays in the
    // value that is passed on.
    const isSaid = terms.every(
      ([key, said]) => !(key in told) && (key === 'who' || isDayAlone(said.replace(/^before /i, ''))),
    )
    if (name && isSaid) return withoutTerms(name, { ...told, ...Object.fromEntries(terms) })
  }
  return { rest, ...told }
}

/** "The Eid bonus, finish before 10 March, me and Tahmina": who else is in it is no part of its name, and terms may stand before it. */
function withoutOthers(read: Terms & { rest: string }): Terms & { rest: string } {
  // Terms are matched at the end, so a tail such as ", me and two others" hides those that stand
  // before it. Once it is off, withoutTerms runs again and keeps what was already found in `told`.
  // Without such a tail the reading is returned as it came.
  const { rest, ...told } = read
  const { name } = /^(?<name>.+), (?:me|ami|with|আমি) [^,]+$/iu.exec(rest)?.groups ?? {}
  return name ? withoutTerms(name, told) : read
}

/**
 * One to three words of letters, as few as will do. Digits and punctuation end it, so a person's
 * name cannot run on into the next clause.
 */
const SOMEBODY = '(?<who>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+){0,2}?)'
/**
 * Commas and colons are barred here and in FROM, which keeps a day within its own clause. The
 * short lazy range leaves the rest to the name.
 */
const UNTIL = '(?<until>[^,:]{3,30}?)'
const FROM = '(?<from>[^,:]{3,30}?)'
/**
 * Each pattern needs some name in front and reaches to the end of the text. The look behind for a
 * comma is for phrases too loose to stand on their own: the separator may be a mere space
 * elsewhere, but these need a real comma. The span with both days stands ahead of the single ones,
 * so it is read in one go. The last one takes any phrase after a comma and leans wholly on the day
 * test in withoutTerms.
 */
const TERMS = [
  `(?:led|lead|run|managed|headed) by ${SOMEBODY}`,
  `with ${SOMEBODY} as (?:the )?lead(?:er)?`,
  `(?:the )?lead(?:er)?(?: is|:) ${SOMEBODY}`,
  `(?<=, *)lead(?:er)? ${SOMEBODY}`,
  `(?:dayitto|daitto|দায়িত্ব) ${SOMEBODY}(?: ?(?:er|এর|ের))?`,
  `(?:(?<=, *)|and )(?:let )?${SOMEBODY} (?:(?:will |to )?(?:leads?|runs?|manages?)(?: it| this)?|(?:lead )?(?:korbe|cholabe|dekhbe)n?|lead d[ie]be?n?|(?:করবে|চালাবে|দেখবে)ন?)`,
  `from ${FROM} (?:to|until|till|-|–) ${UNTIL}`,
  `(?:and )?(?:(?:it )?(?:starts?|begins?)|starting|beginning|from)(?: on| from)? ${FROM}`,
  `(?<=, *)(?<from>[^,:]{3,30}? (?:theke|থেকে))(?: (?:sh?uru|শুরু)(?: (?:hobe|হবে))?)?`,
  `(?:and )?(?:(?:(?:to be |must be |it )?(?:done|finish(?:ed|es)?|ready|completed?|ship(?:ped|s)?|deliver(?:ed|y)?)|due|deadline|ends?(?! of)|ending)(?: (?:by|on|until))?|until|till|by) (?<until>(?:before )?[^,:]{3,30}?)`,
  `(?<=, *)${UNTIL}`,
].map(term => new RegExp(`^(?<name>.+?)[\\s,]+${term}$`.normalize('NFKC'), 'iu'))

/**
 * The person may not begin with an article or with words such as "task" or "item", so "add a task
 * to the project Fire doors" is not read as adding somebody. The project may not be just "too",
 * "also" or "please", which would be the end of the sentence and not a name.
 */
const PUT_ON_PROJECT =
  /^(?:please |pls )?(?:add|put) (?<who>(?!(?:an?|the|this|it|new|task|item)\b)[\p{L}\p{M}]+(?: (?!(?:and|to|on|in|into)\b)[\p{L}\p{M}]+){0,2}) (?:to|on|into|in) (?:the |our |my )?project[\s:]+(?!(?:too|also|as well|please|pls|now)[\s.!]*$)(?<project>[^,:]{3,80}?)[\s.!]*$/iu

/**
 * Explains the way and changes nothing: there is no act in the answer. People come to belong to a
 * project by leading it or by having an item in it, so the answer points to where an item can be
 * given.
 */
const howToJoin = skill({
  name: 'project_join',
  title: 'Say how somebody gets into a project',
  module: 'projects',
  by: 'projects.boot',
  guides: true,
  asked: [
    'Add {who} to the project {project}',
    'Put {who} on the project {project}',
    'How do I add somebody to a project?',
    '{who} কে {project} প্রকল্পে যোগ করো',
    'প্রকল্পে কাউকে যোগ করব কীভাবে?',
  ],
  // with its name, that has all words of “add the project …”
  hears(text) {
    const { who, project } = PUT_ON_PROJECT.exec(text)?.groups ?? {}
    return who && project ? { who, project } : undefined
  },
  takes: {
    who: somebody('who is to work in it'),
    project: someName('the project, by its name', ['projects']),
  },
  // Every unarchived project is likely here, running or not. With no project said, the link goes
  // to the list; with a name that fits none or several, projectMeant throws and asks which one.
  async run(work, { who, project: said }) {
    const project = said && (await projectMeant(work, said, () => true))
    const place = project ? projectLink(work, project) : work.link('the project', 'projects.list')
    return {
      text: `Whoever leads a project or has an item in it belongs to it: give ${who?.name ?? 'them'} an item in ${place}.`,
    }
  },
})

/** "Who leads it?", "will we reach it?", "কতটুকু হয়েছে", "seta kobe porjonto": what a goal's line tells */
const OF_GOAL = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    "(?:who(?:['’]?s| is)?|whose) (?:(?:owns?|leads?|leading|runs?|responsible for|in charge of|behind) )?(?:is )?(?:it|this|that)(?: one)?",
    '(?:until|by|till)? ?when(?: (?:is|must|do|should|does) (?:it|that|we|this)(?: (?:due|end|over|reach it|be done))?)?',
    'how (?:much|far)(?: (?:is|are|of it is) ?(?:it|we|that)?)?(?: (?:done|reached|there))?',
    '(?:will|can|do|did|are) we (?:going to )?(?:reach|make|manage|hit|meet) (?:it|that|this)',
    '(?:(?:[eo]i?|sh?e)tar? |(?:[এও]ই?|সে)টার? )?(?:(?:kobe|কবে) (?:porjonto|sh?esh|পর্যন্ত|শেষ)|(?:kototuku|koto ?dur|কতটুকু|কত ?দূর)(?: (?:ho\\S+|হ\\S+))?|(?:ke|কে) (?:dekh|দেখ)[\\p{L}\\p{M}]*|(?:kar|কার) (?:dayitt?[oe]|দায়িত্ব[\\p{M}]*))',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/**
 * Tells all active goals on one line each, with progress, last day and owner. It takes no values,
 * so every question about goals gets the same full list.
 */
const goals = skill({
  name: 'goals_standing',
  title: 'Look how the goals go',
  module: 'projects',
  by: 'projects.boot',
  asked: [
    'How are our goals going?',
    'Did we reach our goal?',
    'How close are we to our goal?',
    'How far are we with our goals this year?',
    'What are our goals?',
    'What is our goal this year?',
    'Are we on track with our goals?',
    'লক্ষ্য কত দূর পূরণ হয়েছে?',
    "Will we reach this year's goal?",
    'How much of our goal is done?',
    'আমাদের লক্ষ্য কী?',
    'এই বছরের টার্গেট কতটুকু হয়েছে?',
  ],
  takes: {},
  // "Who leads it?" or "until when?" is answered by telling the list again, since each line
  // already holds the owner and the day. No single goal has to be remembered for that.
  next: text => (OF_GOAL.test(text) ? { skill: 'goals_standing', values: {} } : undefined),
  async run(work) {
    const { goals, people = [] } = await work.ask('projects.boot')
    const open = goals.filter(({ status }) => status === 'active')
    const page = work.link('Goals', 'projects.goals')
    if (!open.length) return { text: `No goal is set that you can see: see ${page}.` }
    const line = ({ name, measured, now, to, metric, progress, target, ownerId }: Goal) => {
      const owner = people.find(({ id }) => id === ownerId)
      // Compared with null and not by truth, so a goal that stands at 0 still shows its numbers.
      // TypeScript carries this check over to the lines below, where both are used as numbers. The
      // 'en-IN' grouping writes 450000 of 1000000 as "4,50,000 of 10,00,000", followed by the
      // metric and the percentage.
      const count = measured && now !== null && to !== null
      const stands = count
        ? `${now.toLocaleString('en-IN')} of ${to.toLocaleString('en-IN')} ${metric} (${progress}%)`
        : `${progress}%`
      const facts = [
        stands,
        target && `until ${dueDateText(target, work.today)}`,
        owner && `led by ${owner.name}`,
      ]
      return `**${name}**: ${facts.filter(Boolean).join(', ')}`
    }
    return {
      text: pointsOf(open, line, page).join('\n'),
      found: plural(open.length, 'goal'),
      isWritten: true,
    }
  },
})

/**
 * Prepares an update as an act, from the asker's own words or, where they gave none, from the
 * draft. The health and the body are worked out separately, since each may come from either
 * source.
 */
const writeUpdate = skill({
  name: 'project_update',
  title: 'Write a project update',
  module: 'projects',
  by: 'projects.update.post',
  asked: [
    'Write a status update for my project',
    'Write an update for the project {project}',
    'Write an update for {project}',
    'Post a progress report on {project}',
    'Post an update on {project}',
    'আমার প্রকল্পের আপডেট লেখো',
    'Write down how my project is going',
    'প্রকল্পের অগ্রগতি লিখে জানাও',
  ],
  hears(said) {
    // The first form in UPDATE_SAYING that fits supplies both parts, so their order matters. A
    // text that ends in a question mark is somebody asking how it goes, and is not posted as an
    // update.
    const { project, text } =
      UPDATE_SAYING.map(form => form.exec(said)?.groups).find(groups => groups?.text) ?? {}
    return project && text && !/[?？][\s"”]*$/.test(text) ? { project, text } : undefined
  },
  takes: {
    project: someText('the project, by its name'),
    text: someText('how it goes, in their own words; without it, it is told from where the items stand'),
  },
  async run(work, { project: name, text }) {
    const isOwn = ({ leadId, members }: Project) => [leadId, ...members].includes(work.me.id)
    // The rule of a started project that they lead or belong to applies when no name was said. A
    // named project is looked for among all unarchived ones, without that test.
    const project = await projectMeant(work, name, one => one.status === 'started' && isOwn(one))
    if (!project) return NO_PROJECT
    // Fetched even when they wrote the text themselves, because the health falls back to the draft
    // if their words give no hint of it.
    const draft = await work.ask('projects.update.draft', project.id)
    // Read from the full text, before the opening words are cut off below. "At risk, the buyer is
    // silent" gives at_risk here, and the body becomes "The buyer is silent".
    const health = (text && healthSaid(text)) || draft.health
    const body = text ? upperFirst(text.replace(THAT, '').replace(HEALTH_FIRST, '')) : draft.body
    return {
      acts: [
        act('projects.update.post', [project.id, health, body], {
          title: `Post an update on “${project.name}”`,
          details: [
            { k: 'How it goes', v: HEALTH_LABELS[health] },
            { k: 'Update', v: body },
          ],
          show: { page: 'projects.project', params: { id: project.id } },
          // everybody can read it then, and nobody has yet
          weight: 'access',
        }),
      ],
      text: `Here is an update for ${projectLink(work, project)}${text ? '' : ', from where its items stand'}.`,
      isWritten: true,
    }
  },
})

const IS_PROJECT = '(?:project|প্রজেক্ট|প্রকল্প)'
/**
 * From narrow to loose, as the first fit wins; the last form takes nearly any "name update: text"
 * and therefore shuts out many first words. Where health is named, it is captured within `text`,
 * so that healthSaid can still find it: "set the sixth floor project back to on track, …" gives a
 * text that begins with "on track". The `s` flag lets an update run over several lines.
 */
const UPDATE_SAYING = [
  // "Set the sixth floor project back to on track, the electrician comes on Saturday"
  '^(?:please |pls )?(?:set|put|mark|change|move) (?:the |our )?(?<project>[^:,;]{2,60}? project) (?:(?:back|now|as|to) )*(?<text>(?:on track|at risk|off track)(?!\\p{L}).*)$',
  // "Put the winter order at risk, the buyer hasn't approved the size set", "sixth floor ta at risk koro, door ashe nai"
  `^(?:please |pls )?(?:set|put|mark|change|move|turn|flag) (?:the |our )?(?!(?:it|this|that|\\p{L}{2,5}-\\d+)(?!\\p{L}))(?<project>[^:,;]{2,60}?) (?:(?:back|now|as|to|on) )*(?<text>(?:on track|at risk|off track)(?!\\p{L}).*)$`,
  `^(?!(?:eta|ota)\\s)(?<project>[^:,;]{2,60}?)(?: ?(?:ta|ke|টা|কে))? (?<text>(?:on track|at risk|off track) (?:(?:e|hisebe|mark|show) )*(?:kor(?:o|en|e d\\p{L}+)|dekha(?:o|n)|rakho|d(?:ao|en|in))(?!\\p{L}).*)$`,
  // "Write an update on the winter order: the fabric is here"
  '^(?:please )?(?:write|post|add|give|put) (?:(?:an?|the|my|our|this) )?(?:new |short |status |weekly |project )*update (?:on|for|about|in) (?:the )?(?<project>[^:]{2,80}?): *(?<text>.{3,})$',
  // "Write that the sixth floor is back on track"
  '^(?:please |pls )?(?:write|say|note|post) (?:down )?that (?:the |our )?(?<project>[^,:;]{2,60}?)(?: project)? is (?<text>(?:(?:now|back|still|again) )*(?:on track|at risk|off track|on schedule|behind schedule)(?!\\p{L}).*)$',
  // "Update the sixth floor project: on hold until the doors are here"
  '^(?:please |pls )?update (?:on )?(?:the |our )?(?<project>[^:]{2,60}? project): *(?<text>.{3,})$',
  // "Project update Nordhem: the fabric is here", "Nordhem project update: …"
  '^(?:an? |new )*(?:project|status) update (?:(?:on|for|about) )?(?:the )?(?<project>[^:]{2,80}?): *(?<text>.{3,})$',
  `^(?:the )?(?<project>[^:]{2,80}?) ${IS_PROJECT}(?: ?(?:er|এর|ের))? (?:update|আপডেট): *(?<text>.{3,})$`,
  // "Winter order er update likho: kapor eshe geche", "নর্ডহেমের প্রজেক্টে একটা আপডেট দাও: …"
  `^(?<project>[^:]{2,80}?)(?:(?: ?(?:e?r|এর|ের|র))?(?: ${IS_PROJECT} ?(?:er|e|te|এর|ের|এ|ে)?)| ?(?:er|এর|ের)| (?:niye|নিয়ে)) (?:ekta |notun |একটা |নতুন )*(?:update|আপডেট) (?:(?:likh[a-z]* )?d[aeio]+n?|likh[a-z]*|post koro|লেখো|লিখো|লিখুন|(?:লিখে )?(?:দাও|দিন|দেন))[:,] *(?<text>.{3,})$`,
  // "The fire doors came in today, put that on the sixth floor project", "write in the Nordhem project that …"
  '^(?<text>[^:]{5,300}?)[,;.] *(?:please |pls )?(?:put|write|note|add|post) (?:that|this|it) (?:down )?(?:on|in|into|to|under) (?:the )?(?<project>[^,:;]{2,60}?) project[.!]*$',
  '^(?:please |pls )?(?:write|say|post|note|put) (?:on|in|under) (?:the )?(?<project>[^,:;]{2,60}?) project that (?<text>.{5,})$',
  // "Nordhem project e likho je cutting sombar shuru"
  `^(?<project>[^:,]{2,60}?) ${IS_PROJECT} ?(?:e|te|এ|ে|টিতে) (?:l[ei]kh[a-z]*|ল[েি]খ[\\p{L}\\p{M}]*)(?: (?:rakh|d|রাখ|দ)[\\p{L}\\p{M}]+)? (?:je|যে) (?<text>.{5,})$`,
  // "Nordhem update: no delays"
  '^(?!(?:my|please|pls|write|post|leave|salary|bonus|stock|price|phone|address|software|system|app|quick|small|an?|the)(?!\\p{L}))(?<project>\\p{L}[^:,;.?]{2,40}?) (?:status |weekly |project )?update *[:–-] *(?<text>.{8,})$',
].map(form => new RegExp(form.normalize('NFKC'), 'isu'))

/** How it goes stands on the card beside why. */
const HEALTH_FIRST = writtenSo(
  '^(?:on track|at risk|off track)[^,;:.]{0,20}[,;:.–-]+ *(?:(?:because|as|since) )?(?=\\S)',
)

/** "Bolen je size set courier e geche" */
const THAT = writtenSo('^(?:that|(?:(?:bol(?:o|en|un)|বলো|বলেন|বলুন) )?(?:je|যে)) ')

/** How it goes by what they write themselves: “no risk for the ship date” is none. */
const healthSaid = (what: string) => SAID_SO.find(([, said]) => said.test(what.normalize('NFKC')))?.[0]
/**
 * The order decides, as the first match wins. Off track comes first, so that "can't make it on
 * time" is not caught by "on time". On track comes before at risk, because "not at risk" contains
 * "at risk". If none fits, the result is undefined and the draft's health is used.
 */
const SAID_SO = [
  [
    'off_track',
    writtenSo(
      "(?<!\\p{L})(?:off track|(?:will|going to|gonna) miss|(?:can[’']?t|cannot|won[’']?t|will not) (?:make it|ship|deliver|finish|be ready)|missed the)(?!\\p{L})",
    ),
  ],
  [
    'on_track',
    writtenSo(
      '(?<!\\p{L})(?:(?:no|without|zero) (?:(?:more|big|real|other) )?(?:risks?|delays?|problems?|issues?|trouble)|not (?:late|delayed|at risk)|nothing (?:is )?(?:late|delayed)|on (?:track|time|schedule)|as planned|in time|all (?:good|fine|well|ok)|going well)(?!\\p{L})',
      '|(?<![\\p{L}\\p{M}])(?:sh?ob|সব) (?:kichu |কিছু )?(?:thik|ঠিক)|(?:kono|কোনো?) (?:deri|sh?omosh?sh?a|jhamela|দেরি|সমস্যা|ঝামেলা) (?:nai|nei|নাই|নেই)|(?:sh?omoy|সময়) ?(?:moto|মতো?)',
    ),
  ],
  [
    'at_risk',
    writtenSo(
      '(?<!\\p{L})(?:at risk|(?:may|might|could) (?:miss|be late|slip)|behind schedule|delayed)(?!\\p{L})',
    ),
  ],
] as const

/**
 * Given when projectMeant returns undefined: no name was said, no project is open on the screen,
 * and none fits the caller's idea of a likely one.
 */
export const NO_PROJECT = {
  text: 'No project of yours is in progress, as far as you can see. Say which one you mean.',
}

/** By its name, else the one that is open on the screen, else the only one that could be meant. */
export async function projectMeant(
  work: Work,
  said: string | undefined,
  isLikely: (project: Project) => boolean,
) {
  // A word such as "it" or "my project" becomes an empty name, and only then do the open page and
  // `isLikely` count. A real name overrides both, even while another project is on the screen.
  const name = nameIn(said)
  const all = (await work.ask('projects.boot')).projects.filter(({ archived }) => !archived)
  const { page, params } = work.page
  const shown = page === 'projects.project' && all.find(({ id }) => id === params.id)
  if (shown && !name) return shown
  const likely = name ? projectsCalled(work, all, name) : all.filter(isLikely)
  const [only, ...others] = likely
  // One match is returned. No match is returned as undefined if no name was said, and the caller
  // has to handle that. Several matches, or a name that fits none, go on to the throw below.
  if (only ? !others.length : !name) return only
  // The choices are the projects that matched or, if none did, the unarchived ones in the order
  // they came, cut to eight in either case.
  throw new Unclear('project', {
    question: only ? 'Which project?' : `I can't find a project called “${name}”. Which one is it?`,
    options: (only ? likely : all).slice(0, OFFERED).map(project => ({ label: project.name })),
  })
}

/** “The Nordhem samples” lie in the “Winter order for Nordhem”: whom it is for names a project as well. */
export function projectsCalled(work: Work, all: Project[], said: string) {
  // A match on the full name settles it. Failing that, each word of more than three letters is
  // held against the capitalised words of the project names, and one hit is enough. Short words
  // are skipped, as "the" or "for" would say nothing about which project is meant.
  const called = work.called(all, ({ name }) => name, said)
  const words = said.split(/\s+/).filter(word => word.length > 3)
  return called.length
    ? called
    : all.filter(project => words.some(word => work.called([project], whomFor, word).length))
}

/**
 * Skips the first word, which has a capital in any title, and keeps the later capitalised ones:
 * "Winter jackets for Oslo" gives "Oslo". Bangla script has no capitals, so a name written wholly
 * in it gives an empty string.
 */
const whomFor = ({ name }: Project) =>
  name
    .split(/\s+/)
    .slice(1)
    .filter(word => /^\p{Lu}/u.test(word))
    .join(' ')

/** “My project” names none, nor does “there”. */
const nameIn = (said = '') =>
  /^(?:(?:my|our|the|this|that) projects?|there|here|it|this|that|age|আগে|(?:ok|sek|ek)hane|[oe]tate|(?:ও|সে|এ)খানে|[ওএ]টাতে)$/iu.test(
    said,
  )
    ? ''
    : said.replace(/^the (.+) project$/i, '$1')

const OFFERED = 8

export const projectLink = (work: Work, { id, name }: Project) => work.link(name, 'projects.project', { id })

export const projectSkills = [howProjectGoes, allProjects, addProject, howToJoin, goals, writeUpdate]
