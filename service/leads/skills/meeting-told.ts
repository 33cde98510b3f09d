/*
 * Reads from a typed message how a meeting with a lead went, in English, Bangla and Bangla in
 * Latin letters. meetingTold needs a name in the message and also picks up the day and a note;
 * metThem handles short replies where the lead is already known. Questions are refused first in
 * both. The patterns are built from shared pieces when the module loads, so a piece must be
 * defined above the patterns that contain it.
 */
import { clockOn, daysIn, writtenSo } from '../../assistant'
import { wordOf } from '../../kernel/skill'
import { ENDS, LEAD, LOGGED_BEHIND, noteIn } from './call-told'

/**
 * The lead is the name as typed, not yet looked up, and day keeps the words used, such as
 * “kalker”, not a date.
 */
export interface MeetingTold {
  lead: string
  went: 'it took place' | 'they didn’t come' | 'it wasn’t held'
  /** where it wasn't today */
  day?: string
  note?: string
}

/** What somebody tells of a meeting that is over, “azad meeting hoise, order dibe 500 pcs”. */
export function meetingTold(typed: string): MeetingTold | undefined {
  // Questions share most of their words with reports, so they have to go before any other pattern
  // is tried.
  if (typed.length > LONGEST_TOLD || ASKS.test(typed)) return undefined
  // "azad textile er sathe kalker meeting ta hoye gese, mark kore rakho"
  const text = typed.replace(LOGGED_BEHIND, '')
  // A request to mark the meeting is complete in itself and returns without a note. “mark
  // yesterday's meeting with azad as done” gives azad, held, with “yesterday's” as the day.
  const marked = MARKED.exec(text)?.groups
  if (marked?.lead)
    return { lead: marked.lead, went: 'it took place', ...(marked.day && { day: marked.day }) }
  // The forms for a meeting that failed are tried before those for one that took place, and “not
  // held” comes before “missed”. was is kept apart because the search for the day needs it too.
  const notHeld = NOT_HELD.map(form => form.exec(text)?.groups).find(Boolean)
  const was = WAS_MISSED.exec(text)
  const missed = notHeld ?? MISSED.exec(text)?.groups ?? was?.groups
  const { lead, told = '' } = missed ?? MET.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
  // "met Azad today, next meeting on Sunday at 3" books that one
  if (!lead || (MEETS_AGAIN.test(told) && daysIn(told, clockOn(ANY_DAY)).length > 0)) return undefined
  // The day is sought at the start of what follows the meeting, then in the whole text for the
  // “meeting chilo kal” form, then only ahead of that rest. A “yesterday” deeper in the rest
  // belongs to the note and must not date the meeting.
  const day =
    JUST_NOW.exec(told)?.groups?.day ??
    (was && YESTERDAY.exec(text)?.[0]) ??
    YESTERDAYS.exec(text.slice(0, text.length - told.length))?.[0]
  // A leading “today” or “yesterday” is removed so that it does not end up in the note.
  const note = noteIn(told.replace(JUST_NOW, ''))
  // “hoy nai, uni ashen nai”; else it may as well have been called off
  const isOpen = notHeld && !DID_NOT_COME.test(told)
  // “azad er sathe meeting hoy nai” alone stays “it wasn’t held”. With “, uni ashen nai” behind
  // it, isOpen is false while missed is still set, so it becomes “they didn’t come”.
  const went = isOpen ? 'it wasn’t held' : missed ? 'they didn’t come' : 'it took place'
  return { lead, went, ...(day && { day }), ...(note && { note }) }
}

/** "He came", "uni ashchilen, attended likhe dao", "they didn't show up", right after that lead was told */
export function metThem(text: string): Pick<MeetingTold, 'went'> | undefined {
  if (ASKS.test(text)) return undefined
  if (THEY_MISSED_IT.test(text)) return { went: 'they didn’t come' }
  return THEY_CAME.test(text) ? { went: 'it took place' } : undefined
}

const LONGEST_TOLD = 1000
/** Only whether days stand there is asked. */
const ANY_DAY = '2026-01-01'

/** "Yesterday's meeting", "kalker meeting ta" */
const ITS_DAY =
  "(?:(?:(?:yesterday|today)['’]?s?|(?:g[ao]to ?)?kal(?:ke)?r?|aj(?:ke)?r|(?:গত ?)?কাল(?:কে)?র?|আজ(?:কে)?র) )?"
const YESTERDAYS = writtenSo(wordOf("yesterday['’]?s?|(?:g[ao]to ?)?kal(?:ke)?r?|(?:গত ?)?কাল(?:কে)?র?"))
/**
 * Carries an optional day in front, so “kalker meeting ta” counts as one piece and the day does
 * not slip into the lead's name.
 */
