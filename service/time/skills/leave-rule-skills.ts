/*
 * Answers what the company's rules for leave are: how long each kind lasts, whether it is paid or
 * takes a paper, and what happens to days left at the end of the year. The skills take the active
 * kinds from time.boot through kindsOfLeave, and most of the wording comes from ruleText. What the
 * setup can't tell, such as a paper from the third day on, is looked up in the policies with
 * saidInPolicies. Short follow-ups are caught by patterns over the whole text, which lead back to
 * the same skill or to leave_off.
 */
import type { LeaveType } from '../../../model/time/leave'
import { isCounted } from '../../../model/time/leave'
import { daysText } from '../../../model/words'
import { saidInPolicies } from '../../documents'
import { oneOf, skill, somebody, someForm, type Work } from '../../kernel/skill'
import { peopleStaff } from '../../people'
import { asksForPayInstead, PAID_INSTEAD } from './paid-instead'
import { isOfKind, kindIn, USUAL_KINDS } from './usual-kinds'
import { whoAnswers } from './who-answers'

/**
 * Finds the kinds by their name, in English or Bangla, so a kind under a name that isOfKind
 * doesn't connect with these words is not found. The rules are read from the setup at each
 * question.
 */
const maternityLeave = skill({
  name: 'leave_maternity',
  title: 'Look up maternity leave',
  module: 'time',
  by: 'time.boot',
  guides: true,
  asked: [
    'How long is maternity leave?',
    'How many days is maternity leave?',
    'When can I start my maternity leave?',
    "I'm pregnant",
    "I'm having a baby",
    'মাতৃত্বকালীন ছুটি কত দিন?',
    'আমার বাচ্চা হবে, ছুটি কবে থেকে?',
    'আমি গর্ভবতী, ছুটি কীভাবে পাব?',
  ],
  // each kind is told with that
  next: text =>
    IS_IT_PAID.test(text) ? { skill: 'leave_maternity', values: {} } : whoIsOnIt(text, 'maternity leave'),
  takes: { who: somebody('whoever has the baby; the rules are the same for all') },
  async run(work) {
    const all = await kindsOfLeave(work)
    const kinds = all.filter(isCalled('maternity', 'মাতৃত্ব'))
    const forFathers = all.filter(isCalled('paternity', 'পিতৃত্ব'))
    const page = work.link('your leave', 'time.leave')
    // Only maternity leave is checked here: a company that has set up just paternity leave gets
    // this answer too.
    if (!kinds.length)
      return {
        text: 'I can’t find maternity leave among the company’s kinds of leave. Ask a People admin how long yours is.',
      }
    return {
      text: [
        'In this company:',
        ...[...kinds, ...forFathers].map(ruleText),
        `You choose the first day yourself when you ask for it in ${page}.`,
      ].join(' '),
    }
  },
})

/** "How long is maternity leave?", "who is on it now?": on that leave, and not who is at work */
const whoIsOnIt = (text: string, kind: unknown) =>
  IS_ON_IT.test(text) ? { skill: 'leave_off', values: { kind } } : undefined

/**
 * The whole text has to match, apart from marks at its end. “Who is on it now?” is taken, while
 * “who is on it in May?” isn't, as the time would be lost on the way to leave_off, which gets only
 * the kind.
 */
const IS_ON_IT = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    "(?:who(?:['’]?s| is| are)?|is any(?:body|one)) (?:all )?(?:on|taking) (?:it|that|that leave)(?: (?:now|right now|at the moment|today))?",
    '(?:ekhon |akhon |এখন )?(?:ke(?: ke)?|kara|কে(?: কে)?|কারা) (?:ekhon |এখন )?(?:(?:ei|oi|এই|ওই|ঐ) )?(?:chh?uti(?:te)?|ছুটিতে)(?: (?:ach?h?en?|asen?|আছেন?))?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

const WHOLE = '(?:full(?:y)?|half|whole|pur[ao]|ordhek|ফুল|পুর[াো]|অর্ধেক|হাফ) ?(?:ta|tai|টা|টাই)?'
const THEN =
  '(?:then|(?:during|for|in) (?:it|that|that time|this time|the leave|my leave|those days|that period))'
/**
 * Kept apart from THEN because of the word order: in Bangla the time opens the sentence, in
 * English it closes it, and IS_IT_PAID puts each in its place.
 */
const THEN_IN_BANGLA =
  '(?:tokhon|তখন|(?:[eo]i|sh?ei|এই|ওই|ঐ|সেই) ?(?:sh?omoy(?:e|ta|tay)?|chh?utite|koydin|সময়(?:ে|টা|টায়)?|ছুটিতে|কয়দিন))'
