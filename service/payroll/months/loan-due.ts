import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { advancesBesidePay } from '../../money'
import { paidUnder } from '../profiles/paid-under'
import type { StoredProfile } from '../profiles/profile-records'
import { Lines, Runs, type StoredLine } from './month-records'
import { countedLines } from './runs'

/**
 * What a month keeps back of somebody's loan: as typed, and no more than is left of what other sheets or the books know as
 * given. Of a loan that neither knows, it goes on until somebody types otherwise. What was typed once the month or a later one
 * had its sheet is for those to come: made anew, the month keeps back what it did.
 */
export function loanDue(call: ReadCall, month: string) {
  const open = openLoans(call, month)
  const later = call.records(Runs).find({ month: { from: month } })
  const isBehind = later.some(run => run.month > month && run.status !== 'void')
  const isForLater = (typedAt: string) =>
    isBehind && later.some(({ filledAt, voided }) => filledAt < typedAt && (voided?.at ?? typedAt) >= typedAt)
  return (profile: Rec<StoredProfile>) => {
    const { loan, setBy } = profile
    const isOfLater = isForLater(setBy?.loan?.at ?? '')
    if (!loan && !isOfLater) return 0
    const { isKnown, left, most, keptBefore } = open(profile)
    const due = isOfLater ? keptBefore : loan
    return isKnown ? Math.min(due, left, most) : due
  }
}

/** What is left of somebody's advances after all sheets, as far as these or the books know of any. */
export const loanLeft = (call: ReadCall, profile: Rec<StoredProfile>) => openLoans(call, '')(profile).left

/** What is open of advances, by all sheets but this month's. */
function openLoans(call: ReadCall, month: string) {
  const counted = countedLines(call)
  const besidePay = advancesBesidePay(call)
  const idsOf = paidUnder(call)
  const runs = call.records(Runs).find({ month: { from: '' } })
  const madeAt = new Map(runs.map(({ id, filledAt }) => [id, filledAt]))
  const current = new Map(runs.filter(({ status }) => status !== 'void').map(run => [run.month, run]))
  // until a voided month is made anew, what it lent is still to be paid back
  const voided = new Map(
    runs
      .filter(run => month && run.status === 'void' && (run.month === month || !current.has(run.month)))
      .sort((one, other) => one.run - other.run)
      .map(run => [run.month, run.id]),
  )

  /** What somebody's line did that was voided, or taken off this month. */
  function linesGone(profile: string) {
    const run = current.get(month)
    const takenOff = run?.settledUntil?.findLast(one => one.profile === profile)
    const lines = voided.size ? call.records(Lines).find({ profile, isVoid: true }) : []
    const gone = lines.filter(line => voided.get(line.month) === line.run).map(moveOf)
    if (!run || !takenOff) return gone
    const { lent: amount = 0, kept: back = 0 } = takenOff
    return [...gone.filter(one => one.month !== month), { run: run.id, month, amount, back }]
  }

  return ({ id, person, setBy }: Rec<StoredProfile>): OpenLoan => {
    const ids = idsOf(id)
    const beside = besidePay(person).map(one => ({ ...one, back: 0, isSince: false, isOwn: false }))
    const firsts = ids.flatMap(
      profile => counted.first({ profile, 'bonusSplit.adv': { from: 1 } }, { by: 'month' }) ?? [],
    )
    const gone = ids.flatMap(linesGone)
    const keptBefore = gone.find(one => one.month === month)?.back ?? 0
    const known = [...beside, ...firsts, ...gone.filter(({ amount }) => amount)]
    if (!known.length) return { ...NONE, keptBefore }
    const typedAt = setBy?.loan?.at ?? ''
    const [from] = [typedAt.slice(0, 7), ...known.map(one => one.month)].sort()
    const lines = ids.flatMap(profile => counted.find({ profile, month: { from } }))
    const others = lines.filter(one => one.month !== month)
    const onSheets = [...others.map(moveOf), ...gone].map(({ run, ...one }) => ({
      ...one,
      isSince: (madeAt.get(run) ?? '') > typedAt,
      isOwn: one.month === month,
    }))
    let left = 0
    let most = Number.POSITIVE_INFINITY
    /** or for one that was given elsewhere: when it was first kept back, nothing else was open */
    let isForKnown: boolean | undefined
    const moves = [...beside, ...onSheets].toSorted((a, b) => a.month.localeCompare(b.month))
    for (const { amount, back, isSince, isOwn, ...of } of moves) {
      if (isOwn || of.month > month) most = Math.min(most, left)
      if (isSince && amount) isForKnown = true
      else if (isSince && back) isForKnown ??= left > 0
      // what the month itself kept back is worked out anew
      left = Math.max(0, left + amount - (isOwn ? 0 : back))
    }
    return { isKnown: isForKnown ?? left > 0, left, most, keptBefore }
  }
}

const moveOf = ({ run, month, bonusSplit, loan, overpaid }: StoredLine) => ({
  ...{ run, month, amount: bonusSplit.adv ?? 0, back: loan - (overpaid?.amount ?? 0) },
})

interface OpenLoan {
  /** what is typed in their profile is kept back for these */
  isKnown: boolean
  left: number
  /** as much as is open from the month on: what is lent later isn't kept back before */
  most: number
  /** by the month's own sheet, where somebody's line there was voided or taken off */
  keptBefore: number
}

const NONE: OpenLoan = { isKnown: false, left: 0, most: 0, keptBefore: 0 }
