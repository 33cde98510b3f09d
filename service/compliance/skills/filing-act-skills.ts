import { type ComplianceBoot, hasProof, mayIn } from '../../../model/compliance/boot'
import { byDue, type ComplianceTask, daysUntil, isTaskOpen } from '../../../model/compliance/task'
import { monthLater, periodText } from '../../../model/dates'
import { dueDateText } from '../../../model/due-date-text'
import { normText, plural, pluralWord } from '../../../model/words'
import { seenIn } from '../../kernel/as-seen'
import { pointsOf } from '../../kernel/points'
import { act, needed, notInPart, oneOf, skill, somebody, somePart, Unclear } from '../../kernel/skill'
import { filingLine, filingLink } from './filing-words'
import { filingMeant, filingsOf, holdsAll, WHICH_FILING } from './find-filing'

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
    'Remind whoever is late with a filing',
  ],
  takes: { part: somePart },
  async run(work, { part }) {
    if (part)
      return notInPart(
        part,
        `I remind all whose filings are late. See whose they are in ${work.link('Compliance', 'compliance.tasks', { f: 'action' })}.`,
      )
    const boot = await filingsOf(work)
    const late = boot.tasks
      .filter(task => isTaskOpen(task) && daysUntil(task.due, work.today) < 0)
      .sort(byDue)
    const owned = late.filter(({ owner }) => owner && owner !== work.me.id)
    const ownerless = late.filter(({ owner }) => !owner)
    const noOwner = ownerless.length
      ? [
          `${ownerless.length} late ${pluralWord(ownerless.length, 'task has', 'tasks have')} no owner to remind:`,
          ...pointsOf(
            ownerless,
            filingLine(work, boot),
            work.link('Compliance', 'compliance.tasks', { f: 'action' }),
          ),
        ]
      : []
    if (!owned.length)
      return { text: ['No late task belongs to somebody else.', ...noOwner].join('\n'), isWritten: true }
    return {
      acts: owned.slice(0, AT_ONCE).map(({ id, t, due, owner }) =>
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
      ...(owned.length > AT_ONCE && { why: `These are the ${AT_ONCE} that are late the longest.` }),
      ...(noOwner.length && { text: noOwner.join('\n') }),
      isWritten: true,
    }
  },
})

/** More on one card than people look through. */
const AT_ONCE = 20

const markFiling = skill({
  name: 'filing_mark',
  title: 'Mark a compliance task',
  module: 'compliance',
  by: 'legacy:apiKxTask',
  asked: [
    'Mark the filing {filing} as {state}',
    'We have filed {filing}',
    'I filed {filing}',
    'The compliance task {filing} is {state}',
    '{filing} জমা দেওয়া হয়েছে',
    '{filing} জমা দিয়ে দিয়েছি',
  ],
  hears(text) {
    const done = saidToBeDone(text)
    if (done) return { filing: done, state: 'done' }
    const [, filed, paid, finished, marked, state = 'done'] = FILED.exec(text) ?? []
    const filing = filed ?? paid ?? finished ?? marked
    return filing ? { filing, state } : undefined
  },
  takes: {
    ...WHICH_FILING,
    state: needed(
      oneOf('where it stands now', {
        Done: [
          'done',
          'filed',
          'paid',
          'submitted',
          'finished',
          'হয়েছে',
          'handed in',
          'joma',
          'জমা',
          'sesh',
          'শেষ',
        ],
        'In progress': ['in progress', 'started', 'চলছে'],
        'Waiting on someone': ['waiting'],
        'To do': ['to do', 'open'],
      }),
      'Where does it stand now?',
    ),
  },
  async run(work, { state, ...which }) {
    const boot = await filingsOf(work)
    const task = filingMeant(boot, which, { isToChange: true })
    if (task.st === state)
      return { text: `${filingLink(work, task)} is marked “${state}” already.`, isWritten: true }
    // "We filed the VAT return" in December is about November, which may be done already
    const isMeant = task.id === which.record?.id || namesPeriod(which.filing, task)
    const earlier = !isMeant && doneBefore(boot, task, which.filing)
    if (state === 'Done' && earlier)
      return { text: `${filingLink(work, earlier)} is done already.`, isWritten: true }
    if (state === 'Done' && !isMeant && isToCome(task, work.today))
      throw new Unclear('filing', {
        question: `The next one is for ${task.per}, which isn’t over yet. Is that done?`,
        options: [{ label: task.t }],
      })
    return { acts: [moveTo(boot, task, state)], isWritten: true }
  },
})

/** "The November VAT return", once it was filed, isn't the one of next November. */
const doneBefore = ({ tasks }: ComplianceBoot, { rid }: ComplianceTask, said = '') =>
  tasks
    .filter(one => rid && one.rid === rid && !isTaskOpen(one))
    .filter(({ t, per }) => holdsAll(t, said) && holdsAll(said, per.split(' ')[0] ?? ''))
    .sort(byDue)
    .at(-1)

