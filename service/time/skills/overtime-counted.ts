import { longDayText, monthEnd, monthStart } from '../../../model/dates'
import type { Work } from '../../kernel/skill'

/** A month that is over keeps what held then: where none was counted, nobody is told that they did none. */
export const countedOvertime = async (work: Work, until = work.today) =>
  until < monthStart(work.today)
    ? (
        await work.ask('time.hours', {
          ...{ period: 'custom', at: '', from: until, to: until },
          ...{ dept: '', team: '', personId: work.me.id },
        })
      ).overtimeOn
    : (await work.ask('time.boot')).settings.overtimeOn

/** "In the last 30 days", four days after it was switched on: what is told of a time that begins earlier says since when. */
export async function overtimeSince(work: Work, { from, to }: { from: string; to: string }) {
  const { attendanceFrom } = (await work.ask('time.boot')).settings
  const first = monthStart(from > attendanceFrom ? from : attendanceFrom)
  let month = monthStart(to < work.today ? to : work.today)
  while (month > first) {
    const before = monthStart(month, -1)
    if (!(await countedOvertime(work, monthEnd(before))))
      return [`Overtime is counted since ${longDayText(month)}: none before that is in it.`]
    month = before
  }
  return []
}
