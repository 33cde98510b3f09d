/*
 * Answers questions about finished work. The wording is matched first, which may also yield a
 * project name or a sign that people mean their own work. Those values, with a period, a person or
 * a group, go to `run`, which has `finishedSince` read the whole list from the first day on and
 * then narrows it in memory. The reply is one sentence when nothing is left, or else a list with
 * the newest first. Asked “by whom?” next, the skill runs again with the same values.
 */
import { addDays, dayOfMoment, daysBetween, monthStart, shortDay } from '../../../model/dates'
import type { ItemsPage } from '../../../model/projects/methods'
import type { WorkItem } from '../../../model/projects/work'
import { plural, pluralWord } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { pastDays, skill, somebody, someForm, someGroup, someName, type Work } from '../../kernel/skill'
import { namesDay } from './due-in-message'
import { itemLink } from './find-item'
import { projectLink, projectMeant } from './project-skills'

/** "Ei mashe amar koyta kaj sesh hoise?", "ajke ki ki sesh korlam?": where nobody says “we”, it is what they did themselves. */
const OWN = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:i|my|ami|amar|আমি|আমার)(?![\\p{L}\\p{M}])|(?:kor(?:lam|si|e?chh?i)|কর(?:লাম|ছি|েছি|সি))(?=[^\\p{L}\\p{M}]*$)',
)
/**
 * Where this fits, `run` no longer narrows the answer to the caller, even if `OWN` fits too.
 */
const OURS = writtenSo('(?<![\\p{L}\\p{M}])am(?:ra|ader)(?!\\p{L})|আম(?:রা|াদের)(?![\\p{L}\\p{M}])')

export const workDone = skill({
  name: 'work_done',
  title: 'Look what was finished',
  module: 'projects',
  by: 'projects.issues',
  asked: [
    'What did I finish {when}?',
    'Which tasks got done {when}?',
    'What have I done {when}?',
    'How many tasks were finished {when}?',
    'What did {who} finish {when}?',
    'What did {who} get done {when}?',
    'What did {who} do {when}?',
    'আমি {when} কী কী কাজ শেষ করেছি?',
    '{when} কোন কোন কাজ শেষ হয়েছে?',
    '{who} {when} কী কী কাজ শেষ করেছে?',
    '{when} কয়টা কাজ শেষ হয়েছে?',
  ],
  hears(text) {
    // `flatMap` flattens the match arrays, so `said` is the whole match of the first form that
    // fits, and undefined when neither does.
    const [said] = DONE.flatMap(form => form.exec(text) ?? [])
    // "what was done on the sixth floor"
    if (IN_SOMETHING.test(text) && !namesDay(text)) return undefined
    // The name ends before words of time: “on Nordhem in January” gives “Nordhem”. “on Sunday”
    // fits the same pattern, so a name that reads as a day is dropped below.
    const { project } = ON_PROJECT.exec(text)?.groups ?? {}
    return said === undefined
      ? undefined
      : {
          ...(OWN.test(text) && { whose: 'own' }),
          ...(project && !namesDay(project) && { project }),
        }
  },
  takes: {
    when: pastDays('when it was finished; without it, this month'),
    who: somebody('who had it; without it, everybody'),
    group: someGroup,
    project: someName('only what belongs to one project, by its name', ['projects']),
    whose: someForm('only where they ask for their own, in their words', OWN),
    ours: someForm('only where they ask for what “we” did', OURS),
  },
  // each stands with who had it
  next: (text, values) => (BY_WHOM.test(text) ? { skill: 'work_done', values } : undefined),
  async run(work, { when, who, group, project: called, whose, ours }) {
    const project = called && (await projectMeant(work, called, () => true))
    // Without a period, a project is looked at over a year and anything else from the first of the
    // month: asked on 15 June, that is 1 to 15 June.
    const { from, to, label } = when ?? {
      ...(project
        ? { from: addDays(work.today, -A_YEAR), to: work.today, label: 'in the last 12 months' }
        : { from: monthStart(work.today), to: work.today, label: 'this month' }),
    }
    // A period that starts after today is answered before any reading, since `finishedSince` would
    // otherwise ask for zero days or fewer.
    if (from > work.today) return { text: `Nobody has finished anything ${label} yet.` }
    // “my team” is more than they themselves
    const owner = who?.id ?? (whose && !ours && !group && work.me.id)
    // Both end days count: 1 to 3 March keeps what was done on any of the three. A named person
    // goes before “my”, and where `owner` is empty that condition falls away, as do those for a
    // project or group that wasn't given.
    const isMeant = ({ assigneeId, projectId, doneAt }: WorkItem) => {
      const day = doneAt && dayOfMoment(doneAt)
      return (
        day &&
        day >= from &&
        day <= to &&
        (!project || projectId === project.id) &&
        (!owner || assigneeId === owner) &&
        (!group || group.has(assigneeId))
      )
    }
    // The list is asked only how far back to go, so what was finished after `to` comes along and
    // is dropped here.
    const done = (await finishedSince(work, from)).filter(isMeant)
    const page = work.link('Items', 'projects.issues')
    // Empty when no one person is meant; the sentences below then turn to the passive.
    const by = owner ? (owner === work.me.id ? 'You' : work.person(owner, who?.name ?? '')) : ''
    // Each part brings its own leading space, so they join straight onto the sentence. The group
    // is left unsaid when one person is named.
    const where = [group && !owner && ` ${group.label}`, project && ` of ${projectLink(work, project)}`]
      .filter(Boolean)
      .join('')
    if (!done.length)
      return {
        text: `${by ? `${by} finished no work item${where}` : `No work item${where} was finished`} ${label}, as far as you can see in ${page}.`,
      }
    const count = `**${plural(done.length, 'work item')}**`
    // Each point names who had the item only when the answer isn't about one person, since the
    // heading says it otherwise.
    return {
      text: [
        by
          ? `${by} finished ${count}${where} ${label}:`
          : `${count}${where} ${pluralWord(done.length, 'was', 'were')} finished ${label}:`,
        ...pointsOf(
          done.toSorted((one, other) => other.doneAt.localeCompare(one.doneAt)),
          item =>
            `${itemLink(work, item)}: ${[!owner && item.assigneeName, shortDay(dayOfMoment(item.doneAt))].filter(Boolean).join(', ')}`,
          page,
        ),
      ].join('\n'),
      found: plural(done.length, 'item'),
      isWritten: true,
    }
  },
})

