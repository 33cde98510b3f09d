/*
 * Compares the sellers of a team, as a sortable table on wide screens and as a list of cards on a
 * phone. SalesTeamTable joins figures and commission through useSellers, holds the sort order, and
 * hands the same sorted rows to either layout. The table's heads send a new order back up, which
 * sorts the rows again; the list has no controls and follows the order last chosen. Columns for
 * meetings and commission appear only where they apply.
 */
import { ArrowDown, ArrowUp, Check } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { JOINER_STAGE_LABELS } from '../../../model/journeys/vocabulary'
import type { CommissionReport } from '../../../model/leads/commission'
import type { LeadsFigures } from '../../../model/leads/figures'
import { meetingWords } from '../../../model/leads/journey'
import { formatTaka } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { seriesColor } from '../../ui/charts/colors'
import { MiniBar } from '../../ui/charts/mini-bar'
import { HScroll } from '../../ui/hscroll'
import { Card } from '../../ui/layout'
import { useIsPhone } from '../../ui/use-media'
import { type Seller, type SellerOrder, sortSellers, useSellers } from './use-sellers'

interface SalesTeamTableProps {
  figures: LeadsFigures
  /**
   * Undefined until the report has loaded; the table then stands without a commission column.
   */
  commission: CommissionReport | undefined
}

/** Every seller in one line, to compare them. */
export function SalesTeamTable({ figures, commission }: SalesTeamTableProps) {
  const sellers = useSellers(figures, commission)
  // Starts with the most customers won at the top. The order is held here and not in the table, so
  // it survives a change between the phone and the wide layout.
  const [sort, setSort] = useState<{ by: SellerOrder; up: boolean }>({ by: 'won', up: false })
  const isPhone = useIsPhone()
  // Either the plural word for meetings or false, so one value both decides whether the column
  // exists and names it.
  const meetings = figures.selling.style !== 'direct' && meetingWords(figures.selling).Ws
  // One visible amount is enough to bring the column in. A commission of 0 counts as visible; only
  // undefined means that the reader may not see it or that it hasn't loaded.
  const hasCommission = sellers.some(seller => seller.commission !== undefined)
  // Has to stay below the hooks, which must run in the same order on every render.
  if (!sellers.length) return null
  // If the rows are sorted by commission and a new report leaves no amount visible, they fall back
  // to customers won. The choice itself stays in the state, so it applies again once amounts are
  // back.
  const shown = sortSellers(sellers, sort.by === 'commission' && !hasCommission ? 'won' : sort.by, sort.up)
  const view = { sellers: shown, meetings, hasCommission }
  return (
    <div data-tour="dash-team">
      <div className="mb-3 flex items-end justify-between gap-4">
        <div>
          <h3 className="font-semibold">Sales team</h3>
          <p className="text-compact text-muted">
            Calls, {meetings && `${meetings.toLowerCase()}, `}customers{hasCommission && ' and commission'}{' '}
            per seller.
          </p>
        </div>
        <span className="num shrink-0 text-compact text-muted">{plural(sellers.length, 'seller')}</span>
      </div>
      {isPhone ? <SellerList {...view} /> : <SellerTable {...view} sort={sort} onSort={setSort} />}
    </div>
  )
}

interface SellersProps {
  sellers: Seller[]
  /** what they are called, where there are any */
  meetings: string | false
  /**
   * True when at least one of the sellers has an amount, so a single row may still lack its own.
   */
  hasCommission: boolean
}

/**
 * The phone layout: each seller is one large button that opens them in the team screen.
 */
