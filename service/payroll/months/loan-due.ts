import { todayBd } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { advancesBesidePay, booksSoFar } from '../../money'
import { backSince } from '../profiles/back-since'
import { loanZeros } from '../profiles/loan-zeros'
import { paidUnder } from '../profiles/paid-under'
import type { StoredProfile } from '../profiles/profile-records'
import { type Left, type Move, whatIsLeft } from './loan-left'
import { Runs } from './month-records'
import { type LoanOnSheet, NEVER, sheetLoans } from './sheet-loans'

/**
 * What a month keeps back of somebody's loan: as typed, and no more than is left of what other sheets or the books know as
 * given. Of a loan that neither knows, it goes on until somebody types otherwise. What was typed once the month or a later one
 * had its sheet is for those to come: made anew, the month keeps back what it did. Less than nothing is to be given back. What
 * was typed before somebody left and came back isn't kept back `unasked`, nor what was lent while nobody has said since how much
 * a month is to keep back.
 */
export function loanDue(call: ReadCall, month: string) {
  const sheets = sheetLoans(call, month)
  const open = openLoans(call, month, sheets)
  const idsOf = paidUnder(call)
  const { isBehind, isForLater } = sheetsFrom(call, month)
  const besidePay = advancesBesidePay(call)
  return (profile: Rec<StoredProfile>): { due: number; unasked?: string } => {
    const { person, loan, setBy } = profile
    const typedAt = setBy?.loan?.at ?? ''
    const isOfLater = isForLater(typedAt)
    const isCleared = loanZeros(profile).length > 0
    const beside = besidePay(person)
    // most people have none: to read all their lines takes long
    if (!(loan || isOfLater || isCleared || beside.length) && !idsOf(profile.id).some(sheets.firstLent))
      return { due: 0 }
    const { isKnown, left, most, keptBefore, ofBefore, lentSince } = open(profile)
    const rest = Math.min(left, most)
    if (rest < 0 && !isBehind) return { due: rest }
    const typed = isOfLater ? keptBefore : loan
    const due = isKnown ? Math.max(0, Math.min(typed, rest)) : typed
    if (loan) return !due && ofBefore ? { due, unasked: ofBefore } : { due }
    const forgotten = isOfLater ? 0 : Math.min(rest, isCleared ? lentSince : rest)
    return forgotten > 0
      ? { due, unasked: `${formatTaka(forgotten)} they were lent isn’t kept back` }
      : { due }
  }
}

/** Whether what was typed once this month or a later one had its sheet is for those to come. */
function sheetsFrom(call: ReadCall, month: string) {
  const later = call.records(Runs).find({ month: { from: month } })
  const isBehind = later.some(run => run.month > month && run.status !== 'void')
  const isForLater = (typedAt: string) =>
    isBehind && later.some(({ filledAt, voided }) => filledAt < typedAt && (voided?.at ?? typedAt) >= typedAt)
  return { isBehind, isForLater }
}

/** What is left of somebody's advances after all sheets, as far as these or the books know of any. */
export const loanLeft = (call: ReadCall, profile: Rec<StoredProfile>) => openLoans(call, '')(profile)

