import { DONE, isOfCard, type Turn } from '../engine'
import { writtenSo } from '../reading/written-so'
import { MONTH } from './day-words'

/**
 * "Walk ta brihoshpotibar er bodole robibar koro", "move it to Sunday instead of Thursday": only the new day is left. Whoever swaps days
 * of leave or work names both, and what somebody else is to read stays as it was said.
 */
export const withoutDayReplaced = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map((said, place) =>
    said.who !== 'person'
      ? said
      : {
          ...said,
          text: dayDenied(turn, place, onlyDayMeant(said.text)),
        },
  ),
})

/** "Kal na, shonibar half day lagbe", where nothing was prepared or done that it could correct */
function dayDenied({ cards, messages }: Turn, place: number, text: string) {
  const isKept = /[?？]\s*$/.test(text) || NEEDS_BOTH.test(text)
  const wish = isKept ? text : text.replace(NOT_THEN_BUT, '')
  const corrects =
    cards?.length || messages.slice(0, place).some(one => one.text.startsWith(DONE) || isOfCard(one))
  return corrects ? wish : wish.replace(NOT_THEN, '')
}

/** Why another day doesn't suit is left away, unless what follows needs that as well. */
function onlyDayMeant(typed: string) {
  const text = onLaterDay(typed.normalize('NFKC')).replace(DOES_NOT_SUIT, '')
  return NEEDS_BOTH.test(text) ? typed : onlyNewDay(text)
}

/** "The packing list won't be ready by the 28th, make it 3 March", "vessel er booking 13 tarikh er moddhe hobe na, 16 koro" */
function onLaterDay(text: string) {
  if (NEEDS_BOTH.test(text)) return text
  const { what, finished = what, later } = NOT_BY_THEN.exec(text)?.groups ?? {}
  if (finished && later)
    return `move ${finished} to ${later.replace(/^(?:the )?(\d{1,2})(?:st|nd|rd|th)?$/i, 'the $1th')}`
  const { thing, then, so } =
    [NOT_BY_THEN_IN_BANGLA, DAY_THEN_DATE, ONLY_DATE, SOONER_IN_BANGLA]
      .map(form => form.exec(text)?.groups)
      .find(Boolean) ?? {}
  const day = then?.replace(/^([\d০-৯]{1,2})$/, '$1 tarikh').replace(/(?<=^(?:kal|aj|কাল|আজ))(?:ke|কে)$/i, '')
  return day ? `${thing ?? 'ota'} ${day} ${so ?? 'koro'}` : text
}

const onlyNewDay = (text: string) =>
  text
    .replace(REPLACED, '')
    .replace(REPLACED_IN_BANGLA, '$<right>')
    .replace(MOVED, '$<what> ')
    .replace(MOVED_IN_BANGLA, '')
    .replace(CLOSED_THEN, '$<who>')

