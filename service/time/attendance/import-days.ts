import { isDay, shortDate, shortDay, todayBd } from '../../../model/dates'
import { plainName } from '../../../model/names'
import { bdPhoneDigits } from '../../../model/phone'
import type { PunchRow } from '../../../model/time/attendance'
import { isTime } from '../../../model/time/pattern-arithmetic'
import { DAY } from '../../kernel/arguments'
import type { ChangeCall } from '../../kernel/call'
import { Refusal, refuse } from '../../kernel/refusal'
import { kind } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { staffSince } from '../calendar'
import { reviewManyLater } from '../reviews/review-jobs'
import { type Attendance, Attendances } from './attendance-records'
import { noteChange, setDayTimes } from './correct-day'
import { attendanceOn } from './punch'

export const AttendanceImports = kind<{
  by: string
  at: string
  undone: boolean
  days: { personId: string; day: string; before: Attendance | null; rev: number }[]
}>('attendance_import', { area: null, columns: ['at'], indexes: [['at']] })

/** Saves the days it can and names the others; rows are counted from 1. */
export function importDays(call: ChangeCall, rows: PunchRow[]) {
  const [earliest = ''] = rows
    .map(({ day }) => day)
    .filter(isDay)
    .sort()
  const find = finder(staffSince(call, earliest))
  const seen = new Set<string>()
  const skipped: { row: number; why: string }[] = []
  const days = rows.flatMap(({ who, day, in: came, out }, index) => {
    try {
      const personId = find(who)
      if (!DAY.safeParse(day).success) refuse(`“${day}” is no date.`)
      checkMayImport(call, personId, day)
      if (day > todayBd(call.now)) refuse(`${shortDay(day)} hasn't come yet.`)
      if (!came) refuse('There is no check-in time.')
      for (const time of [came, out]) if (time && !isTime(time)) refuse(`“${time}” is no time.`)
      if (seen.has(personId + day)) refuse('This person has that day twice in the file.')
      seen.add(personId + day)
      const before = attendanceOn(call, personId, day)
      const saved = setDayTimes(call, { personId, day, in: came, out }, 'import', 'Imported')
      return saved ? [{ personId, day, before: before ?? null, rev: saved.rev }] : []
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      skipped.push({ row: index + 1, why: error.message })
      return []
    }
  })
  if (!days.length) return { saved: 0, skipped }
  const { id: batch } = call
    .records(AttendanceImports)
    .add({ by: call.me.id, at: call.now.toISOString(), undone: false, days })
  reviewManyLater(call, days, batch)
  return { saved: days.length, skipped, batch }
}

/** The same as for correcting a day by hand: nobody but an owner sets their own, and nobody's before they came. */
function checkMayImport(call: ChangeCall, personId: string, day: string) {
  if (personId === call.me.id && call.me.role !== 'owner')
    refuse('These are your own hours. Ask for a fix, or let somebody else import them.')
  const { name = '', startDate = '', formerStays = [] } = everyone(call).byId.get(personId) ?? {}
  if (day < startDate && !formerStays.some(({ from, to }) => from <= day && day <= to))
    refuse(`${name} started on ${shortDate(startDate)}.`)
}

/** Puts days back as they were; those that changed since stay. */
export function undoImport(call: ChangeCall, batch: string) {
  const { undone, days } = call.records(AttendanceImports).need(batch)
  if (undone) refuse('This import has been undone already.')
  call.records(AttendanceImports).change(batch, { undone: true })
  let restored = 0
  let kept = 0
  for (const { personId, day, before, rev } of days) {
    const now = attendanceOn(call, personId, day)
    if (now?.rev !== rev) kept++
    else {
      restored++
      noteChange(call, { personId, day, before: now, now: before ?? undefined, why: 'Import undone' })
      if (before) call.records(Attendances).save({ ...before, id: now.id, rev: now.rev, seq: now.seq })
      else call.records(Attendances).remove(now.id)
    }
  }
  reviewManyLater(call, days, batch)
  return { restored, kept }
}

/** By e-mail, then People ID, mobile number and name. */
function finder(people: ReturnType<typeof staffSince>) {
  const keys = [
    people.map(({ email, id }) => [email, id] as const),
    people.map(({ id }) => [id, id] as const),
    people.map(({ phone, id }) => [bdPhoneDigits(phone), id] as const),
    people.map(({ name, id }) => [name, id] as const),
  ].map(pairs => {
    const ids = new Map<string, string[]>()
    for (const [key, id] of pairs) if (key) ids.set(plainName(key), [...(ids.get(plainName(key)) ?? []), id])
    return ids
  })
  return (who: string) => {
    const digits = /^[+\d\s()-]+$/.test(who) ? bdPhoneDigits(who) : ''
    const found = keys.map(ids => ids.get(plainName(who)) ?? ids.get(digits)).find(Boolean)
    if (!found) return refuse(who ? `Nobody here is “${who}”.` : 'There is no person.')
    return found.length > 1
      ? refuse(`Several people are called “${who}”. Use their e-mail.`)
      : (found[0] as string)
  }
}
