/*
 * Turns an order that trails a message into one that can be read by itself, filled in from what
 * the message told: the day, the leave, or the thing behind “it” and “them”. The cases are tried
 * in turn and the first that fits returns: a forgotten check-in or check-out, then leave, then a
 * notice or task, then the pronoun. Where none fits, the order comes back with at most its leave
 * wording changed.
 */
import type { Request } from '../reading/read-request'
import { codesIn } from '../reading/record-codes'
import { writtenSo } from '../reading/written-so'
import { thingToldOf } from './thing-unsaid'

/**
 * "Tell Nusrat I can't come tomorrow and apply for leave", "tell Imran the job is closed, then close it": what is wanted behind a message,
 * as it would be said alone.
 */
export function orderAlone(order: string, { text, people, days }: Request) {
  const told = text.slice(people[0]?.end ?? 0).trim()
  const checked = CORRECTS_IT.test(order) && FORGOT.exec(told)?.groups?.check
  const [day] = days
  // The small words right before the day go with it, so “from Sunday” stays whole; without a day
  // this is undefined.
  const when =
    day &&
    (/(?:(?:on|from|for|the) )*$/i.exec(text.slice(0, day.at))?.[0] ?? '') + text.slice(day.at, day.end)
  if (checked) return order.replace(IT, `my check-${checked} ${when ?? ''}`.trim())
  // “Take a casual day for me” becomes “apply for a casual day”, then “apply for casual leave”,
  // and gets the day below unless it names one.
  const wish = (OF_LEAVE.test(told) ? order.replace(APPLIES_FOR_IT, '$1leave') : order)
    .replace(TAKES_FOR_ME, 'apply for $1')
    .replace(DAY_OF_KIND, '$1 leave')
    .replace(TAKES_IN_BANGLA, (_, leave) =>
      /^c/i.test(leave) ? `${leave}r abedon koro` : `${leave}র আবেদন করো`,
    )
  if (ASKS_LEAVE.test(wish))
    return !when || HAS_DAY.test(wish) ? wish : `${wish.replace(/[\s.!]+$/, '')} ${when}`
  if (ASKS_LEAVE_IN_BANGLA.test(wish)) return !when || HAS_DAY.test(wish) ? wish : `${when} ${wish}`
  const isOfIt = NOTES_IT.exec(wish)?.[1]
  if (isOfIt)
    return `${/^post/i.test(isOfIt) ? 'post a notice' : 'add a task'}: ${told.replace(/^that /i, '')}`
  const isMany = THEM.test(wish)
  // Just one code can stand for “it”: with none or several, or for “them”, thingToldOf has to find
  // the thing.
  const [code, ...codes] = isMany ? [] : codesIn(told)
  const thing = code && !codes.length ? code : thingToldOf(told, { isMany })
  return thing ? wish.replace(isMany ? THEM : IT, thing) : wish
}

/**
 * Matches only as the second word, as in “close it”; a later “it” stays.
 */
const IT = /(?<=^\S+ )(?:it|this|that)(?!\p{L})/iu
const THEM = /(?<=^\S+ )(?:them|these|those)(?!\p{L})/iu
const CORRECTS_IT = /^(?:correct|change|fix|set|put|make) (?:it|that|this) to \d/i
const FORGOT =
  /(?<!\p{L})(?:forgot|missed|didn['’]?t|did not) (?:to )?check(?:ing)?[ -]?(?<check>in|out)(?!\p{L})/iu
const OF_LEAVE = writtenSo('(?<!\\p{L})(?:leave|off|away|chh?uti)(?!\\p{L})|ছুটি')
const APPLIES_FOR_IT = /^((?:apply|ask) for )(?:it|that|this)(?!\p{L})/iu
const TAKES_FOR_ME = /^(?:take|get) (.{3,40}?) for me(?!\p{L})/iu
const TAKES_IN_BANGLA = writtenSo('(chh?uti|ছুটি) (?:nao|nen|nin|নাও|নেন|নিন)(?![\\p{L}\\p{M}])')
/** "… and put it on my list", "… and post a notice about it": what they are told */
const NOTES_IT =
  /^(post a notice|(?:add|put|note|write|save) (?:it|that|this) (?:on|in|to|into) my (?:to-?do )?(?:list|tasks|to-?dos?))(?: about (?:it|that|this))?[^\p{L}]*$/iu
const DAY_OF_KIND = /(?<!\p{L})(?:an? )?(casual|sick|earned) day(?!\p{L})/iu
const ASKS_LEAVE =
  /^(?:ask|apply|request|book|put|mark|enter|take|get)(?: me)?(?: (?:on|for))? (?:\S+ ){0,4}?(?:leave|off|days?)(?!\p{L})/iu
const ASKS_LEAVE_IN_BANGLA = writtenSo(
  '^(?:\\S+ ){0,3}(?:chh?utir?|ছুটির?) (?:\\S+ ){0,2}(?:kor|কর|d|দ|ne|নে)',
)
const HAS_DAY = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:\\p{L}+day|to(?:day|morrow|night)|\\d|aa?j|kal|\\p{L}+bar(?:e|er)?(?!\\p{L})|আজ|কাল|[\\p{L}\\p{M}]+বার)',
)
