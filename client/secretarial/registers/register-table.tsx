/*
 * Renders a register as a plain table from ready-made text, folded to a limited number of rows. A
 * link below shows when `useFoldedList` returns one.
 */
import { ScrollRegion } from '../../ui/scroll-region'
import { useFoldedList } from '../../ui/use-folded-list'

/**
 * Cells match their headings by position, so each row needs the order of `head`. The headings also
 * serve as React keys and have to differ from each other.
 */
interface RegisterTableProps {
  label: string
  head: string[]
  rows: string[][]
}

/** As many as anybody reads on a screen. */
const MOST_SHOWN = 200

/**
 * A cell of up to 19 characters without a line break is kept on one line. Longer text wraps and
 * keeps its own line breaks.
 */
export function RegisterTable({ label, head, rows }: RegisterTableProps) {
  const { shown, link } = useFoldedList(rows, MOST_SHOWN)
  return (
    <>
      <ScrollRegion aria-label={label} className="rounded-lg border border-line bg-card">
        <table className="num w-full min-w-[860px] text-left text-compact">
          <thead>
            <tr className="text-compact text-muted">
              {head.map(title => (
                <th key={title} className="px-3 py-2.5 font-medium first:pl-4">
                  {title}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {shown.map((cells, row) => (
              <tr key={row} className="border-line border-t align-top">
                {cells.map((text, column) => (
                  <td
                    key={head[column]}
                    className={`px-3 py-2.5 first:pl-4 ${isShort(text) ? 'whitespace-nowrap' : 'whitespace-pre-line'}`}
                  >
                    {text}
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </ScrollRegion>
      {link && <p className="mt-3 text-sm">{link}</p>}
    </>
  )
}

/** Amounts and days aren't torn apart. */
const isShort = (text: string) => text.length < 20 && !text.includes('\n')
