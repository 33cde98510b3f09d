import {
  type ComplianceBoot,
  canEditTask,
  currentTaskOfRule,
  hasProof,
  mayIn,
} from '../../../model/compliance/boot'
import { overviewOf } from '../../../model/compliance/overview'
import { byDue, type ComplianceTask, isTaskOpen, taskStatus } from '../../../model/compliance/task'
import { addDays } from '../../../model/dates'
import { dueDateText } from '../../../model/due-date-text'
import { joinNames } from '../../../model/names'
import { plural, pluralWord, withFullStop } from '../../../model/words'
import { act, needed, oneOf, skill, someDays, someText, type Work } from '../../kernel/skill'
import { firstLines, MOST } from '../../kernel/skill-answers'
import { filingLink, filingMeant, filingsOf, rulesFor, WHICH_FILING } from './find-filing'

const filingsDue = skill({
  name: 'filings_due',
  title: 'Look which filings are due',
  module: 'compliance',
  by: 'legacy:apiKxBoot',
  asked: [
    "What's due {when}?",
    'Which filings are due {when}?',
    'What do we have to file with the government {when}?',
    'Which legal deadlines are coming up?',
    'সামনে কোন কোন রিটার্ন বা ফাইলিং আছে?',
  ],
  takes: { when: someDays('the days to look at; without it, the next 30') },
  async run(
    work,
    { when = { from: work.today, to: addDays(work.today, 30), label: 'in the next 30 days' } },
  ) {
    const boot = await filingsOf(work)
    if (boot.setup.needed) return notSetUp(work)
    const open = boot.tasks.filter(task => isTaskOpen(task) && !task.backlog)
    const due = open.filter(task => task.due >= when.from && task.due <= when.to).sort(byDue)
    const late = open.filter(task => task.due && task.due < when.from && task.due < work.today).length
    const page = work.link('Compliance', 'compliance.tasks', { f: 'open' })
    const isAlsoLate = late
      ? ` ${late} more ${pluralWord(late, 'is', 'are')} late already: see ${work.link('what is late', 'compliance.tasks', { f: 'late' })}.`
      : ''
    if (!due.length) return { text: `No filing is due ${when.label}${asFarAsSeen(boot)}.${isAlsoLate}` }
    return {
      text: [
        `${plural(due.length, 'filing')} ${pluralWord(due.length, 'is', 'are')} due ${when.label}${asFarAsSeen(boot)}.${isAlsoLate}`,
        ...firstLines(due.map(filingLine(work, boot)), page),
      ].join('\n'),
      found: plural(due.length, 'filing'),
      isWritten: true,
    }
  },
})

const whenDue = skill({
  name: 'filing_day',
  title: 'Look when a filing is due',
  module: 'compliance',
  by: 'legacy:apiKxBoot',
  asked: [
    'When is {filing} due?',
    'When do we have to pay {filing}?',
    'By when must we file {filing}?',
    '{filing} কবে দিতে হবে?',
  ],
  takes: { filing: needed(someText('what is filed or paid, such as “VAT”'), 'Which filing?') },
  async run(work, { filing }) {
    const boot = await filingsOf(work)
    if (boot.setup.needed) return notSetUp(work)
    const next = rulesFor(filing, boot)
      .flatMap(({ id }) => currentTaskOfRule(boot, id) ?? [])
      .filter(isTaskOpen)
      .sort(byDue)
    if (!next.length) return { text: `Nothing open in Compliance is about “${filing}”${asFarAsSeen(boot)}.` }
    return {
      text: firstLines(next.map(filingLine(work, boot)), work.link('Compliance', 'compliance.tasks')).join(
        '\n',
      ),
      found: plural(next.length, 'filing'),
      isWritten: true,
    }
  },
})

const health = skill({
  name: 'compliance_health',
  title: 'Look how Compliance stands',
  module: 'compliance',
  by: 'legacy:apiKxBoot',
  asked: [
    'Summarise our compliance health',
    'How are we doing on compliance?',
    'Are all our filings on time?',
    'আমাদের কমপ্লায়েন্সের অবস্থা কেমন?',
  ],
  takes: {},
  async run(work) {
    const boot = await filingsOf(work)
    if (boot.setup.needed) return notSetUp(work)
    const { counts, doneThisYear, onTime, next, next30, noOwner } = overviewOf(boot)
    const behind = counts.late + counts.backlog
    const count = (many: number, what: string, f: string) =>
      many ? [`- ${work.link(`${many} ${what}`, 'compliance.tasks', { f })}`] : []
    return {
      text: [
        behind
          ? `**${plural(behind, 'filing')} ${pluralWord(behind, 'needs', 'need')} clearing first**${asFarAsSeen(boot)}: penalties grow with time.`
          : `**Nothing is late**${asFarAsSeen(boot)}.`,
        ...count(counts.late, 'late', 'late'),
        ...count(counts.backlog, 'pending from before you began here', 'backlog'),
        ...count(next30.length, 'due in the next 30 days', 'month'),
        ...count(noOwner.length, 'without an owner, due within 60 days', 'noowner'),
        ...(doneThisYear.length
          ? [`- ${doneThisYear.length} done this financial year, ${onTime.length} of them on time`]
          : []),
        ...(next ? [`Next: ${filingLink(work, next)}, ${dueDateText(next.due, work.today)}.`] : []),
      ].join('\n'),
      found: behind ? `${behind} late` : 'nothing late',
    }
  },
})

