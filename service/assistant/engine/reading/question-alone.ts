import { TITLES } from '../../../../model/names'
import type { Thinking } from '../thinking'
import type { Request } from './read-request'
import { asks, saysLittle } from './read-words'
import { hasCondition, tellsToChange } from './wishes'

/**
 * Each gap between words is looked at once, however wide. "Between 20 and 30 thousand" is one thing, as are "1.2 lakh", "20,000" and
 * "Mst. Moriom".
 */
export const BETWEEN = new RegExp(
  `(?:(?<!\\s)\\s+)?(?!(?<=\\d)[.,]\\d|\\.(?<=(?<![\\p{L}\\p{M}])(?:${TITLES.join('|')})\\.))(?:[;.?!\\n]+|,)\\s*(?:(?:and|also|then)\\s+)?|(?<!\\s|\\bbetween [^?.!,]{1,30})\\s+(?:and|n|also|then|plus|আর|এবং|ar|ebong)\\s+`,
  'iu',
)

/** "Is my probation over? My landlord asks", "Somebody is here for Karim, is he in?": one half only says why they ask. */
export function questionAlone({ request, read }: Pick<Thinking, 'request' | 'read'>): Request | undefined {
  const parts = request.text.split(BETWEEN).filter(part => part.trim())
  if (parts.length !== 2 || hasCondition(request)) return undefined
  const each = parts.map((part, place) => read(part, place ? request.people[0]?.text : undefined))
  const [question, ...others] = each.filter(part => part.isQuestion)
  const reason = each.find(part => part !== question)
  const isReason = reason && !others.length && !reason.days.length && !tellsToChange(reason)
  // "My boss shouts at me, what shall I do?" asks nothing without that
  const isTelling = question?.people.length || question?.words.some(word => !saysLittle(word) && !asks(word))
  return isReason && isTelling ? question : undefined
}

/** "… and since when?", "… and on how many days?" */
export const HOW_LONG =
  /^(?:since|long|often|many|days?|hours?|min(?:ute)?s?|times|theke|dhore|koydin|থেকে|ধরে)$/
