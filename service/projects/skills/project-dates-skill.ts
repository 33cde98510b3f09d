/*
 * Answers when projects and orders are to be ready, which milestones were missed or still wait for
 * an approval, and whether anything will be late. The run takes these in a fixed order: past
 * milestones, one named project, approvals to come, then the list for a span of days; each returns
 * before the next is tried. All but the first use small helpers that close over that span. Days
 * are compared as text throughout, which is why “9999” can stand for a day later than any real
 * one.
 */
import { daysBetween } from '../../../model/dates'
import { dueDateText } from '../../../model/due-date-text'
import type { Milestone, Project } from '../../../model/projects/project'
import { plural } from '../../../model/words'
import { clockOn, daysIn, writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { withoutMarks } from '../../kernel/quote'
import { type Found, skill, someDays, someForm, someName, type Work, wordOf } from '../../kernel/skill'
import {
  behind,
  listOf,
  NO_PROJECT,
  PROBLEM_THERE,
  projectLink,
  projectMeant,
  standingOfProject,
  WILL_BE_LATE,
  whatIsLeft,
} from './project-skills'

/** Nothing else tells an order from a building job. */
const GOODS = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:orders?|ship(?:s|ped|ping|ments?)?|deliver(?:s|y|ies|ed)?|exports?|goods|ma+l|অর্ডার|শিপমেন্ট|ডেলিভারি|মাল)(?:er|ের)?(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Which orders still wait for sample approval?" */
const APPROVAL = new RegExp(
  wordOf(
    'ap+ro+v(?:e|ed|als?|els?)',
    'onumodon',
    'অনুমোদন(?:ের)?',
    'অ্যাপ্রু?ভ(?:াল)?(?:ের)?',
    'এপ্রু?ভ(?:াল)?(?:ের)?',
  ).normalize('NFKC'),
  'iu',
)

/** "Which milestones did we miss?", "kon milestone par hoye gese" */
const MILESTONES_PAST = writtenSo(
  '^(?=[^?]*(?:milestone|মাইলস্টোন))[^?]*(?<![\\p{L}\\p{M}])(?:miss(?:ed)?|late|overdue|behind|pass?ed|reach(?:ed)?|done|hit|par|deri|মিস|দেরি|পার|পৌঁছ)',
)

/**
 * Separates a question about everything from one about a single thing that was not found by name.
 * Only without days, goods, lateness or approval does it decide whether the list is given at all.
 */
const ASKS_FOR_ALL = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:all|any|which|next|coming|everything|what|projects?|milestones?|deadlines?|dates?|kon|sh?ob|প্রজেক্ট|প্রকল্প|মাইলস্টোন|ডেডলাইন|কোন|সব)(?:er|gul[ao]|ের)?(?![\\p{L}\\p{M}])',
)

/** "How many days until the shipment?" */
const HOW_LONG = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:how (?:many days|long)|(?:koto|koy|কত|কয়) ?(?:din|দিন))(?![\\p{L}\\p{M}])',
)

/** Only where the assistant found it by its name */
const NEVER_TYPED = /(?!)/

/** "Is any order going to miss its ship date?", "will we make the ship date", "kono shipment ki late hobe?" */
const ANY_LATE = writtenSo(
  '^(?:(?:is|are|will|do|does|could|might) )?(?:there )?any (?:of (?:our|the) )?(?:orders?|shipments?|deliver(?:y|ies)) [^?]{0,40}?(?:miss|late|delayed|behind)(?!\\p{L})[^?]{0,40}[^\\p{L}]*$',
  '|^will we (?:miss|make|meet|keep|hit|be late with) (?:a|any|the|our) (?:orders?|shipments?|ship dates?|deliver(?:y|ies))(?!\\p{L})[^?]{0,40}[^\\p{L}]*$',
  '|^(?:kono?|কোনো?) (?:order|shipment|delivery|অর্ডার|শিপমেন্ট|ডেলিভারি)(?:er|ের)? [^?]{0,40}?(?:late|deri|miss|pichh?|লেট|দেরি|মিস|পিছ)[^?]{0,40}[?।\\s]*$',
)

