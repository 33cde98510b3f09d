import { addDays, periodText } from '../../../../model/dates'
import { clockOf } from '../days/company-clock'
import { timeOf } from '../days/time-before'
import { asks, comparable, wordsOf } from '../reading/read-words'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { GOES_ON } from './follow-up'
import { justLookedUp } from './last-used'

/**
 * "Whose probation ends this month?", "and whose ends next month?": with no word of its own but the time, it asks the same of that,
 * whatever else may end. So does "was it the same yesterday?".
 */
export function sameThen(thinking: Thinking): Thinking | undefined {
  const { call, turn, request, last, asIf } = thinking
  const { next, asked: whole } = DAY_BESIDE.exec(request.text)?.groups ?? {}
  const of = whole && timeOf(call, turn.skills, last)
  if (of && of.from === of.to) return asIf(`${whole} on ${periodText(addDays(of.from, next ? 1 : -1))}?`)
  if (!justLookedUp(thinking)) return undefined
  if (A_WEEK_BEFORE.test(request.text)) {
    const { today } = clockOf(call)
    const told = timeOf(call, turn.skills, last)
    const day = told && told.from === told.to ? told.from : today
    return asIf(`and on ${periodText(addDays(day, -7))}?`)
  }
  const { yesterday, on = yesterday && 'yesterday', then = on } = SAME_THEN.exec(request.text)?.groups ?? {}
  if (then && asIf(then).request.days.length) return asIf(`and ${then}?`)
  const [day, ...others] = request.days
  if (!day || others.length || !GOES_ON.test(request.text)) return undefined
  const asked = turn.messages.slice(0, -1).findLast(({ who }) => who === 'person')?.text ?? ''
  const before = new Set(wordsOf(comparable(asked)).map(({ stem }) => stem))
  const words = wordsOf(request.text.replace(GOES_ON, match => ' '.repeat(match.length))).filter(
    word => !isAmong(request.days, word) && !AROUND_DAYS.test(word.typed),
  )
  // “ar kal ke?” after those on leave
  const isEnough = words.length > 1 || words.some(asks)
  return isEnough && words.every(({ stem }) => before.has(stem)) ? asIf(`and ${day.text}?`) : undefined
}

/** "And the day before, when did I leave?": the answer says which day that was. */
export const withoutDayBeside = (text: string) => DAY_BESIDE.exec(text)?.groups?.asked ?? text

/** Whether it is only “the same” of another time, which the answer tells. */
export const asksSameThen = (text: string) => SAME_THEN.test(text) || A_WEEK_BEFORE.test(text)

/** "How many are absent today?", "same day last week?" */
const A_WEEK_BEFORE = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:on )?(?:the )?same day (?:of )?last week|(?:goto|গত) (?:sh?optaho?(?:er|e)?|সপ্তাহ(?:ের|ে)?) (?:e(?:k|ko)?i|এই|একই) (?:dine?|দিনে?))[^\\p{L}\\p{M}]*$',
)

/** "When did I leave yesterday?", "and the day before, did it catch my out time?" */
const DAY_BESIDE = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:on )?the day (?:before|(?<next>after))(?: (?:that|this))?|(?:tar|তার) (?:ager|আগের) (?:din|দিন))[\\s,]+(?<asked>(?!yesterday|tomorrow|today)\\S+ \\S+[^?]*?)[^\\p{L}\\p{N}]*$',
)

const AROUND_DAYS = /^(?:in|on|of|for|is|are|was|were|will|be|e|er|r|এ|এর)$/

const LIKE_THAT =
  '(?:emon|erokom|e?rokom|ekoi|same|eto|এমন|এরকম|একই|এত)(?: ?(?:rokom|রকম|jon|জন))? (?:chh?il|sil|ho[iy]\\S*|ছিল|হ[ইয়]\\S*)[\\p{L}\\p{M}]*(?: (?:ki|naki|কি|নাকি))?'
const SAME_THEN = writtenSo(
  '^(?:(?:and|so) )?(?:(?:was|is|were) (?:it|that|this|they) )?(?:also )?(?:(?:the )?same(?: time| hours| shift)?|like (?:that|this)|as (?:many|bad|good))(?: (?:on|in))? (?<then>[^?]{3,30}?)(?: (?:too|as well|also))?[^\\p{L}\\p{N}]*$',
  // "and on Saturday the same?", "শনিবারও একই সময়?", "and December? same or less"
  '|^(?:(?:and|so|ar|আর) )?(?:on )?(?<on>[^?,]{3,30}?)[,?]? ?(?:o |ও )?(?:(?:the )?same|e(?:k|ko)i|একই)(?: (?:time|hours|shift|sh?omoy(?:e|ei)?|সময়(?:ে|েই)?|শিফট))?(?: (?:ki|naki|কি|নাকি))?(?: (?:or )?(?:not|less|more|higher|lower|different|kom|besh?i|কম|বেশি))?[^\\p{L}\\p{M}\\p{N}]*$',
  `|^(?:(?:ar|আর) )?(?<yesterday>(?:g[ao]to ?)?kal(?:ke)?|(?:গত ?)?কাল(?:কে)?) ?(?:o|ও)?(?: (?:ki|কি))? ${LIKE_THAT}[^\\p{L}\\p{M}\\p{N}]*$`,
)
