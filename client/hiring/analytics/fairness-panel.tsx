/*
 * Compares approval rates between the groups that answered the optional gender question. While the
 * figures are marked hidden, a note with the count so far takes the chart's place. Otherwise
 * verdictOf turns the comparison into a sentence, and the bars below show each group's rate. The
 * comparison itself arrives with the figures; here it is just put into words.
 */
import { type FairnessFigures, NO_GENDER } from '../../../model/hiring/analytics'
import { percentOf } from '../../../model/numbers'
import { upperFirst } from '../../../model/words'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor, statusColor } from '../../ui/charts/colors'
import { ChartNote } from '../../ui/charts/report-layout'
import { countText, percentText } from '../kit/figure-texts'
import { AnalyticsSection } from './section'
import type { Drill } from './use-analytics'

/** Whether applicants are hired alike, by their answer to the optional question. */
export function FairnessPanel({ fairness, drill }: { fairness: FairnessFigures; drill: Drill }) {
  // Whether to hide comes with the figures. The 20 and the 5 in the texts are only wording, so
  // they must be kept in step with the limits that the figures were made with.
  const { hidden, n, groups, fourFifths } = fairness
  // At least 1, so that no groups, or rates that are all 0, can't lead to a division by zero. With
  // rates of 40 and 30, the second group's share of the highest is 75%.
  const highest = Math.max(1, ...groups.map(({ rate }) => rate))
  const { text, tone } = verdictOf(fourFifths)
  return (
    <AnalyticsSection id="fairness" title="Fairness">
      {hidden && (
        <ChartNote>
          Shows once 20 applications have been sent ({n} so far). Small groups give misleading rates.
        </ChartNote>
      )}
      {!hidden && (
        <ChartCard
          title="Approval rate by gender"
          desc="Only applicants who were decided on. An answer that fewer than 5 gave is left out."
          table={{
            cols: ['Group', 'Decided', 'Approved', 'Rate', 'Share of the highest'],
            rows: groups.map(({ gender, applicants, approved, rate }) => [
              ...[labelOf(gender), applicants, approved, percentText(rate), `${percentOf(rate, highest)}%`],
            ]),
          }}
        >
          <p className={`mb-3 text-sm ${tone}`}>{text}</p>
          <BarList
            max={100}
            emptyText="Too few were decided on."
            rows={groups.map(({ gender, applicants, approved, rate }) => ({
              ...{ key: gender, label: labelOf(gender), value: rate, display: percentText(rate) },
              aside: `${countText(approved)} of ${countText(applicants)}`,
              color: gender === NO_GENDER ? statusColor('quiet') : seriesColor(0),
              // The filter carries no gender, so each bar opens the same list of approved
              // applicants.
              onClick: () => drill({ status: 'approved' }),
            }))}
          />
        </ChartCard>
      )}
    </AnalyticsSection>
  )
}

/**
 * Those who gave no answer are a group of their own, also set apart by a quiet color in the chart.
 */
const labelOf = (gender: string) => (gender === NO_GENDER ? "Didn't say" : upperFirst(gender))

/**
 * Has three outcomes, so null must be tested first: it is falsy too, and would otherwise be
 * reported as a group falling below 80%.
 */
function verdictOf(fourFifths: FairnessFigures['fourFifths']) {
  if (fourFifths === null) return { text: 'Not enough answers in two groups to compare.', tone: 'text-muted' }
  return fourFifths
    ? { text: "Every group is within 80% of the top group's rate.", tone: 'text-good' }
    : {
        text: "One group is below 80% of the top group's rate: look at which step screens it out.",
        tone: 'text-bad',
      }
}
