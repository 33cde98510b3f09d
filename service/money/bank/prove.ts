/*
 * Checks a statement against itself by walking its lines with a running balance, and returns what
 * doesn't fit as problems rather than refusing it. Typed balances go before those of the file,
 * each on its own. A null balance is unknown, not zero.
 */
import type { BalanceSource, StatementProblem, StatementRow } from '../../../model/money/bank-statement'
import { formatMoney } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'
import type { ReadStatement } from './reading/read-rows'

/** Balances that somebody typed from the printed statement. */
export interface TypedBalances {
  opening_p: number | null
  closing_p: number | null
}

export interface Proof {
  /** where it doesn't add up, the first first */
  problems: StatementProblem[]
  /** what the account held after the last line */
  closing_p: number | null
  source: BalanceSource
}

/** Holds a statement to its own balances: the opening one, that of each line, the closing one and its totals. */
export function prove(
  statement: ReadStatement,
  typed: TypedBalances = { opening_p: null, closing_p: null },
): Proof {
  const { rows, totals } = statement
  const source = typed.opening_p !== null || typed.closing_p !== null ? 'typed' : 'file'
  const opening = typed.opening_p ?? statement.opening_p
  const closing = typed.closing_p ?? statement.closing_p
  const faults = [...statement.faults]
  if (!rows.length)
    return {
      problems: [...faults, { text: 'There are no lines with a date and an amount.' }],
      closing_p: closing,
      source,
    }

  let held = opening
  let isHeld = false
  for (const [at, { amount_p, balance_p }] of rows.entries()) {
    if (balance_p !== null) {
      if (held !== null && held + amount_p !== balance_p) faults.push(broken(rows, at, held))
      // Turns true once a printed balance had an earlier one to be compared with, or stands on the
      // only line. Until then no line has been tested, and both an opening and a closing balance
      // are needed.
      isHeld ||= held !== null || rows.length === 1
      // Goes on from the printed balance even where it differed, so one missing line is reported
      // once and not again at every line after it.
      held = balance_p
    } else if (held !== null) held += amount_p
    if (faults.length > MOST) break
  }
  if (closing !== null && held !== null && held !== closing)
    faults.push({
      text: `The lines end at ${money(held)}, the closing balance says ${money(closing)}.`,
      cause: 'lines are missing, or the balance is of another day',
    })
  if (totals) {
    // Both directions are summed as positive figures: for lines of -300 and 500, sum(-1) is 300
    // and sum(1) is 500.
    const sum = (sign: 1 | -1) => rows.reduce((all, { amount_p }) => all + Math.max(0, amount_p * sign), 0)
    if (sum(-1) !== totals.out_p || sum(1) !== totals.in_p)
      faults.push({
        text: `The lines come to ${money(sum(-1))} out and ${money(sum(1))} in, the totals say ${money(totals.out_p)} and ${money(totals.in_p)}.`,
        cause: 'lines are missing',
      })
  }
  if (!isHeld && (opening === null || closing === null))
    faults.push({
      text: 'The file has no balances to hold its lines against.',
      cause: 'an export without them. Type the opening and the closing balance that the statement shows',
    })
  return { problems: faults, closing_p: held ?? closing, source }
}

const MOST = 200

const money = (amount: number) => formatMoney(poisha(amount))

/** What most often breaks a row of balances. */
function broken(rows: StatementRow[], at: number, held: number): StatementProblem {
  const { n, amount_p, balance_p } = rows[at] as StatementRow
  const before = rows[at - 1]
  // From 1,000, a line read as 200 in that was really money out leads to 800: 800 - 1,000 - 200 is
  // -400, twice the amount the other way, so the signs are mixed up. A printed 1,500 would leave
  // 300 for a missing line.
  const missing = (balance_p ?? 0) - held - amount_p
  const isTwice = before && before.amount_p === amount_p && before.balance_p === balance_p
  return {
    row: n,
    text: `Row ${n}: ${money(held)} and ${money(amount_p)} make ${money(held + amount_p)}, the statement says ${money(balance_p ?? 0)}.`,
    cause: isTwice
      ? 'this line stands there twice'
      : missing === -2 * amount_p
        ? 'money in and money out are mixed up'
        : `a line of ${money(missing)} is missing before it, or a figure was read wrongly`,
  }
}
