import { expect, test } from 'vitest'
import type { AttendanceDay } from '../../../model/time/attendance'
import type { DayStatus } from '../../../model/time/judged-day'
import { countRegister } from './register-counts'

test("half a day's leave counts as away and as working, a day off as neither", () => {
  const statuses: DayStatus[] = ['present', 'late', 'half', 'absent', 'leave', 'half_leave', 'off', 'holiday']
  expect(countRegister(statuses.map(status => ({ status }) as AttendanceDay))).toEqual({
    in: 3,
    late: 1,
    away: 2,
    working: 5,
  })
})
