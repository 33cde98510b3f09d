/*
 * Pins down the rules by which projects are rated, sorted and drawn, using small made-up projects
 * and a fixed TODAY. The cases build on one another: a project's rating decides its place in the
 * list, and the rated list in turn decides which milestones and items the deadline and week
 * figures count. The expected values imply that TODAY is 2025-11-05, since a target of 2025-11-04
 * is one day overdue. Dates in the cases are chosen around that day, so moving it would shift
 * nearly all the results.
 */
import { expect, test } from 'vitest'
import type { Milestone, Project } from '../../../model/projects/project'
import { isBehind, rateProject, shareOfTime, timeUsed } from '../../../model/projects/rate-project'
import { bootOf, item, project, TODAY } from '../lib/testing'
import { formatGoalNumber, numberIn, numberText, paceOf } from './goal-words'
import { milestoneTicks } from './milestone-ticks'
import { dueThisWeek, nextDeadlines, standingHeadline } from './portfolio-figures'
import { ratedProjects } from './rated-projects'
import { timelineScale } from './timeline-scale'

/**
 * Later fields win, so a case names just what differs from a plain project. The id stays 'one'
 * unless a case replaces it, and the milestones and items further down point at that id.
 */
const of = (fields: Partial<Project>): Project => ({ ...project('one', 'One'), ...fields })
/**
 * Four days before TODAY, recent enough that silence adds nothing to the rating.
 */
const said = { lastUpdate: '2025-11-01T05:00:00.000Z' }
/**
 * Twenty-one days before TODAY, beyond the 14 days after which a project counts as quiet.
 */
const quiet = { lastUpdate: '2025-10-15T05:00:00.000Z' }

// Each row gives the fields, then the expected tone, label and notes; a row without notes expects
// an empty list. The gravest sign becomes the label and the lesser ones move into the notes, so a
// project that is off track, quiet and has two late items reads "Off track" with the other two as
// notes. The limits are exact: an update 14 days old still counts, one 15 days old doesn't.
test.each<[string, Partial<Project>, string, string, string[]?]>([
  ['done counts more than being late', { status: 'done', target: '2025-01-01' }, 'good', 'Done'],
  ['cancelled', { status: 'canceled', health: 'off_track' }, 'neutral', 'Cancelled'],
  ['started and never spoken of', {}, 'warn', 'No update yet'],
  ['planned', { status: 'planned' }, 'neutral', 'Not started'],
  ['paused', { status: 'paused' }, 'neutral', 'Paused'],
  ['silent, yet spoken of', said, 'neutral', 'No update yet'],
  ['14 days', { health: 'on_track', lastUpdate: '2025-10-22T05:00:00.000Z' }, 'good', 'On track'],
  [
    '15 days',
    { health: 'on_track', lastUpdate: '2025-10-21T05:00:00.000Z' },
    'warn',
    'No update for 2+ weeks',
    ['Last said on track'],
  ],
  ['one day over', { ...said, target: '2025-11-04', progress: 99 }, 'bad', '1 day overdue'],
  ['over, but all done', { ...said, target: '2025-11-04', progress: 100 }, 'neutral', 'No update yet'],
  [
    'over, quiet, last on track',
    { ...quiet, target: '2025-11-02', health: 'on_track' },
    'bad',
    '3 days overdue',
    ['Quiet for 2+ weeks', 'Last said on track'],
  ],
  [
    'off track, quiet, late',
    { ...quiet, health: 'off_track', late: 2 },
    'bad',
    'Off track',
    ['Quiet for 2+ weeks', '2 late items'],
  ],
  [
    'off track and never spoken of',
    { health: 'off_track', late: 1 },
    'bad',
    'Off track',
    ['No update yet', '1 late item'],
  ],
  ['a late item', { ...said, late: 1, health: 'on_track' }, 'warn', '1 late item', ['On track']],
])('a project stands as its gravest sign says: %s', (_, fields, tone, label, notes = []) => {
  expect(rateProject(of(fields), TODAY)).toEqual({ tone, label, notes })
})

// Four of the ten days from 1 to 11 November have passed, hence 40. The share is held between 0
// and 100 outside the span, and there is none for a paused project, a missing start or a span
// without length.
test.each([
  [{ start: '2025-11-01', target: '2025-11-11' }, 40],
  [{ start: '2025-10-01', target: '2025-10-11' }, 100],
  [{ start: '2025-11-10', target: '2025-11-20' }, 0],
  [{ start: '2025-11-01', target: '2025-11-11', status: 'paused' as const }, undefined],
  [{ start: '2025-11-01', target: '2025-11-01' }, undefined],
  [{ target: '2025-11-11' }, undefined],
])('time used of %o', (fields, used) => {
  expect(timeUsed(of(fields), TODAY)).toBe(used)
})

// Unlike timeUsed, shareOfTime answers for equal dates: 0 on the day itself and 100 the day after,
// with no division by zero.
test('a span of no days counts as one', () => {
  expect([TODAY, '2025-11-06'].map(day => shareOfTime(TODAY, TODAY, day))).toEqual([0, 100])
})

