/*
 * Shows the outcome of a simulation: a month's pay and the yearly total, a bar for each month, the
 * lines that make up the pay, and the effect on real people. It is pure display of a SimResult.
 * SimulatedPay lays out the whole, Figure draws one amount, and Impact compares total pay before
 * and after. While a newer answer is awaited the old one stays visible, faded and marked busy.
 */
import { monthAbbr } from '../../../../model/dates'
import type { SimResult } from '../../../../model/incentives/methods'
import { monthText } from '../../../../model/incentives/words/month-text'
import { formatTaka } from '../../../../model/money-text'
import { AnimatedNumber } from '../../../ui/animated-number'
import { spreadColor } from '../../../ui/charts/colors'
import { StackedBars } from '../../../ui/charts/stacked-bars'
import { mergeClasses } from '../../../ui/merge-classes'

/**
 * Further lines are summed up as "and N more".
 */
const MOST_LINES = 6
/**
 * Applied after people whose pay stays the same are dropped, so they don't use up places.
 */
const MOST_PEOPLE = 4

/** A sample person's pay, what it's made of, and what the rules would change for everybody. */
export function SimulatedPay({ result, isOld }: { result: SimResult; isOld: boolean }) {
  // The chart is left out when each month's total is zero, and the impact part when it is absent
  // or both of its totals are zero.
  const { first, yearTotal, year, impact } = result
  // Zero or negative when all lines fit, hence the check for more than zero below. With 8 lines, 6
  // are listed and this is 2.
  const more = first.lines.length - MOST_LINES
  return (
    <div
      aria-busy={isOld || undefined}
      className={mergeClasses(
        'mt-4 grid gap-4 border-line border-t pt-4 transition-opacity [:empty+&]:mt-0 [:empty+&]:border-t-0 [:empty+&]:pt-0',
        isOld && 'opacity-55',
      )}
    >
      <dl className="grid grid-cols-2 items-end gap-3">
        <Figure label="They'd earn this month" amount={first.total} />
        <Figure label="Over 12 months" amount={yearTotal} />
      </dl>
      {year.some(({ total }) => total) && (
        <StackedBars
          height={120}
          labels={year.map(({ month }) => monthAbbr(month))}
          series={[{ name: 'Earned', color: spreadColor(0), values: year.map(({ total }) => total) }]}
        />
      )}
      {first.lines.length > 0 && (
        <ul className="grid gap-1.5 text-compact">
          {first.lines.slice(0, MOST_LINES).map(({ text, amount }, place) => (
            <li key={place} className="flex justify-between gap-3">
              <span className="text-muted">{text}</span>
              <span className="num shrink-0">{formatTaka(amount)}</span>
            </li>
          ))}
          {more > 0 && <li className="text-muted">and {more} more</li>}
        </ul>
      )}
      {impact && (impact.before !== 0 || impact.after !== 0) && <Impact impact={impact} />}
    </div>
  )
}

const Figure = ({ label, amount }: { label: string; amount: number }) => (
  <div>
    <dt className="text-compact text-muted">{label}</dt>
    <dd className="num mt-0.5 font-semibold text-xl">
      <AnimatedNumber value={amount} format={formatTaka} />
    </dd>
  </div>
)

/**
 * The caller has already ruled out a missing impact, so the type excludes undefined and null.
 */
function Impact({ impact }: { impact: NonNullable<SimResult['impact']> }) {
  const { month, before, after, people } = impact
  // Positive means the new rules cost more: 50,000 before and 52,000 after gives 2,000, shown with
  // a plus sign in the warning colour. A fall gets the good colour. At zero the text says "(no
  // change)" and the list of people is left out, even if single amounts shifted among them.
  const change = after - before
  return (
    <div className="border-line border-t pt-4 text-compact">
      <h3 className="font-medium">On {monthText(month)}'s real sales</h3>
      <p className="num mt-1 text-muted">
        Total pay would be {formatTaka(after)} instead of {formatTaka(before)}{' '}
        {change ? (
          <span className={`whitespace-nowrap ${change > 0 ? 'text-warn' : 'text-good'}`}>
            ({change > 0 && '+'}
            {formatTaka(change)})
          </span>
        ) : (
          '(no change)'
        )}
        .
      </p>
      {change !== 0 && (
        <ul className="num mt-2 grid gap-1">
          {people
            .filter(person => person.before !== person.after)
            .slice(0, MOST_PEOPLE)
            .map(person => (
              <li key={person.id} className="flex justify-between gap-3">
                <span className="truncate">{person.name}</span>
                <span className="shrink-0 text-muted">
                  {formatTaka(person.before)} → {formatTaka(person.after)}
                </span>
              </li>
            ))}
        </ul>
      )}
    </div>
  )
}
