/*
 * Picks the Lucide icon for a kind of arrangement or for a whole pattern, and draws it either bare
 * or in a tinted square. A caller that knows just the kind passes its string; passing the pattern
 * lets its hours decide too.
 */
import {
  ArrowUpRight,
  CalendarSync,
  Clock,
  Hourglass,
  type LucideIcon,
  MoonStar,
  Timer,
  UserRound,
} from 'lucide-react'
import { isOvernight, usualHours } from '../../../model/time/pattern-arithmetic'
import type { Arrangement, EditedPattern } from '../../../model/time/work-pattern'

const ICONS: Record<Arrangement, LucideIcon> = {
  fixed: Clock,
  flex_day: Timer,
  weekly: Hourglass,
  rotating: CalendarSync,
  output: ArrowUpRight,
  none: UserRound,
}

function iconOf(of: Arrangement | EditedPattern) {
  if (typeof of === 'string') return ICONS[of]
  // Hours are looked up for fixed patterns alone. Other kinds give false here and fall through to
  // the icon of their kind.
  const hours = of.arrangement === 'fixed' && usualHours(of)
  return hours && isOvernight(hours) ? MoonStar : ICONS[of.arrangement]
}

/** The icon of a kind of arrangement, or of a pattern: one over midnight has its own. */
export function ArrangementIcon({ of, bare = false }: { of: Arrangement | EditedPattern; bare?: boolean }) {
  const Icon = iconOf(of)
  if (bare) return <Icon className="size-4 shrink-0 text-muted" aria-hidden="true" />
  return (
    <span className="grid size-9 shrink-0 place-items-center rounded-md bg-violet-soft text-violet-ink">
      <Icon className="size-4.5" aria-hidden="true" />
    </span>
  )
}
