import { isJustBefore } from '../after-answer/how-it-stands'
import { COUNT } from '../days/day-words'
import { withDaysTold } from '../days/time-before'
import type { Use } from '../engine'
import { isKnownWord } from '../learned'
import { ownManager, peopleNamed } from '../names/people-named'
import { seesOthers } from '../names/whose'
import { asFor } from '../reading/match-skill'
import { comparable, wordsOf } from '../reading/read-words'
import { slotsOf, toUse } from '../reading/slots-of'
import { isTime } from '../reading/spans'
import { isNoOrder } from '../reading/wishes'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/**
 * "Give Mizan Sunday off", "casual leave for Habib", "Moriomer jor, kal chuti lagbe": theirs, also where nobody is found by that name. They
 * are asked who it is then, as what isn't known to be anybody would else be taken for leave of their own.
 */
export function leaveOfOthers(thinking: Thinking): Use[] {
  const said = withThatDay(thinking, comparable(thinking.asked.text).trim())
  const ordered =
    takenBack(thinking, said) ??
    givenTo(thinking, said) ??
    leaveFor(thinking, said) ??
    writtenFor(thinking, said)
  const found = ordered ? (isNoOrder(thinking.request) ? undefined : ordered) : neededBy(thinking, said)
  if (!found) return []
  const { call, turn, index, read } = thinking
  const isOfHim = HIM.test(found.who)
  const who = isOfHim ? read(HIM_IN_BANGLA.test(found.who) ? 'tar' : found.who).people[0]?.text : found.who
  // "take chuti dao" where nobody was spoken of: they are asked whose it is, as it's neither their own nor everybody's
  const skill = turn.skills.find(({ name }) => name === (who ? found.skill : 'leave_record'))
  // "cancel January's leave"
  if (!skill || (who && read(who).days.length)) return []
  const values = asFor(call, index, read(`leave ${found.rest}`), skill)?.values ?? {}
  const beside = slotsOf(skill).flatMap(([name, { kind, form, aside }]) =>
    values[name] && (isTime(kind) || kind === 'choice' || form || aside) ? [[name, values[name]]] : [],
  )
  const whose = who && { who: read(who).people[0]?.text ?? who }
  return [toUse(skill, { ...Object.fromEntries(beside), ...whose })]
}

/** "Is Hasina working on Saturday?", "give her that day off" */
function withThatDay({ call, turn }: Thinking, text: string) {
  const then = ` ${text.replace(DAY_OFF_THEN, 'that day off')}`
  const dated = withDaysTold(call, then, turn)
  return dated === then ? text : dated.trim()
}
const DAY_OFF_THEN = /\b(?:the|that) day off(?: then)?(?=[\s.!]*$)/iu

interface OfSomebody {
  skill: 'leave_record' | 'leave_decline' | 'leave_approve'
  who: string
  rest: string
}

/** "Cancel Mizan's leave on Monday"; where it's known who that is, the skill reads the reason as well. */
function takenBack({ read }: Thinking, text: string): OfSomebody | undefined {
  const { who, rest = '' } = TAKEN_BACK.exec(text)?.groups ?? {}
  return who && !read(who).people.length ? { skill: 'leave_decline', who, rest } : undefined
}

/**
 * "I want to give Mizan Sunday off", "মিজানকে রবিবার ছুটি দেন", but not "give Eid holidays". Without a day, it is what he asked for: "give
 * Mizan his leave".
 */
function givenTo(thinking: Thinking, text: string): OfSomebody | undefined {
  const said = GIVEN.exec(text)?.groups
  const toHim = GIVEN_TO_HIM.exec(text)?.groups
  if (toHim && !thinking.read(toHim.when ?? '').people.length)
    return givenOn(thinking, toHim.who ?? '', `${toHim.when}${toHim.rest}`)
  const { who = '', rest = '' } = said ?? GIVEN_IN_BANGLA.exec(text)?.groups ?? {}
  const isSomebody = !said || /^my /i.test(who) || HIM.test(who) || mayBeSomebody(thinking, who)
  // "put Rafi on casual leave on 7 January" is how the skill itself is asked for
  const isInItsWords = said?.entered && !/ down |[,;.]/.test(text) && thinking.read(rest).days.length > 0
  if (isInItsWords && thinking.read(who).people.length) return undefined
  // "put Mizan on leave" is a yes to nothing
  if (who && isSomebody)
    return said?.entered ? { skill: 'leave_record', who, rest } : givenOn(thinking, who, rest)
  // "how much leave does Rafi have left?", "robibar ekdin chuti diye dao": his
  const isOfHim = GIVEN_TO_NOBODY.test(text) && !OWN.test(text) && wasOfAnother(thinking)
  return isOfHim ? givenOn(thinking, 'take', text) : undefined
}

