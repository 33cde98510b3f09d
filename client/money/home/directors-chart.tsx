/*
 * Draws a card with a donut and a list of what is due back to each director. The rows come from
 * one call and are coloured, filtered and sorted once, so the donut, the list and the card's table
 * show the same people in the same order. A click on a slice or on a list row goes to the same
 * place, the dir tab of money.owed.
 */
import { formatMoney } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'
import { lowerFirst } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor } from '../../ui/charts/colors'
import { Donut } from '../../ui/charts/donut'
import { MoneyAmount } from '../kit/money-amount'

/**
 * Takes an amount in poisha and writes it without decimals, for the table and the small print
 * under each name.
 */
const whole = (amount: number) => formatMoney(poisha(amount), { decimals: 0 })

/** What is due back to each director. */
export function DirectorsChart() {
  const { go } = useApp()
  const { data } = useLoaded(() => rpc('acc.director.get'), [], { seenAs: 'money:directors' })
  // The colour is given before the filter and the sort, so it follows a director's place in the
  // reply and not the place on screen. With three directors of whom the second has no figures, the
  // third still gets seriesColor(2), in the donut as in the list. A negative figure counts as a
  // figure, so that row stays. The sort works on the new array from map and filter, and data.rows
  // keeps its order.
  const rows = (data?.rows ?? [])
    .map((row, place) => ({ ...row, color: seriesColor(place) }))
    .filter(({ loan_p, current_p, owes_p }) => loan_p || current_p || owes_p)
    .sort((one, other) => other.net_p - one.net_p)
  // No card at all while the figures load, when they fail to load, or when no director has any.
  // This comes after the hooks, which React needs to run in the same order on each render.
  if (!data || !rows.length) return null
  const open = () => go('money.owed', { tab: 'dir' })
  return (
    <ChartCard
      money
      tour="money-directors"
      title="What the directors put in"
      desc="Due back to each director: what they lent, and what they paid for the company themselves."
      table={{
        cols: [
          'Director',
          translate('directors.loan'),
          translate('directors.current'),
          translate('directors.net'),
        ],
        rows: rows.map(({ name, loan_p, current_p, net_p }) => [
          name,
          ...[loan_p, current_p, net_p].map(whole),
        ]),
      }}
    >
      <Donut
        legend={false}
        size={164}
        center={<MoneyAmount p={data.totals.net_p} compact />}
        centerLabel="Due back in all"
        slices={rows.map(({ party_id, name, net_p, color }) => ({
          ...{ key: party_id, label: name, value: net_p / 100, color, onClick: open },
        }))}
        className="mb-4 justify-center"
      />
      <ul className="grid grid-cols-1 gap-1">
        {rows.map(({ party_id, name, color, net_p, loan_p, current_p, owes_p }) => (
          <li key={party_id}>
            <button
              type="button"
              onClick={open}
              className="flex w-full items-center gap-3 rounded-md px-2 py-2 text-left text-sm hover:bg-hover"
            >
              <span className="size-2.5 shrink-0 rounded-full" style={{ background: color }} />
              <span className="min-w-0 grow">
                <span className="block truncate">{name}</span>
                <span className="block text-compact text-muted">
                  {translate('directors.loan')} {whole(loan_p)},{' '}
                  {current_p < 0
                    ? `took out ${whole(-current_p)}`
                    : `${lowerFirst(translate('directors.current'))} ${whole(current_p)}`}
                  {owes_p ? `, owes ${whole(owes_p)}` : ''}
                </span>
              </span>
              <MoneyAmount p={net_p} strong tone />
            </button>
          </li>
        ))}
      </ul>
    </ChartCard>
  )
}