test('work and goals may lag ten points behind their time', () => {
  // A lag of exactly ten is still allowed: 45 less 35 passes, 46 less 35 doesn't.
  expect([44, 45, 46].map(used => isBehind(35, used))).toEqual([false, false, true])
  const goal = { status: 'active', progress: 50, expected: 61 } as const
  expect(paceOf(goal)).toBe('behind')
  expect(paceOf({ ...goal, expected: 60 })).toBe('on')
  expect(paceOf({ ...goal, expected: null })).toBeUndefined()
  expect(paceOf({ ...goal, status: 'done' })).toBeUndefined()
})

test('active projects that need a look come first, the others as they were', () => {
  const projects = [
    of({ id: 'silent', ...said }),
    of({ id: 'well', ...said, health: 'on_track' }),
    of({ id: 'risky', ...said, health: 'at_risk' }),
    of({ id: 'off', ...said, health: 'off_track' }),
    of({ id: 'late', ...said, target: '2025-11-01' }),
    of({ id: 'over', status: 'done' }),
    of({ id: 'away', archived: true }),
  ]
  const ids = (section: 'active' | 'finished' | 'archived') =>
    ratedProjects(projects, section, TODAY).map(({ project }) => project.id)
  // The two overdue or off-track projects lead in the order they were given, then the one at risk.
  // 'silent' stays ahead of 'well' because neutral and good aren't sorted against each other.
  expect(ids('active')).toEqual(['off', 'late', 'risky', 'silent', 'well'])
  expect(ids('finished')).toEqual(['over'])
  expect(ids('archived')).toEqual(['away'])
})

const milestone = (id: string, fields: Partial<Milestone>): Milestone => ({
  id,
  name: id,
  projectId: 'one',
  target: '',
  progress: 0,
  done: 0,
  total: 0,
  ...fields,
})

// A tick stands where a milestone's items end, counted up from the start. With 4 and 6 of ten the
// second would end at 100, and with 4 and 8 at 120, so neither gets a tick; a milestone without
// items gets none either.
test.each([
  [[4, 6], [40]],
  [[4, 8], [40]],
  [[0, 5], [50]],
])('milestones of %o among ten items end at %o per cent', (totals, places) => {
  const milestones = totals.map((total, place) => milestone(`${place}`, { total }))
  expect(milestoneTicks({ total: 10 }, milestones).map(({ at }) => at)).toEqual(places)
})

test('the strip counts open work of the listed projects, and names the nearest date', () => {
  const boot = bootOf({
    milestones: [
      milestone('reached', { target: TODAY, progress: 100 }),
      milestone('gone', { target: '2025-11-01' }),
      milestone('undated', {}),
      milestone('next', { target: '2025-11-10' }),
      milestone('elsewhere', { projectId: 'other', target: TODAY }),
    ],
  })
  const rated = ratedProjects([of({ target: '2025-11-10' })], 'active', TODAY)
  // Reached, past, undated and other projects' milestones drop out. The milestone and the project
  // share 10 November, and the milestone comes first.
  expect(nextDeadlines(boot, rated).map(({ id }) => id)).toEqual(['next', 'one'])

  const mine = { projectId: 'one' }
  const issues = [
    item('1', { ...mine, due: TODAY }),
    item('2', { ...mine, due: '2025-11-11' }),
    item('3', { ...mine, due: '2025-11-12' }),
    item('4', { ...mine, due: '2025-11-04' }),
    item('5', { ...mine, due: TODAY, stateId: 'ops-done' }),
    item('6', { due: TODAY }),
  ]
  const { days, past } = dueThisWeek(boot, issues, rated)
  // Seven days starting with TODAY: item 1 falls on the first and item 2 on the last, while 12
  // November is a day too far. The finished item and the one without a project aren't counted.
  expect(days.map(({ count }) => count)).toEqual([1, 0, 0, 0, 0, 0, 1])
  expect(past).toBe(1)
})

test('how the whole portfolio stands', () => {
  expect(standingHeadline(1, 1)).toBe('On track.')
  expect(standingHeadline(3, 3)).toBe('All 3 projects on track.')
  expect(standingHeadline(0, 1)).toBe('0 of 1 project on track.')
})

test('the timeline holds eight months from the one before; other days stand at its ends', () => {
  const { months, placeOf } = timelineScale(TODAY)
  expect(months.map(({ name }) => name).join()).toBe('Oct,Nov,Dec,Jan 26,Feb,Mar,Apr,May')
  // The scale ends where May does, so 1 June is already 100, and a day long before October is held
  // at 0.
  expect([placeOf('2025-10-01'), placeOf('2024-01-01'), placeOf('2026-06-01')]).toEqual([0, 0, 100])
})

test('numbers of goals are typed freely and read in lakhs', () => {
  expect(numberText('1,200 taka')).toBe('1200')
  // Text that isn't a whole number or decimal gives null rather than 0, so an empty entry can be
  // told from a typed zero.
  expect(['', '-', '1.2.3', '-4.5'].map(numberIn)).toEqual([null, null, null, -4.5])
  expect(formatGoalNumber(150000.456)).toBe('1,50,000.46')
})
