/*
 * Holds the small signs of the schedule: attendance icons, leave dots and icons for personal
 * occasions. Two tables map each status or mark kind to its icon. Single signs are hidden from
 * screen readers, so the text beside them must carry the meaning; a group of marks brings its own
 * label.
 */
import {
  ArrowUpRight,
  Award,
  Cake,
  Check,
  CircleDashed,
  Clock,
  Contrast,
  DoorClosed,
  DoorOpen,
  type LucideIcon,
  MoonStar,
  X,
} from 'lucide-react'
import type { MarkKind, ScheduleMark } from '../../../model/time/schedule'
import { type CellIcon, markLabel } from './cell-wording'

/**
 * The Record type makes the compiler demand an entry for each new CellIcon.
 */
const ICONS: Record<CellIcon, [icon: LucideIcon, color: string]> = {
  present: [Check, 'text-good'],
  late: [Clock, 'text-warn'],
  half: [Contrast, 'text-serious'],
  absent: [X, 'text-bad'],
  upcoming: [CircleDashed, 'text-muted'],
  worked_off: [Check, 'text-good'],
  flexible: [Clock, 'text-muted'],
  results: [ArrowUpRight, 'text-muted'],
  night: [MoonStar, 'text-muted'],
}

/** What came of a day, or how it is planned, in one sign. */
export function AttendanceIcon({ status, size = 16 }: { status: CellIcon; size?: number }) {
  const [Icon, color] = ICONS[status]
  return <Icon size={size} strokeWidth={2.25} className={`shrink-0 ${color}`} aria-hidden="true" />
}

/** Leave: full once approved, a ring while it waits. */
export function LeaveDot({
  color,
  pending = false,
  size = 8,
}: {
  /**
   * Any CSS colour, including a var(), as it goes straight into the style.
   */
  color: string
  pending?: boolean
  size?: number
}) {
  // The ring is an inset shadow, so a pending dot takes exactly the same space as a full one.
  return (
    <span
      aria-hidden="true"
      className="inline-block shrink-0 rounded-full"
      style={{
        width: size,
        height: size,
        ...(pending ? { boxShadow: `inset 0 0 0 1.5px ${color}` } : { background: color }),
      }}
    />
  )
}

const MARKS: Record<MarkKind, LucideIcon> = { bday: Cake, anniv: Award, first: DoorOpen, last: DoorClosed }

export function MarkIcon({ kind, size = 14 }: { kind: MarkKind; size?: number }) {
  const Icon = MARKS[kind]
  return <Icon size={size} className="shrink-0 text-violet-ink" aria-hidden="true" />
}

export function MarkIcons({ marks }: { marks: ScheduleMark[] }) {
  if (!marks.length) return null
  // One label names all the marks, for the tooltip and for screen readers.
  const labels = marks.map(markLabel).join(', ')
  return (
    <span role="img" aria-label={labels} title={labels} className="inline-flex shrink-0 gap-1">
      {marks.map(({ k }) => (
        <MarkIcon key={k} kind={k} />
      ))}
    </span>
  )
}
