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
          text: dayDenied(turn, place, NEEDS_BOTH.test(said.text) ? said.text : onlyNewDay(said.text)),
        },
  ),
})

/** "Kal na, shonibar half day lagbe", where nothing was prepared or done that it could correct */
function dayDenied({ cards, messages }: Turn, place: number, text: string) {
  const corrects =
    cards?.length || messages.slice(0, place).some(one => one.text.startsWith(DONE) || isOfCard(one))
  return corrects ? text : text.replace(NOT_THEN, '')
}

const onlyNewDay = (text: string) =>
  text.normalize('NFKC').replace(REPLACED, '').replace(REPLACED_IN_BANGLA, '$<right>')

const NEEDS_BOTH = writtenSo(
  'chh?uti|leave|shift|duty|day off|holiday|off ?day|work(?:ing)? |kaj korb|ছুটি|শিফট|ডিউটি|কাজ করব',
  '|(?<![\\p{L}\\p{M}])(?:tell|ask|remind|inform|message|notify|notice|write|bol[oeu]n?|jana(?:o|n)|বল(?:ো|েন|ুন)|জানা(?:ও|ন))(?![\\p{L}\\p{M}])',
)
const DAY = `(?:[\\d০-৯]{1,2}(?:st|nd|rd|th)?(?: (?:tarikh|তারিখ|${MONTH}))?|[\\p{L}\\p{M}]{2,12}(?:day|bar|বার))`
const REPLACED = writtenSo(`,? instead of (?:on )?(?:the )?${DAY}(?![\\p{L}\\p{M}\\d])`)
const REPLACED_IN_BANGLA = writtenSo(
  `(?<![\\p{L}\\p{M}\\d])${DAY}(?: ?(?:e?r|এর|ের|র))? (?:bodole|jaygay|jaigay|poriborte|বদলে|জায়গায়|পরিবর্তে) (?<right>${DAY})(?![\\p{M}\\d])`,
)
const NOT_THEN = writtenSo(
  `^(?:(?:not (?:today|to?morrow|(?:on )?\\p{L}{3,6}day)|(?:aa?j(?:ke)?|kal(?:ke)?|p[ao]rshu|আজ(?:কে)?|কাল(?:কে)?|পরশু|${DAY}) (?:na|noy|না|নয়))[\\s,]+)(?=(?:on |but )?(?:${DAY}|to?morrow|kal|porshu|কাল|পরশু)(?:e|ে)? \\S+ \\S)`,
)