/** Of a colleague's leave or hours, right before, to somebody who decides such */
const wasOfAnother = ({ call, turn, last }: Thinking) =>
  seesOthers(call) &&
  isJustBefore(turn, last) &&
  Boolean(last?.values.who && last.values.who !== 'me') &&
  turn.skills.some(({ name, module }) => name === last?.skill && module === 'time')

const givenOn = ({ read }: Thinking, who: string, rest: string): OfSomebody => ({
  skill: read(rest).days.length || SO_MANY_DAYS.test(rest) ? 'leave_record' : 'leave_approve',
  who,
  rest,
})
/** "Give Sumi 2 days off" is no yes to the day that she asked for; "her 2 days" are. */
const SO_MANY_DAYS = writtenSo(
  `^(?!(?:the|her|his|their|tar|or|তার|ওর) ).*(?<![\\p{L}\\p{N}])(?:an?|${COUNT}) ?(?:days?|din(?:er)?|দিন(?:ের)?)(?![\\p{L}\\p{M}])`,
)

/** "Casual leave for Habib on Monday", but not "for an exam"; whoever needs it, or leads nobody, says why: "for shopping" */
function leaveFor(thinking: Thinking, text: string): OfSomebody | undefined {
  const { before = '', who = '', rest = '' } = LEAVE_FOR.exec(text)?.groups ?? {}
  const isWhy = !seesOthers(thinking.call) || /^i /i.test(text)
  const isSomebody =
    who && mayBeSomebody(thinking, who) && !(isWhy && !peopleNamed(thinking.call, who).people.length)
  return isSomebody ? { skill: 'leave_record', who, rest: `${before} ${rest}` } : undefined
}

/** "Jahanara aj ashe nai, or jonno chuti likhe dao", "হাসিনার জন্য কাল ছুটি এন্ট্রি করো"; “kaler jonno” is a day. */
function writtenFor({ read }: Thinking, text: string): OfSomebody | undefined {
  const { why = '', his, who = '', rest = '' } = WRITTEN_FOR.exec(text)?.groups ?? {}
  const [first, ...others] = read(his ? why : who).people
  if (others.length || !(his || first)) return undefined
  // the day may stand in either
  return { skill: 'leave_record', who: first?.text ?? 'take', rest: `${why.slice(first?.end)} ${rest}` }
}

/** Called so, or by a word that nobody uses for anything else */
const mayBeSomebody = ({ index, read }: Thinking, who: string) =>
  read(who).people.length > 0 || wordsOf(who).every(word => !isKnownWord(index, word))

/** "Sumir meye osustho, kal or chuti lagbe", "hasinar kal chuti lagbe"; "Nusrat apa, kal chuti lagbe" is said to her. */
function neededBy({ call, read }: Thinking, text: string): OfSomebody | undefined {
  const his = NEEDED_BY_HIM.exec(text)?.groups
  if (his) return { skill: 'leave_record', who: 'take', rest: `${his.when}${his.rest}` }
  if (!NEEDED.test(text) || OWN.test(text) || SAID_OR_IF.test(text)) return undefined
  const [first, ...others] = read(text).people
  const rest = text.slice(first?.end).replace(ENDING, '').trim()
  const isSaidToThem =
    !first || first.at > 0 || /^[\s,.;!।]/u.test(`${rest} `) || first.text === ownManager(call)
  if (isSaidToThem || others.some(({ text: other }) => other !== first.text)) return undefined
  // Thursday and Saturday are two leaves
  if (read(rest).days.length > 1) return undefined
  const clauses = rest.split(/\s*[,;।]\s*/u)
  const wish = clauses.findLast(clause => NEEDED.test(clause)) ?? ''
  const why = clauses.filter(clause => clause !== wish)
  return { skill: 'leave_record', who: first.text, rest: [wish, ...why].join(', ') }
}

