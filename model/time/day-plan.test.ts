/*
 * Checks which pattern, state and minutes `dayPlanner` gives one person on fixed days of one
 * shared calendar. Most cases go through `planned`, which adds the rules of a case to a
 * company-wide office rule, so that `office` is the answer when no added rule reaches the person.
 * The rotating case drops that rule and looks at segments instead. The `rule` and `body` helpers
 * at the end build the data, partly while the constants here are set up.
 */
import { expect, test } from 'vitest'
import { type Calendar, dayPlanner, type PatternRule, type PlannedPerson } from './day-plan'
import { newPatternBody, toServerPattern } from './pattern-forms'
import type { WorkPattern } from './work-pattern'

/**
 * `body` can be called above its definition because it is a hoisted function declaration; a const
 * arrow function would throw here.
 */
const office = body('fixed')
const night = body('fixed', pattern => {
  // Days that are off keep their segments, so the closed days are the same as in the office
  // pattern.
  for (const day of pattern.days) if (day.on) day.segments = [{ start: '22:00', end: '06:00' }]
})
const ramadan = body('fixed', pattern => {
  for (const day of pattern.days) if (day.on) day.segments = [{ start: '09:00', end: '15:30' }]
})
/**
 * Week 1 takes its days from office and week 2 from night, counted from the anchor.
 */
const rotating = toServerPattern(
  { ...newPatternBody('rotating', [5]), cycle: ['office', 'night'], anchor: '2026-12-05' },
  [
    { id: 'office', days: office.days },
    { id: 'night', days: night.days },
  ],
)

const position = {
  team: 'Line 2',
  departmentIds: ['sewing'],
  jobTitle: 'Operator',
  employmentType: 'Full-time',
  function: '',
}
const rafi: PlannedPerson = { id: 'rafi', positions: position, start: '2026-01-04' }

/**
 * The office pattern changes on 2026-12-20, between the two holidays, so a day's minutes show
 * which version was used.
 */
const calendar: Calendar = {
  weeklyOff: [5],
  holidays: [
    { day: '2026-12-16', name: 'Victory Day', kind: 'general' },
    { day: '2026-12-24', name: 'Christmas Eve', kind: 'optional' },
  ],
  versions: [
    { patternId: 'office', from: '1971-01-01', body: office },
    { patternId: 'office', from: '2026-12-20', body: ramadan },
    { patternId: 'night', from: '2026-06-01', body: night },
    { patternId: 'ramadan', from: '2026-01-01', body: ramadan },
    { patternId: 'shifts', from: '2026-12-01', body: rotating },
    { patternId: 'free', from: '2026-01-01', body: body('weekly') },
  ],
  rules: [rule('company', '*', 'office')],
}

/**
 * A new planner is built on each call, so no plan remembered for one case reaches another.
 */
const planned = (rules: PatternRule[], day: string, person = rafi) => {
  const { state, minutes, patternId } = dayPlanner({
    ...calendar,
    rules: [...rules, ...calendar.rules],
  }).plannedDay(person, day)
  return [state, minutes, patternId]
}

// The optional holiday stays a working day, and its 330 minutes come from the version of
// 2026-12-20. The general one changes the state but keeps the 480 minutes. Before joining, the
// planner returns ahead of any rule, hence no pattern id.
test.each([
  ['a working day', '2026-12-02', ['work', 480, 'office']],
  ['a closed day', '2026-12-04', ['off', 0, 'office']],
  ['a holiday, with the hours behind it', '2026-12-16', ['holiday', 480, 'office']],
  ['an optional holiday', '2026-12-24', ['work', 330, 'office']],
  ['the day before a new version', '2026-12-17', ['work', 480, 'office']],
  ['before joining', '2026-01-03', ['pre', 0, undefined]],
])('%s', (_what, day, plan) => expect(planned([], day)).toEqual(plan))

