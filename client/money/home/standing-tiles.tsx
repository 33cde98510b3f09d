/*
 * Shows four tiles, for cash, runway, the last complete month's result and what is owed both ways,
 * with a line below for directors' own accounts that hold money. The figures arrive worked out;
 * the code here chooses words, signs and what to say when a figure can't be given yet. Clicks on
 * cash, owed and the directors' line change page, while the result tile hands its query to onDrill
 * so that the page can open the detail sheet.
 */
import { monthEnd, monthYear, shortDate, shortDay } from '../../../model/dates'
import { type OverviewFigures, type Runway, runwayText } from '../../../model/money/overview'
import { formatMoney } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'
import { plural, upperFirst } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { translate } from '../../core/strings'
import { StatTiles } from '../../ui/charts/stat-tiles'
import type { DrillStart } from '../drill/drill-sheet'
import { Section } from './section'

/**
 * For amounts that are read by themselves, in full but without decimals.
 */
const whole = (amount: number) => formatMoney(poisha(amount), { decimals: 0 })
/**
 * The compact form, for places where two amounts share a line or one stands inside a sentence.
 */
const short = (amount: number) => formatMoney(poisha(amount), { decimals: 0, compact: true })

interface StandingTilesProps {
  figures: OverviewFigures
  /**
   * Called with a title and a query; the sheet itself belongs to the parent.
   */
  onDrill(start: DrillStart): void
}

export function StandingTiles({ figures, onDrill }: StandingTilesProps) {
  const { go } = useApp()
  const { today, cash, runway, result, owed, hwm_seq } = figures
  // month is a date within the month shown: it also serves as the start of the query below. A
  // change_p of null means there is nothing to compare with, and the tile then has no comparison.
  // Zero is different and reads "no change", without an arrow or a judgement.
  const { month, profit_p, change_p, prev_month, lacks_salaries, drill } = result
  // Money in directors' own accounts is kept out of the cash tile and told separately. Its total
  // can be negative; the wording then switches to what is owed to them, and the amount is written
  // without its sign.
  const { held } = cash
  const { from: books_from } = figures.where_all
  // The result tile has two forms. With books from 2027-03-10 and February as the last complete
  // month, the month's end, 2027-02-28, lies before the start, so a dash and an explanation show.
  // Once March is the month, 2027-03-31 is past the start and the figure shows. A change of -500
  // is written as 500 with "worse", since the words and the arrow carry the direction.
  return (
    <Section tour="money-standing" title="Where things stand" desc={`As of ${shortDate(today)}.`}>
      <StatTiles
        items={[
          {
            label: 'Cash',
            value: whole(cash.total_p),
            info: "Company bank accounts, wallets and cash, each at its own latest known balance: a bank at its last statement, a cash box as counted. Never one date for all, never called “today”. Directors' own accounts are not company cash.",
            sub:
              cash.sub ||
              (cash.places ? `${plural(cash.places, 'place')}, each at its own date` : 'No places yet'),
            onClick: () => go('money.places'),
          },
          {
            label: 'Runway',
            value: runwayValue(runway),
            info: 'At current spending: what the last three complete months cost, without loans, shares and things bought to keep.',
            sub: runwaySub(runway),
          },
          monthEnd(month) < books_from
            ? {
                label: 'Profit or loss',
                value: '—',
                sub: `Shows once ${monthYear(books_from)} is over, the first month of your books`,
              }
            : {
                label: `Profit or loss, ${monthYear(month)}`,
                value: whole(profit_p),
                info: 'Profit or loss of the last complete month, from the books (income less costs, including costs founders paid personally). Tap for what made it.',
                polarity: 'finance',
                ...(lacks_salaries && { sub: 'Without its salaries: they aren’t in the books yet' }),
                ...(change_p !== null && {
                  delta: {
                    text: change_p ? short(Math.abs(change_p)) : 'no change',
                    up: change_p ? change_p > 0 : null,
                    good: change_p ? change_p > 0 : null,
                    ...(change_p && { words: change_p > 0 ? 'better' : 'worse' }),
                    vs: monthYear(prev_month).split(' ')[0] ?? '',
                  },
                }),
                // The dates and hwm come after the spread, so they win over anything of the same
                // name in drill. hwm_seq is taken from the same figures as the tile, which ties
                // the details to the number that was clicked.
                onClick: () =>
                  onDrill({
                    title: `Profit or loss, ${monthYear(month)}`,
                    spec: { ...drill, from: month, to: monthEnd(month), hwm: hwm_seq },
                  }),
              },
          {
            label: `${translate('money.owed.toUs')} · ${translate('money.owed.weOwe')}`,
            // two numbers don't roll as one: they'd never break into two lines
            value: (
              <span className="sm:text-lg">
                {short(owed.to_us_p)} · {short(owed.we_owe_p)}
              </span>
            ),
            sub: lateText(owed),
            onClick: () => go('money.owed', { tab: 'us' }),
          },
        ]}
      />
      {held.places.length > 0 && (
        <button
          type="button"
          onClick={() => go('money.owed', { tab: 'dir' })}
          className="mt-3 w-full rounded-lg border border-line-strong border-dashed px-4 py-3 text-left text-sm hover:bg-hover"
        >
          {translate(held.total_p < 0 ? 'places.owedTo' : 'places.held')}:{' '}
          <strong className="num">{whole(Math.abs(held.total_p))}</strong>{' '}
          <span className="text-muted">
            (
            {held.places
              .map(({ name, as_of }) =>
                as_of ? `${name}, ${translate('places.asOf', { d: shortDay(as_of) })}` : name,
              )
              .join(' · ')}
            )
          </span>
        </button>
      )}
    </Section>
  )
}

/**
 * Each side is named only if something is overdue there. With neither, the joined text is empty
 * and the fallback takes over.
 */
const lateText = ({ to_us_overdue_p, we_owe_overdue_p }: OverviewFigures['owed']) =>
  [
    to_us_overdue_p > 0 && `${whole(to_us_overdue_p)} owed to us is late`,
    we_owe_overdue_p > 0 && `${whole(we_owe_overdue_p)} we owe is late`,
  ]
    .filter(Boolean)
    .join(' · ') || 'Nothing is late'

/**
 * The order of the tests matters: too little history rules out any answer, and income that covers
 * costs makes a number of months pointless. The word "about" is dropped to keep the tile short, so
 * "about 5 months" would read "5 months".
 */
function runwayValue({ enough, positive, months_x10 }: Runway) {
  if (!enough) return 'Not enough history'
  if (positive) return 'Money in covers costs'
  return months_x10 === null ? '—' : upperFirst(runwayText(months_x10).replace('about ', ''))
}

/**
 * Goes through the same cases as runwayValue, so the line below fits the value above it. A
 * positive runway passes the second test even without months_x10, because it still has a spending
 * figure to show.
 */
function runwaySub({ enough, positive, months_x10, cautious_x10, burn_p, history_from }: Runway) {
  if (!enough) return `Needs 3 complete months of books (from ${monthYear(history_from)})`
  if (!positive && months_x10 === null) return 'Shows once the books hold what you spend: import a statement'
  // cautious_x10 is the runway left once the next 30 days' dues are paid; null means that income
  // covers the costs even so.
  const after =
    cautious_x10 === null
      ? 'Money coming in covers the running costs'
      : `${upperFirst(runwayText(cautious_x10))} after paying what's due in 30 days`
  // Ends with the monthly spending in both cases, so the reader can see what the runway was
  // reckoned on.
  return `${after} · spending ${short(burn_p)} a month`
}
