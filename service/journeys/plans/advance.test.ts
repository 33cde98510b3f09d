/*
 * Tries out how a plan moves on, which day a step is due, what counts as risk and how a target
 * grows, all on plain objects without stored records. Small helpers build a locked step, a moment
 * and a finished copy of a step. As advance keeps nothing between calls, a test that goes on for
 * longer feeds the steps of one answer into the next call. The expected days rest on the plan's
 * dates and on a week in which only Friday is off, so changing either moves them.
 */
import { describe, expect, test } from 'vitest'
import { weekdayOf } from '../../../model/dates'
import type { JourneyStep } from '../../../model/journeys/journey'
import { newStep } from '../../../model/journeys/new-step'
import { DEFAULT_STAGES } from '../../../model/journeys/vocabulary'
import { workdayAfter } from '../../../model/time/leave'
import { advance, dueDay, type RunningPlan, type RunningStep } from './advance'
import { metricOf } from './metric'
import { workingDaysBetween } from './workdays'

/**
 * Weekday 5 is Friday, so 4 December 2026 is closed while Saturday and Sunday are worked.
 */
const isWorkday = (day: string) => weekdayOf(day) !== 5
const WEEK = { isWorkday, isAway: () => false }

/** Approved on Thursday, 3 December 2026, which is the first day as well. */
const PLAN: RunningPlan = {
  stages: DEFAULT_STAGES,
  approvedOn: '2026-12-03',
  startDate: '2026-12-03',
  probationEnd: '2027-03-03',
  signed: {},
}

/**
 * Starts locked and without a day, as advance is to set both. The title is the key, so messages
 * can be checked by it.
 */
function step(key: string, stage: string, more: Partial<JourneyStep> = {}): RunningStep {
  // The type is handed over here too, so that the blank is made for that type and not for a plain
  // task.
  const blank = newStep(more.type ?? 'task', { stage, track: 'all', stages: DEFAULT_STAGES, taken: [] })
  // What a test passes comes last and wins over the blank, the key and the title.
  return {
    step: { ...blank, key, t: key, ...more },
    ...{ status: 'Locked', due: '', sentAt: '', doneAt: '', evidence: [] },
  }
}

const on = (today: string, passed: string[] = []) => ({
  ...{ today, now: `${today}T04:00:00.000Z`, ...WEEK },
  // Only asked for unfinished steps that have a course; the score is the same for each.
  passed: ({ step }: RunningStep) =>
    passed.includes(step.course) ? { course: step.course, score: 90 } : undefined,
})
/**
 * A copy with another status; doneAt stays empty, as nothing here depends on it.
 */
const done = (one: RunningStep): RunningStep => ({ ...one, status: 'Done' })
const states = (steps: RunningStep[]) =>
  Object.fromEntries(steps.map(({ step, status }) => [step.key, status]))

test('days are counted by the week that the company works', () => {
  // One working day after Thursday the 3rd skips Friday and gives the 5th, while one calendar day
  // gives the 4th. With no checkpoint L among the steps, gate_L counts from the first day: the
  // 5th, 6th and 7th make three. Without an anchor and with 0 days there is no day at all.
  const cases: [Partial<JourneyStep>, string][] = [
    [{ anchor: 'start', due: 0 }, '2026-12-03'],
    [{ anchor: 'start', due: 1 }, '2026-12-05'],
    [{ anchor: 'start', due: 1, unit: 'cal' }, '2026-12-04'],
    // the day before is over when the plan begins
    [{ anchor: 'start', due: -1 }, '2026-12-03'],
    [{ anchor: 'probation_end', due: -10 }, '2027-02-20'],
    [{ anchor: 'gate_L', due: 3 }, '2026-12-07'],
    [{ anchor: '', due: 0 }, ''],
  ]
  for (const [when, day] of cases) {
    const { step: asked } = step('A', 'week1', when)
    expect(dueDay(asked, PLAN, [], WEEK), JSON.stringify(when)).toBe(day)
  }
  const { step: before } = step('A', 'pre', { anchor: 'start', due: -1 })
  // Approved on the 1st, the plan already runs on the day before the start, so the 2nd stands and
  // isn't moved up to the approval.
  expect(dueDay(before, { ...PLAN, approvedOn: '2026-12-01' }, [], WEEK)).toBe('2026-12-02')
  // Friday doesn't count, and neither do both ends: Thursday to Saturday is one day, not two.
  expect(workingDaysBetween('2026-12-03', '2026-12-05', isWorkday)).toBe(1)
})

