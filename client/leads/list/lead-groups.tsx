/*
 * Lays out groups in one or two columns by estimated height, not by measuring. The caller supplies
 * the row counts and the finished content.
 */
import type { ReactNode } from 'react'
import { useHasRoom } from '../../ui/page-room'

interface Group {
  key: string
  /** how many rows it has */
  count: number
  content: ReactNode
}

/** so many rows are as high as a heading */
const HEADING = 1.2

/** Groups of leads; in two columns of like height where there is room. */
export function LeadGroups({ groups }: { groups: Group[] }) {
  // The hook stands first so that it runs on every render, however many groups there are.
  const isWide = useHasRoom('lg') && groups.length > 1
  const columns: { height: number; groups: Group[] }[] = [
    { height: 0, groups: [] },
    { height: 0, groups: [] },
  ]
  for (const group of groups) {
    const [left, right] = columns as [(typeof columns)[0], (typeof columns)[0]]
    // Each group goes to the shorter column, the left one on a tie. Groups of 5, 2 and 3 rows: the
    // first makes the left 6.2 high, the second the right 3.2, and the third joins the right,
    // which becomes 7.4.
    const column = isWide && right.height < left.height ? right : left
    column.groups.push(group)
    column.height += group.count + HEADING
  }
  // With one column, all groups are in the first and the empty second is hidden.
  return (
    <div className={isWide ? 'grid grid-cols-2 items-start gap-6' : ''}>
      {columns.map((column, place) => (
        <div key={place} className="grid min-w-0 grid-cols-1 gap-6 empty:hidden">
          {column.groups.map(({ key, content }) => (
            <div key={key} data-tour={key === groups[0]?.key ? 'lead-group' : undefined}>
              {content}
            </div>
          ))}
        </div>
      ))}
    </div>
  )
}

interface LeadGroupProps {
  title: string
  count: number
  hint?: string | undefined
  children: ReactNode
}

export const LeadGroup = ({ title, count, hint, children }: LeadGroupProps) => (
  <section>
    <h3 className="font-semibold text-sm">
      {title} <span className="num font-normal text-muted">{count}</span>
    </h3>
    {hint && <p className="text-compact text-muted">{hint}</p>}
    <div className="mt-2">{children}</div>
  </section>
)