const MEETING = `${ITS_DAY}(?:meeting|demo|visit|মিটিং|ডেমো)(?: ?(?:ta|টা))?`
const WITH = ' ?(?:er|r|এর|ের|র) (?:sh?athe|sh?ange|সাথে|সঙ্গে)'
const OVER = wordOf(
  'done|over|finished|complete|completed|went|happened',
  'hoye (?:ge[cs]h?e|gelo)|হয়ে (?:গেছে|গেল)|ho(?:i[sl]|ye?[cs])[a-z]+|holo|sh?esh|kor(?:lam|si|[e]?chh?i)|হয়েছে|হইছে|হলো?|শেষ|করলাম|করেছি|করছি',
)
/** "Mark yesterday's meeting with Azad Textile as done" */
const MARKED = writtenSo(
  `^(?:please |pls )?(?:mark|log|note|set|put|record) (?:the |my |our )?(?:(?<day>yesterday['’]?s?)|today['’]?s?)? ?(?:meeting|demo|visit) with (?:the lead )?(?<lead>[^,.:;]{2,60}?) (?:as |to |was |is )?(?:done|held|over|finished|completed?|attended)[\\s.!]*$`,
)
/**
 * “went well” is only looked at and not consumed, so it stays in told and can reach the note; a
 * plain “done” or “happened” is consumed.
 */
const MET = [
  // "had the meeting with Rupsha Sports yesterday", "the Azad meeting yesterday happened"
  writtenSo(
    `^(?:(?:i|we|just|have) )*had (?:(?:a|the|my|our) )?${MEETING} with (?:the lead )?${LEAD}${ENDS}`,
  ),
  writtenSo(
    `^the ${LEAD} ${MEETING} (?:(?:(?<on>yesterday)|today) )?(?:(?=went (?:very |really )?(?:well|bad|badly|good|fine|ok|okay|great)(?!\\p{L}))|(?:(?:is|was|has) )?${OVER})(?<told>[^]*)$`,
  ),
  writtenSo(`^(?:(?:i|we|just|have|had) )*met(?: with| up with)? (?:the lead )?${LEAD}${ENDS}`),
  writtenSo(
    `^(?:(?:i|we|just|had|have|a|the|my|our) )*${MEETING} with (?:the lead )?${LEAD} (?:(?=went (?:very |really )?(?:well|bad|badly|good|fine|ok|okay|great)(?!\\p{L}))|(?:(?:is|was|has) )?${OVER})(?<told>[^]*)$`,
  ),
  writtenSo(
    `^(?:(?:ami|amra|aj(?:ke)?|আমি|আমরা|আজ(?:কে)?) )*${LEAD}(?:${WITH}| ?(?:er|r|['’]s|এর|ের|র))? (?:(?:aj(?:ke)?|আজ(?:কে)?) )?(?:${MEETING}|dekha|দেখা) (?:(?:is|was) )?${OVER}(?<told>[^]*)$`,
  ),
]
const NOT_HELD = [
  writtenSo(
    `^(?:(?:aj(?:ke)?|আজ(?:কে)?) )*${LEAD}(?:${WITH}| ?(?:er|r|['’]s|এর|ের|র))? (?:(?:aj(?:ke)?|আজ(?:কে)?) )?(?:${MEETING}|dekha|দেখা) (?:hoy|hoi|ho[iy]e|হয়) ?(?:nai|ni|na|নাই|নি|না)(?![\\p{L}\\p{M}])(?<told>[^]*)$`,
  ),
  writtenSo(
    `^(?:(?:a|the|my|our) )?${MEETING} with (?:the lead )?${LEAD} (?:did ?n['’]?t|did not|never) (?:happen|take place)(?<told>[^]*)$`,
  ),
]
/**
 * Not tied to the start or end, because it also searches the rest of a message. Its source is
 * reused inside longer patterns, where it must be wrapped in a group on account of its
 * alternatives.
 */
const DID_NOT_COME = writtenSo(
  "(?:did ?n['’]?t|did not|never) (?:come|show|turn)|no.?show|(?:ash?e|ash?en|ash?lo|ash?len|আসে|আসেন|আসলো?) ?(?:na|nai|ni|না|নাই|নি)",
)
/**
 * Needs at least one such word and takes several, as in “yes, he”; without one, “came” alone is
 * not enough.
 */
