/*
 * Shows the sum of all commission in the period chosen on Home, with bars for the highest earners
 * below it. The period comes from the shared Home context and goes to useCommission, whose report
 * feeds the headline, the caption and the bars alike. Whether the reader may open the incentives
 * screens decides where the card and its bars lead.
 */
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { useApp } from '../../core/app-context'
import { rangeLabel } from '../../core/date-ranges'
import { useHomePeriod } from '../../core/home-period'
import { peekLink } from '../../core/peek-link'
import { AnimatedCount } from '../../ui/animated-number'
import { RankedBars } from '../../ui/charts/ranked-bars'
import { MetricCard } from '../../ui/metric-card'
import { useCommission } from './use-commission'

const SHOWN = 5

/** On Home, for owners: what the sellers earned in the chosen period. */
export function CommissionHomeCard() {
  const { go, allows } = useApp()
  const hasStatements = allows('incentives.home')
  const { range } = useHomePeriod()
  // The caption names the period in `shown`, not `range`, because the old report can stay up while
  // a newly chosen period loads.
  const { commission, shown, error } = useCommission(range)
  // Filtering first drops those who earned nothing and also makes a new array, so the sort doesn't
  // reorder the loaded report. With totals 0, 300 and 900 the bars run 900, 300.
  const earners = (commission?.people ?? [])
    .filter(({ total }) => total > 0)
    .sort((one, other) => other.total - one.total)
  return (
    <MetricCard
      title="Commission"
      link={hasStatements ? 'Incentives' : 'Sales team'}
      to={() => go(hasStatements ? 'incentives.home' : 'leads.team')}
      loading={!commission && !error}
      headline={
        commission && (
          <span data-vexo-money="">
            <AnimatedCount
              value={sumOf(commission.people, ({ total }) => total)}
              format={formatTaka}
              once="home-commission"
            />
          </span>
        )
      }
      caption={commission ? `${rangeLabel(shown).toLowerCase()}, before tax` : 'Commission didn’t load'}
    >
      {earners.length > 0 && (
        <div data-vexo-money="">
          <RankedBars
            stack
            format={formatTaka}
            rows={earners.slice(0, SHOWN).map(({ id, name, total }) => ({
              ...{ key: id, name, value: total },
              ...(hasStatements
                ? {
                    attrs: peekLink('incentives.statement', { name: id }),
                    // Without access to statements the same bar opens that seller in the team
                    // screen instead.
                    onClick: () => go('incentives.statement', { name: id }),
                  }
                : { onClick: () => go('leads.team', { who: id }) }),
            }))}
          />
        </div>
      )}
      {commission && !earners.length && (
        <p className="text-compact text-muted">No commission earned in this period yet.</p>
      )}
    </MetricCard>
  )
}
