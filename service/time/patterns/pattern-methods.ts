/*
 * Declares the calls under 'time.patterns.' and checks what comes in before any work is done. An
 * entry ties a title, the role needed in the shared area and the schemas of its arguments to the
 * function that runs. Listing and previewing only read; the other entries are changes. Managers
 * may list, preview and assign, while the rest asks for an admin. Narrower limits, such as whose
 * hours a manager may set, are not checked here.
 */
import { z } from 'zod'
import { isTime } from '../../../model/time/pattern-arithmetic'
import type { PatternMethods } from '../../../model/time/patterns-board'
import { ARRANGEMENTS, CHECK_KINDS, SCOPE_LABELS, type WorkPattern } from '../../../model/time/work-pattern'
import { as, DAY, day, id, keysOf, listOf } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { assignPattern, whoChanges } from './assign-pattern'
import { endRule } from './end-rule'
import { orderRules } from './pattern-rules'
import { patternsBoard } from './patterns-board'
import { archivePattern, resumeWorkingOn, savePattern, stopWorkingOn } from './save-pattern'

const area = 'time'

const TIME = z.string().refine(isTime)
/**
 * The end may lie before the start: 22:00 to 06:00 passes, and isNightWork reads such a span as
 * running past midnight.
 */
const SPAN = z.object({ start: TIME, end: TIME })
/**
 * Whole minutes from zero up to a limit, by default one day (24 × 60 = 1440). The week limit of
 * 10,080 is 7 such days and the month limit of 44,640 is 31.
 */
const minutes = (most = 1440) => z.number().int().min(0).max(most)
/**
 * The transform keeps `closed` only where it is true on a day off. A day sent as on and closed
 * loses the mark, so later code never meets both together.
 */
const PATTERN_DAY = z
  .object({
    on: z.boolean(),
    closed: z.boolean().optional(),
    segments: z.array(SPAN).max(6),
    minutes: minutes().optional(),
    breakMin: minutes().optional(),
    breakWindow: SPAN.optional(),
  })
  // whoever works on it again needs no way back
  .transform(({ closed, ...day }) => (closed && !day.on ? { ...day, closed } : day))
/**
 * `days` is one flat list, week after week, so a place in it modulo 7 gives the weekday. A
 * rotating pattern of 2 weeks needs exactly 14 days; any other arrangement needs 7, whatever
 * cycleWeeks says. The cast goes through unknown, so the compiler doesn't compare this schema with
 * WorkPattern: a field added to the type must be added here by hand, or zod drops it from what
 * callers send.
 */
const PATTERN = z
  .object({
    id: z.string().optional(),
    name: z.string().trim().min(1).max(80),
    arrangement: keysOf(ARRANGEMENTS),
    tracking: z.enum(['required', 'optional', 'off']),
    cycleWeeks: z.number().int().min(1).max(12),
    anchor: DAY.nullish(),
    companyWeek: z.boolean(),
    days: z.array(PATTERN_DAY).min(7).max(84),
    dayMin: minutes().nullish(),
    daysPerWeek: z.number().int().min(0).max(7).nullish(),
    anyDays: z.boolean().optional(),
    weekMin: minutes(10_080).nullish(),
    monthMin: minutes(44_640).nullish(),
    dailyMin: minutes().nullish(),
    core: SPAN.nullish(),
    graceMin: minutes(),
    halfDayMin: minutes(),
    fullDayMin: minutes(),
    breakMin: minutes(),
    breakPaid: z.boolean(),
    breakWindow: SPAN.nullish(),
    overtime: z.enum(['day', 'week', 'off']),
    weekGraceMin: minutes(10_080),
    shortCostsPay: z.enum(['prorata', 'off']),
    checks: z.partialRecord(keysOf(CHECK_KINDS), z.boolean()),
  })
  .refine(
    ({ arrangement, cycleWeeks, days }) => days.length === (arrangement === 'rotating' ? cycleWeeks * 7 : 7),
    {
      path: ['days'],
    },
  ) as unknown as z.ZodType<WorkPattern & { id?: string | undefined; name: string }>

/**
 * Shared by preview and assign, so that both take the same description of whom a pattern is for
 * and from when. An empty list of keys passes.
 */
const WHO = {
  patternId: z.string(),
  scope: keysOf(SCOPE_LABELS),
  keys: z.array(z.string().min(1).max(120)).max(5000),
  from: DAY,
  to: DAY.nullish(),
}

/**
 * The order in `takes` is the order in which `run` gets its arguments after the call, so both must
 * change together.
 */
export const patternMethods: MethodsOf<PatternMethods> = {
  'time.patterns.list': read({
    title: 'See work patterns',
    may: { area, role: 'manager' },
    takes: [],
    run: patternsBoard,
  }),
  'time.patterns.save': change({
    title: 'Make or change a work pattern',
    may: { area, role: 'admin' },
    takes: [as('pattern', PATTERN), as('start day', z.union([DAY, z.literal('')]))],
    run: (call, pattern, from) => savePattern(call, pattern, from),
  }),
  'time.patterns.preview': read({
    title: 'See who changes with a work pattern',
    may: { area, role: 'manager' },
    takes: [as('request', z.object({ ...WHO, pattern: PATTERN.optional() }))],
    run: whoChanges,
  }),
  'time.patterns.assign': change({
    title: 'Give people a work pattern',
    may: { area, role: 'manager' },
    takes: [as('request', z.object({ ...WHO, consent: z.array(z.string()).max(5000) }))],
    run: assignPattern,
  }),
  'time.patterns.stop': change({
    title: 'Stop working on a weekday',
    may: { area, role: 'admin' },
    takes: [as('weekday', z.number().int().min(0).max(6)), listOf(id('patterns'), 500), day('from')],
    run: stopWorkingOn,
  }),
  'time.patterns.resume': change({
    title: 'Work on a weekday again',
    may: { area, role: 'admin' },
    takes: [as('weekday', z.number().int().min(0).max(6)), listOf(id('patterns'), 500), day('from')],
    run: resumeWorkingOn,
  }),
  'time.patterns.archive': change({
    title: 'Archive a work pattern',
    may: { area, role: 'admin' },
    takes: [id('pattern'), id('move to')],
    run: archivePattern,
  }),
  'time.patterns.rules.end': change({
    title: 'End a rule of work patterns',
    may: { area, role: 'admin' },
    takes: [id('rule'), day('last day')],
    run: endRule,
  }),
  'time.patterns.rules.order': change({
    title: 'Put the rules of work patterns in order',
    may: { area, role: 'admin' },
    takes: [listOf(id('rules'), 500)],
    run: orderRules,
  }),
}
