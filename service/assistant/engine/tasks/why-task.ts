import { addDays, periodText } from '../../../../model/dates'
import type { ReadCall } from '../../../kernel/call'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import type { Use } from '../engine'
import { OF_THEMSELVES } from '../messages/goes-on-with-talk'
import { tellsToDo } from '../messages/message-first'
import type { Request } from '../reading/read-request'
import { saysMuch } from '../reading/read-words'
import { inSpan } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/**
 * "The buyer visits on Monday, add a task to get the sample room ready by Sunday": the first half says why, and its day is that of the visit.
 */
export function taskWithWhy(
  { call, asked, request: { text, isQuestion }, read, asIf }: Thinking,
  understand: (thinking: Thinking) => Use[],
): Use[] {
  const { why = '', wish: said = '' } = isQuestion || asked.task ? {} : whyOf(text)
  const wish = withDayOf(call, why, said)
  const reason = why && !tellsToDo(why) ? read(why) : undefined
  const tellsOfIt = reason?.words.filter(word => saysMuch(word) && !inSpan(reason, word))
  // "Monday morning, add a task …", "for Sajid, add a task …", and a wish without a day may mean that one
  if (!reason || !tellsOfIt?.length) return []
  if (tellsOfIt.length + reason.days.length + reason.people.length < 2) return []
  if (reason.days.length && !read(wish).days.length) return []
  const [whose, ...others] = reason.people
  const uses = understand(asIf(wish, whose?.text))
  if (!uses.every(({ skill }) => skill === 'item_add')) return []
  // on a list, "have her desk ready" tells nobody whose
  const named = (typed: string) => {
    // "the samples must go to Nakshi Bazar, remind me on Monday": that is all there is to do
    if (!typed.trim() || PART_OF_DAY.test(typed)) return why
    // "jahanara ke phone korte hobe, 12 tay mone koriye dio"
    if (ONLY_HOUR.test(typed)) return /^at/i.test(typed) ? `${why} ${typed}` : `${typed} ${why}`
    const title = whose && !others.length ? typed.replace(THEIR, `${whose.text}’s`) : typed
    // "needle sesh hoye jacche, kal order dite mone koriye dio": order what?
    const things = read(title).words.filter(word => saysMuch(word) && !IS_TO_DO.test(word.typed))
    return things.length < 2 && !reason.days.length ? `${title} (${why})` : title
  }
  // "buyer ke sample pathate hobe, sombar mone koriye dio" says first what is to be done
  return uses.map(use => {
    const title = String(use.values.title ?? '').trim()
    const how = onlyHow(read(title))
    // "Rokeya is sick, add a task for Shirin" leaves open what she is to do
    if (how && (title || !OF_THEMSELVES.test(why)))
      return { ...use, values: { ...how, ...use.values, title: why } }
    return title ? { ...use, values: { ...use.values, title: named(title) } } : use
  })
}

/** "…, make a task for Rubel, urgent, for Sunday": for whom and when, and nothing of what is to be done */
function onlyHow({ text, days, people }: Request) {
  const rest = [...days, ...people]
    .toSorted((one, other) => other.at - one.at)
    .reduce((left, { at, end }) => left.slice(0, at) + left.slice(end), text)
  const [day, who] = [days[0]?.text, people[0]?.text]
  return ONLY_HOW.test(rest) ? { ...(day && { day }), ...(who && { who }) } : undefined
}

/** "…, remind me Saturday morning" */
const PART_OF_DAY = writtenSo(
  '^\\s*(?:in the )?(?:morning|noon|afternoon|evening|night|sh?okale?|dupure?|bik[ae]le?|rate?|সকালে?|দুপুরে?|বিকালে?|বিকেলে?|রাতে?)\\s*$',
)