const HIM_CALLED = '(?:take|oke|o ke|tare|ore|unake|onake|তাকে|ওকে|তারে|ওরে|উনাকে|ওনাকে)'
const HIM_IN_BANGLA = writtenSo(`^${HIM_CALLED}$`)
const HIM = writtenSo(`^(?:him|her|${HIM_CALLED})$`)
const KIND = '(?:casual|sick|medical|earned|annual|unpaid|maternity|paid|সিক|ক্যাজুয়াল)'
const LEAVE =
  '(?:leaves?|off|holiday|chh?uti|ছুটি)(?![\\p{L}\\p{M}]| (?:balance|list|report|polic|form|rule|detail|info|notice))'
/** "Give me", "give the team", "give a day" are no names. */
const NOBODY =
  '(?!(?:me|us|myself|the|an?|some|any|all|every\\p{L}*|no|my(?: own)?(?= (?:leave|team|line|people|day))|our|this|that|next|more|half|full|one|two|three|today|tomorrow|\\p{L}+day|leave|off|days?|your|it|approval|permission|sick|casual|earned|annual|unpaid)(?![\\p{L}\\p{M}]))'
const WHO = `${NOBODY}(?<who>(?:my )?\\p{L}[\\p{L}\\p{M}.]*(?: \\p{L}[\\p{L}\\p{M}.]*)??)`
const WHEN = `(?:(?:an?|one|two|three|four|five|[\\d০-৯]{1,2}(?:st|nd|rd|th)?|20\\d\\d|half|full|whole|days?|of|the|his|her|their|on|next|this|from|to|till|until|and|today|tomorrow|\\p{L}{3,6}day|week|january|february|march|april|may|june|july|august|september|october|november|december|jan|feb|mar|apr|jun|jul|aug|sep|oct|nov|dec|${KIND})(?:['’]s)? )`

const GIVEN = writtenSo(
  "^(?:(?:please|pls|plz|can you|could you|i want to|i would like to|i[’']d like to|i need to|let me|we should|and|ok) )*",
  // "put Habibur down for earned leave from the 21st"
  `(?:give|grant|allow|(?<entered>put|mark)(?= .* (?:down (?:for|as)|on) .*${LEAVE})) ${WHO} (?:(?:down )?(?:for|as|on) )?(?<rest>${WHEN}{0,7}${LEAVE}.*)$`,
)
const TAKEN_BACK = writtenSo(
  '^(?:(?:please|pls|plz|can you|could you|i want to|i need to) )*(?:cancel|withdraw|take back|remove|delete|revoke) ',
  `${WHO}['’]s (?:${KIND} )?(?:leaves?|days? off|holiday)(?<rest>.*)$`,
)
const LEAVE_FOR = writtenSo(
  '^(?:(?:please|pls|plz|i need|i want|enter|add|book|put|record|an?|one|[\\d]{1,2} days?(?: of)?) )*',
  `(?<before>(?:${KIND} )?(?:leave|day off)) for ${WHO}(?=[\\s,.!]|$)(?<rest>.*)$`,
)
const LEAVE_GIVEN =
  '(?<rest>(?:[^\\s,?]+ ){0,7}?(?:chh?uti|ছুটি|leave|off(?= d(?:ao|aw|en|in)[\\s.!]*$)|(?:half|হাফ) ?(?:day|ডে)) (?:ta |টা )?(?:d(?:en|ao|aw|in|iben|ite|iye)|দ(?:েন|াও|িন|িবেন|েবেন|িতে|িয়ে))(?![^?]*\\?)(?:[^\\p{L}\\p{M}].*)?)$'
