/*
 * Reads an order to add a work item out of one sentence by peeling known wording off both ends,
 * and returns title, day, doer and priority, or undefined where no order stands there. Days are
 * first swapped for a one-character sign, so that the patterns can treat a day as one token
 * however it is worded. Small pattern strings are put into larger ones up to `AROUND`, which lists
 * what may be peeled. What was peeled is searched again for the hour, the urgency and the doer,
 * and what remains becomes the title.
 */
import { clockOn, daysIn, MODDHE, tellsWhich, writtenSo } from '../../assistant'
import { ANY_DAY, dayAtEnd, withHour } from './due-in-message'
import { REMIND } from './item-in-bangla'
import { PRIORITY_SAID } from './priority-said'

/**
 * "Mizanur er jonno ekta kaj khulo, gate er light bodlate hobe, robibar er moddhe", "…, put that on my list for today": what is to be done,
 * and around it the order, who does it, by when and how urgent. Only these are taken off the ends, so that the rest is the whole title.
 */
export function itemOrdered(text: string) {
  // "জানুয়ারির ব্যাংক মিলানো, রবিবারের মধ্যে": January tells which work that is
  const named = daysIn(text, clockOn(ANY_DAY))
  const due = named.length > 1 ? named.filter(day => !tellsWhich(text, day)) : named
  const days = due.map(({ at, end }) => {
    // "kal sokal 9 tay": at nine in the morning
    const said = text.slice(at, end).replace(/^ ?[\d০-৯]/.test(text.slice(end)) ? PART_OF_HOUR : /$^/, '')
    return { at, end: at + said.length, said }
  })
  // Goes from the last day to the first: one character in place of a longer phrase shifts all that
  // stands behind it, so the `at` and `end` of earlier days stay right.
  const marked = days.reduceRight((left, { at, end }) => left.slice(0, at) + DAY + left.slice(end), text)
  const [before = ''] = BEFORE.exec(marked) ?? []
  const [behind = ''] = BEHIND.exec(marked.slice(before.length)) ?? []
  const around = `${before} ${behind}`
  const content = marked.slice(before.length, marked.length - behind.length).trim()
  if (!ORDERS.test(around) || !/^[\p{L}\p{M}\p{N}].*[\p{L}\p{M}]/su.test(content)) return undefined
  // "who is late today? Put it on my list"
  if (!before && ASKS.test(content)) return undefined
  // Counts the signs up to where the title begins and up to where it ends. With one sign in
  // `before` and one in `content` that gives 1 and 2, so `days[1]` goes back into the title in its
  // own words, and `days[0]` is free to be the due day.
  const [first, last] = [before, before + content].map(part => part.split(DAY).length - 1)
  const own = days.slice(first, last)
  const typed = content.replaceAll(DAY, () => own.shift()?.said ?? '')
  const [day] = [...days.slice(0, first), ...days.slice(last)]
  const [hour = ''] = AT.exec(around) ?? []
  // "bikale mone koriye dio …": without a day, that tells which one
  if (!day && !hour && PART_ALONE.test(around)) return undefined
  const [priority] = PRIORITY_SAID.exec(around) ?? []
  const who =
    DOERS.map(said => said.exec(around)?.[1]).find(Boolean) ?? (FOR_ME.test(around) ? 'me' : undefined)
  // "make me a task for the oil change"
  const title = who === 'me' ? typed.replace(/^for /i, '') : typed
  const dated = day ? { title, day: day.said.replace(BY_THEN, '') } : dayAtEnd(title)
  return {
    ...{ ...dated, title: withHour(dated.title, hour) },
    ...(who && { who }),
    ...(priority && { priority }),
  }
}

const ASKS = /\?|^(?:who|what|which|when|where|why|how|is|are|did|does|has|have)(?!\p{L})/iu
/** Stands for a day that is named there. */
const DAY = '¤'
const BY_THEN = writtenSo(`^(?:by|on|for) |(?: ?(?:er|এর)|(?<=r)er|(?<=কে)র|ের)? ?${MODDHE}$`)

const inWords = (pattern: string) => `(?<![\\p{L}\\p{M}\\p{N}])(?:${pattern})(?![\\p{L}\\p{M}\\p{N}])`
const NAME =
  '(?!(?:to|that|the|an?|my|our|all|this|that|it|me|one|ekta|notun|ama(?:ke|(?:de)?r)|একটা|নতুন|আমা(?:কে|(?:দে)?র))(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}]{2,30}'
const NAMES = `${NAME}(?: (?:(?:and|&) )?${NAME})?(?=\\s*[,:;.–-]| (?:to|that|${DAY}) |$)`
const OF = '(?: ?(?:er|r|এর)|ের|র)'
const JONNO = `(?: (?:bh?ai|vai|apa|apu|sir|ভাই|আপা|স্যার))?(?:${OF} (?:jonn?[eo]|জন্যে?|na+m ?e|নামে)| (?:ke|re)| ?কে)`
const MINE = `for me|for myself|ama${OF} (?:jonn?[eo]|name)|আমার (?:জন্যে?|নামে)`
/**
 * The order counts, as the first form that matches gives the name. In the last form the `?` behind
 * `NAME` makes its `{2,30}` lazy: “নুসরাতের জন্য” yields “নুসরাত”, where a greedy match would keep
 * part of the ending and yield “নুসরাতে”.
 */
