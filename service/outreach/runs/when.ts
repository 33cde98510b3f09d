import { addDays, todayBd, wallTimeOf } from '../../../model/dates'
import type { Hold } from '../../../model/outreach/methods'
import type { OutreachVia } from '../../../model/outreach/plan'
import { isOpen } from '../../../model/time/leave'
import type { ReadCall } from '../../kernel/call'
import { companyCalendar } from '../../time'
import { outreachSettings } from '../settings'
import { Attempts } from './runs'

/** No calendar closes a company for longer. */
const LONGEST_PAUSE = 60

/** The first moment from now on at which something may go out this way; none while that way is switched off. */
export function nextMoment(
  call: ReadCall,
  via: OutreachVia,
  isFull = via === 'call' && callsLeft(call) <= 0,
  now = call.now,
): Date | undefined {
  const { on, voiceOn, callFrom, callTo, skipDaysOff } = outreachSettings.get(call)
  if (!on || (via === 'call' && !voiceOn)) return undefined
  const calendar = companyCalendar(call)
  const isWorked = (day: string) => !skipDaysOff || isOpen(day, calendar)
  const [from, to] = via === 'email' ? ['00:00', '24:00'] : [callFrom, callTo]
  const beginOf = (day: string) => new Date(`${day}T${from}:00+06:00`)
  const today = todayBd(now)
  const time = wallTimeOf(now).toISOString().slice(11, 16)
  if (isWorked(today) && time < to && !isFull) return time < from ? beginOf(today) : now
  for (let ahead = 1; ahead <= LONGEST_PAUSE; ahead++)
    if (isWorked(addDays(today, ahead))) return beginOf(addDays(today, ahead))
  return undefined
}

/** When something due may have gone out already: after the copy was made that took the company's place since. */
export function mayBeOutSince(call: ReadCall, via: OutreachVia, due: string) {
  if (!isBeforeCopy(call, due)) return undefined
  const first = nextMoment(call, via, false, new Date(due))?.toISOString()
  return first && isBeforeCopy(call, first) ? first : undefined
}

export const isBeforeCopy = (call: ReadCall, moment: string) =>
  Date.parse(moment) <= call.company.broughtBackAt

/** What keeps from going out what is due this way. */
export function heldNow(call: ReadCall, via: OutreachVia): Hold | '' {
  const { on, voiceOn, skipDaysOff } = outreachSettings.get(call)
  if (!on) return 'off'
  if (via === 'call' && !voiceOn) return 'voice_off'
  if (Number(nextMoment(call, via)) <= Number(call.now)) return ''
  if (skipDaysOff && !isOpen(todayBd(call.now), companyCalendar(call))) return 'day_off'
  return via === 'call' && callsLeft(call) <= 0 ? 'no_calls_left' : 'hours'
}

/** Of those that the company allows itself in a day. */
export const callsLeft = (call: ReadCall) =>
  outreachSettings.get(call).dailyCap -
  call.records(Attempts).count({ channel: 'call', day: todayBd(call.now) })
