import type { AttendanceDay } from '../../../model/time/attendance'
import type { DayStatus } from '../../../model/time/judged-day'

export const withStatus = (rows: AttendanceDay[], ...statuses: DayStatus[]) =>
  rows.filter(({ status }) => statuses.includes(status))

/** Half a day's leave counts both as away and as working. */
export const countRegister = (rows: AttendanceDay[]) => ({
  in: withStatus(rows, 'present', 'late', 'half').length,
  late: withStatus(rows, 'late').length,
  away: withStatus(rows, 'leave', 'half_leave').length,
  working: rows.length - withStatus(rows, 'off', 'holiday', 'leave').length,
})