/** For this month or a later one. */
const isToCome = ({ per }: ComplianceTask, today: string) =>
  Array.from({ length: 12 }, (_, ahead) => periodText(monthLater(today, ahead))).includes(per)

const namesPeriod = (said = '', { per }: ComplianceTask) => normText(said).includes(normText(per))

/** What is paid or marked is a filing only where it is called like one. */
const CALLED_SO = String.raw`(.*\b(?:vat|tax|tds|mushak|licen[cs]e|return|filing|agm|audit|rjsc)\b.*?)`
const FILED = new RegExp(
  [
    "^(?:i|we)(?:['’]ve| have)? (?:already )?(?:",
    `(?:filed|submitted) (?:the |our )?(.+?)|paid (?:the |our )?${CALLED_SO})[.!]*$`,
    `|^(?:i|we)(?:['’]?m| am|['’]?re| are) (?:already )?(?:done|finished|through) with (?:the |our )?(?=${CALLED_SO.replace('(', '(?:')})([^,.?!]{3,60})[.!]*$`,
    `|^(?:please )?mark (?:the |our )?${CALLED_SO} as (done|filed|paid|submitted|in progress|started|waiting)[.!]*$`,
  ].join(''),
  'i',
)

/** "Advance income tax paid today, mark it done", "vat return joma dise, done kore dao" */
export const saidToBeDone = (text: string) =>
  text.length < LONGEST ? DONE_MARK_IT.exec(text)?.groups?.filing : undefined
