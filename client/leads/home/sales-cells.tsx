/*
 * Builds the rows of headline numbers that the sales section puts in its metric band, one set for
 * those who run sales and one for a seller. Both are plain functions from loaded figures to cells,
 * with no state or loading of their own. Cells that don't apply are left out by spreading an empty
 * list, so the number of cells varies with the selling style, the reader and the revenue at hand.
 */
import type { LeadsFigures } from '../../../model/leads/figures'
import { meetingWords } from '../../../model/leads/journey'
import { formatTaka } from '../../../model/money-text'
import { percentOf, sumOf } from '../../../model/numbers'
import { pluralWord } from '../../../model/words'
import type { AppContext, Go } from '../../core/app-context'
import { RingChart } from '../../ui/charts/ring-chart'
import { SparkBars } from '../../ui/charts/spark-bars'
import type { MetricCell } from '../../ui/metric-band'

/** For whoever runs sales: those of the whole team; owners see what it brings in place of the meetings. */
export function managerCells(
  figures: LeadsFigures,
  { isOwner, go }: { isOwner: boolean; go: Go },
): MetricCell[] {
  // The charts in the cells below are drawn only above zero. For calls this matters because the
  // ring gets answered / total, and 0 / 0 would be NaN; 30 of 40 gives 0.75.
  const { days, funnel, total, answered, people, customers, meetings, selling } = figures
  const { w, Ws, ws } = meetingWords(selling)
  // Selling in the direct style has no meetings, so both the meetings cell and the "from … booked"
  // line depend on this.
  const meets = selling.style !== 'direct'
  const found = sumOf(people, ({ selfFound }) => selfFound)
  return [
    {
      ...{ label: 'New leads', value: funnel.in, sub: `${found} found by sellers themselves` },
      art: funnel.in > 0 && <SparkBars values={days.map(({ cameIn }) => cameIn)} />,
      to: () => go('leads.list', { tab: 'all' }),
    },
    {
      ...{ label: 'Calls', value: total, sub: `${percentOf(answered, total)}% reached someone` },
      art: total > 0 && <RingChart value={answered / total} size={52} stroke={5} label="Reached someone" />,
      to: () => go('leads.team'),
    },
    ...(meets && !isOwner
      ? [
          {
            ...{ label: `${Ws} booked`, value: meetings.booked, sub: `${meetings.joined} held` },
            // Owners don't get this cell; the number booked moves into the line under their new
            // customers.
            to: () => go('leads.journey'),
          },
        ]
      : []),
    {
      ...{ label: 'New customers', value: customers.won, tone: customers.won > 0 ? 'good' : undefined },
      sub:
        isOwner && meets
          ? `from ${meetings.booked} ${pluralWord(meetings.booked, w, ws)} booked`
          : `${customers.paying} paying in total`,
      to: () => go('leads.journey', { ph: 'customer' }),
    },
    ...(isOwner ? revenueCell(figures) : []),
  ]
}

/**
 * Gives a list rather than a cell, so that the caller can spread it and add nothing when there is
 * no revenue.
 */
function revenueCell({ revenue }: LeadsFigures): MetricCell[] {
  if (!revenue) return []
  const { monthly, once, isRecurring } = revenue
  // For recurring sales the monthly value is the headline and one-off sales are only mentioned:
  // monthly 5000 and once 2000 shows 5000, with "plus" 2000 in the line below. Otherwise the
  // one-off sum is itself the headline.
  return isRecurring
    ? [
        {
          ...{ label: 'New monthly revenue', money: monthly },
          sub: `before VAT${once > 0 ? ` · plus ${formatTaka(once)} one-off` : ''}`,
          info: 'Monthly value of everything sold in this period that is billed monthly or yearly (yearly ÷ 12), from Settings › Products and prices. One-off sales are shown apart.',
        },
      ]
    : [
        {
          ...{ label: 'New revenue', money: once, sub: 'before VAT' },
          info: 'The price of everything sold in this period, from Settings › Products and prices.',
        },
      ]
}

/** For a seller: their own. */
export function sellerCells(
  { today: { doneToday, target }, meetings, customers, selling }: LeadsFigures,
  commission: number,
  { go, allows }: Pick<AppContext, 'go' | 'allows'>,
): MetricCell[] {
  // A target of 0 counts as reached, since doneToday >= 0 holds, but gets no ring because the
  // share would divide by zero. With 30 calls of 40 the ring stands at 0.75 and the tone stays
  // neutral until the 40th.
  return [
    {
      ...{ label: 'Calls today', value: doneToday, sub: `target ${target}` },
      tone: doneToday >= target ? 'good' : undefined,
      art: target > 0 && (
        <RingChart value={doneToday / target} size={52} stroke={5} label="Of today's target" />
      ),
      to: () => go('leads.today'),
    },
    ...(selling.style === 'direct'
      ? []
      : [
          {
            ...{ label: `${meetingWords(selling).Ws} booked`, value: meetings.booked },
            to: () => go('leads.journey'),
          },
        ]),
    { label: 'New customers', value: customers.won, tone: customers.won > 0 ? 'good' : undefined },
    {
      ...{ label: 'My commission', money: commission, sub: 'this period' },
      // Readers without access to the incentives home are sent to the team screen.
      to: () => go(allows('incentives.home') ? 'incentives.home' : 'leads.team'),
    },
  ]
}
