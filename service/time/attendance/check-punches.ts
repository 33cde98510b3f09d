import { isDay, shortDate, shortDay, todayBd } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { plainName } from '../../../model/names'
import { bdPhoneDigits } from '../../../model/phone'
import type { PunchRow, SkippedRow } from '../../../model/time/attendance'
import { isUnlikelyStay } from '../../../model/time/judged-day'
import { isTime, spanMinutes } from '../../../model/time/pattern-arithmetic'
import { DAY } from '../../kernel/arguments'
import type { ReadCall } from '../../kernel/call'
import { Refusal, refuse } from '../../kernel/refusal'
import { staffIds } from '../../kernel/staff-ids'
import { everyone } from '../../people'
import { staffSince } from '../calendar'

/** A row whose person and times are known. */
export interface ReadPunch {
  row: number
  personId: string
  day: string
  in: string
  out: string
}

/** Says of each row whose day it is, or why it can't be saved; rows are counted from 1. */
export function checkPunches(call: ReadCall, rows: PunchRow[]) {
  const [earliest = ''] = rows
    .map(({ day }) => day)
    .filter(isDay)
    .sort()
  const find = finder(staffSince(call, earliest), staffIds(call))
  const seen = new Set<string>()
  const punches: ReadPunch[] = []
  const skipped: SkippedRow[] = []
  for (const [index, { who, day, in: came, out }] of rows.entries())
    skipUnless(skipped, index + 1, () => {
      const personId = find(who)
      if (!DAY.safeParse(day).success) refuse(`“${day}” is no date.`)
      checkMayImport(call, personId, day)
      if (day > todayBd(call.now)) refuse(`${shortDay(day)} hasn't come yet.`)
      if (!came) refuse('There is no check-in time.')
      for (const time of [came, out]) if (time && !isTime(time)) refuse(`“${time}” is no time.`)
      const stay = { start: came, end: out }
      if (out && isUnlikelyStay(stay))
        refuse(
          `${came} to ${out} would be a day of ${durationText(spanMinutes(stay))}. Write afternoon times with their PM, or set this day by hand.`,
        )
      if (seen.has(personId + day)) refuse('This person has that day twice in the file.')
      seen.add(personId + day)
      punches.push({ row: index + 1, personId, day, in: came, out })
    })
  return { punches, skipped }
}

/** Notes why a row can't be dealt with, and lets the others go on. */
export function skipUnless(skipped: SkippedRow[], row: number, work: () => void) {
  try {
    work()
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    skipped.push({ row, why: error.message })
  }
}

/** The same as for correcting a day by hand: nobody but an owner sets their own, and nobody's before they came. */
function checkMayImport(call: ReadCall, personId: string, day: string) {
  if (personId === call.me.id && call.me.role !== 'owner')
    refuse('These are your own hours. Ask for a fix, or let somebody else import them.')
  const { name = '', startDate = '', formerStays = [] } = everyone(call).byId.get(personId) ?? {}
  if (day < startDate && !formerStays.some(({ from, to }) => from <= day && day <= to))
    refuse(`${name} started on ${shortDate(startDate)}.`)
}

/** By e-mail, then People ID, staff ID, mobile number and name. Whoever deleted their account has only IDs left. */
function finder(people: ReturnType<typeof staffSince>, numbers: ReadonlyMap<string, string>) {
  const keys = [
    people.map(({ email, id }) => [email, id] as const),
    people.map(({ id }) => [id, id] as const),
    people.map(({ id }) => [numbers.get(id), id] as const),
    people.map(({ phone, id }) => [bdPhoneDigits(phone), id] as const),
    people.map(({ name, id }) => [name, id] as const),
  ].map(pairs => {
    const ids = new Map<string, string[]>()
    for (const [key, id] of pairs) if (key) ids.set(plainName(key), [...(ids.get(plainName(key)) ?? []), id])
    return ids
  })
  const hint = people.some(({ isForgotten }) => isForgotten)
    ? ' If they deleted their account, use their staff ID, or give them their name again in People.'
    : ''
  return (who: string) => {
    const digits = /^[+\d\s()-]+$/.test(who) ? bdPhoneDigits(who) : ''
    const found = keys.map(ids => ids.get(plainName(who)) ?? ids.get(digits)).find(Boolean)
    if (!found) return refuse(who ? `Nobody here is “${who}”.${hint}` : 'There is no person.')
    return found.length > 1
      ? refuse(`Several people are called “${who}”. Use their e-mail.`)
      : (found[0] as string)
  }
}
