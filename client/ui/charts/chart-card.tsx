/*
 * Frames a chart with its title, description and buttons, and swaps the drawing for a table on
 * request. `money` decides what the assistant gets: without it the figure carries the chart's data
 * in an attribute and offers `ChartExplain`, with it there is only a bare mark and, if given, a
 * fixed text for people. The table serves the switch, the attribute and the explanation alike.
 */
import { ChartLine, Table2 } from 'lucide-react'
import { type ReactNode, useRef, useState } from 'react'
import { mergeClasses } from '../merge-classes'
import { useQuietMode } from '../motion'
import { touchWording } from '../touch-wording'
import { ChartExplain } from './chart-explain'
import { ChartInfo } from './chart-info'
import { type ChartTable, ChartTableView } from './chart-table'

interface ChartCardProps {
  /**
   * Best a plain string: an element is shown as it is, but can't serve as the card's name.
   */
  title: ReactNode
  desc?: ReactNode
  /** such as a switch between views */
  actions?: ReactNode
  /** lets people read the chart as a table, and the assistant explain it */
  table?: ChartTable
  children: ReactNode
  /** while newer data is on its way */
  fade?: boolean
  /** amounts of money, which the assistant never reads */
  money?: boolean
  /** of a chart of money, for people */
  explain?: string
  /** the name a guided tour points at */
  tour?: string
  className?: string
  bodyClass?: string
}

export function ChartCard({
  title,
  desc,
  actions,
  table,
  children,
  fade = false,
  money = false,
  explain,
  tour,
  className,
  bodyClass,
}: ChartCardProps) {
  // Lets `ChartExplain` read the drawn text where there is no table.
  const figure = useRef<HTMLElement>(null)
  const quiet = useQuietMode()
  // Counts only while there is a table; if that goes away, the drawing comes back.
  const [asTable, setAsTable] = useState(false)
  // The first of the two that is a string names the chart for screen readers and the assistant. A
  // title of `<i>Visits</i>` with the description "By day" gives "By day".
  const name = [title, desc].find(text => typeof text === 'string') ?? 'This chart'
  const description = typeof desc === 'string' ? desc : undefined

  return (
    <figure
      ref={figure}
      data-tour={tour}
      {...(money ? { 'data-vexo-money': '' } : { 'data-vexo-chart': capture(name, description, table) })}
      className={mergeClasses(
        'flex min-w-0 flex-col rounded-lg border border-line bg-card p-4 transition-[border-color,box-shadow] duration-200 hover:border-line-strong hover:shadow-raised sm:p-5',
        !quiet && 'vkx-rise',
        className,
      )}
    >
      <figcaption className="mb-4 flex flex-wrap items-start gap-x-4 gap-y-3.5">
        <div className="min-w-0 grow basis-40">
          <p className="font-semibold">{title}</p>
          {desc && <div className="text-compact text-muted">{touchWording(desc)}</div>}
        </div>
        <div className="-my-1.5 -mr-1.5 ml-auto flex min-h-8 items-center gap-1">
          {money ? (
            explain && <ChartInfo text={explain} />
          ) : (
            <ChartExplain title={name} desc={description} table={table} figure={figure} />
          )}
          {actions}
          {table && <TableToggle on={asTable} onToggle={() => setAsTable(!asTable)} />}
        </div>
      </figcaption>
      <div className={mergeClasses('grow transition-opacity duration-200', fade && 'opacity-50', bodyClass)}>
        {asTable && table ? <ChartTableView table={table} label={name} /> : children}
      </div>
    </figure>
  )
}

/**
 * The label tells what a press will do, while `aria-pressed` tells whether the table is shown now.
 */
function TableToggle({ on, onToggle }: { on: boolean; onToggle(): void }) {
  const label = on ? 'Show as chart' : 'Show as table'
  const Icon = on ? ChartLine : Table2
  return (
    <button
      type="button"
      aria-label={label}
      aria-pressed={on}
      title={label}
      onClick={onToggle}
      className="hit grid size-8 place-items-center rounded-md text-faint transition-colors hover:bg-hover hover:text-foreground aria-pressed:text-foreground"
    >
      <Icon className="size-4" aria-hidden="true" />
    </button>
  )
}

/** What the assistant reads of a chart when it looks at the page. */
function capture(title: string, desc = '', table?: ChartTable) {
  // Two forms: JSON with the first 20 rows where there is a table, else the bare title without the
  // description. Whoever reads the attribute has to expect both.
  return table ? JSON.stringify({ t: title, d: desc, c: table.cols, r: table.rows.slice(0, 20) }) : title
}
