/*
 * Turns a ledger dataset into a table for printing: for each account a row with its opening
 * balance, its lines by date with a running balance, and a row with its closing one. Opening and
 * closing come from the dataset, the lines between from the store, so both must cover the same
 * period and postings.
 */
import { groupBy } from '../../../model/group-by'
import { accountLabel, CHART } from '../../../model/money/chart'
import type { ReportDataset } from '../../../model/money/reports'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { partyNames } from '../contacts/parties'
import { Journals, Lines } from '../ledger/ledger-records'
import { unseenPay, withoutPay } from '../ledger/unseen-pay'
import type { PrintedTable } from './printed-files'

/** Every line of a period under its account, between what the account held before and after. */
export function ledgerTable(
  call: ReadCall,
  { title, lines: accounts, params: { from = '', to }, hwm_seq }: ReportDataset,
  most: number,
): PrintedTable {
  const codes = CHART.map(({ code }) => code)
  // The upper bound on posted keeps out lines that were posted after the dataset's mark.
  const where = { account: { in: codes }, date: { from, to }, posted: { to: hwm_seq } }
  const lines = call.records(Lines)
  // Counted before anything is loaded, so a period that is too long costs little. Lines that are
  // hidden later count too.
  const count = lines.count(where)
  if (count > most)
    refuse(
      `${count.toLocaleString('en-IN')} lines are too many for one file, which takes ${most.toLocaleString('en-IN')}. Pick a shorter period.`,
    )
  const shown = withoutPay(lines.find(where, { by: 'date' }), unseenPay(call))
  const posted = groupBy(shown, ({ account }) => account)
  const journals = new Map(
    call
      .records(Journals)
      .find({ date: { from, to } })
      .map(journal => [journal.id, journal]),
  )
  const nameOf = partyNames(call)
  const held = (label: string, balance: Poisha) => ({
    cells: ['', '', label, '', null, null, balance],
    ...{ strong: true, level: 0 },
  })
  return {
    title,
    columns: ['Date', 'No.', 'What', 'Contact', 'Debit', 'Credit', 'Balance'],
    rows: accounts.flatMap(({ key, label, code = '', values_p: [opening, , closing] }) => {
      // belongs to no account
      if (key === 'earlier') return [held(label, opening ?? poisha(0))]
      if (!code) return []
      let balance = opening ?? poisha(0)
      return [
        held(`${code}  ${accountLabel(code)}, at the start`, balance),
        ...(posted.get(code) ?? []).map(({ date, journal, text, party, net }) => {
          // Net is positive for a debit: from 500, a net of -200 shows 200 under credit and a
          // balance of 300.
          balance = poisha(balance + net)
          // What the line itself says comes before what its journal says, for the text and the
          // contact alike.
          const { no = '', what = '', party: other = '' } = journals.get(journal) ?? {}
          return {
            cells: [date, no, text || what, nameOf(party || other), ...sidesOf(net), balance],
            ...{ strong: false, level: 0 },
          }
        }),
        held(`${code}  At the end`, closing ?? poisha(0)),
      ]
    }),
  }
}

/**
 * Gives debit and credit, one of them blank: 500 becomes 500 and none, -500 becomes none and 500.
 */
const sidesOf = (net: Poisha) => (net > 0 ? [net, null] : [null, poisha(-net)])
