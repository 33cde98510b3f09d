import { addDays, dayOfMoment, monthEnd } from '../../model/dates'
import { remembered } from '../../model/remembered'
import type { TimeSettings } from '../../model/time/settings'
import { companyDetails } from '../kernel/company-details'
import { keptWhile } from '../kernel/kept-while'
import { asItStood } from '../kernel/store/as-it-stood'
import type { PastChange } from '../kernel/store/records'
import { pastSettings, Settings, timeSettings } from './settings'

/**
 * What pay hangs on, as the settings stood then: a month that is over keeps what held when it ended, and no day counts
 * on which attendance wasn't recorded.
 */
export const pastRules = keptWhile([Settings], call => {
  const now = timeSettings(call)
  const past = pastSettings(call)
  // what a company chose in its first month also holds for older ones that it brought along
  const firstMonth = monthEnd(companyDetails(call).since)
  const heldIn = remembered((month: string) => {
    const end = monthEnd(`${month}-01`)
    return asItStood(now, past, end > firstMonth ? end : firstMonth)
  })
  const pauses = pausesIn(
    past.map(({ at, changes: fields }) => ({ day: dayOfMoment(at), fields })),
    now,
  )
  const isRecorded = (day: string) =>
    Boolean(now.attendanceFrom) &&
    day >= now.attendanceFrom &&
    !pauses.some(({ from, to }) => from <= day && day <= to)
  return {
    countsOvertime: (day: string) => heldIn(day.slice(0, 7)).overtimeOn,
    latesPerDay: (day: string) => heldIn(day.slice(0, 7)).latesPerDay,
    isRecorded,
    /** The moment within a day from which attendance was recorded: nobody could check in before it. */
    recordedSince: (day: string) =>
      isRecorded(addDays(day, -1)) ? undefined : now.switchedOn?.find(at => dayOfMoment(at) === day),
  }
})

interface DatedChange {
  day: string
  fields: PastChange<TimeSettings>['changes']
}

/** The times for which attendance was switched off. An owner who then counts from a day within one has it count from there. */
function pausesIn(changes: DatedChange[], { attendanceOn, attendanceFrom }: TimeSettings) {
  const pauses: { from: string; to: string }[] = []
  let off = ''
  for (const { day, fields } of changes) {
    const [was, is] = fields.attendanceOn ?? []
    if (was && !is) off = day
    else if (is && off) {
      if (attendanceFrom <= off) pauses.push({ from: off, to: addDays(day, -1) })
      off = ''
    }
  }
  return attendanceOn ? pauses : [...pauses, { from: off, to: '9999-12-31' }]
}
