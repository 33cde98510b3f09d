/*
 * Draws a table with a row for each person and a column for each period, where every cell is a
 * button shaded by shareBand. The cells of a person are matched to the buckets by index alone, so
 * both lists must keep the same order. Pointing at a cell or focusing it hands its element up to
 * PersonGrid, which works out a place inside the measured box and shows the tip there. A click on
 * a cell or on a name leads to the same onPick with the person's id. The legend at the foot uses
 * the same colour variables as the cells.
 */
import type { ReactNode } from 'react'
import type { HoursBucket, HoursCell, HoursPerson } from '../../../model/time/hours'
import { ChartTip, type TipData, type TipRow } from '../../ui/charts/chart-tip'
import { usePointed } from '../../ui/charts/use-pointed'
import { useWidth } from '../../ui/charts/use-width'
import { mergeClasses } from '../../ui/merge-classes'
import { ReadAs } from '../../ui/read-as'
import { useFoldedList } from '../../ui/use-folded-list'
import { hoursText, percentText, shareBand } from './hours-words'

const MOST_SHOWN = 14

interface PersonGridProps {
  people: Pick<HoursPerson, 'id' | 'name' | 'cells'>[]
  /** how many there are with those still to be loaded, which `end` brings */
  total: number
  end: ReactNode
  /**
   * In the order of each person's cells, as the index of a bucket picks the cell.
   */
  buckets: HoursBucket[]
  /**
   * A percentage such as 90, not a fraction.
   */
  minPct: number
  onPick(person: string): void
}

/** A cell a person and period, shaded by the share of the expected hours. */
export function PersonGrid({ people, total, end, buckets, minPct, onPick }: PersonGridProps) {
  // The label counts with total rather than people.length, since some people may still have to be
  // loaded. For the same reason `end` appears just when the loaded rows are all unfolded.
  const { shown, link } = useFoldedList(people, MOST_SHOWN, `Show all ${total}`)
  const [box, width] = useWidth()
  // The place of a tip is worked out once, from where the cell was at that moment. Scrolling the
  // table sideways would leave it over another cell, so the scroll handler clears it.
  const { pointed, point, leaving } = usePointed<TipData>(box)
  // A period still running is never marked, as its hours may yet come in. With 480 minutes
  // expected and a minPct of 90 the mark starts below 432; exactly 432 is not low.
  const isLow = ({ w, e }: HoursCell, bucket: HoursBucket) => bucket.done && e > 0 && w < (e * minPct) / 100
  return (
    <div className="grid gap-3">
      <div ref={box} className="relative" {...leaving}>
        <div className="quiet-scroll overflow-x-auto" onScroll={() => point(undefined)}>
          <table className="num w-full text-compact" style={{ minWidth: 126 + 48 * buckets.length }}>
            <thead className="text-faint">
              <tr>
                <th scope="col" className={mergeClasses(NAME, 'font-medium')}>
                  Person
                </th>
                {buckets.map(({ key, label }) => (
                  <th key={key} scope="col" className="px-0.5 py-2 font-normal">
                    {label}
                  </th>
                ))}
              </tr>
            </thead>
            <tbody>
              {shown.map(({ id, name, cells }) => (
                <tr key={id}>
                  <th scope="row" className={mergeClasses(NAME, 'font-normal')}>
                    <button
                      type="button"
                      className="hit max-w-full truncate hover:underline"
                      onClick={() => onPick(id)}
                    >
                      {name}
                    </button>
                  </th>
                  {buckets.map((bucket, index) => {
                    // Someone with fewer cells than there are buckets gets empty ones, which keeps
                    // the columns aligned.
                    const cell = cells[index] ?? { w: 0, e: 0, late: 0, absent: 0 }
                    return (
                      <td key={bucket.key} className="p-0.5">
                        <GridCell
                          cell={cell}
                          label={bucket.label}
                          low={isLow(cell, bucket)}
                          onClick={() => onPick(id)}
                          onPoint={element =>
                            point({
                              ...placeUnder(element, box.current),
                              title: `${name} · ${bucket.label}`,
                              rows: tipRows(cell),
                            })
                          }
                        />
                      </td>
                    )
                  })}
                </tr>
              ))}
            </tbody>
          </table>
        </div>
        <ChartTip tip={pointed} width={width} />
      </div>
      {shown.length === people.length && end}
      {link && <p className="text-sm">{link}</p>}
      <p className="flex flex-wrap items-center gap-x-4 gap-y-1.5 text-compact text-muted">
        <span className="flex items-center gap-1">
          Hours worked, shaded by share of expected: 0%
          {[1, 2, 3, 4, 5].map(band => (
            <Shade key={band} band={band} />
          ))}
          100% <Shade band={6} /> more
        </span>
        <span className="flex items-center gap-1.5">
          <span className="relative size-3 rounded-sm bg-surface">
            <Corner />
          </span>
          Under {minPct}% of expected in a finished period
        </span>
      </p>
    </div>
  )
}

