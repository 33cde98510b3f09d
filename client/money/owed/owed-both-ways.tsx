/*
 * Draws two bars on one scale, what others owe the company and what it owes, with the net above
 * and a legend beside them. Balances from useOwed and from acc.director.get are filtered by sign
 * and turned into Part values with positive amounts, which Bar and Key then draw. A click on a bar
 * part or a legend row hands its tab to onTab, so the page that owns the tabs does the switching.
 */
import { formatMoney } from '../../../model/money-text'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { seriesColor } from '../../ui/charts/colors'
import { Section } from '../../ui/layout'
import { MoneyAmount } from '../kit/money-amount'
import { useOwed } from './use-owed'

/**
 * Both greys are mixed from --ink, so they follow that variable; the directors take series colours
 * instead.
 */
const TO_US = 'color-mix(in srgb, var(--ink) 70%, transparent)'
const WE_OWE = 'color-mix(in srgb, var(--ink) 35%, transparent)'

interface Part {
  tab: 'us' | 'we' | 'dir'
  label: string
  /**
   * Kept at zero or above: what the company owes is turned positive before it gets here, since a
   * width can't be negative.
   */
  amount: Poisha
  color: string
}

interface OnTab {
  onTab(tab: Part['tab']): void
}

/** What others owe the company beside what it owes them; each part opens its tab. */
export function OwedBothWays({ onTab }: OnTab) {
  const { data: owed } = useOwed()
  const { data: accounts } = useLoaded(() => rpc('acc.director.get'), [], { seenAs: 'money:directors' })
  // Both answers are needed for the net, so nothing is drawn until both are there.
  if (!owed || !accounts) return null
  // A customer who paid ahead has a negative balance and is left out, not set off: 1,000 and -400
  // give 1,000, not 600.
  const customers = owed.to_us.filter(({ net_p }) => net_p > 0)
  // The sign runs the other way on this side: below zero is what the company owes.
  const owing = owed.we_owe.filter(({ net_p }) => net_p < 0)
  // Colours are given by place before the filter, so a director keeps the same colour when someone
  // earlier in the list drops out.
  const directors = accounts.rows
    .map(
      ({ name, net_p }, place): Part => ({
        ...{ tab: 'dir', label: name, amount: net_p, color: seriesColor(place) },
      }),
    )
    .filter(({ amount }) => amount > 0)
  const toUs: Part = {
    tab: 'us',
    label: translate('money.owed.toUs'),
    amount: sumOf(customers),
    color: TO_US,
  }
  // The sum of these rows is negative, so it is turned round: -300 becomes 300.
  const weOwe: Part = {
    tab: 'we',
    label: translate('money.owed.weOwe'),
    amount: poisha(-sumOf(owing)),
    color: WE_OWE,
  }
  const toDirectors = totalOf(directors, ({ amount }) => amount)
  // The larger side fills its bar and the other is measured against it. With 1,000 owed to the
  // company and 1,700 owed by it, the first bar is about 59% wide.
  const most = Math.max(toUs.amount, weOwe.amount + toDirectors)
  // Zero means nobody owes anything either way; leaving here also keeps Bar from dividing by zero.
  if (!most) return null
  // An exact balance of zero takes the "Owed to the company, net" wording.
  const net = toUs.amount - weOwe.amount - toDirectors
  return (
    <Section title="What is owed, both ways" tour="owed-ring">
      <div
        data-vexo-money=""
        className="grid gap-x-10 gap-y-6 rounded-lg border border-line bg-card p-5 md:grid-cols-[3fr_2fr]"
      >
        <div className="grid grid-cols-1 content-start gap-4">
          <div>
            <p className="text-compact text-muted">
              {net < 0 ? 'The company owes, net' : 'Owed to the company, net'}
            </p>
            <MoneyAmount p={poisha(Math.abs(net))} strong roll className="text-3xl" />
          </div>
          <Bar label="Owed to the company" parts={[toUs]} most={most} onTab={onTab} />
          <Bar label="Owed by the company" parts={[weOwe, ...directors]} most={most} onTab={onTab} />
        </div>
        <ul className="grid grid-cols-1 content-start gap-1">
          <Key part={toUs} count={plural(customers.length, 'customer')} onTab={onTab} />
          <Key part={weOwe} count={plural(owing.length, 'balance')} onTab={onTab} />
          <Key
            part={{
              ...{ tab: 'dir', amount: toDirectors, color: bandOf(directors) },
              label: directors.length === 1 ? translate('directors.net') : 'Due to directors',
            }}
            count={plural(directors.length, 'director')}
            onTab={onTab}
          />
          {directors.length > 1 &&
            directors.map(({ label, amount, color }, place) => (
              <li key={place} className="flex items-center gap-2 py-0.5 pr-2 pl-7 text-compact text-muted">
                <span className="size-2 shrink-0 rounded-full" style={{ background: color }} />
                <span className="min-w-0 grow truncate">{label}</span>
                <MoneyAmount p={amount} />
              </li>
            ))}
        </ul>
      </div>
    </Section>
  )
}

