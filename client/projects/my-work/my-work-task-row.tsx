/*
 * Draws one row of a My work section for a task from outside the project items. The source of the
 * task picks the badge, and a press on the row goes to the page and params that the task itself
 * carries. A second button beside it gets the task's main fields to hand over.
 */
import {
  BriefcaseBusiness,
  CalendarClock,
  GraduationCap,
  type LucideIcon,
  MapPin,
  Phone,
  ShieldCheck,
} from 'lucide-react'
import type { MyWorkTask } from '../../../model/projects/my-work'
import { useApp } from '../../core/app-context'
import { momentTime } from '../../core/device-dates'
import { peekLink } from '../../core/peek-link'
import { Badge } from '../../ui/badge'
import { OutsideText } from '../../ui/outside-text'
import type { Tone } from '../../ui/tones'
import { DueChip } from '../glyphs/due-chip'
import { HandToVexoButton } from '../items/hand-to-vexo-button'

interface Source {
  name: string
  icon: LucideIcon
  tone: Tone
}
/**
 * Stands in for sources that the table below doesn't name, so a name, icon and tone are there
 * whatever source arrives.
 */
const APPROVE: Source = { name: 'Approve', icon: CalendarClock, tone: 'neutral' }
/**
 * Partial lets a source go without a line here, while a key that isn't a source of MyWorkTask is
 * still a type error.
 */
const MY_WORK_SOURCES: Partial<Record<MyWorkTask['source'], Source>> = {
  compliance: { name: 'Compliance', icon: ShieldCheck, tone: 'violet' },
  onboarding: { name: 'Onboarding', icon: GraduationCap, tone: 'rose' },
  hiring: { name: 'Interview', icon: BriefcaseBusiness, tone: 'info' },
  checkin: { name: 'Check-in', icon: MapPin, tone: 'neutral' },
  leads: { name: 'Leads', icon: Phone, tone: 'info' },
}

/** Something that another module wants; it opens there. */
export function MyWorkTaskRow({ task, today }: { task: MyWorkTask; today: string }) {
  const { go } = useApp()
  const { source, id, title, when, status, due, page, params } = task
  const { name, icon: Icon, tone } = MY_WORK_SOURCES[source] ?? APPROVE
  // The peek link is added for a task with an id in its params; spreading an empty or missing id
  // adds no props. The hand-over button sits beside the row's button because HTML doesn't allow
  // one button inside another.
  return (
    <div role="listitem" className="flex items-center pr-3 hover:bg-hover/60">
      <button
        type="button"
        {...(params.id && peekLink(page, params))}
        onClick={() => go(page, params)}
        className="flex min-h-11 min-w-0 grow items-center gap-2 py-2 pr-2 pl-3 text-left text-sm"
      >
        <Badge tone={tone} className="shrink-0">
          <Icon aria-hidden="true" />
          <span className="max-sm:sr-only">{name}</span>
        </Badge>
        <OutsideText className="min-w-0 grow max-sm:line-clamp-2 sm:truncate">{title}</OutsideText>
        <span className="num shrink-0 text-muted text-xs max-lg:hidden">
          {when ? momentTime(when) : status}
        </span>
        <DueChip due={due} today={today} />
      </button>
      <HandToVexoButton task={{ source, id, title, due, status }} />
    </div>
  )
}
