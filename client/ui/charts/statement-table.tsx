/*
 * Renders a table with one row for each statement line and one column for each given name. A
 * line's kind picks the classes of its row and its usual indent, and its values are matched to the
 * columns by position. A cell then shows a dash, plain text or a button, depending on its value
 * and on the two pick callbacks. The caller's format writes the figures, and a click hands back
 * the line with the column's index.
 */
import { mergeClasses } from '../merge-classes'

interface StatementLine {
  /**
   * React's key for the row, so no two lines of a table may share one.
   */
  key: string
  label: string
  note?: string
  /**
   * Left out, it counts as a line. A heading shows no figures, even when it is given values.
   */
  kind?: 'line' | 'heading' | 'subtotal' | 'total'
  /** steps of indent; one for all but headings, unless said */
  level?: number
  /** one for each column */
  values?: (number | null | undefined)[]
}

interface StatementTableProps {
  /** such as the periods */
  columns: string[]
  /**
   * Rows appear in this order; nothing is sorted or added up here, so subtotals and totals must
   * come with their values.
   */
  lines: StatementLine[]
  /**
   * Called only for values that are neither null nor undefined, so zero is formatted too. A
   * negative value's cell gets data-negative, but its sign is left to this function.
   */
  format(value: number, line: StatementLine, column: number): string
  /**
   * Without it no figure becomes a button, and the scrolling box takes the focus itself.
   */
  onPick?(line: StatementLine, column: number): void
  /** whether there is anything behind a figure; there is unless said */
  canPick?(line: StatementLine, column: number): boolean
  /** for those who can't see what stands around the table */
  caption?: string
  className?: string
}

/** The lines of a financial statement, with its headings, subtotals and totals. */
export function StatementTable({
  columns,
  lines,
  format,
  onPick,
  canPick = () => true,
  caption,
  className,
}: StatementTableProps) {
  return (
    <div
      className={mergeClasses('quiet-scroll overflow-x-auto', className)}
      // the arrow keys must reach what scrolls, where nothing in it can be pressed
      {...(!onPick && { role: 'region', 'aria-label': caption, tabIndex: 0 })}
    >
      <table className="w-full border-separate border-spacing-0 text-compact sm:min-w-max">
        {caption && <caption className="sr-only">{caption}</caption>}
        <thead>
          <tr>
            <th scope="col" className={LABEL_CELL}>
              <span className="sr-only">Line</span>
            </th>
            {columns.map((column, index) => (
              <th
                key={index}
                scope="col"
                className={mergeClasses(
                  VALUE_CELL,
                  'pb-2 align-bottom font-medium text-faint max-sm:whitespace-normal',
                )}
              >
                {wholeDays(column)}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {lines.map(line => {
            // The default indent holds only when level is undefined: a subtotal without one gets 1
            // and so 16px, a given 0 stays at 0, and a given 2 makes 32px.
            const { key, label, note, kind = 'line', level = kind === 'heading' ? 0 : 1 } = line
            return (
              <tr key={key} data-kind={kind} className={ROWS[kind]}>
                <th scope="row" className={LABEL_CELL} style={{ paddingLeft: level * 16 }}>
                  {label}
                  {note && <span className="ml-2 font-normal text-faint text-xs max-sm:hidden">{note}</span>}
                </th>
                {columns.map((_, column) => {
                  // A values list shorter than the columns yields undefined for the rest. With
                  // four columns, [1200, null, -50] shows 1200, a dash, -50 marked negative, and a
                  // dash; a heading's cells stay blank.
                  const value = kind === 'heading' ? undefined : line.values?.[column]
                  return (
                    <td
                      key={column}
                      className={VALUE_CELL}
                      {...(value && value < 0 && { 'data-negative': '' })}
                    >
                      {value == null ? (
                        kind !== 'heading' && '–'
                      ) : onPick && canPick(line, column) ? (
                        <button
                          type="button"
                          className="no-hit rounded-xs underline-offset-4 hover:underline"
                          onClick={() => onPick(line, column)}
                        >
                          {format(value, line, column)}
                        </button>
                      ) : (
                        format(value, line, column)
                      )}
                    </td>
                  )
                })}
              </tr>
            )
          })}
        </tbody>
      </table>
    </div>
  )
}

/** A period breaks between its days, not within them. */
const wholeDays = (column: string) =>
  column.includes(' – ') ? column.replace(/(?<!–) (?!–)/g, '\u00a0') : column

/**
 * The background covers the figures that scroll beneath the sticky label. Inheriting the weight
 * lets the row's own weight win over the bold that browsers give to a th.
 */
const LABEL_CELL =
  'sticky left-0 bg-card py-1.5 text-left [font-weight:inherit] max-sm:min-w-32 max-sm:max-w-[54vw]'
/**
 * Shared by the header and body cells, so that names and figures line up on the right.
 */
const VALUE_CELL = 'num whitespace-nowrap py-1.5 pl-4 text-right sm:pl-6'

/**
 * Borders and padding go on the cells through the child variant, because a tr draws no border of
 * its own while borders are separate. The total's double border needs its 3px to show as two
 * lines.
 */
const ROWS = {
  line: 'font-normal text-foreground/85',
  heading: 'font-semibold text-muted text-xs *:pt-4',
  subtotal: 'font-semibold *:border-foreground/25 *:border-t',
  total:
    'font-semibold *:border-t *:border-b-[3px] *:border-t-foreground/60 *:border-b-foreground/60 *:[border-bottom-style:double]',
}
