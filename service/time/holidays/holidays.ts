import type { CompanyHoliday } from '../../../model/time/holidays'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { ownPart } from '../../kernel/store/kind'
import { reviewEverybodyLater } from '../reviews/review-jobs'
import { timeSettings } from '../settings'
import { governmentDays } from './government-days'
import { Holidays } from './holiday-records'

export const holidaysIn = (call: ReadCall, year: number): CompanyHoliday[] =>
  call
    .records(Holidays)
    .find({ day: { from: `${year}-01-01`, to: `${year}-12-31` } }, { by: 'day' })
    .map(ownPart)

/** By day, those on which the company is closed. */
export const companyHolidays = keptWhile([Holidays], call =>
  namesOf(call, ['general', 'executive', 'company']),
)

/** Those on which the authorities are closed, too. */
export const publicHolidays = keptWhile([Holidays], call => namesOf(call, ['general', 'executive']))

const namesOf = (call: ReadCall, kinds: CompanyHoliday['kind'][]) =>
  new Map(
    call
      .records(Holidays)
      .find()
      .flatMap(({ day, name, kind }) => (kinds.includes(kind) ? [[day, name]] : [])),
  )

/** A year's public holidays as they are expected, whether or not the company added them. */
export const expectedHolidays = (call: ReadCall, year: number) =>
  governmentDays(timeSettings(call).country, year)

/** Adds the government's days that are missing; one moved by hand is there already. */
export function addGovernmentDays(call: ChangeCall, year: number) {
  const known = new Set(holidaysIn(call, year).map(({ name }) => name))
  const missing = expectedHolidays(call, year).filter(({ name }) => !known.has(name))
  for (const day of missing) call.records(Holidays).add(day)
  moved(
    call,
    missing.map(({ day }) => day),
  )
  return { holidays: holidaysIn(call, year), added: missing.length }
}

type HolidaySave = Omit<CompanyHoliday, 'id' | 'estimate'> & { id?: string | undefined }

export function saveHoliday(call: ChangeCall, holiday: HolidaySave) {
  keepHoliday(call, holiday)
  return holidaysIn(call, yearOf(holiday.day))
}

/** What people save by hand is no estimate any more. */
export function keepHoliday(call: ChangeCall, { id, ...holiday }: HolidaySave) {
  const holidays = call.records(Holidays)
  const before = id && holidays.need(id)
  const saved = { ...holiday, estimate: false }
  const kept = id ? holidays.change(id, saved) : holidays.add(saved)
  moved(call, [holiday.day, ...(before ? [before.day] : [])])
  return kept
}

export function removeHoliday(call: ChangeCall, id: string) {
  const { day } = call.records(Holidays).need(id)
  call.records(Holidays).remove(id)
  moved(call, [day])
  return holidaysIn(call, yearOf(day))
}

function moved(call: ChangeCall, days: string[]) {
  reviewEverybodyLater(call, days)
  call.tell('holidays.changed', { days })
}

const yearOf = (day: string) => Number(day.slice(0, 4))
