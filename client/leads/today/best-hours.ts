/*
 * Picks up to two hours of the day in which calls were answered most often and words them as
 * advice. bestHours filters hours with too few calls, ranks the rest by answer rate, then puts the
 * winners back in day order for hoursText.
 */
import { sumOf } from '../../../model/numbers'
import { hourOfDay } from '../../core/own-clock'

/**
 * The index is the hour, 0 to 23.
 */
export type PickUps = [calls: number, answered: number][]

/** As a working day goes, from early morning through the night. */
export const DAY_ORDER = Array.from({ length: 24 }, (_, place) => (place + 6) % 24)

/** Fewer calls than this say nothing about hours. */
const FEWEST = 10
const FEW = 60

const rateOf = ([calls, answered]: [number, number] = [0, 0]) => (calls ? answered / calls : 0)

/** When people answer the phone; nothing until there are some calls. */
export function bestHours(pickUps: PickUps, [start, stop]: [number, number], now: number) {
  const total = sumOf(pickUps, ([calls]) => calls)
  if (total < FEWEST) return undefined
  // With 60 calls an hour needs 3 to count, with 120 it needs 5, so one lucky call cannot win.
  const enough = total >= 120 ? 5 : 3
  const at = (hour: number) => pickUps[hour] ?? [0, 0]
  // Equal rates go to the hour with more calls. The last sort restores day order, so 17 and 18
  // read as one stretch, 17 to 19.
  const hours = DAY_ORDER.filter(hour => at(hour)[0] >= enough)
    .sort((one, other) => rateOf(at(other)) - rateOf(at(one)) || at(other)[0] - at(one)[0])
    .slice(0, 2)
    .sort((one, other) => DAY_ORDER.indexOf(one) - DAY_ORDER.indexOf(other))
  // Happens when calls are spread thin, such as 12 calls over 12 hours.
  if (!hours.length) return { hours, headline: 'No hour has enough calls yet to compare.', about: '' }

  const calls = sumOf(hours, hour => at(hour)[0])
  const answered = sumOf(hours, hour => at(hour)[1])
  const best = `${hoursText(hours)} ${hours.length > 1 ? 'are the best hours' : 'is the best hour'}`
  const isNow = hours.includes(now)
  const outside = hours.filter(hour => hour < start || hour >= stop).length
  const window = `outside your call hours (${hourOfDay(start)} to ${hourOfDay(stop)}).`
  return {
    hours,
    headline: `${best} to call: ${answered} of ${calls} answered.${isNow ? ' That is now.' : ''}`,
    about: [
      `${total} calls, in your local time.`,
      outside > 0 && `${outside === hours.length ? 'That' : 'Part of that'} is ${window}`,
      total < FEW && 'Early days, so treat it as a hint.',
    ]
      .filter(Boolean)
      .join(' '),
  }
}

function hoursText([first = 0, second]: number[]) {
  if (second === undefined) return hourOfDay(first)
  return DAY_ORDER.indexOf(second) === DAY_ORDER.indexOf(first) + 1
    ? `${hourOfDay(first)} to ${hourOfDay(second + 1)}`
    : `${hourOfDay(first)} and ${hourOfDay(second)}`
}
