/*
 * Declares the callable methods for a company's holidays and hands their checked arguments to the
 * functions that do the work. Any member may list a year, while the rest asks for an admin. The
 * preview changes nothing and can be called before removing a holiday, to learn how many people
 * would count as absent.
 */
import { z } from 'zod'
import type { HolidayMethods } from '../../../model/time/holidays'
import { as, DAY, id } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { absentWithout } from './absent-without'
import { addGovernmentDays, holidaysIn, removeHoliday, saveHoliday } from './holidays'

const area = 'time'
const year = as('year', z.number().int().min(2000).max(2100))
/**
 * With an id the holiday is changed, without one it is added. There is no field for an estimate,
 * as saving sets it to false.
 */
const HOLIDAY = z.object({
  id: z.string().optional(),
  day: DAY,
  name: z.string().trim().min(1).max(80),
  kind: z.enum(['general', 'executive', 'company', 'optional']),
})

export const holidayMethods: MethodsOf<HolidayMethods> = {
  'time.holidays.list': read({
    title: "See a year's holidays",
    may: { area, role: 'member' },
    takes: [year],
    run: holidaysIn,
  }),
  'time.holidays.seed': change({
    title: "Add a year's public holidays",
    may: { area, role: 'admin' },
    takes: [year],
    run: addGovernmentDays,
  }),
  'time.holidays.save': change({
    title: 'Add or change a holiday',
    may: { area, role: 'admin' },
    takes: [as('holiday', HOLIDAY)],
    run: saveHoliday,
  }),
  'time.holidays.preview': read({
    title: 'See who would be absent without a holiday',
    may: { area, role: 'admin' },
    takes: [id('holiday')],
    run: absentWithout,
  }),
  'time.holidays.remove': change({
    title: 'Remove a holiday',
    may: { area, role: 'admin' },
    takes: [id('holiday')],
    run: removeHoliday,
  }),
}
