/*
 * Shows a month's total beside a short text on its payment. The text is chosen from the
 * statement's status and from whether the month is over, which is judged against the current month
 * at each render.
 */
import { dayOfMoment, monthYear, shortDay } from '../../../model/dates'
import type { IncentiveStatement } from '../../../model/incentives/statement'
import { formatTaka } from '../../../model/money-text'
import { AnimatedCount } from '../../ui/animated-number'
import { Card } from '../../ui/layout'
import { currentMonthBd } from '../use-by-month'

/** What the month comes to, and what becomes of it. */
export function TotalCard({ statement }: { statement: IncentiveStatement }) {
  const { month, total, locked, payoutTo } = statement
  // Compared as text, which follows the calendar as long as months are written like 2026-11.
  const isOver = month < currentMonthBd()
  const state = stateText(statement, isOver)
  return (
    <Card tour="st-total" className="mb-8">
      <div className="grid gap-3 p-4 sm:flex sm:items-end sm:justify-between sm:gap-6 sm:p-5">
        <div>
          <p className="text-compact text-muted">
            {monthYear(month)}
            {!locked && !isOver && ' so far'}
          </p>
          <p data-vexo-money="" className={`num font-semibold text-3xl ${total < 0 ? 'text-bad' : ''}`}>
            <AnimatedCount value={total} format={formatTaka} />
          </p>
        </div>
        <div className="text-compact text-muted empty:hidden sm:text-right">
          {payoutTo && <p>Paid to {payoutTo}</p>}
          {state && <p>{state}</p>}
        </div>
      </div>
    </Card>
  )
}

function stateText({ status, payWithSalary, month, paidAt, paidRef }: IncentiveStatement, isOver: boolean) {
  // Checked before the status, so a month that goes with the salary says so whatever its status
  // is.
  if (payWithSalary) return `Comes with the salary of ${monthYear(month)}`
  if (status === 'Paid') return `Paid ${shortDay(dayOfMoment(paidAt))}${paidRef && ` · ref ${paidRef}`}`
  // Empty on purpose: no paragraph is drawn, and without a payout line the whole block hides
  // itself.
  if (status === 'Approved') return ''
  return isOver ? 'Waiting for an owner to approve' : 'Still adding up. Approved after the month ends.'
}