const howToMeet = skill({
  name: 'obligation_guide',
  title: 'Look up how an obligation is met',
  module: 'compliance',
  by: 'legacy:apiKxGuide',
  asked: [
    'What does a {obligation} need in Bangladesh?',
    'How do we file the {obligation}?',
    'What papers do we need for the {obligation}?',
    'What happens if we miss the {obligation}?',
    '{obligation} করতে কী কী লাগে?',
  ],
  takes: {
    obligation: needed(
      someText('the filing, licence or duty, such as “trade licence renewal”'),
      'Which one?',
    ),
  },
  async run(work, { obligation }) {
    const boot = await filingsOf(work)
    const [rule, ...others] = rulesFor(obligation, boot)
    if (!rule) return { text: `Compliance holds no guide about “${obligation}”.` }
    const { summary, before, steps, docs, notes } = await work.ask('legacy:apiKxGuide', rule.id)
    const task = currentTaskOfRule(boot, rule.id)
    const list = (title: string, points: string[]) =>
      points.length ? [`**${title}:**`, ...points.map(point => `- ${point}`)] : []
    return {
      text: [
        `**${rule.t}**${rule.auth && ` (${rule.auth})`}${summary && `: ${summary}`}`,
        ...list('Have ready', before),
        ...list(
          'What to do',
          steps.map(({ t, d }) => (d ? `${t}: ${d}` : t)),
        ),
        ...list('Keep', docs),
        ...(rule.miss ? [`If it is missed: ${withFullStop(rule.miss)}`] : []),
        ...(notes ? [`To confirm with an adviser: ${withFullStop(notes)}`] : []),
        ...(task && isTaskOpen(task)
          ? [`Yours is due ${dueDateText(task.due, work.today)}: ${filingLink(work, task)}.`]
          : []),
        ...(others.length ? [`I also know: ${joinNames(others.slice(0, 4).map(({ t }) => t))}.`] : []),
      ].join('\n'),
      found: rule.t,
      isWritten: true,
    }
  },
})

const remindOwners = skill({
  name: 'filings_remind',
  title: 'Remind the owners of late filings',
  module: 'compliance',
  by: 'legacy:apiKxRemind',
  asked: [
    'Remind owners of overdue tasks',
    'Remind everybody whose filings are late',
    'Nudge the people with late compliance tasks',
    'যাদের ফাইলিং দেরি হয়েছে তাদের মনে করিয়ে দাও',
  ],
  takes: {},
  async run(work) {
    const boot = await filingsOf(work)
    if (!mayIn(boot, 'notify'))
      return { text: 'You may not send reminders in Compliance. An owner can give you that.' }
    const late = boot.tasks.filter(task => taskStatus(task, work.today) === 'late').sort(byDue)
    const owned = late.filter(({ owner }) => owner && owner !== work.me.id)
    const ownerless = late.filter(({ owner }) => !owner)
    const noOwner = ownerless.length
      ? [
          `${ownerless.length} late ${pluralWord(ownerless.length, 'task has', 'tasks have')} no owner to remind:`,
          ...firstLines(
            ownerless.map(filingLine(work, boot)),
            work.link('Compliance', 'compliance.tasks', { f: 'late' }),
          ),
        ]
      : []
    if (!owned.length) return { text: ['No late task belongs to somebody else.', ...noOwner].join('\n') }
    return {
      acts: owned.slice(0, MOST).map(({ id, t, due, owner }) =>
        act('legacy:apiKxRemind', [id], {
          title: `Remind ${boot.names[owner]} of “${t}”`,
          details: [
            { k: 'To', v: boot.names[owner] ?? '' },
            { k: 'Task', v: t },
            { k: 'Was due', v: dueDateText(due, work.today) },
          ],
          show: { page: 'compliance.tasks', params: { task: id } },
          weight: 'danger',
        }),
      ),
      ...(noOwner.length && { text: noOwner.join('\n') }),
    }
  },
})

