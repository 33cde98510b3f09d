import type { ReadCall } from '../../kernel/call'
import { Lines, Runs, type StoredLine } from './month-records'
import { countedLines } from './runs'

/** What somebody's line lent them and kept back of it. */
export interface LoanOnSheet {
  month: string
  lent: number
  kept: number
  /** somebody took off it what was to be given back */
  isLeftOut: boolean
  /** when it was approved first */
  at: string
  /** since and until when it could still change: at first, and the last time */
  filledAt: string
  openedAt: string
  openUntil: string
}

/** Loans as sheets know them, for a month that is made, or `''` for none. */
export function sheetLoans(call: ReadCall, month: string) {
  const counted = countedLines(call)
  const runs = call.records(Runs).find({ month: { from: '' } })
  const runOf = new Map(runs.map(run => [run.id, run]))
  const current = new Map(runs.filter(({ status }) => status !== 'void').map(run => [run.month, run]))
  // until a voided month is made anew, what it lent is still to be paid back
  const voided = new Map(
    runs
      .filter(run => month && run.status === 'void' && (run.month === month || !current.has(run.month)))
      .sort((one, other) => one.run - other.run)
      .map(run => [run.month, run.id]),
  )

  return {
    /** The first month whose sheet lent somebody something. */
    firstLent: (profile: string) =>
      counted.first({ profile, 'bonusSplit.adv': { from: 1 } }, { by: 'month' })?.month,

    since: (profile: string, from: string) =>
      counted
        .find({ profile, month: { from } })
        .filter(one => one.month !== month)
        .map(onSheet),

    /** Of lines that were voided, or taken off this month. */
    gone(profile: string): LoanOnSheet[] {
      const lines = voided.size ? call.records(Lines).find({ profile, isVoid: true }) : []
      const gone = lines.filter(line => voided.get(line.month) === line.run).map(onSheet)
      const takenOff = current.get(month)?.settledUntil?.findLast(one => one.profile === profile)
      if (!takenOff) return gone
      const { lent = 0, kept = 0, to: at } = takenOff
      const line = { month, lent, kept, isLeftOut: false, at }
      return [
        ...gone.filter(one => one.month !== month),
        { ...line, filledAt: NEVER, openedAt: NEVER, openUntil: at },
      ]
    },
  }

  function onSheet(line: StoredLine): LoanOnSheet {
    const { run, month, bonusSplit, loanBack, opened, before } = line
    const { filledAt = '', status, approved, wasPaid } = runOf.get(run) ?? {}
    const { fixedOn } = (opened ?? before)?.fixed ?? {}
    const lent = bonusSplit.adv ?? 0
    return {
      ...{ month, lent, kept: keptOf(line), isLeftOut: lent < (loanBack?.amount ?? 0) },
      at: fixedOn ? `${fixedOn}T18` : (approved?.at ?? NEVER),
      filledAt,
      openedAt: wasPaid?.at ?? filledAt,
      openUntil: (status !== 'reopened' && approved?.at) || NEVER,
    }
  }
}

/** What was paid too much is kept back with the loan. */
const keptOf = ({ loan, overpaid }: StoredLine) => loan - (overpaid?.amount ?? 0)

export const NEVER = '9'