const sumOf = (rows: { net_p: Poisha }[]) => totalOf(rows, ({ net_p }) => net_p)

/** The colours of all of them, side by side. */
function bandOf(parts: Part[]) {
  // Equal shares whatever the amounts. For an empty list this is Infinity, but no stop is made
  // from it and the fallback colour is used.
  const share = 100 / parts.length
  // Each colour gets a start and an end, which makes hard edges: with two directors, 0% to 50% and
  // 50% to 100%.
  const stops = parts.map(({ color }, place) => `${color} ${place * share}% ${(place + 1) * share}%`)
  return stops.length ? `linear-gradient(to right, ${stops.join(', ')})` : seriesColor(0)
}

/**
 * Parts of zero are left out, because the minimum width would still draw them as a sliver.
 */
function Bar({ label, parts, most, onTab }: OnTab & { label: string; parts: Part[]; most: number }) {
  return (
    <div className="grid grid-cols-1 gap-1.5 text-sm">
      <p className="flex justify-between gap-3">
        {label}
        <MoneyAmount p={totalOf(parts, ({ amount }) => amount)} strong />
      </p>
      <div className="flex h-6 gap-0.5 overflow-clip rounded-sm bg-surface">
        {parts
          .filter(({ amount }) => amount > 0)
          .map(({ tab, amount, color, ...part }, place) => {
            // The company's own side is named after the bar and the other parts after themselves,
            // as in "Lipi: ৳500". The button has no text, so this is also its accessible name.
            const words = `${tab === 'us' ? label : part.label}: ${formatMoney(amount, { decimals: 0 })}`
            return (
              <button
                key={place}
                type="button"
                title={words}
                aria-label={words}
                onClick={() => onTab(tab)}
                className="no-hit min-w-1 -outline-offset-2"
                style={{ width: `${(100 * amount) / most}%`, background: color }}
              />
            )
          })}
      </div>
    </div>
  )
}

/**
 * One legend row, clickable like the bar part it explains. With an amount of zero the count gives
 * way to "Nothing yet".
 */
function Key({ part: { tab, label, amount, color }, count, onTab }: OnTab & { part: Part; count: string }) {
  return (
    <li>
      <button
        type="button"
        onClick={() => onTab(tab)}
        className="flex w-full items-center gap-3 rounded-md px-2 py-1.5 text-left text-sm hover:bg-hover"
      >
        <span className="size-2.5 shrink-0 rounded-xs" style={{ background: color }} />
        <span className="min-w-0 grow">
          {label}
          <span className="block text-compact text-muted">{amount ? count : 'Nothing yet'}</span>
        </span>
        <MoneyAmount p={amount} strong />
      </button>
    </li>
  )
}
