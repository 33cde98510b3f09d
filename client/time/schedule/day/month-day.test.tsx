/*
 * Checks that MonthDay reads a day by itself when rows of the month are missing, and that a press
 * reports the row with the index it came from.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test } from 'vitest'
import type { ScheduleData } from '../../../../model/time/schedule'
import { indexSchedule } from '../../../../model/time/schedule-index'
import { fakeScreen, fakeService } from '../../../core/testing'
import { MonthDay } from './month-day'

beforeEach(() => fakeScreen())

test('of a month of which a part is here, a day shows everybody, and opens whoever is pressed', async () => {
  // Builds the least that the index and the list need; each person works the same cell each day.
  const scheduleOf = (days: string[], names: string[]) =>
    ({
      ...{ from: days[0], to: days.at(-1), today: '2026-12-09', days: days.map(d => ({ d })) },
      rows: names.map(name => ({ id: name, name, title: '', scope: 'full', c: days.map(() => 0), gs: [] })),
      cells: [{ k: 'work', w: '09:00-18:00', m: 480 }],
      ...{ spans: [], marks: [], flags: [], types: [], pats: [], groups: [] },
    }) as unknown as ScheduleData
  const part = scheduleOf(['2026-12-08', '2026-12-09'], ['Sumi'])
  // Lengthening the array leaves holes at 1 and 2, so these rows count as not loaded.
  part.rows.length = 3
  // The answer has another order: row 0 is Sumi in the part, but Babul here.
  const service = fakeService(() => ({
    ok: true,
    data: scheduleOf(['2026-12-09'], ['Babul', 'Lipi', 'Sumi']),
  }))
  const opened: unknown[] = []
  render(
    <MonthDay
      bare
      index={indexSchedule(part)}
      rows={[0, 1, 2]}
      request={{
        from: '2026-12-01',
        to: '2026-12-31',
        show: 'all',
        group: 'team',
        lines: { from: 0, count: 1 },
      }}
      date="2026-12-09"
      onOpenCell={(row, date, of) => opened.push(of?.data.rows[row]?.name, date)}
    />,
  )
  await userEvent.click(await screen.findByRole('button', { name: /Babul/ }))
  // The name is looked up in the index handed over; the part's own would give "Sumi".
  expect(opened).toEqual(['Babul', '2026-12-09'])
  // One request, for the single day and without lines.
  expect(service.sent.map(({ args }) => args)).toEqual([
    [{ from: '2026-12-09', to: '2026-12-09', show: 'all', group: 'team' }],
  ])
})
