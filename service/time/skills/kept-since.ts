import { longDayText } from '../../../model/dates'
import type { Work } from '../../kernel/skill'

/** Days before attendance was kept count as nothing: what is told of a time that begins earlier says since when. */
export async function keptSince({ ask }: Work, from: string) {
  const { attendanceFrom } = (await ask('time.boot')).settings
  return attendanceFrom && from && from < attendanceFrom
    ? [`Attendance is kept since ${longDayText(attendanceFrom)}: no day before that counts.`]
    : []
}
