import { ROSE } from '../days/read-days'
import { timesCompared } from '../days/times-compared'
import type { Use } from '../engine'
import { tellingIn } from '../reading/held-together'
import { timesOf, toUse } from '../reading/slots-of'
import type { Thinking } from '../thinking'
import { GOES_ON } from './follow-up'
import { justLookedUp } from './last-used'

/**
 * "How much did costs rise from October to November?", "and from November to December?", "how much did they rise from July?": the same
 * of other times, and neither both months as one nor the sales.
 */
export function atNextTimes(thinking: Thinking): Use | undefined {
  const { asked, asIf } = thinking
  const before = justLookedUp(thinking)
  const [when, other] = timesOf(before?.skill).map(([name]) => name)
  if (!before || !when || !other || !before.values[other]) return undefined
  const onwards = asked.text.replace(GOES_ON, '')
  // by themselves, “from November to December” are two months
  const { request } = asIf(onwards.search(HOW_IT_MOVED) >= 0 ? onwards : `it rose ${onwards}`)
  const { text, days } = request
  const { now, than } = timesCompared(request) ?? {}
  const rest = days.reduceRight((whole, { at, end }) => `${whole.slice(0, at)} ${whole.slice(end)}`, text)
  if (!now || !than || days.length !== 2 || tellingIn(rest.replaceAll(HOW_IT_MOVED, ' ')).length)
    return undefined
  return toUse(before.skill, { ...before.values, [when]: now, [other]: than })
}

const HOW_IT_MOVED = new RegExp(`${ROSE}|\\bcompared\\b|\\bcheye\\b|চেয়ে`.normalize('NFKC'), 'giu')
