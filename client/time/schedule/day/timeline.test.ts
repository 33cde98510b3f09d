/*
 * Checks the hours the day axis covers and who counts as present, both on a made-up schedule of
 * one day. Window strings become an index, the index becomes timeline lines, and those go on to
 * timeAxis or presentCount.
 */
import { expect, test } from 'vitest'
import type { DayActual, ScheduleData } from '../../../../model/time/schedule'
import { indexSchedule } from '../../../../model/time/schedule-index'
import { presentCount, timeAxis, timelineLines } from './timeline'

/**
 * Each window makes one person with a cell of their own, an empty one meaning off; check-ins are
 * matched to people by position.
 */
function dayOf(windows: string[], actual: Partial<DayActual>[] = [], spans: object[] = []) {
  return indexSchedule({
    days: [{ d: '2026-12-08', off: false }],
    today: '2026-12-08',
    attendanceOn: true,
    rows: windows.map((_, r) => ({ name: `Person ${r}`, c: [r], scope: 'full' })),
    cells: windows.map(w => (w ? { k: 'work', w } : { k: 'off' })),
    spans,
    marks: [],
    flags: [],
    types: [{ name: 'Annual leave', color: 'sky' }],
    actual: actual.map((one, r) => ({ r, seg: [], brk: [], ...one })),
  } as unknown as ScheduleData)
}
const axisOf = (windows: string[]) => {
  const { from, to, ticks } = timeAxis(timelineLines(dayOf(windows), [...windows.keys()], undefined))
  return [from / 60, to / 60, ticks.length]
}

test('the axis holds every planned hour', () => {
  expect(axisOf([''])).toEqual([8, 19, 12])
  expect(axisOf(['22:00-06:00'])).toEqual([21, 31, 11])
  // 19 hours are more than 840 minutes, so ticks stand 120 apart: floor(1140 / 120) + 1 = 10.
  expect(axisOf(['06:00-23:00'])).toEqual([5, 24, 10])
  // The end at 33 plus an hour is cut to the limit of 32.
  expect(axisOf(['23:00-09:00'])).toEqual([22, 32, 11])
})

test('who works now, and where open check-ins end', () => {
  const ten = 600
  const index = dayOf(
    ['09:00-18:00', '09:00-18:00', '22:00-06:00', ''],
    [{ seg: [['09:05', '']] }, { seg: [['09:00', '']], brk: [['09:55', '']] }, { seg: [['22:00', '']] }],
  )
  const lines = timelineLines(index, [0, 1, 2, 3], ten)
  expect(lines.map(({ row }) => row)).toEqual([0, 1, 2, 3])
  expect(lines[0]?.bars).toEqual([{ start: 545, end: ten, open: true }])
  expect(lines[2]?.bars[0]?.end).toBe(ten + 1440)
  // Only row 0 counts: row 1 has an open break, and row 2 starts at 1320, after 600.
  expect(presentCount(index, lines, ten)).toMatchObject({ label: 'Working now', count: 1, planned: 3 })
  expect(presentCount(index, timelineLines(index, [0, 1, 2, 3], undefined), undefined)).toMatchObject({
    label: 'Came in',
    count: 3,
  })
})
