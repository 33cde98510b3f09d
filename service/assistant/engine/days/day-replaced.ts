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
  const corrects =
    cards?.length || messages.slice(0, place).some(one => one.text.startsWith(DONE) || isOfCard(one))
  return corrects ? text : text.replace(NOT_THEN, '')
}

/** Why another day doesn't suit is left away, unless what follows needs that as well. */
function onlyDayMeant(typed: string) {
  const text = typed.normalize('NFKC').replace(DOES_NOT_SUIT, '')
  return NEEDS_BOTH.test(text) ? typed : onlyNewDay(text)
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
const NOT_THEN = writtenSo(
  `^(?:(?:not (?:today|to?morrow|(?:on )?\\p{L}{3,6}day)|(?:aa?j(?:ke)?|kal(?:ke)?|p[ao]rshu|আজ(?:কে)?|কাল(?:কে)?|পরশু|${DAY}) (?:na|noy|না|নয়))[\\s,]+)(?=(?:on |but )?(?:${DAY}|to?morrow|kal|porshu|কাল|পরশু)(?:e|ে)? \\S+ \\S)`,
)
