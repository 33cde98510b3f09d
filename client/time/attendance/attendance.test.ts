/*
 * Tests two pure functions of the attendance screens: one turns pasted or exported text into rows
 * of who, day, in and out, the other turns a day's rows into four figures. The reading cases cover
 * separators, headings, quoting and ways to write dates and times. The figures are checked against
 * a small set of people on set and on weekly hours.
 */
import { expect, test } from 'vitest'
import type { AttendanceDay } from '../../../model/time/attendance'
import { readPunches } from './read-punches'
import { registerFigures } from './register-figures'

const row = (who: string, day: string, came: string, left: string) => ({ who, day, in: came, out: left })

// Each case gives a name, the text and the one row it must yield. In the first, a byte order mark,
// semicolons and blank lines are passed over, 05/03/2026 is read with the day first, and 9:05:30
// loses its seconds and gains a zero: 09:05.
test.each([
  [
    'a spreadsheet with headings',
    '\uFEFFName;Date;In;Out\r\nRafi;05/03/2026;9:05:30;18:00\r\n\r\n',
    ['Rafi', '2026-03-05', '09:05', '18:00'],
  ],
  [
    'other orders',
    'Date,Email,Check-out,Check in\n2026-03-05,rafi@a.b,18:00,9:00',
    ['rafi@a.b', '2026-03-05', '09:00', '18:00'],
  ],
  ['no headings, though a name holds one', 'Nasrin,2026-03-05,09:00,', ['Nasrin', '2026-03-05', '09:00', '']],
  [
    'a comma inside quotes',
    '"Rahman, Abdul",5.3.2026,09:00,18:00',
    ['Rahman, Abdul', '2026-03-05', '09:00', '18:00'],
  ],
  [
    'an empty cell between tabs, under the headings of a machine',
    'Name\tDate\tClock In\tClock Out\nRafi\t2026-03-05\t\t18:00',
    ['Rafi', '2026-03-05', '', '18:00'],
  ],
  ['a twelve-hour clock', 'Rafi\t5-3-2026\t12:10 AM\t6:30 PM', ['Rafi', '2026-03-05', '00:10', '18:30']],
  ['what is no time', 'Rafi,soon,early,late', ['Rafi', 'soon', '', '']],
])('reads %s', (_, text, [who = '', day = '', came = '', left = '']) => {
  expect(readPunches(text)).toEqual([row(who, day, came, left)])
})

test('a machine that writes the month first has no day read as another', () => {
  const days = (...written: string[]) =>
    readPunches(written.map(day => `Rafi,${day},09:00,18:00`).join('\n')).map(({ day }) => day)
  // No month 25 exists, so the second date proves the month comes first, and 12/5 is read as 5
  // December.
  expect(days('12/5/2026', '12/25/2026')).toEqual(['2026-12-05', '2026-12-25'])
  // Here 25/12 proves the opposite order as well. The two dates that can be read one way are still
  // read, but 12/5/2026 could be either and is left as written.
  expect(days('12/5/2026', '12/25/2026', '25/12/2026')).toEqual(['12/5/2026', '2026-12-25', '2026-12-25'])
})

/**
 * Someone on set hours who came at 09:00; a test names just what differs.
 */
const day = (changed: Partial<AttendanceDay>): AttendanceDay => ({
  personId: '',
  name: '',
  team: '',
  title: '',
  shift: '',
  leave: '',
  status: 'present',
  basis: 'clock',
  in: '09:00',
  out: '',
  lateMin: 0,
  workedMin: 0,
  ...changed,
})

test('the figures of a day leave out those who have no start time or are away', () => {
  // The first, second and fifth are on set hours, the third and fourth on weekly hours, and the
  // last is on leave.
  const rows = [
    day({}),
    day({ status: 'late', lateMin: 20 }),
    day({ status: 'present', basis: 'week' }),
    day({ status: 'flex', basis: 'week', in: '' }),
    day({ status: 'absent', in: '' }),
    day({ status: 'leave', in: '' }),
  ]
  const [came, onTime, late, missing] = registerFigures(rows, false)
  // Present, late and the present one on weekly hours make 3; the one on leave isn't counted,
  // which leaves 5 of the 6.
  expect(came).toMatchObject({
    value: '3',
    detail: 'of 5',
    line: '3 on set hours, 2 on weekly hours (any time); leave and days off left out',
  })
  // Only those who came in on set hours count: 1 on time out of 2 gives 50%.
  expect(onTime).toMatchObject({ value: '50%', line: '1 of 2 came in on time', warn: true })
  expect(late).toMatchObject({ value: '1' })
  // The absent one is missing. The 'flex' row isn't in either, but has no start time to miss, so
  // it is told apart in the line.
  expect(missing).toMatchObject({
    value: '1',
    line: 'Of 3 on set hours · 1 on weekly hours not in · 1 away or off',
  })
  // With nobody on set hours there is nothing to divide by, hence the dash.
  expect(registerFigures([day({ basis: 'week' })], true)[1]).toMatchObject({
    value: '—',
    line: 'Nobody here has a set start time',
  })
})