const GIVEN_IN_BANGLA = writtenSo(
  '^(?:(?:ami|amra|আমি|আমরা) )?(?!(?:\\S+ )?(?:ama(?:der)?|sh?obai|আমা(?:দের)?|সবাই) ?(?:ke|কে))(?<who>[\\p{L}\\p{M}]{2,}?(?: [\\p{L}\\p{M}]+?)?) ?(?:ke|কে) ',
  LEAVE_GIVEN,
)
const GIVEN_TO_NOBODY = writtenSo(`^(?![^,;।?]*(?:ke|কে) )${LEAVE_GIVEN}`)
/** "Take kal chuti dao", "robibar oke chuti diye dao" */
const GIVEN_TO_HIM = writtenSo(`^(?<when>(?:[^\\s,;।?]+ ){0,4}?)(?<who>${HIM_CALLED}) `, LEAVE_GIVEN)
const WRITTEN_FOR = writtenSo(
  '^(?:(?:ok(?:ay)?|accha|tah?ole|thik ac?h?e|আচ্ছা|তাহলে|ঠিক আছে)[\\s,]+)*(?:(?<why>[^,;।?]{3,60})[,;।] )?(?:(?<his>tar|or|unar|onar|তার|ওর|উনার|ওনার)|(?!am[ao]|আমা)(?<who>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?)) (?:jonn?[oe]|জন্যে?) ',
  '(?<rest>(?:[^\\s,;।?]+ ){0,5}?(?:chh?uti|leave|ছুটি|লিভ|(?:half|হাফ)[ -]?(?:day|ডে))(?: ?(?:ta|টা))? (?:likh|lekh|d[aei]|dh[oa]r|kor|rakh|add|entry|লিখ|লেখ|দ|ধর|কর|রাখ|অ্যাড|এন্ট্রি)[^?]*)$',
)
const NEEDED = writtenSo(
  `(?<![\\p{L}\\p{M}])(?:(?:chh?uti|leave|ছুটি|লিভ) (?:lagbe|chai|dorkar|লাগবে|চাই|দরকার)|(?:needs?|wants?) (?!to (?:cancel|withdraw|move|change|postpone|shift|shorten|extend))(?:(?:[\\p{L}\\d]+ ){0,4}(?:leave|off)|(?:an?|${COUNT}) days?(?= (?:next|this|from|on|tomorrow) )))(?![\\p{L}\\p{M}]| (?:na|nai|না|নাই)(?![\\p{L}\\p{M}]))(?![^?]*\\?)`,
)
/** "Or kal chuti lagbe", "kal tar chuti, casual" */
const NEEDED_BY_HIM = writtenSo(
  '^(?<when>(?:(?!amar |আমার )[^\\s,;।?]+ ){0,3}?)(?:tar|or|unar|onar|তার|ওর|উনার|ওনার) ',
  `(?<rest>(?:[^\\s,;।?]+ ){0,4}?(?:chh?uti|ছুটি)(?: (?:lagbe|chai|dorkar|লাগবে|চাই|দরকার)(?! (?:na|nai|না|নাই)(?![\\p{L}\\p{M}]))|,? ${KIND})(?![\\p{L}\\p{M}])[^?]*)$`,
)
/** "Sumi said …", "if Sumi needs leave": that may be another matter. */
const SAID_OR_IF = writtenSo(
  // "Nusrat wants leave on Sunday, is anybody else off"
  '[,;.] (?:is|are|can|should|shall|do|does|any\\p{L}*) ',
  '|(?<![\\p{L}\\p{M}])(?:(?:if|unless|said|says|when|why|how|who|jodi|keno|kobe|koto|যদি|কেন|কবে|কত)(?![\\p{L}\\p{M}])|bol(?:e?ch?h?|s)[ei]|বলেছ|বলছ)',
)
const OWN = writtenSo('(?<![\\p{L}\\p{M}])(?:i|my|me|am[ai]r?|amake|আমি|আমার|আমাকে)(?![\\p{L}\\p{M}])')
/** What a name has in a sentence, where it isn't a part of it already */
const ENDING = writtenSo("^(?:[’']s| ?(?:er|r|ke|ের|র|কে))(?![\\p{L}\\p{M}])")
