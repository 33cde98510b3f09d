/*
 * Lets somebody ask in a conversation, in English or Bangla, what waits for their answer and who
 * approves leave, and have waiting things approved or find where to decline them. Patterns and
 * word lists turn the words into values for a skill's run, which mostly reads the waiting lists
 * through waitingItems. Looking up and declining give text with links; approving gives proposed
 * acts and carries out nothing itself. Leave has skills of its own, to which these hand over or
 * whose acts they add to theirs.
 */
import { latinDigits } from '../../../model/bangla-digits'
import { addDays, dayOfMoment, longDayText, rangeWithYear, sameDayIn, todayBd } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { LONGEST_PAGE } from '../../../model/page'
import {
  byUrgency,
  type Waiting,
  type WaitingAct,
  type WaitingItem,
  type WaitingSort,
} from '../../../model/waiting'
import { plural } from '../../../model/words'
import { MOST_URGENT_FIRST } from '../../kernel/most-urgent-first'
import { pointsOf } from '../../kernel/points'
import {
  type Group,
  needed,
  notInPart,
  oneOf,
  type ProposedAct,
  skill,
  somebody,
  someDays,
  someForm,
  someGroup,
  somePart,
  someText,
  Unclear,
  type Work,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { ableNamed, answeringManager } from '../../people'
import { approveLeave, leaveButTheirs, waitingLeave } from './decide-leave-skills'
import { approvalsOf } from './leave-approval'
import { leaveOthersAnswer } from './leave-others-answer'
import { isOn, longerThan, onlyAsWhole } from './one-leave'
import { whoAnswers } from './who-answers'

/** What others wait for; what somebody is to read, sign or send themselves isn't an approval. */
const ASKED_BY_OTHERS = {
  leave: ['time.leave'],
  attendance: ['time.fix', 'time.place', 'time.review', 'time.deduction'],
  joining: ['people.joiner'],
  account: ['people.payout.check', 'people.payout.approval'],
  grade: ['grades.proposal'],
  letter: ['docs.request'],
  notice: ['notices.approval'],
  salary: ['payroll.approval'],
  books: ['money.approval'],
  undo: ['undo.request'],
  overtime: [],
  loans: [],
} satisfies Record<string, WaitingSort[]>

/**
 * Each key counts as a word too where declining searches these lists, so it need not stand in its
 * own list. Leave is absent because approving it belongs to another skill; the skills that look
 * things up add it again. The keys have to exist in ASKED_BY_OTHERS, which is indexed with them.
 * Undo has no words here, so it shows up only where no about is given.
 */
const BUT_LEAVE = {
  attendance: ['check-in', 'check-ins', 'check-out', 'check-outs', 'correction', 'হাজিরা'],
  joining: ['joiner'],
  account: ['payout'],
  grade: [
    ...['promotion', 'increment', 'raise', 'pay rise', 'salary increase', 'প্রমোশন'],
    ...['বেতন বাড়ানোর', 'বেতন বাড়ানো', 'বেতন বৃদ্ধি'],
  ],
  letter: ['certificate', 'চিঠি'],
  notice: ['নোটিশ'],
  salary: ['payroll', 'বেতন'],
  books: [
    'bill',
    'payment',
    'expense',
    'invoice',
    'accrual',
    'journal',
    'entry',
    'entries',
    // what comes from that department, and no account that somebody is paid on
    ...['in accounts', 'from accounts', 'accounts theke', 'accounts er', 'accounts e'],
    'বিল',
    'খরচ',
    'এন্ট্রি',
  ],
}

/** Nobody asks for these here: said with the rest, they name nothing that waits. */
const NEVER_ASKED = { overtime: ['ওভারটাইম'], loans: ['advance', 'loan', 'লোন', 'ঋণ'] }

/**
 * Kept apart from books, since no waiting list holds such claims: a skill that gets this value
 * answers with noClaims before it looks up anything else.
 */
const CLAIMS = oneOf('where they ask for what staff paid and want back', {
  claim: ['claims', 'reimbursement', 'reimbursements', 'ক্লেইম'],
})

/** "Do I have any leave request waiting?" may be asked of one's own. */
async function ownLeaveWaits(work: Work) {
  // Gives lines and not a text, so that the caller can spread them among others; without pending
  // leave there are none.
  const { items } = await work.ask('time.leave.list', { scope: 'mine', status: 'pending', typeId: '' })
  if (!items.length) return []
  const days = items.map(({ id, start, end }) =>
    work.link(rangeWithYear(start, end, work.today), 'time.leave', { id }),
  )
  return [
    `Your own leave, ${joinNames(days)}, waits for an answer from ${await whoAnswers(work, work.me.id)}.`,
  ]
}

/** "Which of my entries wait for approval?": of what they sent themselves */
async function ownEntriesWait(work: Work) {
  // Where whereOpen gives nothing, no entries are reported and the rest of the answer still
  // stands.
  const entries = (await whereOpen(work.ask('acc.asked.list'))) ?? []
  // An entry counts when it still waits and the caller sent it. The amount is divided by 100
  // before it is formatted: 1840000 is shown as 18400 taka.
  return entries.flatMap(({ journal_id: id, what, amount_p, by, state, able }) =>
    state === 'waiting' && by.id === work.me.id
      ? `Your own entry, ${work.link(`${what}, ${formatTaka(amount_p / 100)}`, 'money.entry', { id })}, waits for an answer from ${joinNames(
          able.map(({ name }) => name),
          'or',
        )}.`
      : [],
  )
}

/** "Which is the oldest?", "sob cheye purono ta ke pathaise?": of those that wait */
const LONGEST = new RegExp(
  [
    "^(?:(?:and|so|ok) )?(?:(?:who|which|what)(?: one)?(?: of (?:them|these|those))?(?:[’']?s| is| was| has| have)?(?: been)? )?(?:(?:sent|asked(?: for)?|wants?) )?(?:the )?(?:oldest|earliest|longest(?: waiting)?|wait(?:s|ed|ing) (?:the )?longest)(?: (?:one|request|of (?:them|these|those)))*[^\\p{L}\\p{N}]*$",
    '^(?:(?:ar|আর) )?(?:(?:[eo]gul[ao]r|এগুলোর|ওগুলোর) (?:mod?dh?e|মধ্যে) )?(?:kon ?ta |কোন ?টা )?(?:sh?ob ?(?:ch[ae]y?[ei]|theke)|সব ?(?:চেয়ে|চাইতে|থেকে)) (?:pur[ao]n[oa]?|পুর(?:ান|ানো|োনো|নো)|besh?i din(?: dhore)?|বেশি দিন(?: ধরে)?) ?(?:ta|টা)?(?: (?:kon ?ta|ke|kar|কোন ?টা|কে|কার))?(?: (?:pat?ha\\S*|dis\\S*|diy\\S*|cha\\S*|pore (?:achh?e|ase)|পাঠ\\S*|দি\\S*|চে\\S*|চা\\S*|পড়ে আছে))?[^\\p{L}\\p{M}\\p{N}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/**
 * LONGEST and CLAIMS have to stand above, as takes reads them while the module loads.
 * APPROVES_THEM may stand further down, since it is read only when next is called. The skill for
 * one person also calls this run with about alone, so the other values must stay optional.
 */
const waiting = skill({
  name: 'approvals_waiting',
  ofOne: 'approvals_of_person',
  title: 'Look up what waits for your answer',
  module: 'time',
  by: 'waits.list',
  asked: [
    'What waits for my approval?',
    'What waits for me?',
    'Which requests do I have to answer?',
    'What do I have to approve?',
    'Are there any leave requests?',
    'Which leave requests are pending?',
    'What must I approve?',
    'Which approvals are pending?',
    'কয়টা ছুটির আবেদন বাকি আছে?',
    'Which letters wait for approval?',
    'Is anybody waiting for my decision?',
    'আমার অনুমোদনের জন্য কী কী অপেক্ষা করছে?',
    'What needs my yes?',
    'Who is waiting for my answer?',
    'কার কার ছুটির আবেদন বাকি?',
    'কার কার ছুটি অনুমোদন করা বাকি?',
    'আমাকে কী কী অনুমোদন করতে হবে?',
    'Is anything stuck with me?',
    'Who needs an answer from me?',
    'আমার কাছে কী আটকে আছে?',
    'Does anything need my okay?',
    'What did people ask me for?',
    'কার কী অনুমোদন লাগবে?',
    'কে কে ছুটি চেয়েছে?',
    'Who wants leave?',
    'কে ছুটি চায়?',
    'আমার টিমের কে কে ছুটি চেয়েছে?',
    'Is any request pending with me?',
    'আমার কাছে কোনো আবেদন জমা আছে?',
    'What is pending for my approval?',
    'কার কার ছুটির আবেদন ঝুলে আছে?',
  ],
  // Reads what is said after the answer. Approving words come first: after leave they lead to
  // leave_approve, or nowhere if a group was named, and after anything else to approvals_approve
  // with the same about and group. “Approve all of them” after a list about books thus gives books
  // and all. Otherwise a question for the oldest runs this skill again with longest, and after
  // leave leaveButTheirs decides.
  next: (text, { about, group }) =>
    !APPROVES_THEM.test(text)
      ? LONGEST.test(text)
        ? { skill: 'approvals_waiting', values: { about, group, longest: text } }
        : about === 'leave'
          ? leaveButTheirs(text)
          : undefined
      : about === 'leave'
        ? // of one team each is named, as others wait as well
          group
          ? undefined
          : { skill: 'leave_approve', values: {} }
        : { skill: 'approvals_approve', values: { about, group, all: 'all' } },
  // the word alone tells too little beside all else that is approved
  hears: text => (/^(?:approve|approvals?)[^\p{L}\p{N}]*$/iu.test(text) ? {} : undefined),
  takes: {
    about: oneOf('only what is about this', { leave: ['ছুটি'], ...BUT_LEAVE }),
    group: someGroup,
    claims: CLAIMS,
    // they always come so: heard here, that isn't called left out
    first: someForm('only where they want the most urgent first, in their words', MOST_URGENT_FIRST),
    longest: someForm('only where they ask which of all that waits the longest, just that', LONGEST),
  },
  async run(work, { about, group, claims, longest }) {
    if (claims) return noClaims(work)
    const { items, total } = await waitingItems(work, { about, group })
    const page = work.link('Approvals', 'time.approvals')
    // The oldest can be told only from a complete list. Where more waits than was fetched, items
    // is shorter than total and the usual list is given.
    if (longest && total && items.length === total) {
      // Moments are cut to days, so whatever came on the earliest day is named together, at
      // whatever hour. With one thing from the 3rd and two from the 1st, both from the 1st are
      // named. total isn't zero here, so there is a first day.
      const days = items.map(({ since }) => dayOfMoment(since))
      const first = days.toSorted()[0] ?? ''
      const oldest = items.filter((_, place) => days[place] === first)
      return {
        text: [
          `Waiting the longest, since ${longDayText(first)}:`,
          ...pointsOf(oldest, ({ title, page, params }) => work.link(title, page, params), page),
        ].join('\n'),
        isWritten: true,
      }
    }
    // True when nothing narrowed the question. Prepared cards and work of one's own are added only
    // then, as they belong to no about and no group.
    const isAll = !about && !group
    // Leave that others answer is passed over if its id is among items already, or it would be
    // named twice. A group also leaves out the caller's own leave and entries, which aren't the
    // group's.
    const others = [
      ...(about === 'leave'
        ? await leaveOthersAnswer(
            work,
            ({ id, personId }) =>
              items.every(({ params }) => params.id !== id) && (!group || group.has(personId)),
          )
        : []),
      ...(about === 'leave' && !group ? await ownLeaveWaits(work) : []),
      ...(about === 'books' && !group ? await ownEntriesWait(work) : []),
      ...(isAll ? await preparedForThem(work) : []),
    ]
    // Each part begins with a space, so the whole can follow “Nothing” or a count directly, and
    // vanishes if neither was asked for.
    const what = [about && ` about ${ABOUT[about]}`, group && ` from those ${group.label}`]
      .filter(Boolean)
      .join('')
    if (!total) {
      // Looked up only when nothing waits for their answer and the question was about everything.
      const own = isAll ? ((await whereOpen(work.ask('projects.mywork')))?.waiting ?? []) : []
      if (own.length)
        return {
          text: [
            'Nobody waits for your answer, but this waits for you:',
            ...pointsOf(own, ({ text, page, params }) => work.link(text, page, params), page),
            ...others,
          ].join('\n'),
          isWritten: true,
        }
      // A question about everything has counted it all already, so there is no rest. A narrowed
      // one counts again without limits: “3 other things do” then continues the sentence before
      // it. Where others has lines to show, the hint where it would be is left out.
      const rest = isAll ? 0 : (await waitingItems(work)).total
      const besides = rest
        ? ` ${plural(rest, 'other thing')} ${rest === 1 ? 'does' : 'do'}: see ${page}.`
        : others.length
          ? ''
          : ` It would be in ${page}.`
      return { text: [`Nothing${what} waits for your answer.${besides}`, ...others].join('\n') }
    }
    const found = `${plural(total, 'thing')}${what}`
    // total goes along with items because it may be larger: each sort is fetched up to a limit,
    // but reports how many there are.
    return {
      text: [
        `${found} ${total === 1 ? 'waits' : 'wait'} for your answer in ${page}:`,
        ...pointsOf(items, ({ title, page, params }) => work.link(title, page, params), page, total),
        ...others,
      ].join('\n'),
      found,
      isWritten: true,
    }
  },
})

const waitingOf = skill({
  name: 'approvals_of_person',
  title: 'Look up what somebody waits for',
  module: 'time',
  by: 'waits.list',
  asked: [
    'What does {who} want me to approve?',
    'Is there anything from {who} that I have to approve?',
    'What did {who} send me for approval?',
    '{who} এর কী কী আমার অনুমোদনের অপেক্ষায় আছে?',
  ],
  takes: {
    who: needed(somebody('who asks for it'), 'Whose requests?'),
    about: oneOf('only what is about this', { leave: ['ছুটি'], ...BUT_LEAVE }),
  },
  // Approving words lead to another skill for leave than for the rest, each time for the same
  // person.
  next: (text, { who, about }) =>
    APPROVES_THEM.test(text)
      ? { skill: about === 'leave' ? 'leave_approve' : 'approvals_approve', values: { who, all: 'all' } }
      : undefined,
  async run(work, { who, about }) {
    // Somebody who names themselves is asking what waits for their own answer, so the general
    // skill takes over and keeps about.
    if (who.id === work.me.id) return waiting.run(work, { about })
    // With a person given, total is the number of items found for them, not what the lists report.
    const { items, total } = await waitingItems(work, { person: who.id, about })
    const page = work.link('Approvals', 'time.approvals')
    const found = `${plural(total, 'thing')}${about ? ` about ${ABOUT[about]}` : ''} from ${who.name}`
    if (!total)
      return {
        text: `Nothing${about ? ` about ${ABOUT[about]}` : ''} from ${who.name} waits for your answer. It would be in ${page}.`,
      }
    return {
      text: [
        `${found} ${total === 1 ? 'waits' : 'wait'} for your answer in ${page}:`,
        ...pointsOf(items, ({ title, page, params }) => work.link(title, page, params), page, total),
      ].join('\n'),
      found,
      isWritten: true,
    }
  },
})

/** "Who is waiting for leave?", "approve all of it" */
const APPROVES_THEM =
  /^(?:(?:ok|okay|please|pls|now|then|and)[\s,]+)*approve (?:all of (?:it|them|these|those)|(?:it|them|these|those) all|all(?: (?:these|those))?|them|these|those)(?: (?:please|pls))?[\s.!]*$/i

/** Cards that wait for a yes, also in other conversations, where nobody sees them. */
async function preparedForThem(work: Work) {
  const cards = (await whereOpen(work.ask('vexo.waiting'))) ?? []
  // A card of this conversation stands further up; one of another is found by what was said there.
  const place = (thread: string, said: string) =>
    thread === work.thread ? 'further up' : `in the conversation “${said}”`
  // Without cards there are no lines at all, so the heading doesn't stand alone.
  return cards.length
    ? [
        'Prepared for you, and done only once you say yes on its card:',
        ...pointsOf(
          cards,
          ({ title, thread, said }) => `${title}, ${place(thread, said)}`,
          'your conversations',
        ),
      ]
    : []
}

/** "Who answers my team's leave while I'm away?", "ami chuti te thakle amar line er chuti ke approve korbe" */
const WHILE_AWAY = new RegExp(
  [
    "^(?=.*(?<!\\p{L})who(?!\\p{L}).*(?:approv|answer|decid|sign|handl|look)\\p{L}*.*(?<!\\p{L})(?:leave|requests?|time off)(?!\\p{L}))(?=.*(?:while|when|if|as)(?: i(?:['’]?m| am| go| will be)) (?:away|off|on leave|out|not here|gone))",
    '|^(?=.*(?:ami|আমি) .{0,40}?(?:chh?uti ?te|ছুটিতে|na thakle|না থাকলে))(?=.*(?:amar|আমার) (?:line|team|lok|লাইন|টিম|লোক)[\\p{L}\\p{M}]*(?: (?:er|der))? (?:chh?uti|ছুটি))(?=.*(?:ke|কে) (?:approve|dekh|monjur|on[ou]modon|pass|দেখ|অনুমোদন|মঞ্জুর|অ্যাপ্রুভ|পাস))',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

const leaveApprovers = skill({
  name: 'leave_approvers',
  title: 'Look who approves leave',
  module: 'time',
  by: 'time.boot',
  guides: true,
  hearsFirst: true,
  asked: [
    'Who approves leave?',
    'Who can approve leave?',
    'Who approves leave requests here?',
    'ছুটি কে অনুমোদন করে?',
    'কে ছুটি মঞ্জুর করে?',
    '{who} এর ছুটি কে অনুমোদন করবে?',
  ],
  // One's own leave is tried first and gives who as “me”. For the question about being away the
  // whole text is handed on, and takes holds the same pattern to recognise it.
  hears: text =>
    ANSWERS_MINE.test(text) ? { who: 'me' } : WHILE_AWAY.test(text) ? { away: text } : undefined,
  takes: {
    who: somebody('whose leave; without it, that of everybody'),
    away: someForm('only where they ask who answers for their people while they are away', WHILE_AWAY),
  },
  async run(work, { who, away }) {
    // Goes before who, as the question is who steps in for the caller and not who answers for one
    // person.
    if (away)
      return {
        text: `It still comes to you, and you can answer it from wherever you are. What can’t wait, a People admin answers: ${await ableNamed(work, 'time.types.save')}.`,
      }
    if (who) {
      const whose = who.id === work.me.id ? 'Your' : `${work.person(who.id, who.name)}’s`
      if ((await answeringManager(work, who.id)) === work.me.name)
        return { text: `You approve ${whose} leave. Where you can’t, a People admin does.` }
      return { text: `${whose} leave is approved by ${await whoAnswers(work, who.id)}.` }
    }
    // The names are those of people able to do time.types.save, which serves here as the test for
    // a People admin.
    return {
      text: `Each person’s manager approves their leave. Where somebody has none, or their manager can’t, a People admin does: ${await ableNamed(work, 'time.types.save')}.`,
    }
  },
})

/** "Amar chuti ke pass kore, Nusrat apa naki Tanvir sir?", "will Tanvir approve my leave or Nusrat?": neither's own */
const ANSWERS_MINE = new RegExp(
  [
    '^(?:(?:and|so|hi|hello|ar|আর)[\\s,]+)*(?:(?:who(?: all)?|(?:is it|will|does|do) .{2,40} (?:or|who)) .{0,40}?(?:approves?|accepts?|decides?|signs?|oks?|answers?|says? yes)(?:ing)?(?: (?:off|on|to|about))* my (?:leave|time off|days? off)(?!\\p{L})',
    '|(?:will|does|do) .{2,40}? (?:approve|accept|decide|sign|answer)(?: (?:off|on))? my (?:leave|time off)(?: .{0,20})?,? or \\p{L}',
    '|(?:amar|আমার) (?:chh?uti(?:r|ta)?|ছুটি(?:র|টা)?)(?: (?:abedon|আবেদন)(?:ta|টা)?)? (?:ke|kara|কে|কারা) (?:pass?|approve|accept|monjur|on[ou]modon|dekh|d[aei]|sh?oi|পাস|পাশ|অনুমোদন|মঞ্জুর|অ্যাপ্রুভ|এপ্রুভ|দেখ|দে|দি|সই)[\\p{L}\\p{M}]*(?! (?:[\\p{L}\\p{M}]+(?:s|chh?)e|[\\p{L}\\p{M}]+(?:ছে|ছেন))(?![\\p{L}\\p{M}])))',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** What waits about the books is no claim of anybody's, though it may be an expense. */
async function noClaims(work: Work) {
  const { total } = await waitingItems(work, { about: 'books' })
  const page = work.link('Approvals', 'time.approvals')
  // Continues the sentence before it: “1 entry for the books does”, “3 entries for the books do”.
  // With none it is empty.
  const others = total
    ? ` ${plural(total, 'entry', 'entries')} for the books ${total === 1 ? 'does' : 'do'}: see ${page}.`
    : ''
  return { text: `No expense claims of staff are kept here, so none waits for you.${others}` }
}

/**
 * Each phrase follows the word “about”. The type asks for every key of ASKED_BY_OTHERS, so a kind
 * added there doesn't compile until it has its words here.
 */
const ABOUT: Record<keyof typeof ASKED_BY_OTHERS, string> = {
  leave: 'leave',
  attendance: 'attendance',
  joining: 'somebody joining',
  account: 'payout accounts',
  grade: 'grades and pay',
  letter: 'letters',
  notice: 'notices',
  salary: 'salaries',
  books: 'bills, expenses or payments',
  undo: 'something to undo',
  overtime: 'overtime',
  loans: 'loans and advances',
}

/**
 * With one of these words all is set, and approve no longer asks which request is meant.
 */
const EVERYTHING = [
  ...['everything', 'every', 'whatever', 'waiting', 'waits', 'pending', 'both'],
  ...['সব', 'সবগুলো', 'সবকিছু', 'সবার', 'sobgula', 'অপেক্ষা'],
]
/**
 * Offered as a choice and compared with which when it comes back, so both places must use the same
 * text.
 */
const ALL_OF_THEM = 'All of them'
/**
 * So many titles are offered when approve asks back; what goes beyond is told as a number.
 */
const MOST_OFFERED = 8

/**
 * The steps of run build on each other. It narrows the list by person, days and amount, looks for
 * leave of the same person, and asks back if several things remain and nothing settles which. What
 * is left is divided into leave that can't be answered for those days alone, things to open first,
 * and acts.
 */
const approve = skill({
  name: 'approvals_approve',
  title: 'Approve what waits for you',
  module: 'time',
  by: 'waits.list',
  changes: true,
  asked: [
    'Approve everything that waits for me',
    "Approve {who}'s request",
    'Approve {who}',
    "Approve {who}'s forgotten check-out {when}",
    "Approve {who}'s check-ins",
    'Approve the check-ins',
    "Approve {who}'s certificate",
    "Approve {who}'s promotion",
    "Approve {who}'s joining",
    '{who} এর প্রমোশন অনুমোদন করো',
    'Say yes to what {who} asks for',
    'যা অপেক্ষা করছে সব অনুমোদন করো',
  ],
  hears(text) {
    // Heard without values, so run approves the one thing that waits, or asks which of several is
    // meant.
    if (/^approve it[\s.!]*$/i.test(text)) return {}
    if (/^approve (?:all of it|it all)[\s.!]*$/i.test(text)) return { all: 'all' }
    // Overtime has no waiting list, so run answers that nothing about it waits instead of
    // approving something else.
    return ALL_OVERTIME.test(text) ? { about: 'overtime', all: 'all' } : undefined
  },
  takes: {
    who: somebody('whose requests; without it, those of everybody'),
    group: someGroup,
    // leave has a skill of its own
    about: oneOf('only what is about this', { ...BUT_LEAVE, ...NEVER_ASKED }),
    when: { ...someDays('only what is about these days, or was asked on them'), orOver: true },
    all: oneOf('only where they said that they want all of it approved', { all: EVERYTHING }),
    which: someText('the one request that is meant, by its whole title'),
    part: somePart,
  },
  async run(work, { who, group, about, when, all, which, part }) {
    const open = await waitingThen(work, { person: who?.id, group, about, when })
    // The first figure in part counts. Without one no title matches, and the list isn't narrowed
    // by amount.
    const [amount = ''] = figuresIn(part ?? '')
    // “18k” gives 18, which fits a title with 18,400, as 18400 / 1000 rounded down is 18. A single
    // digit has to equal the whole figure: 5 doesn't pick 5,000.
    const ofAmount = open.items.filter(({ title }) => figuresIn(title).some(isSaidSo(amount)))
    const found = ofAmount.length ? { items: ofAmount, total: ofAmount.length } : open
    // Words that pick out a part but fit no title must stop here, or the whole list would go on to
    // be approved.
    if (part && found.total && !ofAmount.length)
      return notInPart(
        part,
        `name whose request you want approved, or choose in ${work.link('Approvals', 'time.approvals')}.`,
      )
    // Leave is considered only for a named person, and not when about or part point to something
    // else.
    const theirs =
      who && !about && !part ? await leaveBeside(work, found.items, { person: who.id, when }) : []
    // Serves as the label of a choice and is compared with which when it comes back. Without who,
    // theirs is empty and this isn't used.
    const leaveOfThem = `${who?.name}’s leave`
    // Either leave is all there is, or it was chosen when asked back: the leave skill then does
    // the whole work.
    if (theirs.length && (!found.total || which === leaveOfThem)) return approveLeave.run(work, { who, when })
    // which must equal a whole title, and things that share the title are all taken. “All of them”
    // matches none and leaves the list as it was.
    const chosen = found.items.filter(({ title }) => title === which)
    const { items, total } = chosen.length ? { items: chosen, total: chosen.length } : found
    const isAll = all || which === ALL_OF_THEM
    // "the January one" may be leave or a raise
    const isOfOneKind = about || (when && !theirs.length && new Set(items.map(({ sort }) => sort)).size === 1)
    // Leave beside the items counts as well, so one of each is already too many to guess. Days
    // settle it only if everything found is of one sort and no leave stands beside it. With 11
    // items, 8 titles are offered and 3 are told as a number. Unclear ends the run, which starts
    // over with the choice in which.
    if (total + theirs.length > 1 && !chosen.length && !isAll && !isOfOneKind)
      throw new Unclear('which', {
        question: `Which of these do you want approved?${items.length > MOST_OFFERED ? ` ${plural(total - MOST_OFFERED, 'more thing')} ${total === MOST_OFFERED + 1 ? 'waits' : 'wait'} in Approvals, and “${ALL_OF_THEM}” has ${total === MOST_OFFERED + 1 ? 'it' : 'them'} as well.` : ''}`,
        options: [
          ...(theirs.length ? [leaveOfThem] : []),
          ...items.slice(0, MOST_OFFERED).map(({ title }) => title),
          ALL_OF_THEM,
        ].map(label => ({ label })),
      })
    // Leave beside an empty list has returned above, so nothing is left to approve here.
    if (!items.length) {
      const what = [
        who && ` of ${who.name}`,
        group && ` from those ${group.label}`,
        about && ` about ${ABOUT[about]}`,
        when && ` ${when.label}`,
      ]
      const page = work.link('Approvals', 'time.approvals')
      // Only where about or days narrowed the search for one person can there be more of theirs.
      // Two then read “2 other things of theirs do”, which continues the sentence before.
      const rest = who && (about || when) && (await waitingItems(work, { person: who.id })).total
      const others = rest
        ? ` ${plural(rest, 'other thing')} of theirs ${rest === 1 ? 'does' : 'do'}: see ${page}.`
        : when && ` For other days see ${page}.`
      return { text: `Nothing${what.filter(Boolean).join('')} waits for your answer.${others || ''}` }
    }
    // Leave is told by its typeId; records of other sorts must not reach the functions for leave.
    const leaves = items.flatMap(({ record }) => (record && 'typeId' in record ? record : []))
    // Leave that reaches beyond the days named gets a sentence from onlyAsWhole and no act, as a
    // yes would cover the other days too.
    const longer = await longerThan(work, leaves, when)
    // Compared as objects, so longerThan has to return the very records it was given, not copies.
    const whole = items.filter(({ record }) => !longer.some(leave => leave === record))
    // what has to be looked into first isn't answered with one press
    const toOpen = whole.filter(item => !item.act || isForMany(item))
    const ofLeave = leaves.filter(leave => !longer.includes(leave)).slice(0, AT_ONCE)
    // approvalsOf makes the acts for leave, so the second part passes leave over, or it would be
    // proposed twice. The limit is applied again to both together: 15 for leave and 10 others give
    // 20 acts.
    const acts = [
      ...(await approvalsOf(work, ofLeave)),
      ...whole.flatMap(item =>
        item.act && item.sort !== 'time.leave' && !toOpen.includes(item) ? [approvalOf(item, item.act)] : [],
      ),
    ].slice(0, AT_ONCE)
    const page = work.link('Approvals', 'time.approvals')
    // Includes what the lists report beyond what was fetched. Of 25 things, with 1 longer leave,
    // 20 acts and 2 to open, 2 are left.
    const left = total - longer.length - acts.length - toOpen.length
    const text = [
      ...longer.map(leave => onlyAsWhole(work, leave, 'approve')),
      ...(toOpen.length
        ? [
            'Look into these yourself:',
            ...pointsOf(toOpen, ({ title, page, params }) => work.link(title, page, params), page),
          ]
        : []),
      ...(left ? [`${plural(left, 'more thing')} ${left === 1 ? 'waits' : 'wait'} in ${page}.`] : []),
    ].join('\n')
    // Leave outside items joins only when all was asked for. Its answer may hold no acts, which is
    // why they are checked for below.
    const leave = theirs.length && isAll ? await approveLeave.run(work, { who, when }) : undefined
    return {
      acts: [...acts, ...((leave && 'acts' in leave && leave.acts) || [])],
      ...(text && { text }),
      isWritten: true,
    }
  },
})

/** "The entry of 18,400" */
const figuresIn = (text: string) =>
  Array.from(latinDigits(text).matchAll(/\d[\d,]*/g), ([figure]) => figure.replaceAll(',', ''))

/** "The 18k one" of 18,400, "২৫ হাজারেরটা" */
const isSaidSo = (amount: string) => (figure: string) =>
  figure === amount ||
  (amount.length > 1 && [1000, 100_000].some(unit => Math.floor(Number(figure) / unit) === Number(amount)))

/** Leave that waits for their manager is theirs to approve as well: “approve Imran” may mean it, or what he proposed. */
async function leaveBeside(
  work: Work,
  items: WaitingItem[],
  { person, when }: { person: string; when?: { from: string; to: string } | undefined },
) {
  const leaves = await waitingLeave(work, { person })
  // Drops leave that stands among items already, so it isn't counted or proposed a second time; if
  // days were named, it has to fall on them.
  return leaves.filter(
    leave => (!when || isOn(when)(leave)) && items.every(({ params }) => params.id !== leave.id),
  )
}

/** In another order the words are those of what is looked up. */
const ALL_OVERTIME =
  /^(?:please |pls )?approve (?:(?:all|the|every|pending|waiting|open) )+(?:over ?time|ot)(?: requests?| hours)?[\s.!]*$/i

/** Each asks for another answer: why, what to change, or what becomes of it instead. */
const decline = skill({
  name: 'approvals_decline',
  title: 'Decline what waits for you',
  module: 'time',
  by: 'waits.list',
  guides: true,
  asked: [
    "Decline {who}'s promotion",
    "Reject {who}'s notice",
    "Don't approve {who}'s payout account",
    '{who} এর চিঠির আবেদন বাতিল করো',
  ],
  hears: declinedIn,
  takes: {
    who: somebody('whose requests; without it, those of everybody'),
    about: oneOf('only what is about this', { ...BUT_LEAVE, ...NEVER_ASKED }),
    claims: CLAIMS,
    supplier: someText('whose bill, invoice or payment it is'),
  },
  async run(work, { who, about, claims, supplier }) {
    if (claims) return noClaims(work)
    const { items, total } = await waitingItems(work, { person: who?.id, about })
    const page = work.link('Approvals', 'time.approvals')
    if (!items.length)
      return {
        text: `Nothing${who ? ` of ${who.name}` : ''}${about ? ` about ${ABOUT[about]}` : ''} waits for your answer.`,
      }
    // The list isn't narrowed by supplier. The caller is told so unless the supplier's name is
    // part of the name of who asks.
    return {
      text: [
        // their titles name no supplier, but whoever asks
        ...(supplier && !who?.name.toLowerCase().includes(supplier.toLowerCase())
          ? [`I can’t tell whether one of these is about “${supplier}”.`]
          : []),
        'Open it to decline it, as you say there why:',
        ...pointsOf(items, ({ title, page, params }) => work.link(title, page, params), page, total),
      ].join('\n'),
      isWritten: true,
    }
  },
})

/** "Reject Rakib's promotion", "decline the bill from Jamuna": a word that belongs to no leave and no applicant. */
function declinedIn(text: string) {
  // The patterns are tried in turn and the first that fits gives its named groups. A group that
  // the pattern lacks is undefined, and so are all four if none fits.
  const { who, what, claim, from } =
    (DECLINES.exec(text) ?? DECLINES_THE.exec(text) ?? DECLINES_IN_BANGLA.exec(text))?.groups ?? {}
  // Goes first because a claim belongs to no about, and would otherwise end as not heard.
  if (claim) return { claims: 'claim' }
  // Turns the word back into its key: “raise” gives grade, and so does “grade” itself.
  const [about] =
    Object.entries({ ...BUT_LEAVE, ...NEVER_ASKED }).find(
      ([key, words]) => what && [key, ...words].includes(what.toLowerCase()),
    ) ?? []
  // A name after “from” is a supplier when it is about the books, and otherwise the person who
  // asks. With no name at all this spreads to nothing.
  const whose = from && about === 'books' ? { supplier: from } : (who ?? from) && { who: who ?? from }
  return about ? { about, ...whose } : undefined
}

/**
 * Made of the lists that declinedIn searches, so a word added there is caught here as well.
 * flat(2) lays out keys and words in one row. They are joined unescaped, so none may hold a
 * character with a meaning in patterns. The plural ending stands outside the group: “bills” is
 * caught as “bill”, which the lists know.
 */
const WHAT = `(?<what>${Object.entries({ ...BUT_LEAVE, ...NEVER_ASKED })
  .flat(2)
  .join('|')})(?:s|es)?`
/**
 * The start that both English patterns share. It is tied to the beginning, so only polite words
 * may come before the refusal.
 */
const DECLINE =
  "^(?:(?:please|pls|(?:can|could) (?:yo)?u) )*(?:reject|decline|refuse|deny|turn down|don['’]?t approve)"
/**
 * Here the person stands before the thing, if one is named. “Reject the bill of 18,400” gives bill
 * as what and no who. After the thing an amount may follow, or a comma with more; other words make
 * it fail and leave the text to the next pattern.
 */
const DECLINES = new RegExp(
  `${DECLINE} (?:the )?(?:(?<who>\\p{L}{2,20}(?: \\p{L}{2,20})??)(?:['’]?s)? )?(?:\\S+ ){0,3}?${WHAT}(?: request)?(?: (?:of|for|over) (?:tk\\.? ?|৳)?[\\d০-৯][\\d০-৯,.]*(?: ?(?:taka|tk|hajar|lakh|k))?)?(?:[,;] .+)?[.!]*$`,
  'iu',
)
/**
 * Here the thing comes first and whose it is after it. A name is caught only if the message ends
 * with it; words such as “for” or “above” may have anything behind them, but give no name. It is
 * the one pattern that can catch a claim.
 */
const DECLINES_THE = new RegExp(
  `${DECLINE} (?:(?:the|this|that|these|those|all|any) )*(?:(?<claim>(?:\\S+ ){0,3}?(?:claims?|reimbursements?))|(?:\\S+ )??${WHAT}(?: requests?)?)(?: (?:(?:of|from|by) (?<from>\\p{L}{2,20}(?: \\p{L}{2,20})?)[.!]*$|(?:of|from|by|for|that|which|above|over|below|under|without|with) )|[.!]*$)`,
  'iu',
)
/**
 * The order is name, ending, thing, refusal, as the verb comes last. Some Bangla letters can be
 * written with different code points, and NFKC brings the pattern to one form; text in another
 * form wouldn't match.
 */
const DECLINES_IN_BANGLA = new RegExp(
  `^(?<who>[\\p{L}\\p{M}]{2,20}?) ?(?:er|r|এর|ের|র) ${WHAT} ?(?:ta|টা)? (?:request |abedon |আবেদন )?(?:batil|reject|decline|বাতিল|রিজেক্ট|নামঞ্জুর) (?:kor|কর)\\S*(?: [dদ]\\S+)?[.!।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "12 yearly increments" doesn't say whose pay rises, and by how much. */
const isForMany = ({ sort, act }: WaitingItem) =>
  sort === 'grades.proposal' && [act?.args[0]].flat().length > 1

/** Somebody reads all of them before they say yes. */
const AT_ONCE = 20

/**
 * fn and args pass through unchanged, so a yes does just what the waiting item offers. The rest
 * tells the reader what it is, and a missing text, sender or due day leaves out its line.
 */
function approvalOf(item: WaitingItem, { fn, args, label }: WaitingAct): ProposedAct {
  const { title, from, due, page, params } = item
  const text = textOf(item)
  return {
    ...{ fn, args },
    title: `${label}: ${title}`,
    details: [
      ...(text ? [{ k: 'Details', v: text }] : []),
      ...(from ? [{ k: 'From', v: from.name }] : []),
      ...(due ? [{ k: 'Due', v: longDayText(due) }] : []),
    ],
    show: { page, params },
    // one of them may raise somebody's pay
    weight: 'danger',
  }
}

/** Of a notice, the list shows only how it begins. */
const textOf = ({ sort, sub, record }: WaitingItem) =>
  sort === 'notices.approval' ? (record as Waiting['notices.approval']).body : sub

/** "11 January" and "Monday" may lie behind or ahead: the one is meant on which something waits. */
async function waitingThen(work: Work, of: NonNullable<Parameters<typeof waitingItems>[1]>) {
  // The days are tried as given first. Only if they find nothing and again says that they recur
  // are they moved, one step back and then one ahead. If that finds nothing either, the first,
  // empty result is returned.
  const found = await waitingItems(work, of)
  const { again, from, to } = of.when ?? {}
  if (found.items.length || !again || !from || !to) return found
  // With times as 1, a week moves the day by 7 days, while a year raises its first four digits by
  // one and leaves it to sameDayIn to find the day there.
  const later = (day: string, times: number) =>
    again === 'week' ? addDays(day, 7 * times) : sameDayIn(String(Number(day.slice(0, 4)) + times), day)
  // One after the other and not at once, so the past wins where both would find something.
  for (const times of [-1, 1]) {
    const other = await waitingItems(work, {
      ...of,
      when: { from: later(from, times), to: later(to, times) },
    })
    if (other.items.length) return other
  }
  return found
}

/** What others wait for, of everybody or of some. */
export async function waitingItems(
  work: Work,
  {
    person,
    group,
    about,
    when,
  }: {
    /**
     * Id of who asks, or of whose profile the item is about.
     */
    person?: string | undefined
    /**
     * again marks days that fit other weeks or years as well; waitingThen reads it to move them.
     */
    when?: { from: string; to: string; again?: 'week' | 'year' } | undefined
    group?: Group | undefined
    /**
     * Chooses which sorts are asked for. Overtime and loans have none, so they give an empty
     * result without a call.
     */
    about?: keyof typeof ASKED_BY_OTHERS | undefined
  } = {},
) {
  // Person, group and days are filtered after fetching, so they need the longer page: cut to 20
  // first, something of theirs in place 21 would be missed.
  const limit = person || group || when ? LONGEST_PAGE : AT_ONCE
  const sorts: WaitingSort[] = about ? ASKED_BY_OTHERS[about] : Object.values(ASKED_BY_OTHERS).flat()
  const lists = await Promise.all(sorts.map(sort => work.ask('waits.list', sort, { limit })))
  // The lists come one for each sort, so urgency has to be put in order across all of them.
  const items = lists.flatMap(({ items }) => items).sort(byUrgency)
  // Unfiltered, total is what the lists report and may exceed items. Below it is the number of
  // items that are left.
  if (!person && !group && !when)
    return { items, total: sumOf(lists, ({ total, items }) => total ?? items.length) }
  // With days alone everybody is meant; with both a person and a group, fitting one of them is
  // enough.
  const isMeant = (id = '') => (!person && !group) || id === person || group?.has(id)
  // somebody's promotion is proposed by others
  const theirs = items.filter(
    item => isMeant(item.from?.id) || (item.page === 'people.profile' && isMeant(item.params.id)),
  )
  // First by the days that the thing itself is about. Only if none fits are the days taken as
  // those of asking, and then just for items that have an about.
  const then = when ? theirs.filter(item => isOn(when)(daysOf(item))) : theirs
  // what was asked yesterday may be about October
  const found = then.length || !when ? then : theirs.filter(item => item.about && isOn(when)(askedOn(item)))
  return { items: found, total: found.length }
}

/** What is about no day was asked on one. */
function daysOf(item: WaitingItem) {
  // The order matters: the item's own about, then a record with a start, then one with a single
  // day, which becomes both start and end, and last the day of asking. So the caller gets a start
  // and an end in each case.
  const { record, about } = item
  if (about) return about
  if (record && 'start' in record) return record
  return record && 'day' in record ? { start: record.day, end: record.day } : askedOn(item)
}

function askedOn({ since }: WaitingItem) {
  // The moment is turned into a day by the function that also gives today, so both change at the
  // same midnight.
  const day = todayBd(new Date(since))
  return { start: day, end: day }
}

export const approvalSkills = [waiting, waitingOf, leaveApprovers, approve, decline]