/**
 * In days. The label “in the last 12 months” in `run` is written out, so the two have to change
 * together.
 */
const A_YEAR = 365

/** "What did we finish this month?", "ami ki ki korsi": what is due then is no answer. */
const DONE = [
  '^(?:and |so )?(?:what|(?:which|how many) (?:of (?:my|our) )?(?:tasks?|items?|things)|how much work) (?:(?:did|have) (?:i|we) (?:already )?(?:finish(?:ed)?|completed?|get done|done)|(?:got|was|were|is|are|ha(?:s|ve) been) (?:already )?(?:done|finished|completed))(?! (?:\\S+ )?(?:wrong|to|for|with|by|late|on time|project)(?!\\p{L}))(?!.* (?:project|order)(?!\\p{L}))',
  '(?<![\\p{L}\\p{M}])(?:(?:ami|amra|আমি|আমরা) (?:\\S+ ){0,3})?(?:ki ki|kon kon|(?:koy|koto) ?(?:ta|gul[ao])|(?:কী|কি) (?:কী|কি)|কোন কোন|(?:কয়|কত) ?(?:টা|গুলো)) (?:(?:kaj|task|কাজ|টাস্ক) )?(?:(?:sh?esh?|done|complete|শেষ) )?(?:kor(?:s|chh?|echh?)i|করেছি|করছি|করলাম|(?<=(?:sh?esh?|done|complete|শেষ) )(?:ho(?:i|y|ye)(?:s|chh?)e|হয়েছে|হইছে|হলো))[^\\p{L}\\p{M}]*$',
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

/**
 * This fits “on Sunday” as well as “on the sixth floor”, which is why `hears` turns a text down
 * only if it names no day.
 */
const IN_SOMETHING = / (?:on|in|for) (?:the |our )?\p{L}/iu

/** "How many items did we finish in January on Nordhem?" */
const ON_PROJECT =
  / on (?:the |our )?(?<project>(?!time(?!\p{L})|my |our )\p{L}[^,;?]{2,60}?)(?= (?:in|this|last|during|since|so far|yet)(?!\p{L})|[\s?.!]*$)/iu

/**
 * Tied to both ends of the message, so the question has to stand alone: “and by whom?” fits, “who
 * did it yesterday” doesn't.
 */
const BY_WHOM = new RegExp(
  '^(?:(?:and|ar|আর) )?(?:by wh(?:om|o)|who (?:did|finished|completed) (?:it|them|those|these|that)|(?:ke|ke ke|kara|কে|কে কে|কারা) (?:kor|sh?esh kor|কর|শেষ কর)[\\p{L}\\p{M}]+)[^\\p{L}\\p{M}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** The list has what is open first, and then what was finished last. */
async function finishedSince(work: Work, from: string) {
  const done: WorkItem[] = []
  let cursor: string | undefined
  // Open items may fill the first pages, so a page without finished ones doesn't mean the end;
  // only a missing `next` does. The first round sends no cursor and so starts at the top.
  do {
    // Today counts as a day too: from 1 June, asked on 15 June, is 14 + 1 = 15 days.
    const asked = { doneDays: daysBetween(from, work.today) + 1, cursor }
    const page = (await work.ask('projects.issues', asked)) as ItemsPage
    done.push(...page.rows.filter(({ doneAt }) => doneAt))
    cursor = page.next
  } while (cursor)
  return done
}