const markFiling = skill({
  name: 'filing_mark',
  title: 'Mark a compliance task',
  module: 'compliance',
  by: 'legacy:apiKxTask',
  asked: [
    'Mark the filing {filing} as {state}',
    'We have filed {filing}',
    'The compliance task {filing} is {state}',
    '{filing} জমা দেওয়া হয়েছে',
  ],
  hears(text) {
    const filing = /^we(?:['’]ve| have)? (?:already )?(?:filed|submitted) (?:the |our )?(.+?)[.!]*$/i.exec(
      text,
    )?.[1]
    return filing ? { filing, state: 'done' } : undefined
  },
  takes: {
    ...WHICH_FILING,
    state: needed(
      oneOf('where it stands now', {
        Done: ['done', 'filed', 'paid', 'submitted', 'finished', 'হয়েছে'],
        'In progress': ['in progress', 'started', 'চলছে'],
        'Waiting on someone': ['waiting'],
        'To do': ['to do', 'open'],
      }),
      'Where does it stand now?',
    ),
  },
  async run(work, { state, ...which }) {
    const boot = await filingsOf(work)
    const task = filingMeant(boot, which)
    if (task.st === state) return { text: `${filingLink(work, task)} is marked “${state}” already.` }
    return { acts: [moveTo(boot, task, state)] }
  },
})

const helpWithFiling = skill({
  name: 'filing_help',
  title: 'Look what a compliance task needs next',
  module: 'compliance',
  by: 'legacy:apiKxDetail',
  asked: [
    'Help me get this done',
    'Help me with this compliance task',
    'What is the next step of {filing}?',
    'এই ফাইলিংটা করতে সাহায্য করো',
  ],
  takes: WHICH_FILING,
  async run(work, which) {
    const boot = await filingsOf(work)
    const task = filingMeant(boot, which)
    const steps = task.rid ? (await work.ask('legacy:apiKxGuide', task.rid)).steps : []
    const place = steps.findIndex((_step, at) => !task.sd.includes(at))
    const step = steps[place]
    const text = [
      filingLine(work, boot)(task).replace(/^- /, ''),
      `Status: ${task.st}${steps.length ? `, ${steps.length - stepsLeft(steps, task)} of ${plural(steps.length, 'step')} ticked` : ''}.`,
      ...(step ? [`**Next: ${step.t}.** ${step.d}`] : []),
      ...(step?.doc ? [`Upload here when you have it: ${step.doc}.`] : []),
      ...(!step && task.details ? [task.details] : []),
    ].join('\n')
    const may = isTaskOpen(task) && canEditTask(boot, task)
    if (may && steps.length && !step && hasProof(boot, task))
      return {
        text,
        acts: [moveTo(boot, task, 'Done')],
        why: 'Every step is ticked, and the proof is there.',
      }
    if (may && task.st === 'To do')
      return { text, acts: [moveTo(boot, task, 'In progress')], why: 'Others see that somebody is on it.' }
    return { text, found: task.t, isWritten: true }
  },
})

const stepsLeft = (steps: unknown[], { sd }: ComplianceTask) =>
  steps.filter((_step, at) => !sd.includes(at)).length

const moveTo = (boot: ComplianceBoot, task: ComplianceTask, st: ComplianceTask['st']) =>
  act('legacy:apiKxTask', [task.id, { st }], {
    title: `Mark “${task.t}” as ${st}`,
    details: [
      { k: 'Task', v: task.t },
      { k: 'Status', v: `${task.st} → ${st}` },
      ...(st === 'Done' && !hasProof(boot, task)
        ? [{ k: 'Proof', v: 'None yet: add the challan, the receipt or a note' }]
        : []),
    ],
    show: { page: 'compliance.tasks', params: { task: task.id } },
  })

const filingLine =
  (work: Work, { names }: ComplianceBoot) =>
  (task: ComplianceTask) => {
    const { due, owner } = task
    const day =
      due && `${due < work.today && isTaskOpen(task) ? 'was due' : 'due'} ${dueDateText(due, work.today)}`
    return `- ${filingLink(work, task)}: ${[day, names[owner] || 'no owner'].filter(Boolean).join(', ')}`
  }

const asFarAsSeen = (boot: ComplianceBoot) => (mayIn(boot, 'see_all') ? '' : ', as far as you can see')

const notSetUp = (work: Work) => ({
  text: `${work.link('Compliance', 'compliance.overview')} isn’t set up yet. An owner answers a few questions there, and the deadlines follow.`,
})

export const filingSkills = [filingsDue, whenDue, health, howToMeet, remindOwners, markFiling, helpWithFiling]