/** What is open of advances, by all sheets but this month's. */
function openLoans(call: ReadCall, month: string, sheets = sheetLoans(call, month)) {
  const besidePay = advancesBesidePay(call)
  const idsOf = paidUnder(call)
  const began = backSince(call, month || NEVER)
  const { isForLater } = sheetsFrom(call, month || NEVER)
  const books = booksSoFar(call)

  return (profile: Rec<StoredProfile>): OpenLoan => {
    const { id, person, loan: typed, setBy } = profile
    const ids = idsOf(id)
    const beside = besidePay(person)
    const gone = ids.flatMap(sheets.gone)
    const keptBefore = gone.find(one => one.month === month)?.kept ?? 0
    const known = [
      ...beside.map(({ date }) => date.slice(0, 7)),
      ...ids.flatMap(profile => sheets.firstLent(profile) ?? []),
      ...gone.flatMap(one => (one.lent ? one.month : [])),
    ]
    const typedAt = setBy?.loan?.at ?? ''
    const back = began(person)
    const isOfBefore =
      typedAt < back && !ids.some(profile => sheets.since(profile, back).some(({ kept }) => kept > 0))
    if (!known.length)
      return {
        ...{ ...NONE, isKnown: isOfBefore, keptBefore },
        ...(isOfBefore && typed && { ofBefore: 'A loan from before they came back isn’t kept back' }),
      }
    const typedOn = typedAt && todayBd(new Date(typedAt))
    const [from = ''] = [typedOn.slice(0, 7), ...known].sort()
    const others = ids.flatMap(profile => sheets.since(profile, from))
    const onSheets = [...others, ...gone]
    const lentBeside = beside.filter(({ amount }) => amount > 0)
    const moves = [
      ...loanZeros(profile)
        .filter(zeroAt => !(books.isOn && books.from <= zeroAt) && !isForLater(zeroAt))
        .flatMap(zeroAt => givenBack(zeroAt, { onSheets, lentBeside, isKeptNow: typed > 0 })),
      ...beside.map(({ date, amount }): Move => {
        const of = date.slice(0, 7)
        if (amount > 0) return { month: of, what: 'lent', amount, isSince: date > typedOn }
        const open = others.filter(({ filledAt, openUntil }) => filledAt <= `${date}T24` && date < openUntil)
        const keptToo = sumOf(open, ({ kept }) => kept)
        return { month: of, what: 'returned', amount: -amount, isSince: date >= typedOn, keptToo }
      }),
      ...onSheets.flatMap(({ month: of, lent, kept, isLeftOut, ...when }): Move[] => {
        const isSince = when.at > typedAt || (when.openedAt <= typedAt && typedAt < when.openUntil)
        // what the month itself kept back is worked out anew
        if (of === month) return [{ month: of, what: 'lentAnew', amount: lent, isSince }]
        return [
          { month: of, what: 'lent', amount: lent, isSince },
          { month: of, what: 'kept', amount: kept, isSince, isLeftOut },
        ]
      }),
    ]
    const ofStay = moves.filter(one => one.month >= back)
    const isAnew = isOfBefore || ofStay.some(({ what, amount }) => what === 'lent' && amount)
    const counted = isAnew ? ofStay : moves
    const found = whatIsLeft(counted, month)
    const leftBefore = back && isAnew ? whatIsLeft(moves, month).left - found.left : 0
    return {
      ...{ ...found, isKnown: isOfBefore || found.isKnown, keptBefore },
      lentSince: sumOf(counted, one =>
        one.what === 'lent' && one.isSince && one.month < month ? one.amount : 0,
      ),
      ...(leftBefore > 0 && {
        ofBefore: `${formatTaka(leftBefore)} of a loan from before they came back isn’t kept back`,
      }),
    }
  }
}

/**
 * Where no books tell of it, a 0 that is typed says that all that was open by then was given back. It was only a pause if more is
 * kept back before anything else is lent.
 */
function givenBack(
  zeroAt: string,
  {
    onSheets,
    lentBeside,
    isKeptNow,
  }: { onSheets: LoanOnSheet[]; lentBeside: { date: string }[]; isKeptNow: boolean },
): Move[] {
  const [next] = [
    ...lentBeside.flatMap(({ date }) => (date > zeroAt ? { month: date.slice(0, 7), isKept: false } : [])),
    ...onSheets.flatMap(({ month, kept, lent, filledAt, at }) => {
      if (kept && filledAt > zeroAt) return { month, isKept: true }
      return lent && at > zeroAt ? { month, isKept: false } : []
    }),
  ].sort((one, other) => one.month.localeCompare(other.month))
  if (next?.isKept ?? isKeptNow) return []
  const known = onSheets.flatMap(({ month, at }) => (at <= zeroAt ? month : []))
  const month = known.sort().at(-1)
  return month ? [{ month, what: 'returned', amount: Number.POSITIVE_INFINITY, isSince: false }] : []
}

interface OpenLoan extends Left {
  /** by the month's own sheet, where somebody's line there was voided or taken off */
  keptBefore: number
  /** before this month, and after somebody typed how much a month is to keep back */
  lentSince: number
  /** what they may still owe from an earlier stay, in words */
  ofBefore?: string
}

const NONE: OpenLoan = { isKnown: false, left: 0, most: 0, keptBefore: 0, lentSince: 0 }
