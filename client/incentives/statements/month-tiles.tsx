/*
 * Sums a month up in three tiles: its total, its open questions and how many people are paid. The
 * counts are worked out from the month's people at each render, so they follow whatever month is
 * passed in.
 */
import { periodText } from '../../../model/dates'
import type { IncentiveMonth } from '../../../model/incentives/statement'
import { formatTaka } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { openQuestionsOf } from './open-questions'

export function MonthTiles({ month }: { month: IncentiveMonth }) {
  const { go } = useApp()
  const { people, total, locked, payWithSalary } = month
  const name = periodText(month.month)
  // Above zero, the tile gets a warning tone and leads to the questions. At zero it is plain and
  // can't be clicked.
  const questions = openQuestionsOf(month)
  // Zero and negative totals don't count: 600, 300 and -300 make two people earning. This is also
  // the number that the paid count is set against.
  const earning = people.filter(person => person.total > 0).length
  const paid = people.filter(({ status }) => status === 'Paid').length
  return (
    <div data-tour="stm-kpis" data-vexo-money="" className="mb-6">
      <StatTiles
        items={[
          {
            label: `Total for ${name}`,
            value: formatTaka(total),
            info: 'Before tax. Tax on salary-type pay is handled in Salary.',
            sub: `${plural(earning, 'person', 'people')} earning`,
          },
          {
            label: 'Questions open',
            value: questions,
            ...(questions > 0
              ? {
                  tone: 'warn',
                  sub: 'answer before or after approving',
                  onClick: () => go('incentives.disputes'),
                }
              : { sub: 'none waiting' }),
          },
          {
            label: 'Paid',
            value: `${paid} of ${earning}`,
            sub: payWithSalary
              ? `With ${name}'s salary`
              : locked
                ? 'Mark each one when sent'
                : 'Approve first',
          },
        ]}
      />
    </div>
  )
}