const NEEDS_BOTH = writtenSo(
  'chh?uti|leave|shift|duty|day off|holiday|off ?day|work(?:ing)? |kaj korb|ছুটি|শিফট|ডিউটি|কাজ করব',
  '|(?<![\\p{L}\\p{M}])(?:tell|ask|remind|inform|message|notify|notice|write|bol[oeu]n?|jana(?:o|n)|বল(?:ো|েন|ুন)|জানা(?:ও|ন))(?![\\p{L}\\p{M}])',
)
const DAY = `(?:[\\d০-৯]{1,2}(?:st|nd|rd|th)?(?: (?:tarikh|তারিখ|${MONTH}))?|[\\p{L}\\p{M}]{2,12}(?:day|bar|বার))`
const REPLACED = writtenSo(`,? instead of (?:on )?(?:the )?${DAY}(?![\\p{L}\\p{M}\\d])`)
const REPLACED_IN_BANGLA = writtenSo(
  `(?<![\\p{L}\\p{M}\\d])${DAY}(?: ?(?:e?r|এর|ের|র))? (?:bodole|jaygay|jaigay|poriborte|বদলে|জায়গায়|পরিবর্তে) (?<right>${DAY})(?![\\p{M}\\d])`,
)
/** "Move the meeting with Azad from Friday to Saturday", "shukrobar theke shonibar e nao" */
const MOVED = writtenSo(
  `(?<what>(?<!\\p{L})(?:move|shift|push|postpone|reschedule|change|bring) [^,;:.]{2,80}?) from (?:on )?${DAY}(?= to (?:on )?${DAY}(?![\\p{L}\\p{M}\\d]))`,
)
const MOVED_IN_BANGLA = writtenSo(
  `(?<![\\p{L}\\p{M}\\d])${DAY} (?:theke|থেকে) (?=${DAY}(?: ?(?:e|te|ে|এ))? (?:n(?:ao|en|iye)|sh?or|an(?:o|en)|koro|ন(?:াও|েন|িয়ে)|সর|আন|করো))`,
)
const WHEN = `(?:${DAY}|to?morrow|today|kal(?:ke)?|aa?j(?:ke)?|p[ao]rshu|কাল(?:কে)?|আজ(?:কে)?|পরশু)`
const NOT_BY_THEN = writtenSo(
  "^(?:(?:(?:i|we) )?(?:can['’]?t|cannot|won['’]?t|will not)(?: be able to)? (?:finish|do|get|send|deliver|complete|manage|make) (?<finished>[^,;?]{2,80}?)(?: (?:done|ready|finished|out))?",
  "|(?<what>(?!(?:i|we|s?he|they|you)(?!\\p{L}))[^,;?]{2,80}?) (?:can['’]?t|cannot|won['’]?t|will not|isn['’]?t going to)(?: be)?(?: (?:done|ready|finished|completed|sent|made|there|possible|happen|go out|go|arrive|make it))?)",
  ` (?:by |on |before |until )?(?:the )?(?:${WHEN}|then)[,;.] (?:(?:so|please|pls) )*(?:make|push|move|put|set|change|shift|postpone)(?: (?:it|that))?(?: due)?(?: (?:to|for|on|until|till|by))? (?<later>(?:the |next )?(?:${WHEN}))[\\s.!]*$`,
)
const NOT_BY_THEN_IN_BANGLA = writtenSo(
  `^(?<thing>[^,;।?]{2,80}?) ${WHEN}(?: ?(?:e?r|এর|ের|র) (?:moddhe|modhye|age|মধ্যে|আগে)| ?(?:e|te|ে|তে|এ))?`,
  '(?: (?:sh?esh|ready|done|kora|deya|dewa|শেষ|রেডি|করা|দেওয়া))?(?: (?:korte|dite|করতে|দিতে))? (?:hobe|hocc?he|par(?:bo|chi|tesi)|jabe|হবে|হচ্ছে|পার(?:ব|বো|ছি)|যাবে) (?:na|না)[,;।] ',
  `(?:(?:tai|ota|oita|eta|তাই|ওটা|এটা) )*(?<then>${WHEN})(?: ?(?:e|te|ে|তে|এ))? (?<so>(?:koro|koren|korun|kore d|d(?:ao|en|in)|n(?:ao|en|in)|niye j|করো|করেন|করুন|করে দ|দ(?:াও|েন|িন)|ন(?:াও|েন|িন)|নিয়ে য)[\\p{L}\\p{M}]*)[\\s.!।]*$`,
)
const DATE =
  '(?:(?:tar |[eo]i?tar |er )?(?:due )?(?:date|tarikh|deadline)|(?:তার |এর )?(?:ডেট|তারিখ|ডেডলাইন)) ?(?:ta|টা)?'