test('nothing is due while somebody is on leave, however long', () => {
  const isAway = (day: string) => day > '2026-12-03' && day <= '2027-05-31'
  // Leave has to be in isWorkday as well, since counting in working days never asks isAway.
  const moment = { isAway, isWorkday: (day: string) => isWorkday(day) && !isAway(day) }
  // Three ways of counting: working days, calendar days, and days from the approval. The last two
  // land on 8 December and are pushed on to the first day after the leave.
  const cases: Partial<JourneyStep>[] = [
    { anchor: 'start', due: 1 },
    { anchor: 'start', due: 5, unit: 'cal' },
    { anchor: '', due: 5 },
  ]
  for (const when of cases)
    expect(dueDay(step('A', 'week1', when).step, PLAN, [], moment), JSON.stringify(when)).toBe('2027-06-01')
})

// With no workday at all the search must still stop; which day it gives is left open.
test('a company that closed every weekday still finds a day', () => {
  expect(workdayAfter('2026-12-03', 3, () => false) > '2026-12-03').toBe(true)
})

describe('what opens when', () => {
  test('steps of the first stage at once, later ones on their day or once their stage is reached', () => {
    const steps = [step('papers', 'day1'), step('tour', 'week1'), step('calls', 'live')]
    const first = advance(PLAN, steps, on('2026-12-03'))
    expect(states(first.steps)).toEqual({ papers: 'To do', tour: 'Locked', calls: 'Locked' })
    // due on the third working day after the first one, whatever is left of Day 1
    expect(states(advance(PLAN, first.steps, on('2026-12-07')).steps).tour).toBe('To do')
    // The date is the same as before, so it is the finished first stage that opens the tour, not
    // its day.
    const second = advance(
      PLAN,
      [done(first.steps[0] as RunningStep), ...first.steps.slice(1)],
      on('2026-12-03'),
    )
    expect(states(second.steps)).toEqual({ papers: 'Done', tour: 'To do', calls: 'Locked' })
    // One finished step of three is rounded to 33 percent.
    expect(second.standing).toMatchObject({ stage: 'week1', pct: 33, done: 1, total: 3 })
  })

  test('a checkpoint goes to its signer once what it guards is done, and automatic steps end by themselves', () => {
    const steps = [
      step('read', 'day1'),
      step('mail', 'day1', { owner: 'Sys', deps: ['read'] }),
      step('ready', 'day1', { type: 'gate', gate: 'W', owner: 'M', deps: ['mail'] }),
    ]
    const [read, ...rest] = advance(PLAN, steps, on('2026-12-03')).steps as [RunningStep, ...RunningStep[]]
    expect(states([read, ...rest])).toEqual({ read: 'To do', mail: 'Locked', ready: 'Locked' })
    // One call has to do both: the first round ends the automatic step, and only the next round
    // finds the checkpoint free, as each round judges by the states before it.
    expect(states(advance(PLAN, [done(read), ...rest], on('2026-12-03')).steps)).toEqual({
      ...{ read: 'Done', mail: 'Done', ready: 'Pending review' },
    })
  })

  test('steps counted from live leads wait for that signature, unless nobody is to give it', () => {
    const follow = step('sell', 'day1', { anchor: 'gate_L', due: 2 })
    const gate = step('live', 'day1', { type: 'gate', gate: 'L', anchor: 'start', due: 5 })
    // The checkpoint is open by then and waits for its signer, so the plan isn't stuck and the
    // step that counts from it stays locked without a day.
    expect(states(advance(PLAN, [follow, gate], on('2026-12-20')).steps).sell).toBe('Locked')
    // Without a checkpoint the count begins on the first day: two working days after the 3rd, past
    // Friday, is the 6th.
    expect(advance(PLAN, [follow], on('2026-12-03')).steps[0]).toMatchObject({
      status: 'To do',
      due: '2026-12-06',
    })
  })

  // Gives a step no day, so that only its stage, or the way out of a knot, can open it.
  const anyTime = { anchor: '', due: 0 } as const
  // In each case the steps wait for one another so that neither a person nor a day would end it.
  // First to open are the last step, then the one that counts from its own checkpoint, then the
  // checkpoint of the later stage.
  test.each([
    [
      'a step waits for a later stage',
      [step('first', 'day1', { deps: ['last'] }), step('last', 'review', anyTime)],
    ],
    [
      'a checkpoint waits for a step that counts from it',
      [
        step('sell', 'day1', { anchor: 'gate_L', due: 2 }),
        step('live', 'day1', { type: 'gate', gate: 'L', deps: ['sell'] }),
      ],
    ],
    [
      'a step counts from the checkpoint of a later stage',
      [
        step('sell', 'day1', { anchor: 'gate_L', due: 2 }),
        step('live', 'review', { type: 'gate', gate: 'L', ...anyTime }),
      ],
    ],
  ])('a plan goes on also where %s', (_what, steps) => {
    // what has a day of its own changes nothing of that
    const look = step('look back', 'review', { anchor: 'probation_end', due: 0 })
    let now = advance(PLAN, [...steps, look], on('2026-12-03'))
    // One round for each knotted step. Exactly one may be open each time, as opening more would
    // loosen waits that still hold.
    for (const _step of steps) {
      expect(now.isDone).toBe(false)
      const open = now.steps.filter(({ status }) => status === 'To do' || status === 'Pending review')
      expect(open).toHaveLength(1)
      now = advance(
        PLAN,
        now.steps.map(one => (one === open[0] ? done(one) : one)),
        on('2026-12-03'),
      )
    }
    // Its day is months away, but once the others are finished its stage is reached, and that
    // opens it.
    expect(states(now.steps)['look back']).toBe('To do')
  })

  test('a course that was passed is a finished step, and optional steps hold up nothing', () => {
    const steps = [
      step('learn', 'day1', { type: 'course', course: 'c1' }),
      step('extra', 'day1', { optional: true }),
      step('next', 'day1', { deps: ['extra', 'learn'] }),
    ]
    // The passed course ends its step in the first round; the next step then opens although the
    // optional one is still to do.
    const { steps: now } = advance(PLAN, steps, on('2026-12-03', ['c1']))
    expect(states(now)).toEqual({ learn: 'Done', extra: 'To do', next: 'To do' })
    const end = advance(
      PLAN,
      now.map(one => (one.step.key === 'next' ? done(one) : one)),
      on('2026-12-03'),
    )
    expect(end.isDone).toBe(true)
    // A plan that ends skips what is left, and skipped steps count as finished, hence the 100
    // percent.
    expect(states(end.steps).extra).toBe('Skipped')
    expect(end.standing.pct).toBe(100)
  })
})

