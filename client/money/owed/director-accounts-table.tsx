/*
 * Lays out one row per director and a closing row of totals, with the amounts of both drawn by the
 * same helper so that their columns line up. It loads and computes nothing: rows and totals come
 * ready in `accounts`.
 */
import { shortDate } from '../../../model/dates'
import type { DirectorAccounts, DirectorRow } from '../../../model/money/founder'
import { translate } from '../../core/strings'
import { Card } from '../../ui/layout'
import { MoneyAmount } from '../kit/money-amount'
import { FigureBadge } from './figure-badge'

/**
 * The order has to follow the cells: the first four labels head what `Amounts` draws and the last
 * heads the agreed figure. The labels are also the React keys, so no two may be the same.
 */
const COLUMNS = [
  translate('directors.loan'),
  translate('directors.current'),
  translate('directors.owes'),
  translate('directors.net'),
  translate('directors.asserted'),
]

/** The directors side by side, where there is room for it. */
export const DirectorAccountsTable = ({ accounts: { rows, totals } }: { accounts: DirectorAccounts }) => (
  <Card>
    <table data-vexo-money="" className="w-full text-left text-sm">
      <thead className="bg-surface text-compact text-muted">
        <tr>
          <th scope="col" className="px-4 py-2 font-medium">
            Director
          </th>
          {COLUMNS.map(label => (
            <th key={label} scope="col" className="px-4 py-2 text-right font-medium">
              {label}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {rows.map(row => (
          <tr key={row.party_id} className="border-line border-t align-top">
            <th scope="row" className="px-4 py-3 font-medium">
              {row.name}
              {row.places.map(({ label, net_p }) => (
                <span key={label} className="block font-normal text-compact text-muted">
                  {label}: <MoneyAmount p={net_p} />
                </span>
              ))}
            </th>
            <Amounts of={row} />
            <td className="px-4 py-3 text-right">
              <Figure assertion={row.assertion} />
            </td>
          </tr>
        ))}
      </tbody>
      <tfoot>
        <tr className="border-line border-t">
          <th scope="row" className="px-4 py-3 font-semibold">
            Total
          </th>
          <Amounts of={totals} />
          <td />
        </tr>
      </tfoot>
    </table>
  </Card>
)

/**
 * Draws four cells without a row of its own, so it must stand inside a `tr`. Typed by the totals,
 * it takes a director's row as well, since that has the same four fields. With the name before it
 * and one cell after it, a row comes to six cells; the footer's last one is left empty, as agreed
 * figures are not added up. The index can serve as key because the list is fixed.
 */
const Amounts = ({ of: { loan_p, current_p, owes_p, net_p } }: { of: DirectorAccounts['totals'] }) => (
  <>
    {[loan_p, current_p, owes_p].map((amount, column) => (
      <td key={column} className="px-4 py-3 text-right">
        <MoneyAmount p={amount} />
      </td>
    ))}
    <td className="px-4 py-3 text-right">
      <MoneyAmount p={net_p} strong tone />
    </td>
  </>
)

/**
 * A director without an agreed figure gets a dash. Otherwise the amount is shown with two
 * decimals, above its day and badge.
 */
function Figure({ assertion }: Pick<DirectorRow, 'assertion'>) {
  if (!assertion) return <span className="text-muted">—</span>
  return (
    <span className="grid justify-items-end gap-1">
      <MoneyAmount p={assertion.amount_p} decimals={2} />
      <span className="text-compact text-muted">on {shortDate(assertion.as_of)}</span>
      <FigureBadge {...assertion} />
    </span>
  )
}
