/*
 * Small display pieces for patterns: an icon for a kind of arrangement, a strip of the seven
 * weekdays, and a row of overlapping faces. They hold no state and draw purely from their props.
 * The strip works out its days and hours from the pattern through the shared arithmetic helpers.
 */
import { ArrowUpRight, CalendarSync, Clock, Hourglass, type LucideIcon, Timer, UserRound } from 'lucide-react'
import { WEEKDAY_NAMES } from '../../../model/dates'
import { toTenth } from '../../../model/numbers'
import { plannedDayMinutes, weekOrder, workingDays } from '../../../model/time/pattern-arithmetic'
import type { Arrangement, EditedPattern } from '../../../model/time/work-pattern'
import { plural } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { mergeClasses } from '../../ui/merge-classes'

/**
 * Typed as a full record, so adding a kind of arrangement fails to compile until it has an icon
 * here.
 */
const ICONS: Record<Arrangement, LucideIcon> = {
  fixed: Clock,
  flex_day: Timer,
  weekly: Hourglass,
  rotating: CalendarSync,
  output: ArrowUpRight,
  none: UserRound,
}

export function ArrangementIcon({ arrangement }: { arrangement: Arrangement }) {
  const Icon = ICONS[arrangement]
  return (
    <span className="grid size-9 shrink-0 place-items-center rounded-md bg-violet-soft text-violet-ink">
      <Icon className="size-4.5" aria-hidden="true" />
    </span>
  )
}

/** The week of a pattern at a glance. */
export function WeekStrip({
  pattern,
  weekStart,
  size = 'sm',
}: {
  pattern: EditedPattern
  /**
   * Passed to weekOrder, which decides the weekday the strip begins with.
   */
  weekStart: number
  size?: 'sm' | 'md'
}) {
  const { arrangement, anyDays, cycleWeeks } = pattern
  // The cast only satisfies the type checker. At run time the other kinds find no entry, get
  // undefined and go on to the strip.
  const words = {
    output: 'No set days. Check-ins log visits.',
    none: 'No check-ins.',
    rotating: `A ${cycleWeeks}-week cycle.`,
  }[arrangement as 'output']
  if (words) return <p className="flex h-11 items-center text-compact text-muted">{words}</p>

  // The person may choose the days: true for weekly patterns, and for flex_day ones with anyDays
  // set. No day is then highlighted, and the label says so.
  const isAny = arrangement === 'weekly' || (arrangement === 'flex_day' && Boolean(anyDays))
  const working = workingDays(pattern)
  return (
    <div
      role="img"
      aria-label={isAny ? 'Any days of the week' : `Works ${plural(working.length, 'day')}`}
      className="grid grid-cols-7 gap-1"
    >
      {weekOrder(weekStart).map(weekday => {
        // `working` is ignored when any day will do, since marking some days would suggest they
        // are fixed.
        const isOn = !isAny && working.includes(weekday)
        // Minutes to hours, kept to a tenth: 450 planned minutes show as 7.5h. A working day with
        // zero hours keeps its highlight but shows no figure.
        const hours = toTenth(plannedDayMinutes(pattern, weekday) / 60)
        return (
          <span
            key={weekday}
            className={mergeClasses(
              'num flex h-11 flex-col items-center justify-center rounded-sm border border-line text-[11px] text-muted leading-4',
              isOn && 'border-transparent bg-violet-soft font-medium text-violet-ink',
            )}
          >
            {WEEKDAY_NAMES[weekday]?.slice(0, size === 'sm' ? 2 : 3)}
            {isOn && hours > 0 && <span className="font-normal">{hours}h</span>}
          </span>
        )
      })}
    </div>
  )
}

export function AvatarStack({
  people,
  total,
}: {
  people: { personId: string; name: string }[]
  /**
   * Everyone on the pattern, which may be more than the people passed in. Four faces are drawn at
   * most, so a total of 12 adds "+8".
   */
  total: number
}) {
  return (
    <span className="flex items-center -space-x-1.5" aria-hidden="true">
      {people.slice(0, 4).map(({ personId, name }) => (
        <Avatar key={personId} id={personId} name={name} size={24} className="ring-2 ring-card" />
      ))}
      {total > 4 && <span className="num pl-2.5 text-muted text-xs">+{total - 4}</span>}
    </span>
  )
}