test('risk names what holds somebody up, the worst first, and on whom it is', () => {
  // The states are set by hand and the days are filled in by advance. The moment of sending, 20:00
  // UTC on the 2nd, counts as the 3rd, which the five days of waiting below depend on.
  const steps: RunningStep[] = [
    { ...step('read', 'day1'), status: 'To do' },
    { ...step('desk', 'day1', { owner: 'A' }), status: 'To do' },
    { ...step('form', 'day1'), status: 'Pending review', sentAt: '2026-12-02T20:00:00.000Z' },
  ]
  const riskOn = (day: string) => advance(PLAN, steps, on(day)).standing.risk
  expect(riskOn('2026-12-03').level).toBe('green')
  // Friday is no day on which anybody is late
  expect(riskOn('2026-12-04').level).toBe('green')
  // The form has waited one working day here, and waiting only counts from three on, so it isn't
  // named yet.
  expect(riskOn('2026-12-05').signals).toEqual([
    { level: 'amber', why: '“read” is 1 working day late.', on: 'joiner' },
    { level: 'amber', why: '“desk” (People admin) is 1 working day late.', on: 'company' },
  ])
  expect(riskOn('2026-12-09')).toMatchObject({ level: 'red' })
  // All three have reached five working days, the limit for red. Equal ones keep the order of the
  // plan, so the form comes last.
  expect(riskOn('2026-12-09').signals.at(-1)?.why).toBe('“form” has waited 5 working days for a review.')
})

test('a target grows by whole weeks from the day of its checkpoint, and stays where a manager holds it', () => {
  // Week 2 is left out on purpose of the cases below: a week without an entry keeps the share of
  // the one before.
  const ramp = [
    { week: 0, pct: 0.25 },
    { week: 1, pct: 0.5 },
    { week: 3, pct: 1 },
  ]
  const role = {
    t: 'Rider',
    mistakes: [],
    metric: { name: 'Rounds', unit: 'a day', base: 30, source: '', ramp } as const,
  }
  const gated = [step('live', 'day1', { type: 'gate', gate: 'L' })]
  // Only the fields that matter here are given, hence the cast; more replaces the signature or
  // adds a hold.
  const at = (day: string, more = {}) =>
    metricOf(
      {
        role,
        startDate: '2026-12-03',
        approvedOn: '2026-12-03',
        signed: { L: '2026-12-06' },
        hold: undefined,
        ...more,
      } as never,
      gated,
      day,
    )
  // A quarter of 30 is 7.5, rounded up to 8.
  expect(at('2026-12-06')).toMatchObject({ started: true, liveWeek: 0, target: 8 })
  // Thirteen days after the signature are one whole week, so half of 30.
  expect(at('2026-12-19')).toMatchObject({ liveWeek: 1, target: 15 })
  // Twenty days are two whole weeks, and the share of week 1 still holds.
  expect(at('2026-12-26')).toMatchObject({ liveWeek: 2, target: 15 })
  expect(at('2027-02-01')).toMatchObject({ target: 30 })
  // By this day the full 30 would be due, but the hold of 0.5 keeps it at 15 and its reason
  // becomes the note.
  expect(at('2027-02-01', { hold: { pct: 0.5, reason: 'notes first' } })).toMatchObject({
    target: 15,
    held: true,
    note: 'notes first',
  })
  // Without a signature nothing starts, and the note names the checkpoint by its title.
  expect(at('2026-12-06', { signed: {} })).toMatchObject({
    started: false,
    note: 'Starts once “live” is signed.',
  })
})