/** "Is it paid?", "beton pabo?", "oi somoy beton dibe?": during that leave, and not this month's salary */
const IS_IT_PAID = new RegExp(
  `^(?:(?:and|but|so|ar|আর) )?(?:${[
    '(?:is|will) (?:it|that|the leave) (?:be )?(?:paid|with pay)|(?:with|without) pay|paid',
    `(?:will|do|does|would) (?:they|you|the company|the factory) (?:still )?pay(?: me| us)?(?: ${THEN})?`,
    `(?:will|do|would) i (?:still )?(?:get|be) (?:my |the )?(?:${WHOLE} )?(?:paid|pay|salary|wages|money)(?: ${THEN})?`,
    `(?:${THEN_IN_BANGLA} )?(?:ki |কি )?(?:${WHOLE} )?(?:beton|taka|salary|বেতন|টাকা) ?(?:ta |টা )?(?:ki |কি )?(?:${WHOLE} )?(?:pabo|paibo|dibe|debe|পাব|পাবো|পাইব|দিবে|দেবে)(?: (?:ki|to|কি|তো))?`,
  ].join('|')})[^\\p{L}\\p{M}]*$`.normalize('NFKC'),
  'iu',
)

/**
 * Makes a test for filter: one matching word is enough, so an English or a Bangla name will do.
 */
const isCalled =
  (...words: string[]) =>
  ({ name }: LeaveType) =>
    words.some(word => isOfKind(name, word))

/** Of kinds that nobody has a number of days of, such as maternity leave, from which nothing was taken. */
export async function rulesOf(work: Work, kinds: { typeId: string }[]) {
  const all = await kindsOfLeave(work)
  // The sentences follow the order of the setup, not that of the ids. A kind that is no longer
  // active drops out here, even if somebody still has a balance of it.
  const named = all.filter(({ id }) => kinds.some(({ typeId }) => typeId === id))
  // It begins in lower case because leave_left puts it behind a name and a colon.
  return `nothing taken this year. ${named.map(ruleText).join(' ')}`
}

/**
 * A yearly kind of 10 paid days without a waiting time becomes “Casual leave is **10 days** a
 * year, paid.” With minServiceDays of 90, “for whoever has worked here for 90 days” is added, and
 * 0 adds nothing.
 */
function ruleText(type: LeaveType) {
  const { name, minServiceDays, paid } = type
  const since = minServiceDays ? `, for whoever has worked here for ${daysText(minServiceDays)}` : ''
  return `${name} is ${lengthText(type)}, ${paid ? 'paid' : 'unpaid'}${since}.`
}

function lengthText({ rule, amount, perDays }: LeaveType) {
  // A per_request kind without an amount passes all three rules and ends as “as long as is
  // agreed”. An earned kind with perDays of 18 reads “**1 day** for every 18 worked”.
  if (rule === 'per_request' && amount) return `up to **${daysText(amount)}** in a row, closed days included`
  if (rule === 'yearly') return `**${daysText(amount)}** a year`
  return rule === 'earned' ? `**1 day** for every ${perDays} worked` : 'as long as is agreed'
}

/**
 * The noun is optional, so “doctor” alone is enough. The checks on both sides keep “dr” from being
 * found in “drive”. They name letters and marks outright because \b knows no Bangla letters.
 */
const TAKES_PAPER = new RegExp(
  "(?<![\\p{L}\\p{M}])(?:doctor|dr|medical|prescription|ডাক্তার|মেডিকেল|প্রেসক্রিপশন)(?:['’]?s| ?er|ের)? ?(?:paper|note|certificate|letter|slip|kagoj|কাগজ|সার্টিফিকেট)?(?![\\p{L}\\p{M}])".normalize(
    'NFKC',
  ),
  'iu',
)