const DOERS = [
  `(?:for|4) (${NAMES})`,
  `(${NAME})['’]s`,
  `(?:give|make|assign) (${NAME})(?= an? )`,
  `(${NAME}?)${JONNO}`,
].map(said => writtenSo(inWords(said)))
const FOR_ME = writtenSo(inWords(`${MINE}|me|my|amake|amar|আমাকে|আমার`))

const TASK = '(?:task|to[- ]?do|work item|reminder)'
const KAJ = '(?:(?:amar|ekta|akta|notun|new|আমার|একটা|নতুন) )*(?:task|kaj|to[- ]?do|টাস্ক|কাজ)(?: ?(?:ta|টা))?'
const KORO =
  '(?:(?:add|make|create|jog|khule|kore|likhe|tule|baniye|যোগ|খুলে|করে|লিখে|তুলে|বানিয়ে|অ্যাড) )*(?:d(?:ao|aw|en|in|iy?o|iy?en|iben)|(?:rakh|kor|khul|khol|l[ei]kh)(?:o|en|un|ben)|bana[onw]|দ(?:াও|েন|িন|িও)|(?:রাখ|কর|খ[ুো]ল|ল[েি]খ)(?:ো|েন|ুন|বেন)|বানা[ওন])'
const ORDER = [
  `(?:(?:i|we) )?(?:need|want|add|make|create|open|note|write|put|set|give|assign)(?: (?:up|down|in|me|us|${NAME}(?= an? )))*(?: (?:an?|one|another|new|this|that|it|as))+ ${TASK}`,
  `(?:add|put down|note)(?= for ${NAME}:)`,
  `(?:add |new )*${TASK}(?=\\s*[:,–-]| (?:for|to|4|on|${DAY}) )`,
  "(?:add|put|note|write|save|keep|get)(?: (?:it|this|that|down))* (?:to|on|in|into|onto) (?:my|\\p{L}+['’]s) (?:(?:work|task|to[- ]?do) )*(?:list|tasks?|to[- ]?dos?)",
  'remind me(?: again)?(?! (?:of|wh\\p{L}+|how|if)(?!\\p{L}))',
  `${KAJ}(?: ${KORO}|(?=\\s*[:,]))`,
  `(?:(?:eta|ota|এটা|ওটা) )?(?:amar|আমার) (?:(?:kaj|task|to[- ]?do|কাজ|টাস্ক)(?:er|ের)? ?(?:list|talika|লিস্ট|তালিকা)?|list|talika|লিস্ট|তালিকা)(?: ?(?:te|e|y|তে|এ|ে|য়))?(?: ${KAJ})? ${KORO}`,
  `(?<=(?:jonn?[eo]|জন্যে?) )(?:likhe|note|লিখে|নোট) ${KORO}`,
  REMIND,
].join('|')
const ORDERS = writtenSo(inWords(ORDER))

const PART = 'morning|afternoon|evening|(?:sh?okal|bik[ae]l|dupur|raa?t|সকাল|বিক[াে]ল|দুপুর|রাত)(?:e|ে)?'
const HOUR = `(?:(?:at|for|by) )?\\d{1,2}(?:[:.]\\d\\d)? ?[ap]m|at \\d{1,2}(?:[:.]\\d\\d)?|\\d{1,2}(?:[:.]\\d\\d)?(?= to )|(?:(?:${PART}) )?[\\d০-৯]{1,2}(?:[:.][\\d০-৯]{2})? ?(?:tay?|টায়)`
const PART_OF_HOUR = writtenSo(` (?:${PART})$`)
const AT = writtenSo(inWords(HOUR))
const PART_ALONE = writtenSo(inWords(`(?<!in the )(?:${PART})`))
const AROUND = [
  `(?:${NAME}${JONNO} )?(?:${ORDER})(?: (?:for|4) ${NAMES}| ${NAME}${JONNO}(?=\\s*[,:;.–-]| (?:je|যে) |$))?`,
  `(?:(?:on|by|for|due|until|till|before) )*${DAY}(?!${OF} (?:por|পর))(?:${OF}? ?${MODDHE}|(?:${OF})? (?:jonn?[eo]|জন্যে?)| ?(?:e|te|এ|তে))?(?: (?:lagbe|hobe|লাগবে|হবে))?`,
  `(?:(?:it's|with|very|khub|খুব) )?${PRIORITY_SAID.source}`,
  ...[HOUR, `(?:in the )?(?:${PART})`, MINE, '(?:in|to|into) the [^:,]{2,30}? team', `for ${NAMES}(?=\\s*:)`],
  'to|that|about(?= (?:the|my|our) )|je|যে|hi|hey|hello|please|pls|plz|kindly|(?:can|cn|could|will) you|and|so|also|ok|amake|ektu|আমাকে|একটু',
].join('|')
/**
 * The lookarounds make a run of signs one piece that can't be split on a retry. A dash needs space
 * on both sides, so “to-do” stays one word.
 */
const SIGN = '(?:\\s*(?<![,;:.!?।])[,;:.!?।]+(?![,;:.!?।])\\s*|\\s+[–-]+\\s+)'
const PARTS = `(?:(?:${AROUND})(?![\\p{L}\\p{M}\\p{N}])(?:${SIGN}|\\s+|$))+`
const BEFORE = writtenSo(`^${PARTS}`)
/**
 * Needs a sign in front, which `BEFORE` doesn't: “drive by the bank” keeps its end, and a day with
 * no comma before it, as in “… by friday”, is left in the title for `dayAtEnd` to find.
 */
const BEHIND = writtenSo(`${SIGN}${PARTS}$`)
