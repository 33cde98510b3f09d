/*
 * Draws one person's day as a button: lines of text in week view, one small sign in month view.
 * Both get their wording from describeCell, while the label for screen readers is made from
 * cellLines and so doesn't depend on the view. Row and day are positions in the index's data, not
 * an id and a date.
 */
import { Flag } from 'lucide-react'
import type { ComponentProps } from 'react'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { mergeClasses } from '../../../ui/merge-classes'
import { cellLines, dayTitle, describeCell, initialsOf } from '../cell-wording'
import { AttendanceIcon, LeaveDot, MarkIcons } from '../marks'
import type { GridView } from './grid-layout'

interface CellProps {
  index: ScheduleIndex
  row: number
  day: number
}

/**
 * Further button props, such as handlers and tabIndex, pass through to the element.
 */
interface GridCellProps extends CellProps, ComponentProps<'button'> {
  view: GridView
  /** an approved leave is drawn over it */
  isUnderBar: boolean
}

/**
 * The rest is spread first, so a caller can't replace the type, the role or the label. Being under
 * a bar empties the cell in week view only; month view draws its sign regardless.
 */
export function GridCell({ index, row, day, view, isUnderBar, className, ...rest }: GridCellProps) {
  const date = index.data.days[day]?.d ?? ''
  return (
    <button
      {...rest}
      type="button"
      role="gridcell"
      aria-label={`${index.data.rows[row]?.name}, ${dayTitle(date)}: ${cellLines(index, row, day).join(', ')}`}
      className={mergeClasses(
        'no-hit flex min-w-0 flex-col justify-center border-line border-l text-left transition-colors first:border-l-0 hover:bg-hover',
        'focus-visible:z-[4] focus-visible:outline-2 focus-visible:outline-violet focus-visible:-outline-offset-2',
        view === 'week' ? 'px-2.5' : 'items-center',
        className,
      )}
    >
      {view === 'month' ? (
        <MonthCellMark index={index} row={row} day={day} />
      ) : (
        !isUnderBar && <GridCellText index={index} row={row} day={day} />
      )}
    </button>
  )
}

function GridCellText({ index, row, day }: CellProps) {
  const { text, sub, muted, icon, leave, flag } = describeCell(index, row, day)
  const date = index.data.days[day]?.d ?? ''
  // Only bday and anniv marks are drawn here. They follow the second line if there is one and the
  // first otherwise, so they appear once.
  const marks = (
    <MarkIcons marks={index.marksOn(row, date).filter(({ k }) => k === 'bday' || k === 'anniv')} />
  )
  return (
    <>
      <span
        className={mergeClasses(
          'flex items-center gap-1.5 text-compact leading-5',
          muted ? 'text-compact text-muted' : 'font-medium',
        )}
      >
        {icon && <AttendanceIcon status={icon} size={14} />}
        {leave && <LeaveDot {...leave} />}
        <span className="num truncate">{text}</span>
        {!sub && marks}
      </span>{' '}
      {sub && (
        <span className="flex items-center gap-1.5 text-muted text-xs leading-4">
          {flag && <Flag className="size-3 shrink-0 text-warn" aria-hidden="true" />}
          <span className="num truncate">{sub}</span>
          {marks}
        </span>
      )}
    </>
  )
}

const BOX = 'num grid h-6 w-full max-w-10 place-items-center rounded-sm font-medium text-2xs'

function MonthCellMark({ index, row, day }: CellProps) {
  const { text, sub, leave } = describeCell(index, row, day)
  const { k, att, w } = index.cell(row, day)
  // Leave is asked for first and hides attendance and plan.
  if (leave) {
    // Pending leave worded Requested takes its second line, or Leave without one; other pending
    // leave reads Away. The dashed border sets pending apart from the filled box.
    const label = leave.pending ? (text === 'Requested' ? (sub ?? 'Leave') : 'Away') : text
    return (
      <span
        className={mergeClasses(BOX, leave.pending && 'border-[1.5px] border-dashed')}
        style={
          leave.pending
            ? { borderColor: leave.color }
            : { background: `color-mix(in srgb, ${leave.color} 22%, transparent)` }
        }
      >
        {initialsOf(label)}
      </span>
    )
  }
  // A known attendance status takes the place of the planned hour.
  if (att) return <AttendanceIcon status={att} size={17} />
  // Only the starting hour fits: 09:00-18:00 gives 9.
  if (k === 'work' || k === 'split')
    return <span className={mergeClasses(BOX, 'bg-surface text-muted')}>{Number(w?.slice(0, 2))}</span>
  if (k === 'flexday' || k === 'flex') return <AttendanceIcon status="flexible" size={14} />
  if (k === 'output') return <AttendanceIcon status="results" size={14} />
  // A dash marks a cell of kind none; kinds not handled above, such as off, stay empty.
  return k === 'none' ? <span className="text-faint">–</span> : null
}
