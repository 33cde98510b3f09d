/*
 * Draws one month of a single person's schedule as a seven-column calendar of clickable day cards.
 * It picks the month's days out of the index, which may span more than that month, and puts blanks
 * in front so that the first falls under its weekday. Each card gets its wording, colour and flags
 * from the shared cell description, always for row 0, the only person drawn here.
 */
import { Cake, Flag } from 'lucide-react'
import { daysIntoWeek, monthYear, WEEKDAY_ABBR, WEEKDAY_NAMES } from '../../../../model/dates'
import { weekOrder } from '../../../../model/time/pattern-arithmetic'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { mergeClasses } from '../../../ui/merge-classes'
import { ReadAs } from '../../../ui/read-as'
import { useIsDesktop, useIsPhone } from '../../../ui/use-media'
import { cellLines, dayTitle, describeCell } from '../cell-wording'
import { AttendanceIcon } from '../marks'

interface PersonMonthCalendarProps {
  index: ScheduleIndex
  /** `YYYY-MM` */
  month: string
  /**
   * Makes the cards lower and drops their second line of text.
   */
  compact: boolean
  onOpenCell(row: number, date: string): void
}

export function PersonMonthCalendar({ index, month, compact, onOpenCell }: PersonMonthCalendarProps) {
  const { days, weekStart } = index.data
  const isDesktop = useIsDesktop()
  // Keeps positions in the full list of days, not days of the month, because the cards look
  // themselves up by them. If the list starts on 1 March, 1 April is position 31.
  const shown = days.flatMap(({ d }, day) => (d.startsWith(month) ? [day] : []))
  const first = days[shown[0] ?? 0]?.d ?? `${month}-01`
  // Number of empty cells in the first row: three when weeks start on Monday and the month on a
  // Thursday.
  const before = daysIntoWeek(first, weekStart)
  return (
    <section className="mb-8">
      <h2 className="mb-3 font-semibold text-base">{monthYear(month)}</h2>
      <div className="grid grid-cols-7 gap-1 sm:gap-2">
        {weekOrder(weekStart).map(weekday => (
          <span key={weekday} className="px-1 text-muted text-xs">
            {isDesktop ? WEEKDAY_NAMES[weekday] : WEEKDAY_ABBR[weekday]?.slice(0, 2)}
          </span>
        ))}
        {Array.from({ length: before }, (_, blank) => (
          <span key={blank} />
        ))}
        {shown.map(day => (
          <DayCard
            key={day}
            index={index}
            day={day}
            compact={compact}
            onOpen={() => onOpenCell(0, days[day]?.d ?? '')}
          />
        ))}
      </div>
    </section>
  )
}

interface DayCardProps {
  index: ScheduleIndex
  /**
   * Position in the index's list of days, counted from zero.
   */
  day: number
  compact: boolean
  onOpen(): void
}

function DayCard({ index, day, compact, onOpen }: DayCardProps) {
  const { d, hol } = index.data.days[day] ?? { d: '' }
  const { text, sub, icon, kind, leave, flag } = describeCell(index, 0, day)
  const isPhone = useIsPhone()
  const isToday = d === index.data.today
  // Days off, holidays and days of kind "out" are greyed, unless leave lays its own background
  // over them.
  const isQuiet = ['off', 'hol', 'out'].includes(kind)
  const isCelebrated = index.marksOn(0, d).some(({ k }) => k === 'bday' || k === 'anniv')
  // Leave tints the card with its colour, at 5% while pending and 12% otherwise. Inline styles
  // beat classes, so the leave border is left out today, or it would hide the violet one. The
  // spoken text is built from the full cell lines, so it doesn't depend on what a phone or a
  // compact card leaves out.
  return (
    <button
      type="button"
      onClick={onOpen}
      className={mergeClasses(
        'no-hit flex min-w-0 flex-col gap-1 rounded-md border border-line bg-card p-1 text-left text-xs transition-colors hover:border-line-strong sm:p-2.5',
        compact ? 'min-h-[84px]' : 'min-h-[104px]',
        isQuiet && 'bg-surface text-muted',
        leave?.pending && 'border-dashed',
        isToday && 'border-violet',
      )}
      style={
        leave && {
          background: `color-mix(in srgb, ${leave.color} ${leave.pending ? 5 : 12}%, var(--card))`,
          ...(!isToday && { borderColor: `color-mix(in srgb, ${leave.color} 40%, transparent)` }),
        }
      }
    >
      <ReadAs text={`${dayTitle(d)}: ${cellLines(index, 0, day).join(', ')}`}>
        <span className="flex items-center gap-1">
          <span
            className={mergeClasses(
              'num grid size-6 place-items-center rounded-full font-medium text-compact',
              isToday && 'bg-violet text-on-violet',
            )}
          >
            {Number(d.slice(8))}
          </span>
          {isCelebrated && <Cake className="size-3.5 text-violet-ink" aria-hidden="true" />}
          {flag && <Flag className="size-3.5 text-warn" aria-hidden="true" />}
        </span>
        <span className="num flex min-w-0 items-start gap-1 leading-4">
          {icon && !isPhone && <AttendanceIcon status={icon} size={13} />}
          <span className="min-w-0 max-sm:line-clamp-3 max-sm:break-words max-sm:text-[10px] max-sm:leading-3">
            {kind === 'hol' && !isPhone ? (hol ?? text) : text}
          </span>
        </span>
        {sub && !compact && !isPhone && <span className="num truncate text-muted">{sub}</span>}
      </ReadAs>
    </button>
  )
}