/**
 * The 126px must match the 126 in the table's minWidth, which adds 48px for each bucket: 12
 * buckets need 702px. The background hides the cells that scroll beneath the sticky names.
 */
const NAME = 'sticky left-0 z-10 w-[126px] max-w-44 truncate bg-card py-1 pr-3 text-left'

interface GridCellProps {
  cell: HoursCell
  label: string
  /**
   * Decided by the grid, because it depends on the bucket and on minPct, which a cell doesn't
   * know.
   */
  low: boolean
  onClick(): void
  /**
   * Receives the button itself, so that the grid can measure it.
   */
  onPoint(element: HTMLElement): void
}

/**
 * Shows whole hours to fit the narrow cell, so 20 minutes read as 0. A cell without work shows 0
 * if hours were expected and a dot if none were. Focus calls onPoint just as the pointer does, so
 * the tip also works from the keyboard.
 */
function GridCell({ cell: { w, e }, label, low, onClick, onPoint }: GridCellProps) {
  const band = shareBand(w, e)
  // Says in words what the corner mark shows, since that mark is hidden from screen readers.
  const words = `${label}: ${hoursText(w)} of ${hoursText(e)}${low ? ', below the policy' : ''}`
  return (
    <button
      type="button"
      onClick={onClick}
      onPointerEnter={event => onPoint(event.currentTarget)}
      onFocus={event => onPoint(event.currentTarget)}
      className="no-hit relative h-8 w-full min-w-10 overflow-clip rounded-sm"
      style={{ background: `var(--s${band})`, color: INKS[band] }}
    >
      <ReadAs text={words}>
        {w ? Math.round(w / 60) : e ? 0 : '·'}
        {low && <Corner />}
      </ReadAs>
    </button>
  )
}

/**
 * Both rectangles are measured from the window, so taking off the box's edges gives a place within
 * the box. A cell 48 wide at 300, in a box that starts at 100, gets x = 300 + 24 - 100 = 224. The
 * 12 leaves a gap below the cell.
 */
function placeUnder(element: Element, box: Element | null) {
  const [own, around] = [element.getBoundingClientRect(), box?.getBoundingClientRect()]
  return { x: own.left + own.width / 2 - (around?.left ?? 0), y: own.bottom + 12 - (around?.top ?? 0) }
}

/**
 * Worked and expected are listed even at zero; the share needs expected hours to divide by, and
 * late and absent appear from 1 on.
 */
function tipRows({ w, e, late, absent }: HoursCell): TipRow[] {
  const rows: (TipRow | false)[] = [
    { color: `var(--s${shareBand(w, e)})`, value: hoursText(w), label: 'worked' },
    { value: hoursText(e), label: 'expected' },
    e > 0 && { value: percentText((w / e) * 100), label: 'of expected' },
    late > 0 && { value: late, label: 'late' },
    absent > 0 && { value: absent, label: 'absent' },
  ]
  return rows.filter(row => row !== false)
}

/**
 * Text colours indexed by the result of shareBand, so there must be one entry for each step from 0
 * to 6.
 */
const INKS = [
  'var(--ink-3)',
  'var(--ink)',
  'var(--ink)',
  'var(--ink)',
  '#fff',
  'var(--paper)',
  'var(--paper)',
]

export const Shade = ({ band }: { band: number }) => (
  <span aria-hidden="true" className="size-3 rounded-sm" style={{ background: `var(--s${band})` }} />
)

/**
 * An element without content whose top and left borders meet at a slant, which leaves a triangle
 * in the top right corner. It is placed absolutely and needs a positioned parent.
 */
const Corner = () => (
  <span
    aria-hidden="true"
    className="absolute top-0 right-0 border-t-[9px] border-t-warn border-l-[9px] border-l-transparent"
  />
)
