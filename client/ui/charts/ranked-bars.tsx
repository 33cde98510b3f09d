/*
 * Sorts rows by value and lists them with their rank, name, bar and formatted value. The list sets
 * up the columns and the rows take them over as subgrids, so bars and figures line up from row to
 * row. Pickable wraps the content of a row and makes it a button if the row has an onClick.
 */
import type { ComponentProps, ReactNode } from 'react'
import type { NumberFormat } from '../../../model/numbers'
import { mergeClasses } from '../merge-classes'
import { Pickable } from './pickable'

interface RankedRow {
  /**
   * Serves as the React key, so it must be unique within the list.
   */
  key: string
  name: string
  sub?: ReactNode
  value: number
  color?: string
  onClick?(): void
  /** for the row's element, such as the name a guided tour points at */
  attrs?: ComponentProps<'div'> & { [attribute: `data-${string}`]: string }
}

interface RankedBarsProps {
  rows: RankedRow[]
  /** after each value */
  unit?: string
  format?: NumberFormat
  /** puts the bars under the names */
  stack?: boolean
  className?: string
}

/** Who or what leads, from the largest value down. */
export function RankedBars({ rows, unit, format = String, stack = false, className }: RankedBarsProps) {
  // The floor of 1 prevents a division by zero for an empty list or one of zeros. It also means
  // that a largest value of 0.5 fills only half of its bar.
  const top = Math.max(1, ...rows.map(({ value }) => value))
  // Sorting a copy leaves the caller's array as it was. Equal values keep their given order but
  // still get different ranks.
  const ranked = rows.toSorted((one, other) => other.value - one.value)
  return (
    <ol
      className={mergeClasses(
        'grid grid-cols-[auto_1fr_max-content] gap-x-3 text-compact',
        !stack && 'sm:grid-cols-[auto_1fr_minmax(5rem,40%)_max-content]',
        className,
      )}
    >
      {ranked.map(({ key, name, sub, value, color = 'var(--c1)', onClick, attrs }, index) => {
        // Without stack a row holds this bar twice, under the name and in a column of its own, and
        // the sm breakpoint decides which one shows. A negative value gets a width of 0.
        const bar = (look: string) => (
          <span className={mergeClasses('viz-track overflow-clip rounded-full', look)}>
            <span
              className="block h-full rounded-full transition-[width] duration-700 ease-out"
              style={{ width: `${Math.max(0, value / top) * 100}%`, background: color }}
            />
          </span>
        )
        // The attrs are spread first, so onClick and className override theirs; that is why their
        // class name is merged back in. The first rank is highlighted only with a value above 0.
        return (
          <li key={key} className="col-span-full grid grid-cols-subgrid">
            <Pickable
              {...attrs}
              onClick={onClick}
              className={mergeClasses(
                'col-span-full grid grid-cols-subgrid items-center py-2',
                attrs?.className,
              )}
            >
              <span
                className={mergeClasses(
                  'num grid size-6 place-items-center rounded-full font-semibold text-xs',
                  index === 0 && value > 0 ? 'bg-violet-soft text-violet-ink' : 'bg-surface text-muted',
                )}
              >
                {index + 1}
              </span>
              <span className="min-w-0">
                <span className="block truncate">{name}</span>
                {sub && <span className="block truncate text-muted text-xs">{sub}</span>}
                {bar(mergeClasses('mt-1.5 block h-1.5', !stack && 'sm:hidden'))}
              </span>
              {!stack && bar('hidden h-2 sm:block')}
              <span className="num whitespace-nowrap">
                <b className="inline-block min-w-10 text-right font-semibold">{format(value)}</b>
                {unit && <span className="text-muted text-xs"> {unit}</span>}
              </span>
            </Pickable>
          </li>
        )
      })}
    </ol>
  )
}