export const projectDates = skill({
  name: 'project_dates',
  title: 'Look when a project or an order is to be ready',
  module: 'projects',
  by: 'projects.boot',
  asked: [
    'When does {project} ship?',
    'When is the delivery of {project}?',
    'When is the {project} order due?',
    'Which milestones did we miss?',
    'Which orders ship {when}?',
    'Which shipments go out {when}?',
    '{project} এর ডেলিভারি কবে?',
    '{project} এর শিপমেন্ট কবে যাবে?',
    '{when} কোন কোন অর্ডার শিপমেন্ট হবে?',
  ],
  // The whole sentence goes in under both names: `goods` narrows the list to orders, and `late`
  // picks the answer about lateness.
  hears: text => (ANY_LATE.test(text) ? { goods: text, late: text } : undefined),
  takes: {
    project: someName('the project or the order, by its name', ['projects']),
    when: someDays('the days in which something is to be ready; without it, all that is to come'),
    goods: someForm('only where they ask for orders or shipments, in their words', GOODS),
    approval: someForm(
      'only where they ask which of those still wait for an approval, in their words',
      APPROVAL,
    ),
    step: someForm('a milestone of it, by its whole name', NEVER_TYPED),
    late: someForm('only where they ask which of those will be late, in their words', WILL_BE_LATE),
    past: someForm(
      'only where they ask which milestones were missed or reached, in their words',
      MILESTONES_PAST,
    ),
  },
  // Without a named project, a question about lateness keeps the earlier values and adds `late`.
  // PROBLEM_THERE counts only where `late` was set before, as it says too little by itself.
  // Anything else is left to `whatIsLeft`.
  next: (text, before) =>
    !before.project && (WILL_BE_LATE.test(text) || (before.late && PROBLEM_THERE.test(text)))
      ? { skill: 'project_dates', values: { ...before, late: text } }
      : whatIsLeft(text, before),
  async run(work, { project: said, when, goods, late, approval, step, past }) {
    const { projects, milestones } = await work.ask('projects.boot')
    // Comes before the span is made, so `when` has no effect on past milestones.
    if (past) {
      const project = said ? await projectMeant(work, said, () => true) : undefined
      const of = projects.filter(one => !one.archived && (!project || one.id === project.id))
      return milestonesPast(work, of, milestones)
    }
    // Without days the span begins today and has no real end.
    const { from, to, label } = when ?? { from: work.today, to: '9999', label: 'from today on' }
    // Both ends count. An empty `target` sorts before `from`, so what has no day lies outside the
    // span.
    const isThen = ({ target }: { target: string }) => from <= target && target <= to
    // what was agreed with a buyer mostly stands in its summary alone
    const isAgreed = ({ summary, target }: Project) =>
      daysIn(summary, clockOn(work.today)).some(
        ({ to: day }) => isThen({ target: day }) && (!target || day <= target),
      )
    // Gives finished lines, since callers only count and print them. For approvals the span counts
    // only if they named days: the default one starts today and would drop those overdue. The
    // filters make a new array, so sorting it leaves `milestones` as it was.
    const ahead = (id: string) =>
      milestones
        .filter(milestone => milestone.projectId === id && milestone.progress < 100)
        // one that nobody gave in time is still waited for
        .filter(milestone =>
          approval ? APPROVAL.test(milestone.name) && (!when || isThen(milestone)) : isThen(milestone),
        )
        .sort(byTarget)
        .map(({ name, target }) => `${name}, ${dueDateText(target, work.today)}`)
    // The number of days is added only if they asked how long and the day is still ahead; for
    // today or a past day the date stands alone.
    const endOf = ({ target }: Project) =>
      target
        ? `to be finished by **${dueDateText(target, work.today)}**${HOW_LONG.test(work.asked ?? '') && target > work.today ? `, in ${plural(daysBetween(work.today, target), 'day')}` : ''}`
        : 'no day is set for its end'

    if (said) {
      const project = await projectMeant(work, said, () => true)
      if (!project) return NO_PROJECT
      const name = projectLink(work, project)
      // `step` must equal the milestone's name letter for letter. Otherwise the answer is about
      // the project as a whole.
      const milestone = milestones.find(one => one.projectId === project.id && one.name === step)
      if (milestone)
        return {
          text: [
            `${name} has this milestone:`,
            `- ${milestone.name}, ${milestone.target ? dueDateText(milestone.target, work.today) : 'no day yet'}${milestone.progress < 100 ? '' : ': reached'}`,
          ].join('\n'),
          found: milestone.name,
          stands: { is: reachedOrNot(milestone.progress === 100) },
          isWritten: true,
        }
      // An empty summary leaves no brackets behind.
      const aim = project.summary && ` (${withoutMarks(project.summary)})`
      return {
        text: [`${name}${aim}: ${endOf(project)}.`, ...pointsOf(ahead(project.id), step => step, name)].join(
          '\n',
        ),
        found: project.name,
        stands: { is: reachedOrNot(project.status === 'done') },
        isWritten: true,
      }
    }
    const page = work.link('Projects', 'projects.list')
    // "when do the cartons have to be marked?" isn't answered by all there is
    if (!when && !goods && !late && !approval && !ASKS_FOR_ALL.test(work.asked ?? 'all'))
      return {
        text: `I can’t find that among the projects, their milestones and the work that you see: ask me with the name that it has in ${page}.`,
      }
    const open = projects.filter(({ archived, status }) => !archived && OPEN.has(status))
    if (approval) {
      // With `approval` set, `ahead` returns only milestones whose name speaks of one, so a
      // project without such a milestone drops out here.
      const waiting = open.filter(({ id }) => ahead(id).length)
      return {
        text: waiting.length
          ? [
              `Approvals still to come, by the milestones of ${plural(waiting.length, 'project')}:`,
              ...pointsOf(
                waiting,
                project => `${projectLink(work, project)}: ${ahead(project.id).join('; ')}`,
                page,
              ),
            ].join('\n')
          : `No approval stands among the milestones still ahead: see ${page}.`,
        found: plural(waiting.length, 'project'),
        isWritten: true,
      }
    }
    // Three ways in: the project's own end, a day in its summary, or a milestone ahead. A day in
    // the summary counts only up to the project's end: with an end on 20 June, a summary that says
    // 25 June doesn't bring it in.
    const all = open
      .filter(project => isThen(project) || isAgreed(project) || ahead(project.id).length)
      .sort(byTarget)
    // Nothing marks a project as an order but the words in its name or summary. If none of them
    // speaks of goods, the next line falls back to the whole list, and the answer then says
    // “project” instead of “order”.
    const orders = goods ? all.filter(({ name, summary }) => GOODS.test(`${name} ${summary}`)) : []
    const found = orders.length ? orders : all
    if (!found.length)
      return { text: `No project or order that you can see has a day ${label}: see ${page}.` }
    const [only, ...others] = found
    // One project is answered with its standing. For several, `behind` goes first and `listOf`
    // steps in where it returns nothing.
    if (late && only && !others.length) return standingOfProject(work, only)
    if (late) return behind(work, found) ?? listOf(work, found)
    // If no project in the list ends within the span itself, only milestones brought them in, and
    // the heading says so rather than promise that something will be ready.
    return {
      text: [
        found.some(project => isThen(project) || isAgreed(project))
          ? `**${plural(found.length, orders.length ? 'order' : 'project')}** to be ready or with a milestone ${label}:`
          : `No ${orders.length ? 'order' : 'project or order'} is to be finished ${label}. What is to be reached by then:`,
        ...pointsOf(
          found,
          project =>
            `${projectLink(work, project)}${project.summary && ` (${withoutMarks(project.summary)})`}: ${[endOf(project), ...ahead(project.id)].join('; ')}`,
          page,
        ),
      ].join('\n'),
      found: plural(found.length, 'project'),
      isWritten: true,
    }
  },
})

