/*
 * Binds the names of the schedule's calls to the functions that answer them, with the role needed
 * and the arguments accepted. Five of them read; only time.birthday.share changes something, and
 * that is the caller's own record. Rows and coverage take the same REQUEST, so one selection can
 * be sent to both.
 */
import { z } from 'zod'
import type { ScheduleMethods } from '../../../model/time/schedule'
import { SCHEDULE_GROUPINGS } from '../../../model/time/schedule'
import { as, DAY, day, person, text } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { birthdaysIn } from './birthdays'
import { SharedBirthdays } from './marks'
import { personDay } from './person-day'
import { coverage, schedule } from './schedule'
import { findOnSchedule } from './schedule-filter'

const area = 'time'

/**
 * Sizes are bounded here, before anything runs: 200 characters for the filter, and 1 to 500 lines
 * for a part, counted from 0. Detail, away and lines may be left out.
 */
const REQUEST = as(
  'request',
  z.object({
    from: DAY,
    to: DAY,
    show: z.string().max(200),
    group: z.enum(SCHEDULE_GROUPINGS),
    detail: z.boolean().optional(),
    away: z.boolean().optional(),
    lines: z.object({ from: z.number().int().min(0), count: z.number().int().min(1).max(500) }).optional(),
  }),
)

export const scheduleMethods: MethodsOf<ScheduleMethods> = {
  'time.schedule': read({
    title: 'See who works when',
    may: { area, role: 'member' },
    takes: [REQUEST],
    run: schedule,
  }),
  'time.schedule.coverage': read({
    title: 'See how many work on each day',
    may: { area, role: 'member' },
    takes: [REQUEST],
    run: coverage,
  }),
  'time.schedule.birthdays': read({
    title: 'See whose birthday is near',
    may: { area, role: 'member' },
    takes: [day('from'), day('to')],
    run: birthdaysIn,
  }),
  'time.schedule.find': read({
    title: 'Find somebody on the schedule',
    may: { area, role: 'member' },
    takes: [text('name', 200)],
    run: findOnSchedule,
  }),
  'time.schedule.cell': read({
    title: "See somebody's day",
    may: { area, role: 'member' },
    takes: [person('person'), day('day')],
    run: personDay,
  }),
  'time.birthday.share': change({
    title: 'Share your birthday on the schedule',
    may: { area, role: 'member' },
    takes: [
      as('birthday', z.union([z.literal(''), z.string().regex(/^(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])$/)])),
    ],
    // The id comes from the caller and not from the arguments, so nobody can share for somebody
    // else. An empty text takes the birthday back, and is accepted without a record too, because
    // get is asked before remove.
    run(call, birthday) {
      const shared = call.records(SharedBirthdays)
      const { id } = call.me
      if (birthday) shared.put({ id, day: birthday })
      else if (shared.get(id)) shared.remove(id)
    },
  }),
}
