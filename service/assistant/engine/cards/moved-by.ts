/*
 * Reads phrases such as “an hour later” or “2 din pichiye dao” and works out the day and time a
 * plan then has. The forms in BY yield an amount, a unit and a direction as named groups; movedBy
 * turns these into a shift of either the day or the clock. The clock never crosses into another
 * day. thenText and hourText put the result back into words.
 */
import { latinDigits } from '../../../../model/bangla-digits'
import { addDays, shortDay } from '../../../../model/dates'
import { anyOf, IN_PARTS, WHOLE } from '../../../../model/number-words'
import { writtenSo } from '../reading/written-so'

interface Then {
  day?: string | undefined
  /** as 17:30 */
  time?: string | undefined
}

/** "Make it an hour later", "ek ghonta pichiye dao", "a day earlier": when it is then; nothing where they say it otherwise, or it would be another day. */
export function movedBy(text: string, { day, time }: Then): Then | undefined {
  const said = BY.map(form => form.exec(text)?.groups).find(Boolean)
  if (!said) return undefined
  const { many = '', unit = '', earlier } = said
  // An amount that countOf can't read, or none, counts as one. The second form in BY has no
  // `earlier` group, so “push it half an hour” goes later.
  const count = (countOf(many) ?? 1) * (earlier ? -1 : 1)
  if (OF_DAYS.test(unit))
    return day ? { day: addDays(day, count * (WEEKS.test(unit) ? 7 : 1)), time } : undefined
  const [hour, minute] = time?.split(':').map(Number) ?? []
  if (hour === undefined || minute === undefined) return undefined
  // Counted in minutes since midnight: 11:30 is 690, an hour later 750, which is 12:30. 13 hours
  // later is 1470, past the 1440 of a day, so nothing comes back.
  const then = hour * 60 + minute + count * (HOURS.test(unit) ? 60 : 1)
  const clock = [Math.floor(then / 60), then % 60].map(part => String(part).padStart(2, '0')).join(':')
  return then >= 0 && then < 24 * 60 ? { day, time: clock } : undefined
}

/**
 * True even where movedBy finds nothing to count from, which lets a caller tell “no amount said”
 * from “nothing to move”.
 */
export const saysByHowMuch = (text: string) => BY.some(form => form.test(text))

/** As they would have said it */
export const thenText = ({ day, time }: Then) =>
  [shortDay(day), time && `at ${hourText(time)}`].filter(Boolean).join(' ')

export function hourText(time: string) {
  // Needs a two-digit hour, as slice(2) keeps “:30” of “12:30”. 15:00 becomes 3pm, and 00:30
  // becomes 12:30am.
  const [hour = 0, minute] = time.split(':').map(Number)
  return `${hour % 12 || 12}${minute ? time.slice(2) : ''}${hour < 12 ? 'am' : 'pm'}`
}

function countOf(many: string) {
  const word = many.toLowerCase().normalize('NFKC')
  return (
    WHOLE.get(word) ??
    IN_PARTS.get(word.replace(/^half an?$/, 'half')) ??
    (Number(latinDigits(word)) || undefined)
  )
}

const MANY = `(?<many>half an?|${anyOf(WHOLE, IN_PARTS)}|an?|[\\d০-৯]{1,3}) ?`
const UNIT =
  '(?<unit>hours?|hrs?|min(?:ute)?s?|days?|weeks?|gh?o?nta|minit|din|sh?opt?aho?|ঘ[ণন]্?টা|মিনিট|দিন|সপ্তাহ)'
const IT = '(?:it|this|that|(?:the|my|our) (?:meeting|call|demo))'
const FIRST =
  "^(?:(?:please|pls|ok|okay|no|actually|and|then|can we|can you|could you|could we|let[’']?s)[\\s,]+)*"
const END = '(?: (?:please|pls|instead))*[\\s?.!।]*$'
const IT_IN_BANGLA =
  '^(?:(?:[eo]i?|sh?e)ta |meeting ?ta |call ?ta |(?:[এও]ই?|সে)টা |মিটিং ?টা |কল ?টা )?(?:(?:aro|ar|আরো|আর) )?'
/**
 * The Bangla form needs such a verb at its end: “ek ghonta pore” alone moves nothing.
 */
const DOES = '(?: ?(?:kore )?(?:d|n|kor|ano|an|rakh|ja)[a-z]*| ?(?:করে )?(?:দ|ন|কর|আন|রাখ|যা)[\\p{L}\\p{M}]*)'
const BY = [
  `${FIRST}(?:(?:make|move|push|shift|do|put|have|start) ${IT} (?:by )?)?${MANY}${UNIT} (?:later|back|(?<earlier>earlier|sooner|before))${END}`,
  `${FIRST}(?:push|postpone|delay|put off) ${IT}(?: back)?(?: by)? ${MANY}${UNIT}(?: later| back)?${END}`,
  `${IT_IN_BANGLA}${MANY}${UNIT} (?:(?:pore?|pich?h?[ai]?[iy]?[ey]?|late|deri|পরে?|পিছ(?:িয়ে|ায়ে)?|দেরি)|(?<earlier>age|agh?[ai]?[iy]?e|egiye|আগে|এগিয়ে|আগায়ে))${DOES}[\\s.!।]*$`,
].map(form => writtenSo(form))

/**
 * The first letter alone tells units apart, and what none of these three match counts as minutes.
 * A unit added to UNIT has to fit that.
 */
const OF_DAYS = writtenSo('^(?:d|w|s|দ|স)')
const WEEKS = writtenSo('^(?:w|s|স)')
const HOURS = writtenSo('^(?:h|g|ঘ)')
