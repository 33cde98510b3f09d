import { joinNames } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { TIME_OF_DAY } from '../../../kernel/time-of-day'
import { lastUses } from '../after-answer/how-it-stands'
import { lastTold, pointsTold, toldRightBefore } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { DONE, type Turn, type Use } from '../engine'
import { keyToldIn } from '../names/item-named'
import { isHeard } from '../names/meant-by-name'
import { peopleNamed } from '../names/people-named'
import { comparable, saysLittle, type Word, wordsOf } from '../reading/read-words'
import { CODE } from '../reading/record-codes'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { thingUnsaid } from './thing-unsaid'
import { whoseThing } from './whose-thing'

/** "Who hasn't finished needle safety?", "remind them to finish it by Sunday": the message says which course. */
export function withJustToldNamed(call: ReadCall, { messages, skills }: Turn, use: Use): Use {
  const { what, others, ...rest } = use.values
  if (typeof what !== 'string') return use
  const { names, isTheirs } = justToldOf(call, messages, others ? undefined : rest.who)
  if (
    !lacksIt(call, what) &&
    !(
      names.length === 1 &&
      (ASKS_ABOUT_IT.test(what) ||
        ASKS_IF_DONE.test(what) ||
        ((isTheirs || pointsTold(lastTold(messages)).length === 1) && thingUnsaid(what)?.isMany === false) ||
        isPartOf(call, what, names[0]))
    )
  )
    return use
  const it = names.length ? joinNames(names.map(name => `“${name}”`)) : justDoneWith(call, messages, rest.who)
  // of what was written last, they know
  const last = lastUses(messages).at(-1)
  const isKnown =
    last?.values.who === rest.who && skills.find(({ name }) => name === last?.skill)?.module === 'chat'
  if (!it || (isKnown && !others)) {
    const lacks = IT.test(what) || GIVES_IN_BANGLA.test(comparable(what))
    const isAsked = others || (lacks && !isKnown && messages.some(({ who }) => who === 'skill'))
    return isAsked ? { ...use, values: others ? { ...rest, others } : rest } : use
  }
  const [begin = ''] = /^A reminder: /.exec(what) ?? []
  const said = what.slice(begin.length)
  const asks = ASKS_IF_DONE.exec(said)?.groups
  const whole = IT.test(said)
    ? said.replace(IT, it)
    : asks
      ? `${asks.asks}${asks.isDone ? ' with' : ''} ${it}${asks.rest}`
      : `${it}: ${said}`
  return { ...use, values: { ...use.values, what: begin + whole } }
}

/** "Send the size set by courier" is late, "bolo aj courier kore dite": all that it says is a part of that work, and not what to send. */
function isPartOf(call: ReadCall, what: string, name = '') {
  if (!KEY_FIRST.test(name)) return false
  const text = comparable(what.replace(/^A reminder: /, ''))
  const days = daysIn(text, clockOf(call))
  const tells = (word: Word) => !saysLittle(word) && !ANY_WORK.test(word.typed) && !TIME.test(word.typed)
  const own = wordsOf(comparable(name.replace(KEY_FIRST, ''))).filter(tells)
  const said = wordsOf(text).filter(word => tells(word) && !isAmong(days, word))
  return (
    said.length > 0 && 2 * said.length < own.length && said.every(word => own.some(one => isHeard(word, one)))
  )
}
const KEY_FIRST = new RegExp(`^${CODE} `, 'i')
const TIME = writtenSo(
  '^(?:(?:sh?okal|dupur|bikal|sh?ondha|rat)(?:er|e)?|(?:সকাল|দুপুর|বিকাল|বিকেল|সন্ধ্যা|রাত)(?:ের|র|ে)?|morning|noon|afternoon|evening|tonight)$',
)

/** "Finish it by Sunday", "robibarer moddhe dite parbe kina", "last date is 5 jan": nothing in it can be what that is of. */
function lacksIt(call: ReadCall, what: string) {
  const text = comparable(what.replace(/^A reminder: /, '')).replace(TIME_OF_DAY, ' ')
  const days = daysIn(text, clockOf(call))
  const words = wordsOf(text).filter(word => !isAmong(days, word))
  const does = [
    DOES,
    GIVES_IN_BANGLA,
    ...(IT.test(text) ? [DONE_TO_IT] : []),
    ...(IS_DUE.test(text) ? [DUE] : []),
  ]
  const isDone = ({ typed }: Word) => does.some(one => one.test(typed))
  return (
    words.some(isDone) && words.every(word => saysLittle(word) || ANY_WORK.test(word.typed) || isDone(word))
  )
}

/** "Approve Sumi's leave" (done), "tell her I approved it"; "what leave did I ask for?", "ask Nusrat to approve it" */
function justDoneWith(call: ReadCall, messages: Turn['messages'], reader: unknown) {
  const told = lastTold(messages)
  const { whose = '', thing } = DONE_FOR.exec(told)?.groups ?? {}
  if (thing) return whoseThing(call, whose, thing, reader)
  const [leave, ...others] = [...told.matchAll(OWN_LEAVE)]
  if (leave && !others.length) return `my ${leave.groups?.kind} on ${leave.groups?.days}`
  return keyToldIn(messages)
}

