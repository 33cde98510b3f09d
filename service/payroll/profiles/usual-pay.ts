import { addDays, daysOf, monthEnd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import { GRADED_HEADS, headsOf, usualSum } from '../../../model/payroll/graded-pay'
import { ofEachHead, type PayHead } from '../../../model/payroll/salary-line'
import { remembered } from '../../../model/remembered'
import { type GradePay, gradePay } from '../../grades'
import type { ReadCall } from '../../kernel/call'
import type { StoredProfile } from './profile-records'
import { paidStays } from './stays'

type Paid = Pick<
  StoredProfile,
  'person' | 'amounts' | 'paySince' | 'divided' | 'start' | 'sameAs' | 'staysBefore'
>

/** What people are usually paid, as their grade says or somebody set by hand: whichever was decided last. */
export function usualPay(call: ReadCall) {
  const grades = gradePay(call)
  const stays = paidStays(call)

  function on(profile: Paid, day: string, knownAt?: string): StoredProfile['amounts'] {
    const grade = newerGrade(profile, day, knownAt)
    if (!grade) return profile.amounts
    return { ...profile.amounts, ...(dividedSince(profile, grade) ?? headsOf(grade.lines, grade.gross)) }
  }

  /** The parts into which somebody divided what a grade pays, if nobody has decided on another sum since. */
  function dividedSince({ divided }: Paid, { at, lines, gross }: GradePay) {
    const isSame = divided && divided.at >= at && usualSum(divided.heads) === usualSum(headsOf(lines, gross))
    return isSame ? divided.heads : undefined
  }

  /** A change of grade that was decided before pay was set by hand doesn't undo that when its day comes. */
  const newerGrade = ({ person, paySince }: Paid, day: string, knownAt?: string) =>
    person ? grades.on(person, day, { knownAt, since: paySince }) : undefined

  /** Who set each part of it, by hand or with their grade. */
  function setBy(profile: Paid & Pick<StoredProfile, 'setBy'>, day: string): StoredProfile['setBy'] {
    const grade = newerGrade(profile, day)
    const decided =
      grade && !dividedSince(profile, grade) && grades.decidedBy(profile.person, day, profile.paySince)
    return {
      ...profile.setBy,
      ...(decided && Object.fromEntries(GRADED_HEADS.map(head => [head, decided]))),
    }
  }

  /** What they earned until their grade's pay last changed. */
  function beforeChange(profile: Paid, day: string) {
    const grade = grades.on(profile.person, day)
    return on(profile, grade ? addDays(grade.effective, -1) : day)
  }

  const daysOfMonth = remembered((month: string) => daysOf(`${month}-01`, monthEnd(`${month}-01`)))

  /**
   * Each day of a month as it was paid: pay may change within it, and people join and leave. `knownAt` a moment, it is what
   * a sheet made then paid; its first day may be known better since.
   */
  function inMonth(profile: Paid, month: string, knownAt?: string, firstDayKnownAt = knownAt) {
    const all = daysOfMonth(month)
    const days = stays.daysPaid(profile, all, firstDayKnownAt)
    const [first = '', last = ''] = [days[0], days.at(-1)]
    const isSame = !grades.changesWithin(profile.person, first, last)
    const usual = isSame && first ? on(profile, first, knownAt) : undefined
    const pays = usual ? [] : days.map(day => on(profile, day, knownAt))
    const sumOfHead = (head: PayHead) => (usual ? usual[head] * days.length : sumOf(pays, pay => pay[head]))
    const isLast = (pay: StoredProfile['amounts']) =>
      GRADED_HEADS.every(head => pay[head] === pays.at(-1)?.[head])
    return {
      amounts: ofEachHead(head => Math.round(sumOfHead(head) / all.length)),
      there: days.length,
      days: all.length,
      basic: (usual ?? pays.at(-1))?.basic ?? 0,
      /** the day from which they earned something else than at its beginning */
      raised: pays[0] && !isLast(pays[0]) ? days[pays.findLastIndex(pay => !isLast(pay)) + 1] : undefined,
    }
  }

  return {
    ...{ on, setBy, beforeChange, inMonth, stays },
    ...{ changedFrom: grades.changedFrom, decidedSince: grades.decidedSince },
    isGraded: (profile: Paid, day: string) => newerGrade(profile, day) !== undefined,
    /** what was decided for later days, and gives way once somebody sets other pay by hand */
    toCome: ({ person, paySince }: Paid, day: string) => (person ? grades.toCome(person, day, paySince) : []),
  }
}