/** "Ota kalke sesh hobe, date ta change koro", "chobi tolar kaj ta mongolbar er moddhe korbo, date diye dao" */
const DAY_THEN_DATE = writtenSo(
  `^(?<thing>[^,;।?]{2,80}?) (?<then>${WHEN})(?: ?(?:e?r|এর|ের|র) (?:moddhe|modhye|age|মধ্যে|আগে)| ?(?:e|te|ে|তে|এ))?`,
  '(?: (?:sh?esh|ready|done|kore|শেষ|রেডি|করে))? (?:hobe|hoye jabe|korbo|d[ie]bo|parbo|হবে|হয়ে যাবে|করবো?|দ[িে]বো?|পারবো?)[,;।] ',
  `(?:(?:tai|তাই) )?${DATE} (?:(?:change|thik|update|diye|boshiye|চেঞ্জ|ঠিক|আপডেট|দিয়ে|বসিয়ে) )?(?:kor|d|কর|দ)[\\p{L}\\p{M}]+(?: (?:d|দ)[\\p{L}\\p{M}]+)?[\\s.!।]*$`,
)
/** "Date ta o 17 koro" */
const ONLY_DATE = writtenSo(
  `^(?:(?:ar|আর) )?${DATE}(?: ?(?:o|ও))? (?<then>${WHEN})(?: ?(?:e|te|ে|তে|এ))? (?<so>(?:kor|d|কর|দ)[\\p{L}\\p{M}]+)[\\s.!।]*$`,
)
/** "Ektu age sesh korte chai, 25 tarikh koro" */
const SOONER_IN_BANGLA = writtenSo(
  '^(?:(?:ektu|aro|একটু|আরও|আরো) )*(?:age|pore|আগে|পরে) (?:(?:sh?esh|শেষ) )?(?:korte|dite|করতে|দিতে) (?:chai|hobe|চাই|হবে)[,;।] ',
  `(?<then>${WHEN})(?: ?(?:e|te|ে|তে|এ))? (?<so>(?:kor|d|কর|দ)[\\p{L}\\p{M}]+)[\\s.!।]*$`,
)
/** "Kal to off, azad er meeting shonibar rakho", "I can't on Sunday, meet her on Monday" */
const DOES_NOT_SUIT = writtenSo(
  '^(?:',
  `(?:i|we) (?:can['’]?t|cannot|won['’]?t)(?: come| make it)? (?:on )?${WHEN}|(?:i['’]?m|i am|we are|we['’]re) (?:off|away|busy) (?:on )?${WHEN}`,
  `|(?:(?:amar|amader|আমার|আমাদের) )?${WHEN}(?:e|ে)?(?: (?:i|we|am|are|is|office|factory|to|ami|amra|তো|আমি|আমরা|অফিস))*(?:['’](?:s|m))?`,
  " (?:off|closed|busy|away|a holiday|full|not (?:free|possible|good)|can['’]?t|doesn['’]?t (?:work|suit)|bondho|chh?uti|bysto|par(?:bo|chi|chhi) na|h[ao]be na|বন্ধ|ছুটি|ব্যস্ত|পার(?:ব|বো|ছি) না|হবে না)(?: (?:ache|ase|thakbe|আছে|থাকবে))?",
  `)[,;.।]\\s*(?:(?:so|please|pls|tai|তাই) )*(?=.*(?<![\\p{L}\\p{M}\\d])${WHEN}(?:e|ে)?(?![\\p{L}\\p{M}\\d]))`,
)
/** "The school is closed on Sunday, call them on Monday", but not "who is off today, tomorrow and on Sunday" */
const CLOSED_THEN = writtenSo(
  `^(?<who>(?!(?:who|which|what|how)(?!\\p{L}))[^,;.]{2,60} (?:is|are|am) (?:closed|away|off|busy|not (?:in|there|free))) (?:on )?${WHEN}(?=[,;.] (?!(?:on )?${WHEN}(?:,| and |[^\\p{L}]*$)).*(?<![\\p{L}\\p{M}\\d])${WHEN}(?![\\p{L}\\p{M}\\d]))`,
)
/** "Noor Fashion ke aj na kal phone dibo", "call her not today but tomorrow"; "ashbe aj na kal" asks which */
const NOT_THEN_BUT = writtenSo(
  `(?<=[\\p{L}\\p{M}] )(?:aa?j(?:ke)?|kal(?:ke)?|আজ(?:কে)?|কাল(?:কে)?|${DAY}) (?:na|noy|না|নয়),? (?=(?:${DAY}|kal(?:ke)?|p[ao]rshu|কাল(?:কে)?|পরশু)(?:e|ে)? [^?]{0,80}(?<![\\p{L}\\p{M}])(?:dibo?|debo?|korbo?|jabo?|bosh?bo?|nibo?|koro|korun|rakho|dao|den|দিবো?|দেবো?|করবো?|যাবো?|বসবো?|নিবো?|নেবো?|করো|করুন|রাখো|দাও|দেন)(?![\\p{L}\\p{M}]))`,
  `|(?<=\\p{L} )not (?:today|to?morrow|on \\p{L}{3,6}day),? (?:but )?(?=(?:on )?(?:to?morrow|\\p{L}{3,6}day)(?!\\p{L}))`,
)
const NOT_THEN = writtenSo(
  `^(?:(?:not (?:today|to?morrow|(?:on )?\\p{L}{3,6}day)|(?:aa?j(?:ke)?|kal(?:ke)?|p[ao]rshu|আজ(?:কে)?|কাল(?:কে)?|পরশু|${DAY}) (?:na|noy|না|নয়))[\\s,]+)(?=(?:on |but )?(?:${DAY}|to?morrow|kal|porshu|কাল|পরশু)(?:e|ে)? \\S+ \\S)`,
)