const THEY = '(?:(?:yes|and|so|he|she|they|uni|tini|sh?e|o|ora|tara|ha|উনি|তিনি|সে|ও|ওরা|তারা|হ্যাঁ)[\\s,]+)+'
const TO_MEETING = '(?: (?:to|for|at) (?:it|the (?:meeting|demo|visit)))?'
const LOGS_IT =
  '(?:(?:please |pls |so )?(?:mark|log|note|write|put|set)(?: (?:it|that|this|him|her|them|the (?:meeting|demo)))? (?:down )?(?:as )?(?:attended|held|took place)|(?:attended|held|এটেন্ডেড|অ্যাটেন্ডেড) (?:(?:likhe|mark|kore|লিখে|মার্ক|করে) )*(?:d|kor|likh|rakh|দ|কর|লিখ|রাখ)[\\p{L}\\p{M}]*)'
const CAME =
  '(?:came|attended|showed up|turned up|did come|(?:esh?e|ash?e?)(?:chh?|s)il(?:en|o)|esh?ech?h?en|এসেছিলেন|আসছিলেন|এসেছেন|এসেছিলো?)'
/**
 * Must cover the whole message: “uni ashchilen, attended likhe dao” fits in both parts, and the
 * request to log it may also stand alone.
 */
const THEY_CAME = writtenSo(
  `^(?:${THEY}${CAME}${TO_MEETING}(?:[\\s,.;:।–-]+(?:and )?${LOGS_IT})?|${LOGS_IT})[\\s.!।]*$`,
)
const THEY_MISSED_IT = writtenSo(`^${THEY}(?:${DID_NOT_COME.source})(?: up)?${TO_MEETING}[\\s.!।]*$`)
const YESTERDAY = writtenSo(wordOf('yesterday|(?:g[ao]to ?)?kal(?:ke)?|(?:গত ?)?কাল(?:কে)?'))
/** "Azad er meeting chilo kal, uni asen nai" */
const WAS_MISSED = writtenSo(
  `^${LEAD}(?:${WITH}| ?(?:er|r|['’]s|এর|ের|র)) ${MEETING}(?:[\\s,;]+(?:ta|(?:g[ao]to ?)?kal(?:ke)?|aj(?:ke)?|chh?ilo|silo|was|yesterday|today|kintu|but|uni|o|s?he|they|(?:গত ?)?কাল(?:কে)?|আজ(?:কে)?|ছিলো?|কিন্তু|উনি|সে|তিনি))+[\\s,;]+(?:${DID_NOT_COME.source})(?![\\p{L}\\p{M}])(?<told>[^]*)$`,
)
/**
 * A message that starts with “I” or “we” is kept out, since there the speaker missed the meeting
 * and not the lead.
 */
const MISSED = writtenSo(
  // "azad textile er uni"
  `^(?!(?:i|we) )(?:the lead )?${LEAD}(?: ?(?:er|r|এর|ের|র) (?:uni|o|lok|malik|sir|bhai|উনি|লোক|মালিক))? (?:`,
  `(?:(?:did ?n['’]?t|did not|never) (?:come|show up|turn up|join|attend)|missed)(?: (?:to|for|at))?(?: (?:the|our|my))? ${MEETING}`,
  `|${MEETING} ?(?:e|te|এ|ে|য়ে)? (?:ash?e|ash?en|ash?lo|join kore|আসে|আসেন|আসলো?) ?(?:na|nai|ni|না|নাই|নি)|${MEETING}(?:ে|এ)? আসেন?নি`,
  ')(?![\\p{L}\\p{M}])(?<told>[^]*)$',
)
/**
 * A question mark or one of the listed words anywhere is enough, while words like “did” and “was”
 * count only at the start, so “he did come” is still a report.
 */
const ASKS = writtenSo(
  `[?？]|^(?:did|has|was|is|when|how|what|who|which)(?!\\p{L})|${wordOf('ki|kobe|kemon|kader|kara|kar|kake|who|কাদের|কারা|কার|কাকে|কি|কী|কবে|কেমন')}`,
)
/**
 * On its own this does not rule a message out; a day must stand in the same rest, or every mention
 * of a demo would hide a meeting that took place.
 */
const MEETS_AGAIN = writtenSo(wordOf('meet|meeting|demo|dekha|মিটিং|ডেমো|দেখা'))
/** "Met Azad today, …", "he didn't come to the meeting yesterday" */
const JUST_NOW = writtenSo(
  '^[\\s,.:;।–-]*(?:today|just now|now|aj(?:ke)?|আজ(?:কে)?|(?<day>yesterday|(?:g[ao]to ?)?kal(?:ke)?|(?:গত ?)?কাল(?:কে)?))(?![\\p{L}\\p{M}])',
)