function SellerList({ sellers, meetings, hasCommission }: SellersProps) {
  const { go } = useApp()
  return (
    <Card>
      {sellers.map(seller => {
        const { id, name, late, plan, calls, reach, demos, won, paying, commission } = seller
        // Everything inside is a span, even the blocks and grids, because a button may hold only
        // phrasing content and not a div. A rate of reached calls needs at least one call, so
        // without calls a dash stands in place of 0%.
        return (
          <button
            key={id}
            type="button"
            onClick={() => go('leads.team', { who: id })}
            className="no-hit block w-full border-line border-t p-4 text-left first:border-t-0 active:bg-hover"
          >
            <span className="flex items-center gap-3">
              <Avatar id={id} name={name} size={32} />
              <span className="min-w-0 grow">
                <span className="block truncate font-medium">{name}</span>
                <span className="flex items-center gap-2 text-compact text-muted">
                  {plan ? (
                    `${JOINER_STAGE_LABELS[plan.stage] ?? 'Onboarding'} ${plan.pct}%`
                  ) : (
                    <span className="flex items-center gap-1 text-good">
                      <Check aria-hidden="true" className="size-3.5" />
                      Selling
                    </span>
                  )}
                  {late > 0 && <span className="text-bad">{late} late</span>}
                </span>
              </span>
              {hasCommission && commission !== undefined && (
                <span data-vexo-money="" className="num font-medium">
                  {formatTaka(commission)}
                </span>
              )}
            </span>
            <span className="mt-3 grid grid-cols-4 gap-2 text-compact">
              <Small label="Calls">{calls}</Small>
              <Small label="Reached">{calls ? `${reach}%` : '–'}</Small>
              {meetings && <Small label={meetings}>{demos}</Small>}
              <Small label="Customers" hint={paying ? `${paying} all time` : undefined}>
                {won}
              </Small>
            </span>
          </button>
        )
      })}
    </Card>
  )
}

/**
 * One labelled number in a seller's card. It is built of spans too, since it sits within that
 * button.
 */
const Small = ({
  label,
  hint,
  children,
}: {
  label: string
  /**
   * Left out when there is nothing to add, such as for a seller without paying customers.
   */
  hint?: string | undefined
  children: ReactNode
}) => (
  <span className="min-w-0">
    <span className="block truncate text-muted">{label}</span>
    <b className="num font-semibold">{children}</b>
    {hint && <span className="block truncate text-muted text-xs">{hint}</span>}
  </span>
)

interface SellerTableProps extends SellersProps {
  sort: { by: SellerOrder; up: boolean }
  onSort(sort: { by: SellerOrder; up: boolean }): void
}

/**
 * The wide layout. It keeps no order of its own: the rows arrive sorted, and a click on a head
 * only reports the order wanted next.
 */