const ONLY_HOW = writtenSo(
  "^(?:[\\s,;.।-]*(?:(?:it is|it[’']?s|with|as|and|very|eta|khub|এটা|খুব) )*(?:urgent(?:ly)?|asap|priority|(?:top|highest|high|medium|normal|low|lowest)(?: |-)priority|important|jo?r[uo]+ri|জরুর[িী]|(?:on|to|in) my (?:(?:work|task|to-?do) )?(?:list|tasks)|(?:for )?me|for|due|by|on|er jonn?o|please|pls)(?![\\p{L}\\p{M}]))*[\\s.!।]*$",
)
const ONLY_HOUR = writtenSo(
  '^(?:at \\d{1,2}(?:[:.]\\d\\d)?(?: ?[ap]m)?|(?:(?:sh?okal|dupur|bik[ae]l|rat|সকাল|দুপুর|বিক[াে]ল|রাত)(?:e|ে)? )?[\\d০-৯]{1,2}(?:[:.][\\d০-৯]{2})? ?(?:tay?|টায়?))[\\s.!।]*$',
)
/** “Order dite”, “kinte” */
const IS_TO_DO = /\p{L}(?:te|তে)$/u
const THEIR =
  /(?<!\p{L})(?:his|her)(?= (?!(?:on|by|at|to|for|about|and|if|that|the|a|before|after|again|today|tomorrow)(?!\p{L}))\p{L})/iu

/** "The fire licence ends on 25 Feb. Remind me to call them before that": the day before it, as the item is read without what was said first. */
function withDayOf(call: ReadCall, why: string, wish: string) {
  const then = THEN.exec(wish)
  const clock = clockOf(call)
  const [told, ...others] = then ? daysIn(why, clock) : []
  if (!then || !told || others.length || told.from !== told.to || told.from < clock.today) return wish
  const day = periodText(then.groups?.before ? addDays(told.from, -1) : told.from)
  const isBangla = !/^\W*(?:by|before|on|the|that)/i.test(then[0])
  return wish.replace(then[0], isBangla ? `${day} ` : ` by ${day}`).trim()
}
const THEN = writtenSo(
  '(?: by then| (?:on )?(?:that|the same) day|(?<before> before (?:that|then|it)))(?![\\p{L}\\p{M}])',
  '|(?<![\\p{L}\\p{M}])(?:(?:[oe]i|sh?ei|[ওএ]ই|সেই) ?(?:din|দিন)(?:e|ই|ে)?|sh?edin|সেদিন) ',
)

/** Why something is to be done, and the wish alone. */
export const whyOf = (text: string): { why?: string; wish?: string } =>
  (WHY_FIRST.exec(text) ?? WHY_LAST.exec(text))?.groups ?? {}

const TASK = '(?:task|item|to-?do|reminder|kaj|টাস্ক|কাজ)'
const WHY_FIRST = writtenSo(
  '^(?<why>[^?:]{6,120}?)(?:\\s*[,;.।–]+\\s+| (?=(?:so|tai|তাই) ))(?:(?:so|and|please|pls|tai|তাই)[\\s,]+)*(?<wish>(?:',
  `(?:add|create|make|set(?: up)?|put|give) [^,]{0,30}?${TASK}(?![\\p{L}\\p{M}]).+|remind me .+`,
  `|[^,;।]{6,}(?<![\\p{L}\\p{M}])${TASK} (?:(?:add|create|jog|যোগ|অ্যাড) )?(?:d(?:ao|aw|en|in)|kor\\S*|bana\\S*|দ(?:াও|েন|িন)|কর\\S*|বানা\\S*)`,
  '|[^,;।]{6,}(?:mone kor\\S+ d\\S+|মনে করিয়ে দ\\S+))[\\s.!।]*)$',
)
/** "…, the buyer visits on Monday": no second thing to do */
const WHY_LAST = writtenSo(
  `^(?<wish>(?:(?:please|pls) )?(?:(?:add|create|make) [^,]{0,30}?${TASK}(?![\\p{L}\\p{M}])|remind me (?=[^,;]*(?:to|about|of) ))[^,;]+)`,
  '(?:[,;] (?:(?:because|as|since) )?| (?:because|as|since) )',
  '(?<why>(?!(?:and|then|to|also) )(?:[\\p{L}\\p{N}]+ ){1,4}?(?:is|are|has|have|will|comes?|coming|visits?|visiting|arrives?|arriving|leaves?|leaving|starts?|begins?|ends?|expires?|needs?|wants?)(?!\\p{L})[^,;?]*)$',
)
