/*
 * Rewrites short messages of people so that whom they leave out is worded as in “but not finance”.
 * The messages are walked from oldest to newest, and each is read against those before it as
 * already rewritten, so their order matters. A bare “not production” after a list becomes the
 * earlier question without that group. Other wording goes through three patterns, which replace a
 * name only if it is known, or if it is what money was spent on.
 */
import type { ReadCall } from '../../kernel/call'
import { LEAVES_OUT, LEFT_OUT_IN_BANGLA, WITHOUT } from '../../kernel/left-out'
import { pointsTold } from './after-answer/points-told'
import { clockOf } from './days/company-clock'
import { daysIn } from './days/read-days'
import { DONE, isOfCard, type Said, type Turn } from './engine'
import { idsOf } from './messages/not-for'
import { firmsNamed } from './names/firms-named'
import { comparable, wordsOf } from './reading/read-words'
import { writtenSo } from './reading/written-so'

/**
 * "But not from finance", "not those of production", "outside sales": whom it leaves out is named as by "but not finance". After a
 * list, "no, not production" asks for all of it again without them.
 */
export function withoutThoseFrom(call: ReadCall, turn: Turn): Turn {
  const messages: Said[] = []
  for (const said of turn.messages) {
    const isShort = said.who === 'person' && said.text.length < LONGEST
    const text = isShort ? againWithout(call, messages, said.text) : said.text
    // An unchanged message stays the same object and a changed one is copied, so the turn that was
    // passed in keeps its text.
    messages.push(text === said.text ? said : { ...said, text })
  }
  return { ...turn, messages }
}

/** Nobody asks for a list at greater length. */
const LONGEST = 300

function againWithout(call: ReadCall, before: Said[], typed: string) {
  const text = comparable(typed).trim()
  const { name, own = name } = AFTER_LIST.exec(text)?.groups ?? {}
  // Only a name that stands for more than one id can narrow a list here. Any other goes on to the
  // patterns, unless the words are for somebody else to read.
  if (!own || !isGroup(call, own)) return FOR_READERS.test(text) ? typed : namedOut(call, typed)
  const place = before.findLastIndex(({ who }) => who === 'person')
  const answers = before.slice(place).filter(({ who }) => who === 'skill')
  // If a card or something done came since that question, “not production” may be about that, and
  // the message stays as typed.
  const isListed =
    answers.some(one => pointsTold(one.text).length > 1) &&
    !answers.some(one => isOfCard(one) || one.text.startsWith(DONE))
  // "who was late in production?" is asked of all others
  const asked = comparable(before[place]?.text ?? '')
    .replace(writtenSo(`(?: (?:in|from|of))?(?: the)? ${own}(?: ?(?:er|এর|ের))?(?![\\p{L}\\p{M}])`), '')
    .replace(/[\s?.!।]+$/u, '')
  return isListed && !WITHOUT.test(asked) ? `${asked}, but not ${own}` : typed
}

function namedOut(call: ReadCall, typed: string) {
  const said = typed.normalize('NFKC')
  // “who is off, not from finance” becomes “who is off but not finance”. An unknown name passes
  // only behind “on” where spending is spoken of, as in “how much did we spend, not on fabric”,
  // and not if it is a day.
  const named = said
    .replace(BUT_NOT_FROM, (all, _: string, name: string) =>
      isKnown(call, name) || (SPENT_ON.test(all) && SPENDS.test(typed) && !isTime(call, name))
        ? ` but not ${name}`
        : all,
    )
    .replace(OUTSIDE, (all, name: string, rest: string, end: string) =>
      isGroup(call, name) ? `${rest}, but not ${name}${end}` : all,
    )
    .replace(FROM_IN_BANGLA, (all, name: string, out: string) =>
      isKnown(call, name) ? `${name} ${out}` : all,
    )
  // Compared with the normalized text, so that normalizing alone doesn't count as new wording.
  return named === said ? typed : named
}

const isGroup = (call: ReadCall, name: string) => idsOf(call, name).length > 1
const isKnown = (call: ReadCall, name: string) =>
  idsOf(call, name).length > 0 || firmsNamed(call, name, wordsOf(name)).length > 0
const isTime = (call: ReadCall, name: string) => name === 'time' || daysIn(name, clockOf(call)).length > 0

const THOSE =
  '(?:(?:any(?:one|body|thing)?|people|those|the|ones|tasks|items|invoices|bills|staff|workers|who(?:ever)?|which|that|is|are|works?) )*'
const NAME = "([\\p{L}\\p{M}]{3,30})(?:[’']s)?(?![\\p{L}\\p{M}])"
const BUT_NOT_FROM = writtenSo(
  `,? (${LEAVES_OUT}|without|and not|not(?<=, not)) ${THOSE}(?:from|of|in|on|for|at|with) (?:the |our )?${NAME}`,
)
const SPENT_ON = / on (?:the |our )?\S+$/u
const SPENDS = writtenSo('spen[dt]|costs?|expenses?|pa(?:y|id)')
/**
 * “who was late outside sales today?” has the rest “ today” and the end “?”, which gives “who was
 * late today, but not sales?”.
 */
const OUTSIDE = writtenSo(
  `(?<=^(?:who|which|how many|show|list).{0,60}) outside(?: of)? (?:the )?${NAME}(.*?)([\\s?.!]*)$`,
)
/**
 * The name matches as few letters as it can: of “productioner” a greedy one would take
 * “productione” and leave only the “r” as its ending.
 */
const FROM_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])([\\p{L}\\p{M}]{3,30}?) ?(?:er|r|এর|ের|র) (?:(?:lok|manush|kaj|লোক|মানুষ|কাজ) ?)?(?:(?:gul[aoi]|jon|ra|ta|der|গুল[াোি]|জন|রা|টা|দের) )?',
  `(${LEFT_OUT_IN_BANGLA})(?![\\p{L}\\p{M}])`,
)
const AFTER_LIST = writtenSo(
  `^(?:(?:no|nope|ok|and|but|sorry|wait|na|না)[\\s,.]+)*(?:(?:${LEAVES_OUT}|without|not) ${THOSE}(?:(?:from|of|in) )?(?:the )?(?<name>[\\p{L}\\p{M}]{3,30})(?:['’]s)?(?: (?:ones|people|team|department))?`,
  `|(?<own>[\\p{L}\\p{M}]{3,30}?) ?(?:er|r|এর|ের|র)? ?(?:(?:lok|manush|kaj|লোক|মানুষ|কাজ) ?)?(?:(?:gul[aoi]|ra|ta|der|গুল[াোি]|রা|টা|দের) )?(?:na|noy|না|নয়|${LEFT_OUT_IN_BANGLA}))[\\s.!।]*$`,
)
/** What somebody else is to read stays as it was said. */
const FOR_READERS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:tell|ask|remind|message|write|inform|notify|post|add|let \\p{L}+ know|bol[oeu]n?|jana\\p{L}*|likh\\p{L}*|বল[\\p{L}\\p{M}]*|জানা[\\p{L}\\p{M}]*|লিখ[\\p{L}\\p{M}]*)(?![\\p{L}\\p{M}])',
)