// Where two added rules compete, the losing one is listed first, so list order alone can't make a
// case pass. Temporary company hours rank 1 + 5 = 6, ahead of a lasting team rule at 7 + 1 = 8,
// while a person's own rule ranks 0.
test.each([
  ['a group before everyone', [rule('type', 'Full-time', 'night')], 'night'],
  [
    'a team before a job title',
    [rule('title', 'Operator', 'free'), rule('team', 'Line 2', 'night')],
    'night',
  ],
  [
    'the order set within a scope',
    [rule('dept', 'sewing', 'free', { sort: 2 }), rule('dept', 'sewing', 'night', { sort: 1 })],
    'night',
  ],
  [
    'temporary hours before any group',
    [
      rule('team', 'Line 2', 'night'),
      rule('company', '*', 'ramadan', { from: '2026-12-01', to: '2026-12-02', temporary: true }),
    ],
    'ramadan',
  ],
  [
    'temporary hours only while they last',
    [rule('company', '*', 'ramadan', { from: '2026-11-01', to: '2026-12-01', temporary: true })],
    'office',
  ],
  [
    'their own before temporary hours',
    [rule('company', '*', 'ramadan', { to: '2026-12-31', temporary: true }), rule('person', 'rafi', 'night')],
    'night',
  ],
  [
    'the latest of their own',
    [rule('person', 'rafi', 'night'), rule('person', 'rafi', 'free', { from: '2026-12-01' })],
    'free',
  ],
  ['not what reaches others', [rule('person', 'mim', 'night'), rule('dept', 'sales', 'night')], 'office'],
] as const)('%s', (_what, rules, pattern) => expect(planned([...rules], '2026-12-02')[2]).toBe(pattern))

test.each([
  ['the last day before a move', '2026-12-01', 'night'],
  ['the day of a move', '2026-12-02', 'free'],
  ['the second move', '2026-12-07', 'office'],
])('%s is planned for what somebody was then', (_what, day, pattern) => {
  // `to` is the last day in a position, that day included. From 2026-12-07 the present position
  // counts, which neither added rule reaches.
  const formerPositions = [
    { ...position, team: 'Line 1', to: '2026-12-01' },
    { ...position, departmentIds: ['packing'], to: '2026-12-06' },
  ]
  const moved = { ...rafi, positions: { ...position, formerPositions } }
  const rules = [rule('team', 'Line 1', 'night'), rule('dept', 'packing', 'free')]
  expect(planned(rules, day, moved)[2]).toBe(pattern)
})

// The present role is guest, so guest days give `post` and not `pre`. The first former position
// has no role and must still count as work.
test('a guest is planned for the days before, also where older notes tell no role', () => {
  const formerPositions = [
    { ...position, team: 'Line 1', to: '2026-12-01' },
    { ...position, role: 'member' as const, to: '2026-12-06' },
  ]
  const guest = { ...rafi, positions: { ...position, role: 'guest' as const, formerPositions } }
  const stateOn = (day: string) => planned([], day, guest)[0]
  expect(['2026-12-01', '2026-12-06', '2026-12-07'].map(stateOn)).toEqual(['work', 'work', 'post'])
})

test('a rotating cycle counts its weeks from its first day, also backwards', () => {
  const shifts = [rule('person', 'rafi', 'shifts')]
  const segmentsOn = (day: string) =>
    dayPlanner({ ...calendar, rules: shifts }).plannedDay(rafi, day).day?.segments[0]?.start
  // 2026-12-13 is 8 days after the anchor, so week 1 counted from 0, which is night; 2026-12-20 is
  // 15 days after and back at office. 2026-11-29 is 6 days before: the week is -1, which wraps to
  // 1, night again. It also lies before the pattern's first version, which then applies all the
  // same.
  expect(
    ['2026-12-05', '2026-12-06', '2026-12-10', '2026-12-13', '2026-12-20', '2026-11-29'].map(segmentsOn),
  ).toEqual([undefined, '09:00', '09:00', '22:00', '09:00', '22:00'])
})

/**
 * Starts early enough to be in force on all days tested; `more` is spread last, so it can replace
 * any default.
 */
function rule(
  scope: PatternRule['scope'],
  key: string,
  patternId: string,
  more: Partial<PatternRule> = {},
): PatternRule {
  return { id: `${scope}-${key}-${patternId}`, scope, key, patternId, from: '1971-01-01', sort: 0, ...more }
}

function body(arrangement: WorkPattern['arrangement'], change?: (pattern: WorkPattern) => void): WorkPattern {
  const pattern = toServerPattern(newPatternBody(arrangement, [5]), [])
  change?.(pattern)
  return pattern
}
