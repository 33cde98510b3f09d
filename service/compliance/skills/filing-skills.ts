import { type ComplianceBoot, currentTaskOfRule, mayIn } from '../../../model/compliance/boot'
import { periodName } from '../../../model/compliance/due-dates'
import { overviewOf } from '../../../model/compliance/overview'
import { byDue, type ComplianceTask, isBehind, isTaskOpen, taskStatus } from '../../../model/compliance/task'
import {
  addDays,
  dayOfMoment,
  MONTH_ABBR,
  MONTH_NAMES,
  monthYear,
  periodText,
  shortDate,
} from '../../../model/dates'
import { dueDateText } from '../../../model/due-date-text'
import { joinNames } from '../../../model/names'
import { periodOf } from '../../../model/periods'
import type { WorkItem } from '../../../model/projects/work'
import { plural, pluralWord, withFullStop } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { NOT_WHO_RENEWS } from '../../documents'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import {
  type Found,
  needed,
  oneOf,
  skill,
  somebody,
  someDays,
  someForm,
  someMonth,
  someText,
  Unclear,
  type Work,
  wordOf,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { saidToBeDone } from './filing-act-skills'
import { asFarAsSeen, filingLine, filingLink, notSetUp } from './filing-words'
import { filingsNamed, someSorts } from './filings-named'
import { FILINGS, filingsOf, holdsAll, rulesFor, wordsOf } from './find-filing'
import { depositByBooks, paidByBooks } from './paid-by-books'

const filingsDue = skill({
  name: 'filings_due',
  title: 'Look which filings are due',
  module: 'compliance',
  by: 'legacy:apiKxBoot',
  asked: [
    'Which filings are due {when}?',
    'Which VAT and TDS deadlines are coming {when}?',
    'When is the next deadline?',
    'When is the next tax deadline?',
    'What do we have to file with the government {when}?',
    'Which legal deadlines are coming up?',
    'Which tax do we have to pay {when}?',
    'Which filings does {who} have?',
    'What is due {when} in Compliance?',
    'সামনে কোন কোন রিটার্ন বা ফাইলিং আছে?',
    'Do I have to file anything {when}?',
    'Which returns are due {when}?',
    'What government deadlines do we have {when}?',
    '{when} কোন রিটার্ন জমা দিতে হবে?',
    'What do we have to hand in {when}?',
    'Do we have to file anything {when}?',
    'Is any tax due {when}?',
    '{when} সরকারকে কী কী জমা দিতে হবে?',
    'কোন কোন ট্যাক্স সামনে দিতে হবে?',
    'What do we have to file next?',
    'Which government work is coming up?',
    'Which filings are late?',
    'কোন ফাইলিংগুলো দেরি হয়ে গেছে?',
    'সামনে কোন কোন ফাইলিং আছে?',
  ],
  takes: {
    when: someDays('the days to look at; without it, the next 30'),
    who: somebody('whose they are; without it, those of everybody'),
    sorts: someSorts,
    about: oneOf('where they ask for what goes to the tax office alone', {
      tax: ['taxes', 'pay the government', 'nbr', 'ট্যাক্স', 'কর', 'এনবিআর'],
    }),
    state: oneOf('where they ask only for what is late', {
      late: ['overdue', 'missed', 'deri', 'দেরি', 'লেট'],
    }),
  },
  async run(work, { when: asked, who, sorts, about, state }) {
    const when = asked ?? { from: work.today, to: addDays(work.today, 30), label: 'in the next 30 days' }
    const boot = await filingsOf(work)
    if (boot.setup.needed) return notSetUp(work)
    const toTaxOffice = new Set(boot.rules.flatMap(({ id, auth }) => (/\bNBR\b/.test(auth) ? id : [])))
    const named = filingsNamed(boot, sorts)
    const open = boot.tasks.filter(
      task =>
        isTaskOpen(task) &&
        (!who || task.owner === who.id) &&
        (!about || toTaxOffice.has(task.rid) || (!task.rid && /\b(?:tax|VAT)\b/.test(task.t))) &&
        named.has(task),
    )
    const whose = `${named.label || (about ? ' for the tax office' : '')}${who ? ` of ${who.name}` : ''}`
    if (state) {
      // days that are still to come hold nothing late
      const then = asked && asked.to < work.today ? asked : undefined
      const isLate = (task: ComplianceTask) =>
        isBehind(task, work.today) && (!then || (task.due >= then.from && task.due <= then.to))
      const overdue = open.filter(isLate).sort(byDue)
      const list = work.link('Compliance', 'compliance.tasks', { f: 'action' })
      const that = `${whose}${then ? ` that was due ${then.label}` : ''}`
      return overdue.length
        ? {
            text: [
              `**${plural(overdue.length, 'filing')}**${whose}${then ? ` due ${then.label}` : ''} ${pluralWord(overdue.length, 'is', 'are')} late${asFarAsSeen(boot)}:`,
              ...pointsOf(overdue, filingLine(work, boot), list),
            ].join('\n'),
            found: plural(overdue.length, 'filing'),
            isWritten: true,
          }
        : { text: `No filing${that} is late${asFarAsSeen(boot)}: see ${list}.` }
    }
    const due = open.filter(task => task.due >= when.from && task.due <= when.to).sort(byDue)
    const late = open.filter(task => task.due && task.due < when.from && task.due < work.today).length
    const page = work.link('Compliance', 'compliance.tasks', { f: 'open' })
    const isAlsoLate = late
      ? ` ${late}${due.length ? ' more' : ''} ${pluralWord(late, 'is', 'are')} late already: see ${work.link('what is late', 'compliance.tasks', { f: 'action' })}.`
      : ''
    const none = when.to < work.today ? 'that was due' : 'is due'
    if (!due.length)
      return {
        text: `No filing${whose} ${none} ${when.label}${when.to < work.today ? ' is still open' : ''}${asFarAsSeen(boot)}.${isAlsoLate}`,
      }
    return {
      text: [
        `${plural(due.length, 'filing')}${whose} ${when.to < work.today ? `due ${when.label} ${pluralWord(due.length, 'is', 'are')} still open` : `${pluralWord(due.length, 'is', 'are')} due ${when.label}`}${asFarAsSeen(boot)}.${isAlsoLate}`,
        ...pointsOf(due, filingLine(work, boot), page),
      ].join('\n'),
      found: plural(due.length, 'filing'),
      isWritten: true,
    }
  },
})

/** "And November's, was it filed?", "eta ki joma hoise?" right after the day of a filing */
export const WAS_IT_FILED = new RegExp(
  // "what VAT did we pay?" asks for an amount
  '^(?:(?:and|already) )*(?:paid|filed|deposited|submitted|joma hoise|জমা হয়েছে)(?: (?:already|yet|ki))*\\?*$|^(?!(?:(?:and|so|ar|আর) )?(?:what|how much|which|koto|কত)(?![\\p{L}\\p{M}])).*(?<![\\p{L}\\p{M}])(?:(?:(?:was|is|has) (?:it|that)|(?:did|have) we) (?:been )?(?:already )?(?:filed?|submit(?:ted)?|paid|pay|done|sent|deposited)(?: (?:it|that))?(?: (?:in|to the (?:government|tax office|bank|treasury)))?|(?:joma|file|submit|জমা) (?:hoi?s[ei]|hoyechh?e|di[sy]e?chh?i|disi|হয়েছে|হইছে|দিয়েছি))(?: already| yet)?[^\\p{L}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "When is the VAT return due?", "I filed it already", "জমা দিয়ে দিয়েছি" */
const JUST_DONE = writtenSo(
  "^(?:(?:ok|okay|well|accha|ji|আচ্ছা|জি)[,\\s]+)*(?:(?:i|we)(?:[’']?ve| have)? (?:already |just )?(?:filed|submitted|paid|sent|did|done|deposited) (?:it|that)(?: in)?(?: already| today| just now| this morning)?",
  '|(?:(?:eta|ota|ami|amra|এটা|ওটা|আমি|আমরা) )*(?:joma|জমা) (?:diye|দিয়ে) (?:di(?:si|chh?i|ye?chh?i|lam)|দিয়েছি|দিছি|দিলাম)(?: (?:to|already|তো))?)[^\\p{L}\\p{M}\\p{N}?]*$',
)

/** "When do I have to pay it in?", "kobe joma dite hobe?" right after an amount: by itself, it would be pay day */
export const WHEN_TO_PAY = writtenSo(
  "^(?:(?:and|so|but|ar|আর) )?(?:(?:by )?(?:when|what(?:[’']?s| is) the (?:(?:last|due) (?:date|day)|deadline)|(?:what|which) (?:date|day))(?: (?:do|does|did|must|should|is|are|was|were|will|has|have|need|i|we|it|that|this|they|to|be|in|the|pay|paid|due|deposit(?:ed)?|filed?|hand(?:ed)?|over|given?|government))*",
  '|(?:(?:eta|ota|joma|tax|vat|tds|জমা) )*(?:(?:dewar|deoyar|korar|jomar|দেওয়ার|করার|জমার) )?(?:last|sh?esh|due|শেষ) (?:date|din|day|tarikh|তারিখ|দিন|ডেট) (?:kobe|koto tarikhe?|কবে|কত তারিখে?)',
  '|(?:(?:eta|ota|sh?eta|এটা|ওটা|সেটা) )?(?:kobe|kokhon|koto tarikhe?r?|কবে|কখন|কত তারিখে?র?)(?: (?:moddh?e|মধ্যে))?(?: (?:joma|জমা))?(?: (?:d[ie]bo|dite|korte|দে?ি?বো?|দিতে|করতে))?(?: (?:hobe|hoy|lagbe|হবে|হয়|লাগবে))?)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "When is the VAT return due?", "koto taka?" */
const HOW_MUCH_TO_PAY = writtenSo(
  '^(?:(?:and|n|so|ar|আর) )?(?:(?:how much|what)(?: (?:money|is|it|that|do|will|we|have|to|pay|owe|be|the|amount))*',
  `(?: (?:for|of) (?<month>(?:${MONTH_ABBR.join('|')})[a-z]*))?`,
  '|(?:(?:total|mot|মোট) )?(?:koto|কত)(?: (?:taka|tk|টাকা))?(?: (?:dite|দিতে))?(?: (?:hobe|lagbe|হবে|লাগবে))?)[^\\p{L}\\p{M}\\p{N}]*$',
)
const RETURN = /return|রিটার্ন/iu
const TAXES: [RegExp, string][] = [
  [/vat|mushak|ভ্যাট|মূসক/iu, 'VAT'],
  [/salar|wage|beton|বেতন/iu, 'salary'],
  [/tds|withh|deduct|টিডিএস/iu, 'kept'],
]

const MONTHS = `(?:${MONTH_ABBR.join('|')})[a-z]*`
/** "When is VAT due in January?", "next month", "january te", জানুয়ারিতে: by its day, and not what it is for */
const WITHIN_MONTH = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:in ${MONTHS}|(?<!(?:of|for) )(?:this|next) month(?!'s)|${MONTHS} ?(?:te|e)|[\\p{L}\\p{M}]*(?:mashe|মাসে|(?:য়ারি|লাই)তে|(?:র্চ|প্রিল|জুন|গস্ট|বর)ে))(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

const WHO_DOES_IT = new RegExp(wordOf('who|whose|kar|কার|কে'), 'iu')

const whenDue = skill({
  name: 'filing_day',
  title: 'Look when a filing is due',
  module: 'compliance',
  // a licence's last day stands on the paper, which more people see than its renewal
  by: 'documents.list',
  asked: [
    'When is {filing} due?',
    'When do we have to pay {filing}?',
    'When do I have to pay the {filing}?',
    'By when must we file {filing}?',
    'When is the last date for the {filing}?',
    'What is the deadline for {filing}?',
    'Deadline of {filing}',
    'Are we late with {filing}?',
    'When does the {filing} expire?',
    'When does the {filing} run out?',
    'Until when is the {filing} valid?',
    'Is the {filing} still valid?',
    'Is the {filing} expired?',
    '{filing} মেয়াদ কবে শেষ?',
    '{filing} কবে শেষ হবে?',
    'When are {filing} paid?',
    'Who is responsible for {filing}?',
    'Who is in charge of {filing}?',
    '{filing} কবে দিতে হবে?',
    '{filing} কবে জমা দিতে হবে?',
    '{filing} জমা দেওয়ার শেষ তারিখ কবে?',
    '{filing} এর শেষ তারিখ কবে?',
    'Who takes care of the {filing}?',
    '{filing} এর কাজ কে করে?',
    '{filing} কত তারিখে দিতে হয়?',
    'When is the {filing} due?',
    '{filing} এর টাকা জমা দেওয়ার শেষ তারিখ কবে?',
    'What is the last day for the {filing}?',
    'Till when do we have time for the {filing}?',
    '{filing} কবের মধ্যে দিতে হবে?',
    'Last date of {filing}',
    'When must the {filing} be submitted?',
    '{filing} কবে?',
    '{filing} জমার শেষ দিন কবে?',
  ],
  hears(text) {
    if (KEPT_FROM_PAY.test(text)) return { filing: 'salary tax' }
    const [, item] = ITEM_WHEN.exec(text) ?? []
    if (item) return { filing: item }
    const [, paper] = PAPER_ENDS.exec(text) ?? []
    if (paper) return { filing: paper, about: 'expire' }
    const [, , filing] = [RETURN_WHEN, TAX_WHEN, RETURN_KOBE, RETURN_WHO].flatMap(
      form => form.exec(text) ?? [],
    )
    const [within] = WITHIN_MONTH.exec(text) ?? []
    return filing ? { filing, ...(within && { within }) } : undefined
  },
  next(text, { filing, month, about }) {
    if (JUST_DONE.test(text)) return { skill: 'filing_mark', values: { filing, state: 'Done' } }
    if (WAS_IT_FILED.test(text)) return { skill: 'filing_done', values: { filing } }
    const asked = HOW_MUCH_TO_PAY.exec(text)
    const tax = asked && TAXES.find(([called]) => called.test(String(filing)))?.[1]
    const when = asked?.groups?.month ?? month
    // “the last date” of a return isn't that of a paper
    if (tax && (!about || RETURN.test(String(filing))))
      return { skill: 'money_tax_due', values: { tax, when, tells: when && 'due' } }
    return undefined
  },
  takes: {
    filing: needed(someText('what is filed or paid, such as “VAT”', FILINGS), 'What is it?'),
    month: someMonth('the month it is for, or in which it is due; without it, the next one'),
    within: someForm('where they name the month in which it is due, such as “in January”', WITHIN_MONTH),
    about: oneOf('where they ask how long a paper is valid', {
      expiry: ['expire', 'run out', 'valid', 'শেষ', 'sesh', 'shesh'],
    }),
    whose: someForm('only where they ask who does it, in their words', WHO_DOES_IT),
  },
  async run(work, { whose, ...asked }) {
    // of a licence that was just named, others are renewed by whom it may
    if (whose && ONLY_RENEWAL.test(asked.filing)) return { text: NOT_WHO_RENEWS }
    const found = await dayOf(work, asked)
    return whose && !found.people?.length && VALID.test(found.text)
      ? { ...found, text: `${found.text}\n${NOT_WHO_RENEWS}` }
      : found
  },
})

const ONLY_RENEWAL =
  /^(?:the |its |this )?(?:renewals?|renewing|নবায়ন(?:ের)?)(?: (?:of )?(?:it|this|that))?$/iu
const VALID = /valid until|ran out on/

async function dayOf(
  work: Work,
  {
    filing,
    month,
    within,
    about,
  }: {
    filing: string
    month?: string | undefined
    within?: string | undefined
    about?: string | undefined
  },
): Promise<Found> {
  // "মেয়াদ কত দিন আছে" names no paper
  if (ONLY_VALIDITY.test(filing)) throw new Unclear('filing', { question: 'What is it?', options: [] })
  const papers = about ? await validPapers(work, filing) : []
  const due = await dueOf(work, filing, month ? { month, isDay: Boolean(within) } : undefined)
  // a licence may run out weeks before its renewal is due
  const renewal = due.found ? [due.text] : []
  if (papers.length) return { ...due, text: [...papers, ...renewal].join('\n') }
  const near = about && RUNS_OUT.test(filing) ? await papersLike(work, filing) : []
  if (!near.length && !(about && LICENCE.test(filing) && due.found)) return due
  const none = `No paper that you can see is called “${filing}” and has a last day.`
  const isOpen = await whereOpen(filingsOf(work))
  return {
    ...due,
    text: [
      near.length ? `${none} These come near:` : none,
      ...near,
      ...(isOpen ? renewal : [RENEWED_ELSEWHERE]),
    ].join('\n'),
  }
}

const ONLY_VALIDITY = writtenSo('^(?:me(?:y|i)?ad|validity|মেয়াদ)$')

const RENEWED_ELSEWHERE =
  'Who renews papers, and when, stands in Compliance, which isn’t open to you: ask an owner.'

/** "Done on 13 Dec 2026 by Sharmin Nahar" */
function doneText({ names }: ComplianceBoot, { doneOn, doneBy }: ComplianceTask) {
  const who = names[doneBy]
  return ['done', doneOn && `on ${shortDate(doneOn)}`, who && `by ${who}`].filter(Boolean).join(' ')
}

/** "MER-5 er deadline kobe" */
const ITEM_WHEN =
  /^([a-z][a-z\d]*-\d{1,9})(?:['’]s| ?er| ?এর)? (?:deadline|ডেডলাইন|(?:last|due|sh?esh|শেষ) (?:date|day|din|tarikh|তারিখ|দিন)) ?(?:ta |টা )?(?:kobe|kokhon|koto tarikh\S*|কবে|কখন|কত তারিখ\S*)[^\p{L}\p{M}\p{N}]*$/iu

/** "When is the next VAT return?", "tax return er last date kobe" */
const RETURN_WHEN =
  /^when(?:'?s| is) (the next|(?:the )?(?:last date|deadline) (?:for|of)(?: the)?) ([\w ]*\breturn)[^\p{L}\p{N}]*$/iu
const TAX_WHEN =
  /^(?:by )?when (do|must|should) (?:i|we) (?:have to |need to )?(?:pay|file|deposit|submit|hand in) (?:the |our )?([\w ]*?\b(?:tax|vat|tds|returns?))[^\p{L}\p{N}]*$/iu
/** "When do we have to deposit the tax deducted from salaries?", "beton theke kata tax kobe joma dite hobe" */
const KEPT_FROM_PAY = new RegExp(
  [
    '^(?:by )?when (?:do|must|should|is) (?:(?:i|we) (?:have to |need to )?(?:pay|file|deposit|submit|hand in) )?(?:the |our )?(?:income )?tax (?:that )?(?:(?:we|is|was) )?(?:deduct|cut|withh[eo]ld|taken|kept back|keep back)(?:ed)? (?:from|on|off) (?:the |our )?(?:salar(?:y|ies)|wages?|pay|employees|workers|staff)(?: due)?[^\\p{L}\\p{N}]*$',
    '^(?:beton|salary|বেতন|স্যালারি) (?:theke|থেকে) (?:kata|kete rakha|কাটা|কেটে রাখা) (?:tax|ay ?kor|ট্যাক্স|কর|আয়কর) ?(?:ta|টা)? (?:kobe|kokhon|koto tarikhe|কবে|কখন|কত তারিখে)(?![\\p{L}\\p{M}])',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
/** "When does the fire licence end?": nothing is called “fire licence end” */
const PAPER_ENDS =
  /^when (?:does|do|will) (?:the |our )?([\w -]*?(?:licen[cs]e|certificate|permit|insurance))s? ends?[^\p{L}\p{N}]*$/iu
const RETURN_KOBE =
  /^(next |porer )?([\w ]*?\b(?:return|tax|vat|tds|licen[cs]e|certificate))(?: (?:er|next|porer|kisti|installment|joma|jomar|dewar|last|date|deadline|shesh|din|tarikh|renew|meyad))* kobe(?: (?:joma )?(?:dite|dibo|korte) ?(?:hobe|hoy)?)?[^\p{L}\p{N}]*$/iu
const RETURN_WHO = /^who (does|files|handles|prepares) (?:the |our )?([\w ]*?\breturns?)[^\p{L}\p{N}]*$/iu

/** "ফায়ার ডোরের কাজটা কবে?" */
const IS_WORK = /(?:\s|^)(?:kaj|task|কাজ|টাস্ক)(?: ?(?:ta|টা))?$/iu
/** "কার্টন মার্কের কাজটা" is called “carton marks”. */
const OF_WORK = writtenSo('(?:(?<=\\S) ?(?:er|এর)|ের)? (?:kaj|task|কাজ|টাস্ক)(?: ?(?:ta|টা))?$')

async function dueOf(work: Work, filing: string, asked?: { month: string; isDay: boolean }): Promise<Found> {
  const boot = await whereOpen(filingsOf(work))
  const called = boot && rulesFor(filing, boot).length ? [] : await itemsCalled(work, filing)
  const bare = filing.normalize('NFKC').replace(OF_WORK, '')
  const items = called.length || bare === filing ? called : await itemsCalled(work, bare)
  if (items.length) return { text: items.join('\n'), isWritten: true }
  if (!boot) {
    if (IS_WORK.test(filing))
      return {
        text: `I can’t find a work item called “${filing}”: see ${work.link('Items', 'projects.issues')}.`,
      }
    const none = `Nothing that is open to you is called “${filing}” and has a day: ask an owner if you need it.`
    // who renews it isn't open to them, though its last day is
    const papers = await validPapers(work, filing)
    if (papers.length) return { text: [...papers, RENEWED_ELSEWHERE].join('\n'), isWritten: true }
    // "the factory licence" may be one of several
    const licences = LICENCE.test(filing) ? await validPapers(work, 'licence') : []
    return licences.length
      ? { text: [`${none} These licences are:`, ...licences].join('\n'), isWritten: true }
      : { text: none }
  }
  if (boot.setup.needed) return notSetUp(work)
  const rules = rulesFor(filing, boot)
  const next = rules
    .flatMap(({ id }) => currentTaskOfRule(boot, id) ?? [])
    .filter(isTaskOpen)
    .sort(byDue)
  const named = asked
    ? rules.flatMap(({ id }) =>
        asked.isDay
          ? boot.tasks.filter(
              ({ rid, st, due }) => rid === id && st !== 'Not needed' && due.startsWith(asked.month),
            )
          : (lastPeriod(boot, id, asked.month) ?? []),
      )
    : []
  const tasks = named.length ? named.toSorted(byDue) : next
  if (!tasks.length) return notFound(work, boot, filing)
  const line = (task: ComplianceTask) =>
    isTaskOpen(task)
      ? filingLine(work, boot)(task)
      : `${filingLink(work, task)}: was due ${dueDateText(task.due, work.today)}, ${doneText(boot, task)}`
  return {
    text: [
      ...(asked && !named.length
        ? [`None is ${asked.isDay ? 'due in' : 'for'} ${monthYear(asked.month)}. The next:`]
        : []),
      ...pointsOf(tasks, line, work.link('Compliance', 'compliance.tasks')),
    ].join('\n'),
    found: plural(tasks.length, 'filing'),
    people: [...new Set(tasks.flatMap(({ owner }) => owner || []))],
    isWritten: true,
  }
}

/** They may call it otherwise: what is due next shows how it is called here. */
async function notFound(work: Work, boot: ComplianceBoot, filing: string): Promise<Found> {
  // a licence without a task may still lie in Documents
  const papers = await validPapers(work, filing)
  if (papers.length) return { text: papers.join('\n'), isWritten: true }
  const known = rulesFor(filing, boot).find(({ on, t }) => on && holdsAll(t, filing))
  const page = work.link('Compliance', 'compliance.tasks')
  // some only follow from something else, such as a meeting
  if (known && !mayIn(boot, 'see_all'))
    return { text: `When “${known.t}” is due isn’t open to you in ${page}: ask an owner if you need it.` }
  if (known) return { text: `“${known.t}” has no day yet: no task for it is open in ${page}.` }
  const next = boot.tasks.filter(isTaskOpen).sort(byDue).slice(0, FEW)
  return {
    text: [
      ...(wordsOf(filing).length ? [`I can't find “${filing}” in ${page}${asFarAsSeen(boot)}.`] : []),
      ...(next.length ? ['What is due next:'] : []),
      ...pointsOf(next, filingLine(work, boot), page),
    ].join('\n'),
    isWritten: true,
  }
}

const FEW = 3

const LICENCE = /licen[cs]e|লাইসেন্স/iu
/** Papers of which a company mostly has some */
const RUNS_OUT = new RegExp(
  `${LICENCE.source}|insurance|ইন্স্যুরেন্স|ইনস্যুরেন্স|ইন্সুরেন্স|বীমা|(?:^| )bima`.normalize('NFKC'),
  'iu',
)

/** The papers called so that run out some day, each kind by its newest. */
const validPapers = async (work: Work, called: string) =>
  papersAsPoints(work, await papersCalled(work, called))

/** "The factory licence" may be the fire licence or that of the labour inspection. What a filing is called, names no other. */
async function papersLike(work: Work, called: string) {
  const boot = await whereOpen(filingsOf(work))
  if (boot?.rules.some(({ t }) => holdsAll(t, called))) return []
  const found = await Promise.all(wordsOf(called).map(word => papersCalled(work, word)))
  const near = new Map(found.flat().map(paper => [paper.id, paper]))
  return papersAsPoints(work, [...near.values()].sort(byExpiry))
}

async function papersCalled(work: Work, called: string) {
  const words = wordsOf(called)
  const asked = work.ask('documents.list', { q: words.join(' '), sort: 'expiry', limit: 50 })
  const items = (await whereOpen(asked))?.items ?? []
  const named = items.filter(({ title, typeLabel, expires }) => {
    const own = wordsOf(`${title} ${typeLabel}`)
    return expires && words.every(word => own.includes(word))
  })
  const newest = new Map(named.toSorted(byExpiry).map(item => [item.type, item] as const))
  return [...newest.values()]
}

const byExpiry = (one: { expires: string }, other: { expires: string }) =>
  one.expires.localeCompare(other.expires)

const papersAsPoints = (work: Work, papers: { id: string; title: string; expires: string }[]) =>
  pointsOf(
    papers,
    ({ id, title, expires }) =>
      `${work.link(title, 'documents.hub', { id })}: ${expires < work.today ? 'ran out on' : 'valid until'} **${shortDate(expires)}**`,
    work.link('Documents', 'documents.hub'),
  )

/** "When is the costing due?" is about somebody's work. */
async function itemsCalled(work: Work, text: string) {
  const { groups } = await work.ask('search.all', text, { limit: 5 })
  const found = (key: string) => groups.find(group => group.key === key)?.items.map(({ id }) => id) ?? []
  const [ids, projects] = [found('items'), found('projects')]
  const items = ids.length ? ((await work.ask('projects.issues', { ids })) as WorkItem[]) : []
  const lines = await Promise.all(
    projects.map(async id => {
      const { name, target, leadId } = await work.ask('projects.project', id)
      const lead = (await work.ask('projects.boot')).people?.find(one => one.id === leadId)
      const day = target ? `to be finished by ${dueDateText(target, work.today)}` : 'no day is set'
      return `- ${work.link(name, 'projects.project', { id })}: ${[day, lead && `led by ${lead.name}`].filter(Boolean).join(', ')}`
    }),
  )
  const itemLines = items.map(({ id, key, title, due, assigneeName, doneAt }) => {
    const day = doneAt ? 'done' : due ? `due ${dueDateText(due, work.today)}` : 'no day is set'
    const link = work.link(`${key} ${title}`, 'projects.issue', { id })
    return `- ${link}: ${[day, assigneeName].filter(Boolean).join(', ')}`
  })
  return [...lines, ...itemLines]
}

const PAPER =
  'acknowledg\\p{L}+|challans?|receipts?|proofs?|certificates?|papers?|documents?|files?|slips?|cop(?:y|ies)|kagoj|rosid|চালান|রসিদ|কাগজ|প্রমাণ|কপি|অ্যাকনলেজমেন্ট|একনলেজমেন্ট|সার্টিফিকেট'
const IS_THERE =
  'upload\\p{L}*|attach\\p{L}*|there|kept|saved|have|got|ase|ach?h?e|deo?wa|rakha|আপলোড|আছে|রাখা|দেওয়া'
/** "Is the acknowledgement uploaded?", "did we upload the challan?", "চালানটা কি আপলোড করা আছে?" */
const PAPER_THERE = new RegExp(
  [
    `${wordOf(PAPER)}[^.?!।]{0,40}?${wordOf(IS_THERE)}`,
    `${wordOf('upload(?:ed)?', 'attach(?:ed)?', 'have', 'got', 'is there')}[^.?!।]{0,60}?${wordOf(PAPER)}`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

const isFiled = skill({
  name: 'filing_done',
  title: 'Look whether something was filed',
  module: 'compliance',
  by: 'legacy:apiKxBoot',
  asked: [
    'Have we filed {filing}?',
    'Did we file {filing}?',
    'Did we pay the {filing}?',
    'Was the {filing} of {month} paid?',
    'Is the {filing} renewed?',
    'Is the {filing} done?',
    'Is the {filing} of {month} filed?',
    '{filing} কি জমা দেওয়া হয়েছে?',
    'Did the {filing} go out?',
    '{filing} জমা হয়েছে?',
    'Has the {filing} been deposited?',
    'Has the tax of {month} been deposited?',
    '{month} এর {filing} জমা দেওয়া হয়েছে?',
    '{filing} কি দেওয়া হয়ে গেছে?',
    'Is the {month} {filing} done?',
    'Did somebody send in the {filing}?',
    '{filing} কি হয়ে গেছে?',
    'Did the {month} {filing} get paid?',
    'Has the {filing} been submitted?',
    '{filing} জমা দিয়েছি?',
    'Is the {filing} submitted for {month}?',
  ],
  // "Have we paid Jamuna?" is about the books
  hears(text) {
    if (saidToBeDone(text)) return undefined
    const [, said] = FILED.flatMap(form => form.exec(text) ?? [])
    return said ? { filing: said.replace(OF_MONTH, '') } : undefined
  },
  takes: {
    filing: needed(someText('what is filed or paid, such as “VAT return”', FILINGS), 'Which filing?'),
    month: someMonth('the month it was for'),
    when: someDays('several months in which it was due, such as a year'),
    paper: someForm('only where they ask whether a paper of it is there, in their words', PAPER_THERE),
  },
  async run(work, { filing, month, when, paper }) {
    const boot = await whereOpen(filingsOf(work))
    const items = boot && rulesFor(filing, boot).length ? [] : await itemsCalled(work, filing)
    if (items.length) return { text: items.join('\n'), isWritten: true }
    if (!boot) return { text: `I can’t find anything called “${filing}”.` }
    if (boot.setup.needed) return notSetUp(work)
    const last = rulesFor(filing, boot)
      .flatMap(({ id }) => (when && !month ? dueIn(boot, id, when) : (lastPeriod(boot, id, month) ?? [])))
      .sort(byDue)
    // "are all our taxes filed on time?" names none
    if (!wordsOf(filing).length && !month) return health.run(work, {})
    if (when && !month && !last.length) {
      const [rule] = rulesFor(filing, boot)
      const next = rule && currentTaskOfRule(boot, rule.id)
      return {
        text: [
          `No task called “${rule?.t ?? filing}” that was due ${when.label} is in Compliance${asFarAsSeen(boot)}.`,
          ...(next ? [`The ${isTaskOpen(next) ? 'next' : 'last'} one: ${filingLine(work, boot)(next)}`] : []),
        ].join(' '),
        isWritten: true,
      }
    }
    const isNear = (task: ComplianceTask) => task.due <= addDays(work.today, SOON)
    // that June's isn't paid yet is no news in December
    const near = last.filter(task => !isTaskOpen(task) || isNear(task))
    const tasks = near.length ? near : last
    const period = month ? ` for ${monthYear(month)}` : ''
    if (!tasks.length) {
      const paid = await depositByBooks(work, filing, month)
      return paid ? { text: paid } : notFound(work, boot, `${filing}${period}`)
    }
    const line = async (task: ComplianceTask) => {
      if (paper) return papersOf(work, boot, task)
      if (isTaskOpen(task)) return `Not yet. ${filingLine(work, boot)(task)}`
      const books = await paidByBooks(work, task)
      const done = doneText(boot, task)
      return `${filingLink(work, task)}: ${books ? `marked ${done.replace('done', 'done in Compliance')}; ${books}` : done}`
    }
    const lines = await Promise.all(tasks.map(line))
    // whoever asks without a month may mean the one that is due now
    const done = new Set(tasks.flatMap(task => (month || when || paper || isTaskOpen(task) ? [] : task.rid)))
    const next = boot.tasks
      .filter(task => done.has(task.rid) && isTaskOpen(task) && !task.backlog && isNear(task))
      .sort(byDue)
      .map(task => `Still to do: ${filingLine(work, boot)(task)}`)
    return {
      text: pointsOf([...lines, ...next], text => text, work.link('Compliance', 'compliance.tasks')).join(
        '\n',
      ),
      found: plural(tasks.length, 'filing'),
      ...(tasks.some(isTaskOpen) && { stands: { is: {} } }),
      isWritten: true,
    }
  },
})

/** "[Pay the salary tax · Nov 2026]: **1 paper** is there: Acknowledgement, uploaded on 12 Dec 2026" */
function papersOf(work: Work, boot: ComplianceBoot, task: ComplianceTask) {
  const papers = boot.files.filter(file => file.task === task.id)
  const link = filingLink(work, task)
  const state = isTaskOpen(task) ? 'not done yet' : doneText(boot, task)
  if (!papers.length) return `${link}: no paper is uploaded there${asFarAsSeen(boot)}; the task is ${state}`
  const each = papers.map(
    ({ doc, name, at }) => `${quote(doc || name, 80)}, uploaded on ${shortDate(dayOfMoment(at))}`,
  )
  return `${link}: **${plural(papers.length, 'paper')}** ${pluralWord(papers.length, 'is', 'are')} there: ${each.join('; ')}`
}

const SOON = 45

/** "Was the VAT paid?", "who filed the October VAT return", "tds of november joma dise?" */
const FILED = [
  /^(?!how|what|when|who|has|have|mark|set|please)(?:(?:is|was) )?(?:the |our )?(.*\b(?:tax|vat|tds|return)\b.*?) (?:already )?(?:paid|done|filed|submitted)(?: (?:on time|yet|already))*[^\p{L}\p{N}]*$/iu,
  /^(?:have|did) we (?:already )?pa(?:y|id) (?:the |our )?(.*\b(?:tax|vat|tds|licen[cs]e)\b[^?]*)/i,
  /^(?:has|have) (?:the |our )?(.*\b(?:tax|vat|tds|return)\b.*?) been (?:paid|filed|submitted)\b/i,
  /^(?:has|have|did) \p{L}+ (?:already )?(?:file|submit)(?:d|ted)? (?:the |our )?(.*\b(?:tax|vat|tds|return)\b[^?]*)/iu,
  /^who (?:has )?(?:filed|paid|submitted) (?:the |our )?(.*\b(?:tax|vat|tds|returns?)\b[^?]*)/i,
  /^(.*\b(?:tax|vat|tds|return)\b.*?)(?: ta)?(?: ki)? (?:joma|submit|file|pay)(?: ki)? (?:dise|dichi|diyechi|dewa|deya|hoise|hoiche|hoyeche|korse|korsi|kora)\b/i,
  /^when (?:was|were) (?:the |our )?(.*\b(?:tax|vat|tds|returns?)\b.*?) (?:filed|paid|submitted|deposited)\b/i,
  // a question, though nothing in it asks
  /^(?:the |our )?((?:vat|tds|tax) return)(?: er)? status[^\p{L}\p{N}]*$/iu,
]

/** "VAT return · Nov 2026" */
const EACH_MONTH = new RegExp(`· (?:${MONTH_ABBR.join('|')}) \\d{4}$`)

/** "The advance tax of December" */
const OF_MONTH = new RegExp(
  ` (?:of|for|in) (?:(?:${MONTH_NAMES.join('|')})(?: \\d{4})?|(?:last|this) month)$`,
  'i',
)

function dueIn({ tasks }: ComplianceBoot, rule: string, { from, to }: { from: string; to: string }) {
  const all = tasks.filter(({ rid, st }) => rid === rule && st !== 'Not needed')
  // "for the second quarter": what is due in that time is mostly for the one before
  const quarter = periodOf(from, 3)
  const isOne = from === quarter.from && to === quarter.to
  const named = isOne ? all.filter(({ t }) => t.includes(periodName('Q', from))) : []
  return named.length ? named : all.filter(({ due }) => from <= due && due <= to)
}

/** The task for a month; without one, that of the period which was due last, or the first to come. */
function lastPeriod({ tasks, today }: ComplianceBoot, rule: string, month = '') {
  const all = tasks.filter(({ rid, st }) => rid === rule && st !== 'Not needed')
  const named = all.filter(({ t }) => t.includes(periodText(month)))
  // what is paid by quarter or year bears no month: that of December is due then
  const isMonthly = all.some(({ t }) => EACH_MONTH.test(t))
  const theirs = (named.length || isMonthly ? named : all.filter(({ due }) => due.startsWith(month))).sort(
    byDue,
  )
  return theirs.findLast(task => task.due <= today || !isTaskOpen(task)) ?? theirs[0]
}

/** "Are we late with any government filing?" isn't about papers for the bank. */
function lateOf(work: Work, boot: ComplianceBoot, sorts: string): Found {
  const { has, label } = filingsNamed(boot, sorts)
  const late = boot.tasks.filter(task => isBehind(task, work.today) && has(task)).sort(byDue)
  const page = work.link('Compliance', 'compliance.tasks', { f: 'action' })
  const found = `${plural(late.length, 'filing')}${label}`
  return {
    text: [
      late.length
        ? `**${found}** ${pluralWord(late.length, 'is', 'are')} late${asFarAsSeen(boot)}:`
        : `No filing${label} is late${asFarAsSeen(boot)}: see ${page}.`,
      ...pointsOf(late, filingLine(work, boot), page),
    ].join('\n'),
    found,
    isWritten: true,
  }
}

const health = skill({
  name: 'compliance_health',
  title: 'Look how Compliance stands',
  module: 'compliance',
  by: 'legacy:apiKxBoot',
  asked: [
    'Summarise our compliance health',
    'How are we doing on compliance?',
    'Are all our filings on time?',
    'How many filings are late?',
    'Is any filing late?',
    'Is anything late with the government?',
    'Which filings did we miss?',
    'Do we have any penalty?',
    'Which filings were late this year?',
    'Are we compliant?',
    'Who is responsible for what is late in Compliance?',
    'আমাদের কমপ্লায়েন্সের অবস্থা কেমন?',
    'Did we miss any deadline?',
    'আমরা কি কোনো ফাইলিং মিস করেছি?',
    'Did we miss any deadline with the government?',
    'Is our compliance okay?',
    'আমাদের কমপ্লায়েন্স কেমন চলছে?',
    'Do we have to pay any penalties?',
  ],
  takes: {
    about: oneOf('where they ask for fines', {
      penalty: ['penalties', 'jorimana', 'জরিমানা'],
    }),
    sorts: someSorts,
  },
  async run(work, { about, sorts }) {
    const boot = await filingsOf(work)
    if (boot.setup.needed) return notSetUp(work)
    if (sorts) return lateOf(work, boot, sorts)
    const { counts, doneThisYear, onTime, next, next30, noOwner } = overviewOf(boot)
    const behind = counts.late + counts.backlog
    const count = (many: number, what: string, f: string) =>
      many ? [`- ${work.link(`${many} ${what}`, 'compliance.tasks', { f })}`] : []
    return {
      text: [
        ...(about ? ['Fines that an office has set aren’t kept here.'] : []),
        behind
          ? `**${plural(behind, 'filing')} ${pluralWord(behind, 'needs', 'need')} clearing first**${asFarAsSeen(boot)}: penalties grow with time.`
          : `**Nothing is late**${asFarAsSeen(boot)}.`,
        ...pointsOf(
          boot.tasks.filter(task => taskStatus(task, work.today) === 'late').sort(byDue),
          filingLine(work, boot),
          work.link('Compliance', 'compliance.tasks', { f: 'late' }),
        ),
        ...count(counts.backlog, 'pending from before you began here', 'backlog'),
        ...count(next30.length, 'due in the next 30 days', 'month'),
        ...count(noOwner.length, 'without an owner, due within 60 days', 'noowner'),
        ...(doneThisYear.length
          ? [`- ${doneThisYear.length} done this financial year, ${onTime.length} of them on time`]
          : []),
        ...(next ? [`Next: ${filingLink(work, next)}, ${dueDateText(next.due, work.today)}.`] : []),
      ].join('\n'),
      found: behind ? `${behind} late` : 'nothing late',
      isWritten: true,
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
    'How do we pay the {obligation}?',
    'What papers do we need for the {obligation}?',
    'What do we have to do for the {obligation}?',
    'What do we need for the {obligation}?',
    'What happens if we miss the {obligation}?',
    'What happens if the {obligation} is missed?',
    'What happens if we file the {obligation} late?',
    'What is the penalty for a late {obligation}?',
    'Penalty for late {obligation}',
    '{obligation} করতে কী কী লাগে?',
    '{obligation} নবায়ন করতে কী লাগে?',
    'How is the {obligation} renewed?',
    'Which documents are needed for the {obligation}?',
    '{obligation} দেরি করলে জরিমানা কত?',
  ],
  takes: {
    obligation: needed(
      someText('the filing, licence or duty, such as “trade licence renewal”', FILINGS),
      'Which one?',
    ),
    about: oneOf('where they ask for a figure that no guide holds', {
      fee: ['fee', 'cost', 'koto taka lage', 'ফি', 'খরচ'],
      wait: ['how long', 'koto din lage', 'কত দিন লাগে'],
    }),
  },
  async run(work, { obligation, about }) {
    const boot = await filingsOf(work)
    const [rule, ...others] = rulesFor(obligation, boot)
    if (!rule) return { text: `Compliance holds no guide about “${obligation}”.` }
    const { summary, before, steps, docs, notes } = await work.ask('legacy:apiKxGuide', rule.id)
    const task = currentTaskOfRule(boot, rule.id)
    const list = (title: string, points: string[]) =>
      points.length ? [`**${title}:**`, ...points.map(point => `- ${point}`)] : []
    return {
      text: [
        ...(about ? [`${NOT_IN_GUIDES[about]} This is what the guide holds:`] : []),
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

const NOT_IN_GUIDES = {
  fee: 'The fee isn’t kept here: the office that it is paid to tells it.',
  wait: 'How long the office takes isn’t kept here.',
}

export const filingSkills = [filingsDue, whenDue, isFiled, health, howToMeet]
