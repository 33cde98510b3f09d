/*
 * Builds small schedules in memory and checks the wording of a cell, the head count of a day, and
 * the bounds, titles and steps of periods. `oneDay` turns a list of people into an indexed
 * schedule of a single day, where a person's row number is their place in the list. The cell and
 * head count tests go through it, while the period test needs only dates.
 */
import { expect, test } from 'vitest'
import { dayCoverage } from '../../../model/time/day-coverage'
import type { ScheduleCell, ScheduleData, ScheduleSpan } from '../../../model/time/schedule'
import { indexSchedule } from '../../../model/time/schedule-index'
import { cellLines, describeCell } from './cell-wording'
import { periodOf, periodTitle, type ShownPeriod, stepped } from './periods'

/**
 * The cell of whoever names none. `m` is 480 although the two times lie 540 minutes apart, so it
 * can't be read off the window.
 */
const NINE_TO_SIX: ScheduleCell = { k: 'work', w: '09:00-18:00', m: 480 }

/** One day of people, each with their cell and leave. */
function oneDay(people: { cell?: ScheduleCell; leave?: Partial<ScheduleSpan>; peer?: boolean }[], day = {}) {
  // Each person's `c` holds the place of their own cell in `cells`. Leave runs from the day before
  // to the day after and has `st: 'a'`; the case's own fields are spread last, so it overrides
  // just what it names. The cast is needed because the fixture fills in only part of the type.
  const data = {
    days: [{ d: '2026-12-08', off: false, ...day }],
    rows: people.map(({ peer }, r) => ({
      id: String(r),
      name: `Person ${r}`,
      title: '',
      scope: peer ? 'peer' : 'full',
      c: [r],
      gs: [],
      weekMin: 0,
    })),
    cells: people.map(({ cell }) => cell ?? NINE_TO_SIX),
    spans: people.flatMap(({ leave }, r) =>
      leave ? [{ r, a: '2026-12-07', b: '2026-12-09', t: 0, st: 'a', ...leave }] : [],
    ),
    marks: [],
    flags: [],
    types: [{ name: 'Annual leave', color: 'sky' }],
    pats: [],
    groups: [],
  } as unknown as ScheduleData
  return indexSchedule(data)
}

/**
 * Spread over the default leave, this replaces `st: 'a'`. `as const` keeps the literal type, which
 * a plain string would lose.
 */
const pending = { st: 'p' } as const
// The expected lines are in order, so a case also fixes which fact comes first: approved leave
// replaces an absence, but lateness stands above the hours when the leave still waits. `wm: 95`
// must come out as "1h 35m".
test.each([
  ['planned hours', {}, ['9:00–18:00']],
  [
    'a night shift in two blocks',
    { cell: { k: 'split', w: '22:00-02:00,03:00-06:00' } as const },
    ['22:00–2:00 · 3:00–6:00'],
  ],
  [
    'approved leave over absence',
    { cell: { ...NINE_TO_SIX, att: 'absent' } as const, leave: {} },
    ['Annual leave'],
  ],
  [
    'attendance over waiting leave',
    { cell: { ...NINE_TO_SIX, att: 'late', lm: 12 } as const, leave: pending },
    ['Late 12m', '9:00–18:00'],
  ],
  ['waiting leave', { leave: pending }, ['Requested', 'Annual leave']],
  [
    'waiting leave of a colleague',
    { leave: { ...pending, t: -1 }, peer: true },
    ['Away, not confirmed', '9:00–18:00'],
  ],
  ['a colleague away', { leave: { t: -1 }, peer: true }, ['Away']],
  [
    'a waiting morning off',
    { leave: { ...pending, h: 'am' } as const },
    ['9:00–18:00', 'Asked: Annual leave, morning'],
  ],
  ['flexible hours of a colleague', { cell: { k: 'flex' } as const, peer: true }, ['Flexible hours']],
  [
    'work on a holiday',
    { cell: { k: 'hol', att: 'worked_off', wm: 95 } as const },
    ['Worked 1h 35m', 'On a holiday'],
  ],
])('%s', (_what, person, lines) => expect(cellLines(oneDay([person]), 0, 0)).toEqual(lines))

test('a day is short of people at two in five out, of three or more', () => {
  const away = { leave: {} }
  const absent = { cell: { ...NINE_TO_SIX, att: 'absent' } as const }
  const coverage = (people: object[], day = {}) =>
    dayCoverage(
      oneDay(people, day),
      people.map((_, row) => row),
    )[0]
  // Leave and absence add up here: 1 + 1 of 5 people is exactly two in five, so the limit itself
  // counts as low.
  expect(coverage([{}, {}, {}, away, absent])).toMatchObject({
    n: 5,
    working: 3,
    away: 1,
    absent: 1,
    low: true,
  })
  // Everybody is away, yet two people are too few for the rule.
  expect(coverage([away, away])).toMatchObject({ low: false })
  // Two of three is above the limit, but the day has a `hol`, and that keeps it from being low.
  expect(coverage([{}, away, away], { hol: 'Victory Day' })).toMatchObject({ low: false })
  // Leave for one half of the day leaves the person among those working.
  expect(coverage([{}, {}, { leave: { h: 'pm' } }])).toMatchObject({ working: 3, away: 0, low: false })
  expect(describeCell(oneDay([absent]), 0, 0).icon).toBe('absent')
})

test('periods, their titles and steps', () => {
  // With `weekStart: 6` a week begins on Saturday, so Tuesday 8 December falls in the week from
  // the 5th to the 11th.
  const period = (view: ShownPeriod['view'], date: string, more = {}): ShownPeriod => ({
    view,
    date,
    weekStart: 6,
    isPhone: false,
    quarter: false,
    ...more,
  })
  const shown = (...args: Parameters<typeof period>) => {
    const where = period(...args)
    const { from, to } = periodOf(where)
    return [from, to, periodTitle(where, '2026-12-08'), stepped(where, 1)]
  }
  expect(shown('day', '2026-12-08')).toEqual(['2026-12-08', '2026-12-08', 'Tuesday 8 December', '2026-12-09'])
  // On a phone the day view spans the whole week around the date, but a step still moves by one
  // day.
  expect(shown('day', '2026-12-08', { isPhone: true })).toEqual([
    '2026-12-05',
    '2026-12-11',
    'Tue 8 Dec',
    '2026-12-09',
  ])
  expect(shown('week', '2026-12-08')).toEqual(['2026-12-05', '2026-12-11', '5 to 11 December', '2026-12-15'])
  expect(shown('week', '2027-01-01')).toEqual([
    '2026-12-26',
    '2027-01-01',
    '26 Dec to 1 Jan 2027',
    '2027-01-08',
  ])
  // A step from within a month lands on the first of the next one, not on the same day of it.
  expect(shown('month', '2026-12-08')).toEqual(['2026-12-01', '2026-12-31', 'December 2026', '2027-01-01'])
  expect(shown('person', '2026-12-08', { quarter: true })).toEqual([
    '2026-12-01',
    '2027-02-28',
    'Dec to Feb 2027',
    '2027-03-01',
  ])
})
