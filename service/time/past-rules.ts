import { addDays, dayOfMoment, monthEnd } from '../../model/dates'
import { remembered } from '../../model/remembered'
import type { TimeSettings } from '../../model/time/settings'
import { companyDetails } from '../kernel/company-details'
import { keptWhile } from '../kernel/kept-while'
import type { PastChange } from '../kernel/store/records'
import { pastSettings, Settings, timeSettings } from './settings'

/**
 * What pay hangs on, as the settings stood then: a month that is over keeps what held when it ended, and no day counts
 * on which attendance wasn't recorded.
 */
export const pastRules = keptWhile([Settings], call => {
  const now = timeSettings(call)
  const changes = pastSettings(call).map(({ at, changes: fields }) => ({ day: dayOfMoment(at), fields }))
  // what a company chose in its first month also holds for older ones that it brought along
  const firstMonth = monthEnd(companyDetails(call).since)
  const inMonthOf = <Key extends 'overtimeOn' | 'latesPerDay'>(key: Key) => {
    const held = remembered((month: string) => {
      const end = [monthEnd(`${month}-01`), firstMonth].sort()[1] as string
      const next = changes.find(({ day, fields }) => day > end && (fields[key]?.[0] ?? null) !== null)
      return (next?.fields[key]?.[0] ?? now[key]) as TimeSettings[Key]
    })
    return (day: string) => held(day.slice(0, 7))
  }
  const pauses = pausesIn(changes, now)
  return {
    countsOvertime: inMonthOf('overtimeOn'),
    latesPerDay: inMonthOf('latesPerDay'),
    isRecorded: (day: string) =>
      Boolean(now.attendanceFrom) &&
      day >= now.attendanceFrom &&
      !pauses.some(({ from, to }) => from <= day && day <= to),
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