function SellerTable({ sellers, meetings, hasCommission, sort, onSort }: SellerTableProps) {
  const { go } = useApp()
  // The largest value of a column, which becomes the full length of its bars: with 12, 30 and 0
  // calls it is 30, so the 12 fills two fifths. The 1 keeps the scale above zero when nobody has
  // anything.
  const most = (key: 'calls' | 'demos' | 'won') => Math.max(1, ...sellers.map(seller => seller[key]))
  // Without `by` the head gets no click handler and stays plain text, as for onboarding, which has
  // no sort order.
  const head = (label: string, by?: SellerOrder) => (
    <SortHead
      key={label}
      label={label}
      {...(by && {
        ...{ isOn: by === sort.by, up: sort.up },
        // A click on the current column turns its direction, and a click on another starts with
        // the highest first. From customers descending, one click on customers gives ascending, a
        // second descending again; a click on calls gives calls descending.
        onClick: () => onSort({ by, up: by === sort.by && !sort.up }),
      })}
    />
  )
  return (
    <Card>
      <HScroll snap={false}>
        <table className="w-full min-w-[860px] text-left text-sm">
          <thead className="text-compact text-muted">
            <tr>
              {head('Seller', 'name')}
              {head('Onboarding')}
              {head('Calls', 'calls')}
              {head('Reached', 'reach')}
              {meetings && head(meetings, 'demos')}
              {head('Customers', 'won')}
              {head('Converted', 'conversion')}
              {head('Self-found', 'selfFound')}
              {hasCommission && head('Commission', 'commission')}
            </tr>
          </thead>
          <tbody>
            {sellers.map(seller => {
              const { id, name, late, plan, calls, reach, demos, won, paying, cameIn, conversion } = seller
              const { selfFound, commission } = seller
              // The row is positioned so that the empty button in its first cell can stretch over
              // all of it, which makes the whole row a click target while keeping a real button,
              // with a name, for keyboards and screen readers. In the commission cell, undefined
              // gives a dash and 0 is written as an amount, so "not visible" and "earned nothing"
              // stay apart.
              return (
                <tr
                  key={id}
                  className="relative border-line border-t transition-colors hover:bg-hover [&>td]:px-3 [&>td]:py-2.5"
                >
                  <td>
                    <button
                      type="button"
                      aria-label={`Open ${name}`}
                      onClick={() => go('leads.team', { who: id })}
                      className="no-hit absolute inset-0"
                    />
                    <span className="flex items-center gap-2.5">
                      <Avatar id={id} name={name} size={28} />
                      <span>
                        <span className="block whitespace-nowrap font-medium">{name}</span>
                        {late > 0 && <span className="num block text-bad text-xs">{late} late</span>}
                      </span>
                    </span>
                  </td>
                  <td>
                    {plan ? (
                      <span className="num block w-28 text-compact">
                        {JOINER_STAGE_LABELS[plan.stage] ?? 'Onboarding'} {plan.pct}%
                        <MiniBar value={plan.pct} max={100} className="mt-1" />
                      </span>
                    ) : (
                      <Badge tone="good">Selling</Badge>
                    )}
                  </td>
                  <BarCell value={calls} most={most('calls')} />
                  <td className="num">{calls ? `${reach}%` : '–'}</td>
                  {meetings && <BarCell value={demos} most={most('demos')} color={seriesColor(4)} />}
                  <BarCell
                    value={won}
                    most={most('won')}
                    color={seriesColor(6)}
                    note={paying > 0 && `${paying} all time`}
                  />
                  <td className="num whitespace-nowrap" title={`of ${cameIn} new leads`}>
                    {cameIn ? `${conversion}% of ${cameIn}` : '–'}
                  </td>
                  <td className="num">{selfFound || '–'}</td>
                  {hasCommission && (
                    <td data-vexo-money="" className="num text-right">
                      {commission === undefined ? (
                        <span title="Only their manager, an owner or the People admin sees this">–</span>
                      ) : (
                        formatTaka(commission)
                      )}
                    </td>
                  )}
                </tr>
              )
            })}
          </tbody>
        </table>
      </HScroll>
    </Card>
  )
}

interface SortHeadProps {
  /**
   * Serves as the visible text and, in the caller, as the React key, so the labels of one table
   * must differ.
   */
  label: string
  isOn?: boolean
  up?: boolean
  onClick?(): void
}

/**
 * Renders a button only when it has something to do on a click. The direction is announced through
 * aria-sort on the sorted column alone, and the arrow, hidden from screen readers, shows the same
 * to the eye.
 */
function SortHead({ label, isOn = false, up, onClick }: SortHeadProps) {
  // Chosen for unsorted columns as well, but drawn only when isOn is true.
  const Arrow = up ? ArrowUp : ArrowDown
  return (
    <th
      aria-sort={isOn ? (up ? 'ascending' : 'descending') : undefined}
      className="whitespace-nowrap px-3 py-2.5 font-medium last:text-right"
    >
      {onClick ? (
        <button
          type="button"
          onClick={onClick}
          className="hit inline-flex items-center gap-1 hover:text-foreground"
        >
          {label}
          {isOn && <Arrow aria-hidden="true" className="size-3.5" />}
        </button>
      ) : (
        label
      )}
    </th>
  )
}

interface BarCellProps {
  value: number
  /**
   * The largest value in the column over all sellers, not a limit for this one; it must be above
   * zero to serve as a scale.
   */
  most: number
  color?: string
  /**
   * Read out by screen readers but not drawn. False is allowed so that callers can write a
   * condition with &&.
   */
  note?: string | false
}

/**
 * A number with a bar beside it, so that a column can be compared at a glance. The colour is
 * passed on only when given, which leaves the bar's own default in place otherwise.
 */
const BarCell = ({ value, most, color, note }: BarCellProps) => (
  <td>
    <span className="flex items-center gap-2">
      <span className="num w-7 text-right">{value}</span>
      <MiniBar value={value} max={most} className="w-14" {...(color && { color })} />
      {note && <span className="sr-only">{note}</span>}
    </span>
  </td>
)