/** Those whose day is over or whose work is done; what is neither stands among what is to come. */
function milestonesPast(work: Work, projects: Project[], milestones: Milestone[]): Found {
  const page = work.link('Projects', 'projects.list')
  // A milestone without a day is left out, even a reached one. With today at 10 June, one at 80
  // percent due on 9 June is missed, one due on 10 June is not listed yet, and one at 100 percent
  // is listed whatever its day.
  const over = projects.flatMap(project =>
    milestones
      .filter(({ projectId, target }) => projectId === project.id && target)
      .filter(({ target, progress }) => progress === 100 || target < work.today)
      .map(one => ({ ...one, of: projectLink(work, project), isMissed: one.progress < 100 })),
  )
  // The heading counts the missed ones alone while the list takes the reached ones as well: two
  // missed and three reached give “2” above a list made from five.
  const missed = over.filter(({ isMissed }) => isMissed).length
  return {
    text: [
      `${missed ? `**${plural(missed, 'milestone')}** missed` : 'No milestone was missed'}, as far as you can see in ${page}${over.length ? ':' : '.'}`,
      ...pointsOf(
        over.toSorted(byTarget),
        ({ name, of, target, isMissed }) =>
          `${name} (${of}), ${dueDateText(target, work.today)}: ${isMissed ? '**missed**' : 'reached'}`,
        page,
      ),
    ].join('\n'),
    found: plural(missed, 'milestone'),
    isWritten: true,
  }
}

/**
 * One yes or no under three words, so “is it ready?”, “is it approved?” and “is it done?” get the
 * same answer.
 */
const reachedOrNot = (done: boolean) => ({ ready: done, approved: done, done })

/**
 * Projects that are done or canceled stay out of approvals and lists, but one asked for by name is
 * still answered.
 */
const OPEN = new Set<Project['status']>(['planned', 'started', 'paused'])

/** What has no day stands last. */
const byTarget = (one: { target: string }, other: { target: string }) =>
  (one.target || '9999').localeCompare(other.target || '9999')