/** "Do I need a doctor's paper for one day sick?", "asukh hole doctor er kagoj lagbe?" */
const NEEDS_DOCTOR = new RegExp(
  [
    '^(?=.*(?<![\\p{L}\\p{M}])(?:sick|ill|fever|osusth?o|অসুস্থ)(?![\\p{L}\\p{M}]))(?=.*(?<![\\p{L}\\p{M}])(?:papers?|notes?|proof|kagoj|কাগজ)(?![\\p{L}\\p{M}]))(?:do|must|should|is|if|what|which|osusth?o|অসুস্থ)(?![\\p{L}\\p{M}]).{0,80}$',
    '^(?=.*(?<![\\p{L}\\p{M}])(?:sick|ill|osusth?o|অসুস্থ)(?![\\p{L}\\p{M}])).*(?:(?:what|which paper) (?:do|must|should) i (?:have to |need to )?(?:show|give|bring|submit|hand in)|(?:ki|কি|কী) (?:joma |জমা )?(?:dite|dekhate|দিতে|দেখাতে) (?:hobe|hoy|হবে|হয়))',
    "^(?:and |so )?(?:do (?:i|we) (?:need|have to (?:give|bring))|must (?:i|we) (?:give|bring)|is) (?:an? |the )?(?:doctor|medical)(?:['’]?s)? (?:paper|note|certificate|letter)s?(?!\\p{L})(?!.*(?:maternity|casual|earned))",
    '(?:doctor|daktar|medical|ডাক্তার|মেডিকেল)(?:er| er|ের)? (?:kagoj|note|certificate|কাগজ|সার্টিফিকেট)(?: (?:ki|কি))? (?:lagbe|lage|dite hoy|dite hobe|লাগবে|লাগে|দিতে হয়|দিতে হবে)(?: (?:ki|naki|কি|নাকি))?[^\\p{L}\\p{M}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "How many days before do I have to ask for leave?", "chutir koto din age bolte hoy": not how to resign */
const HOW_EARLY = new RegExp(
  [
    '^how (?:long|early|soon|many days|much (?:earlier|notice))(?: (?:\\S+ ){0,8}?)(?:ask|appl(?:y|ied)|request|tell|give|inform)(?!\\p{L}).*(?<!\\p{L})(?:leave|day off|time off|chh?uti)(?!\\p{L}|ing)',
    '(?:koto|koy|কত|কয়) ?(?:din|দিন) (?:aa?ge|আগে) (?:theke )?(?:chh?uti|ছুটি)(?:r|র)? (?:cha|bol|jana|abedon|চা|বল|জানা|আবেদন)',
    '(?:chh?uti|ছুটি)(?:r|র)?(?: (?:jonn?o|nite|chaite|জন্য|নিতে|চাইতে))?(?: (?:hole|হলে))? (?:koto|koy|কত|কয়) ?(?:din|দিন) (?:aa?ge|আগে)',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "How many days can I take in a row?" */
const IN_A_ROW = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:in a row|consecutive|(?:in one|at a) (?:go|time|stretch)|at once|eks?h?ath?e|ek ?ta?na|ekbare|একসাথে|একটানা|একবারে)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Lists the rules of one kind or of all. A question on how early to ask is answered on its own,
 * without the list; one on papers or on days in a row puts sentences from the policies above it.
 */
const leaveKinds = skill({
  name: 'leave_kinds',
  title: 'Look up the rules for leave',
  module: 'time',
  by: 'time.boot',
  guides: true,
  asked: [
    'Which kinds of leave are there?',
    'How many days of casual leave do we get a year?',
    'Can I take leave during probation?',
    "Do I need a doctor's paper for sick leave?",
    'Is sick leave paid?',
    'বছরে কয়দিন ক্যাজুয়াল লিভ পাওয়া যায়?',
    'প্রবেশনে কি ছুটি নেওয়া যায়?',
    'অসুস্থতার ছুটিতে কি বেতন কাটে?',
  ],
  // The paper comes first, so a text that fits both patterns is taken as a question about papers.
  // NEEDS_DOCTOR stands for sick leave even where the text names no kind.
  hears: text =>
    NEEDS_DOCTOR.test(text)
      ? { kind: 'sick leave', paper: text }
      : HOW_EARLY.test(text)
        ? { early: text }
        : undefined,
  takes: {
    early: someForm('only where they ask how long before it has to be asked for, in their words', HOW_EARLY),
    kind: oneOf('only one kind of leave', USUAL_KINDS),
    paper: someForm('only where they ask whether it takes a paper, such as a doctor’s', TAKES_PAPER),
    row: someForm('only where they ask how many days may follow each other, in their words', IN_A_ROW),
  },
  next(text, { kind }) {
    // After an answer on all kinds, “is it paid?” points to none of them in particular.
    if (!kind) return undefined
    // The same skill answers again with the same kind, since ruleText says whether it is paid.
    return IS_IT_PAID.test(text) ? { skill: 'leave_kinds', values: { kind } } : whoIsOnIt(text, kind)
  },
  // Whoever asks about a paper without naming a kind is taken to mean sick leave. Without paper,
  // kind stays unset and all kinds are shown.
  async run(work, { early, paper, row, kind = paper && 'sick leave' }) {
    if (early)
      return {
        text: `No rule here says how long before leave has to be asked for. It is answered by ${await whoAnswers(work, work.me.id)}: ask as soon as you know the days.`,
      }
    const all = await kindsOfLeave(work)
    const named = kind ? all.filter(({ name }) => isOfKind(name, kind)) : []
    // A kind that the company doesn't have leads to the full list and not to an empty one.
    const shown = named.length ? named : all
    // Earned leave is left out even without a waiting time, since its days have to be worked for
    // first.
    const atOnce = shown.filter(({ minServiceDays, rule }) => !minServiceDays && rule !== 'earned')
    // If two of three kinds shown can be taken at once, it says “The others”, as the third has
    // told its own condition above. If all can, it is “All of these”, or “It” where just one is
    // shown.
    const which = atOnce.length < shown.length ? 'The others' : shown.length > 1 ? 'All of these' : 'It'
    const page = work.link('your leave', 'time.leave')
    if (!all.length) return { text: `No kind of leave is set up here yet: see ${page}.` }
    // Policies on papers are looked up even if nobody asked for a paper, except where the question
    // is about days in a row. The kind is handed on only if the company has it; otherwise
    // sentences on each kind count.
    const inPolicy = row ? [] : await papersByPolicy(work, named.length ? kind : undefined)
    const limits = row
      ? await saidInPolicies(work, ['row', 'consecutive', 'একটানা'], said => IN_A_ROW.test(said))
      : []
    // Silence in the policies is told as such. Without row, limits is empty and nothing is said
    // about it.
    const inARow =
      row && !limits.length ? ['No rule here limits how many of your days you may take in a row.'] : limits
    // “No paper is needed for it” is held back as soon as a policy sentence is quoted, because the
    // setup may ask for none where the policy wants one. The answer counts as written only with
    // such a sentence.
    return {
      text: [
        ...inPolicy,
        ...inARow,
        'Leave in this company:',
        ...shown.map(type => `- ${ruleText(type)}${paperText(type, named.length > 0 && !inPolicy.length)}`),
        ...(atOnce.length ? [`${which} can be taken from the first day on, also during probation.`] : []),
      ].join('\n'),
      ...(inPolicy.length && { isWritten: true as const }),
    }
  },
})

/** The setup asks for a paper for all leave of a kind or for none, and a policy may want one from the third day on. */
const papersByPolicy = (work: Work, kind?: string) =>
  saidInPolicies(work, ['doctor', 'medical', 'ডাক্তার'], sentence => {
    const meant = kindIn(sentence)
    // A sentence has to name a kind of leave besides the paper. One that mentions a doctor in some
    // other matter is dropped, and so is one on another kind than the one asked about.
    return TAKES_PAPER.test(sentence) && Boolean(meant) && (!kind || meant === kind)
  })

/** Whoever asks about one kind may want to know just that. */
const paperText = ({ needsDoc }: LeaveType, isAskedFor: boolean) =>
  needsDoc ? " It takes a paper, such as a doctor's." : isAskedFor ? ' No paper is needed for it.' : ''

/**
 * Tells for each counted kind whether days go on into the next year, which carryMax decides. The
 * rules are the same for all, so a colleague's name changes only the closing line and hides the
 * numbers left.
 */
const carriedOver = skill({
  name: 'leave_carried',
  title: 'Look which leave is carried over',
  module: 'time',
  by: 'time.boot',
  guides: true,
  asked: [
    'Is my leave carried over to next year?',
    'Do I lose the leave that I do not use?',
    'Does unused leave expire at the end of the year?',
    'How many days can I carry forward?',
    'ছুটি না নিলে কি পরের বছর পাব?',
    'বছর শেষে বাকি ছুটি কি বাতিল হয়ে যায়?',
  ],
  hears(text) {
    // Money is checked first, or a text that also speaks of next year would lose that part of its
    // question.
    if (asksForPayInstead(text)) return { pay: text }
    // Each of the three patterns has to be found, in any order: leave, something left or their
    // own, and next year with a verb such as “jabe” or “carry”.
    return LEFT_NEXT_YEAR.every(one => one.test(text)) ? {} : undefined
  },
  takes: {
    pay: someForm('only where they ask whether they get money for it', PAID_INSTEAD),
    who: somebody('whose, where it is a colleague’s: the rules are the same'),
  },
  async run(work, { pay, who = work.me }) {
    const kinds = (await kindsOfLeave(work)).filter(isCounted)
    // These are the balances of whoever asks, never those of who, which is why yours stays silent
    // about a colleague.
    const { balances } = (await work.ask('time.boot')).me
    const isOwn = who.id === work.me.id
    const yours = (id: string) => {
      // No balance at all and a kind without a limit both count as 0 here, and 0 days left aren't
      // mentioned.
      const left = balances.find(({ typeId }) => typeId === id)?.left ?? 0
      return isOwn && left > 0 ? ` (you have ${daysText(left)} left)` : ''
    }
    const page = work.link('your leave', 'time.leave')
    if (!kinds.length) return { text: `No kind of leave here has days that could be left over: see ${page}.` }
    // With carryMax of 5 and 8 days left, the line reads “up to 5 days go on into the next year
    // (you have 8 days left)”; the 3 that would be lost aren't worked out. A carryMax of 0 or none
    // means that the kind is lost.
    return {
      text: [
        ...(pay
          ? [
              `Whether leave that you don’t take is paid out while you work here isn’t written down in VexoKX: ask ${await peopleStaff(work)}. Whoever leaves the company gets it with the final settlement.`,
            ]
          : []),
        'What is left when the year ends on 31 December:',
        ...kinds.map(({ id, name, carryMax }) =>
          carryMax
            ? `- **${name}**: up to ${daysText(carryMax)} go on into the next year${yours(id)}`
            : `- **${name}**: is lost${yours(id)}`,
        ),
        isOwn
          ? `See ${page}.`
          : `These rules hold for ${who.name} as well. Ask me how much leave they have left.`,
      ].join('\n'),
    }
  },
})

/** "Eta ki porer bochor jabe?", "does it carry over?", right after what is left */
export const carriedNext = (text: string, { who }: Record<string, unknown>) =>
  (!who || who === 'me') && (CARRIES_OVER.test(text) || CARRIES_IN_BANGLA.test(text))
    ? { skill: 'leave_carried', values: {} }
    : undefined
/**
 * “Does it carry over?” never says what “it” is, so this is tested only in carriedNext, right
 * after an answer about their own leave. It takes the whole text, so a longer question with a
 * subject of its own isn't caught.
 */
const CARRIES_OVER =
  /^(?:and |so )?(?:(?:do|does|will|can|are|is) )(?:i |it |they |those |these |that |this )(?:be )?(?:lose|lost|expire|carr(?:y|ied)|go(?:ne)?|roll|use|take|keep|kept)(?: (?:it|them|those|these|that))?(?: (?:over|forward|on))*(?: (?:in|to|into|for))?(?: (?:the )?next year| january)?[^\p{L}\p{N}]*$/iu
/** The year that they name may be taken out by then. */
const CARRIES_IN_BANGLA = new RegExp(
  '^(?:(?:tahole|ar|তাহলে|আর) )?(?:(?:e|o|s(?:h)?e)(?:ta|gul[ao])|(?:এ|ও|সে)(?:টা|গুল[োা])) (?:ki |কি )?(?:(?:porer|samner|notun|পরের|সামনের|নতুন) (?:bocho?r|বছর)(?:e|ে)? )?(?:o |ও )?(?:ja(?:be|y)|thak(?:be|e)|pabo?|jog hobe|nite parbo|nosh?to hobe|যাবে|যায়|থাকবে|থাকে|পাবো?|যোগ হবে|নিতে পারবো?|নষ্ট হবে)(?: (?:ki|naki|কি|নাকি))?[^\\p{L}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Amar earned leave ki next year e jabe?", "ছুটি যেগুলা রয়ে গেছে সামনের বছর পাব?" */
const LEFT_NEXT_YEAR = [
  'leave|days off|chuti|ছুটি',
  'left|unused|remaining|my|amar|roye|baki|রয়ে|বাকি|আমার',
  '(?:next|new|samner|porer|agami|notun|সামনের|পরের|আগামী|নতুন) (?:year|bochh?or|বছর)(?:e|er|ে|ের)? (?:e )?(?:o )?(?:jabe|jog hobe|pabo|thakbe|use|carry|যাবে|পাব|পাবো|থাকবে|যোগ হবে)',
].map(words => new RegExp(`(?<![\\p{L}\\p{M}])(?:${words})`.normalize('NFKC'), 'iu'))

/**
 * Kinds that are switched off are dropped here, so the skills don't have to check for them.
 */
const kindsOfLeave = async (work: Work) => (await work.ask('time.boot')).types.filter(({ active }) => active)

export const leaveRuleSkills = [maternityLeave, leaveKinds, carriedOver]
