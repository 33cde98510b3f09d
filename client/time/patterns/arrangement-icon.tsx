import { ArrowUpRight, CalendarSync, Clock, Hourglass, type LucideIcon, Timer, UserRound } from 'lucide-react'
import type { Arrangement } from '../../../model/time/work-pattern'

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