const DONE_FOR = new RegExp(`^${DONE}\\p{Lu}\\p{L}+ (?<whose>[^'’]+)['’]s (?<thing>[^.]+)`, 'u')
const OWN_LEAVE = /^- \[(?<days>[^\]]+)\]\(time:\d+\): (?<kind>[a-z ]*leave)/gm

/** What the answer right before this is about: its first line names it, or all that it lists; of several people's, only the reader's own. */
function justToldOf(call: ReadCall, messages: Turn['messages'], reader: unknown) {
  const told = toldRightBefore(messages)
  const [, name] = NAMED.exec(told) ?? []
  const [one, ...more] = reader ? peopleNamed(call, String(reader)).people : []
  const points = pointsTold(told)
  const theirs = one && !more.length ? points.filter(point => point.includes(one.name)) : []
  const isTheirs = theirs.length > 0 && theirs.length < points.length
  const listed = [...new Set((isTheirs ? theirs : points).map(point => NAMED.exec(point)?.[1] ?? ''))]
  const names = name ? [name] : listed.length <= MOST_NAMED ? listed : []
  const isKnown = names.every(
    one => one && !/^\p{L}{3} \d/u.test(one) && !peopleNamed(call, one).people.length,
  )
  return { names: isKnown ? names : [], isTheirs: isTheirs && !name && names.length === 1 }
}
const MOST_NAMED = 5

/** "Sumi has not passed [Needle safety](…)", but not "see [your leave](…)" */
const NAMED = /^[^[\n]*(?<!\b(?:see|in|on|at|to|from|by) )\[(?!your\b)([^\]]+)\]\(/i
const IT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:it|this|them|these|those|(?:e|o|se|oi)ta|এটা|ওটা|সেটা)(?![\\p{L}\\p{M}])',
)
/** "If the cutting for it is done", "when it ships"; "if it is possible to come early" is about nothing that was told */
const ASKS_ABOUT_IT =
  /^(?:if|whether|when|where|why|who|what|how(?: \p{L}+)?) (?:(?:\p{L}+ ){1,4}(?:for|of|on|in|with) )?it (?:is|was|has|had|will|can|does|did|ships?|leaves?|goes|needs?|starts?|ends?)(?!\p{L}| (?:raining|hot|cold|possible|true|okay?|time)(?!\p{L}))/iu
/** "If she is done", "when she will finish": of what, is left out */
const ASKS_IF_DONE =
  /^(?<asks>(?:if|whether|when|by when|how soon) s?he(?:['’]\p{L}+)?(?: (?:is|has|will|can|could|would|be|have|already))* (?:(?<isDone>done|finished)|finish|complete|send|submit|deliver))(?<rest>[^\p{L}]*| (?:by|before|today|tomorrow|on|this|next|now|yet|already) ?.*)$/isu
const DOING =
  'finish|complete|do|submit|sign|pass|renew|extend|update|pay|fix|sh?esh?|joma|nobayon|শেষ|কমপ্লিট|জমা|নবায়ন|রিনিউ'
const DOES = writtenSo(`^(?:${DOING})$`)
/** Bangla says no “it” there: "shonibarer moddhe dite parbe kina", "আজকে পাঠাতে" */
const GIVES_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:di|path[ai]i?|kor|bana|ant?)(?:te|be|ben)|(?:দি|পাঠা(?:ই)?|কর|বানা(?:ই)?|আন)(?:তে|বে|বেন))(?![\\p{L}\\p{M}])',
)
const IS_DUE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:deadline|due|(?:last|final) (?:date|day)|(?:last|sh?esh?|শেষ|লাস্ট) (?:date|tarikh|din|তারিখ|ডেট|দিন))(?![\\p{L}\\p{M}])',
)
const DUE = writtenSo('^(?:deadline|due|last|final|date|day|sh?esh?|tarikh|din|শেষ|লাস্ট|তারিখ|ডেট|দিন)$')
const DONE_TO_IT = writtenSo(
  '^(?:(?:approve|accept|decline|cancel|change|move|close|finishe|complete|check|need|want|start|return|receive)[ds]?|finished|completed|checked|needed|signed|sen[dt]|done|did|got|has|have|take|took|s?he|her|his|him|(?:approve|cancel|accept)(?: kor\\S*)?|অ্যাপ্রুভ|এপ্রুভ|অনুমোদন|বাতিল)$',
)
const PART_OF_DAY =
  'morning|noon|afternoon|evening|tonight|shift|(?:sh?[ao]kal|bikal|bikel|dupur|rat|sh?ondh?a|সকাল|বিকাল|বিকেল|দুপুর|রাত|সন্ধ্যা)(?:er|e|ের|র|ে)?'
const ANY_WORK = writtenSo(
  `^(?:${DOING}|courier|mail|email|kobe|kokhon|parb\\S*|kina|কুরিয়ার|মেইল|ইমেইল|কবে|কখন|পারব\\S*|কিনা|completely|fully|pur[ao](?:puri)?|পুর[াো](?:পুরি)?|${PART_OF_DAY}|them|these|those|must|latest|soon|asap|before|moddhe|agey?|kor\\S*|di[bt]\\S*|d(?:ao|en|in)|hobe|মধ্যে|আগে|কর\\S*|দ(?:ি(?:ব|ত|য়|ন)|ে(?:ব|ও|য়|ন|ই)|াও)\\S*|হবে)$`,
)