const LONGEST = 200
const DONE_MARK_IT = new RegExp(
  `^(?:(?:i|we)(?:['’]ve| have)? (?:filed|submitted|paid) )?(?:the |our )?${CALLED_SO.replace('(', '(?<filing>')}(?: (?:is|was|has been|ta|টা))?(?: (?:paid|filed|submitted|done|pay|file|submit|joma|kor(?:e|lam|si|e?chh?i)|জমা|করে|(?:di[sy]|ho[iy]|দিয়ে|হয়ে|দিছ|হইছ)[\\p{L}\\p{M}]*|today|yesterday|already|aa?j(?:ke)?|kal(?:ke)?|আজ(?:কে)?|কাল(?:কে)?))*[,.;।]? (?:(?:so|and|please|pls|now|eta|ota|এটা|ওটা) )*(?:(?:mark|set|tick) (?:it|this|that)(?: off)?(?: as)?(?: (?:done|paid|filed|finished))?|(?:done|shesh|complete|ডান|শেষ)(?: mark)? (?:kor|কর)[\\p{L}\\p{M}]*(?: [dদ][\\p{L}\\p{M}]*)?)[\\s.!।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

const assign = skill({
  name: 'filing_assign',
  title: 'Give a compliance task to somebody',
  module: 'compliance',
  by: 'legacy:apiKxTask',
  asked: [
    'Give the filing {filing} to {who}',
    'Make {who} responsible for the filing {filing}',
    '{who} কে {filing} এর দায়িত্ব দাও',
  ],
  // else it would be looked for among work items
  hears(text) {
    const [, filing, who] = GIVEN_TO.flatMap(form => form.exec(text) ?? [])
    return filing && who ? { filing, who } : undefined
  },
  takes: { ...WHICH_FILING, who: needed(somebody('who looks after it from now on'), 'Who shall do it?') },
  async run(work, { who, filing = '', record }) {
    const boot = await filingsOf(work)
    const which = { filing: filing.replace(REASON, ''), record }
    const { id, t, owner } = filingMeant(boot, which, { isToChange: true })
    if (owner === who.id) return { text: `${who.name} looks after “${t}” already.`, isWritten: true }
    const takesIt = !owner && who.id === work.me.id
    if (!mayIn(boot, 'assign') && !takesIt)
      return {
        text: `You can’t give “${t}” to somebody yourself, so I changed nothing. Ask an owner, or tell ${who.name} what to do: I can write the message.`,
        isWritten: true,
      }
    return {
      acts: [
        act('legacy:apiKxTask', [id, { owner: who.id }], {
          title: `Give “${t}” to ${who.name}`,
          details: [
            { k: 'Task', v: t },
            { k: 'Owner', v: `${boot.names[owner] ?? 'Nobody'} → ${who.name}` },
          ],
          show: { page: 'compliance.tasks', params: { task: id } },
          seen: asItStands({ id, owner }),
        }),
      ],
      isWritten: true,
    }
  },
})

/** For a yes that comes after somebody else gave it on or moved it. */
const asItStands = (task: Pick<ComplianceTask, 'id'> & Partial<Pick<ComplianceTask, 'owner' | 'st'>>) =>
  seenIn('legacy:apiKxBoot', [], { tasks: [task] })

/** "I'm off on Monday, VAT return er kaj ta …" */
const REASON = /^.*[,;।] */su

const GIVEN_TO = [
  `(?:please )?(?:assign|give|hand) (?:the |our )?${CALLED_SO} to (\\p{L}[\\p{L} .]{1,40}?)`,
  // "Income tax er kaj ta Sharmin ke dao", "VAT return Rafiqul korbe"
  `${CALLED_SO}(?: ?er)? (?:kaj|task|dayitto|কাজ|দায়িত্ব)(?: ?(?:ta|ti|টা|টি))? (\\p{L}[\\p{L}\\p{M} .]{1,40}?) ?(?:ke|কে) (?:diye |দিয়ে )?(?:dao|daw|den|din|দাও|দেন|দিন)`,
  `${CALLED_SO} (?!(?:ke|k|kobe|kokhon|kivabe|ki|ami|amra|ekhon|pore|কে|কবে|কখন|কীভাবে|কি|আমি|আমরা|পরে) )([\\p{L}\\p{M}]{3,20}) (?:korbe|করবে)n?`,
].map(form => new RegExp(`^${form}[.!।]*$`.normalize('NFKC'), 'iu'))

const HELP = new RegExp(
  `^(?:please )?help me (?:with|file|to file|pay) (?:the |our )?${CALLED_SO}[.!]*$`,
  'i',
)

export const helpWithFiling = skill({
  name: 'filing_help',
  title: 'Look what a compliance task needs next',
  module: 'compliance',
  by: 'legacy:apiKxDetail',
  asked: [
    'Help me with the filing {filing}',
    'What is the next step of {filing}?',
    '{filing} এর পরের ধাপ কী?',
  ],
  hears(text) {
    const filing = HELP.exec(text)?.[1]
    return filing ? { filing } : undefined
  },
  takes: WHICH_FILING,
  async run(work, which) {
    const boot = await filingsOf(work)
    const task = filingMeant(boot, which)
    const steps = task.rid ? (await work.ask('legacy:apiKxGuide', task.rid)).steps : []
    const next = steps.find((_step, place) => !task.sd.includes(place))
    const ticked = steps.length ? `, ${task.sd.length} of ${plural(steps.length, 'step')} ticked` : ''
    const text = [
      filingLine(work, boot)(task),
      `Status: ${task.st}${ticked}.`,
      ...(next ? [`**Next: ${next.t}.** ${next.d}`] : []),
      ...(next?.doc ? [`Upload there when you have it: ${next.doc}.`] : []),
    ].join('\n')
    const proposed = isTaskOpen(task) && nextAct(boot, task, steps.length > 0 && !next)
    if (proposed) return { text, ...proposed, isWritten: true }
    return { text: [text, task.details].filter(Boolean).join('\n'), found: task.t, isWritten: true }
  },
})

/** The one step that moves it on, for whoever looks after it or could. */
function nextAct(boot: ComplianceBoot, task: ComplianceTask, isAllTicked: boolean) {
  const { id, t, owner, st } = task
  const me = boot.me.id
  if (!owner)
    return {
      acts: [
        act('legacy:apiKxTask', [id, { owner: me }], {
          title: `Take “${t}”`,
          details: [
            { k: 'Task', v: t },
            { k: 'Owner', v: 'Nobody → you' },
          ],
          show: { page: 'compliance.tasks', params: { task: id } },
          seen: asItStands({ id, owner }),
        }),
      ],
      why: 'Nobody looks after it yet.',
    }
  if (owner !== me) return undefined
  if (isAllTicked && hasProof(boot, task))
    return { acts: [moveTo(boot, task, 'Done')], why: 'Every step is ticked, and the proof is there.' }
  if (st === 'To do')
    return { acts: [moveTo(boot, task, 'In progress')], why: 'Others see that you are on it.' }
  return undefined
}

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
    seen: asItStands({ id: task.id, st: task.st }),
    // whoever looks after it is reminded no more
    ...(st === 'Done' && task.owner && task.owner !== boot.me.id && { weight: 'danger' }),
  })

/** For “Ask Vexo” on a task: the same, without doing any of it. */
const aboutFiling = skill({
  name: 'filing_about',
  title: 'Look at a compliance task',
  module: 'compliance',
  by: 'legacy:apiKxDetail',
  asked: ['What should I know or do about this compliance task?'],
  hears: text => (/^what should i know or do about this compliance task\b/i.test(text) ? {} : undefined),
  takes: WHICH_FILING,
  async run(work, which) {
    const { text = '' } = await helpWithFiling.run(work, which)
    return { text, found: '1 task', isWritten: true }
  },
})

export const filingActSkills = [remindOwners, markFiling, assign, helpWithFiling, aboutFiling]
