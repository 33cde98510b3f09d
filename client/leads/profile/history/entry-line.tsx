/*
 * Draws one timeline entry as a list item: a day heading if it begins a day, the time, an icon on
 * a vertical line, the text, and a menu if something can be changed. It keeps no state; fixing and
 * removing go up to the caller, which owns the dialog and the history. The entry itself decides
 * what the menu offers.
 */
import {
  BadgeCheck,
  CalendarCheck,
  CircleX,
  Ellipsis,
  Inbox,
  type LucideIcon,
  MessageCircle,
  Phone,
  PhoneCall,
  PhoneMissed,
  Sparkles,
  StickyNote,
  UserRound,
} from 'lucide-react'
import { parseBdDateTime } from '../../../../model/dates'
import { timeOfDay } from '../../../core/own-clock'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { ICON_BUTTON } from '../../../ui/toolbar'
import type { EntryKind, TimelineEntry } from './timeline'

/**
 * Typed as a full record, so a new entry kind won't compile until it has an icon here.
 */
const HISTORY_ICONS: Record<EntryKind, LucideIcon> = {
  call: Phone,
  reach: PhoneCall,
  miss: PhoneMissed,
  msg: MessageCircle,
  demo: CalendarCheck,
  trial: Sparkles,
  won: BadgeCheck,
  closed: CircleX,
  owner: UserRound,
  note: StickyNote,
  in: Inbox,
}

interface EntryLineProps {
  entry: TimelineEntry
  /**
   * Set just for the first entry of a day; undefined draws no heading.
   */
  day: string | undefined
  /**
   * Leaves out the line below the icon, which would otherwise lead to nothing.
   */
  isLast: boolean
  onFix(): void
  /**
   * Takes the note's id, not its text.
   */
  onRemove(note: string): void
}

export function EntryLine({ entry, day, isLast, onFix, onRemove }: EntryLineProps) {
  const { kind, title, detail, by, isEdited, at } = entry
  const Icon = HISTORY_ICONS[kind]
  // When the time can't be parsed the column stays empty but keeps its width, so the icons remain
  // in line.
  const time = parseBdDateTime(at)
  return (
    <li>
      {day && <h3 className="mb-2 font-medium text-compact text-muted">{day}</h3>}
      <div className="flex gap-3">
        <span className="num w-16 shrink-0 pt-1 text-right text-muted text-xs">
          {time && timeOfDay(time)}
        </span>
        <span className="flex flex-col items-center" aria-hidden="true">
          <span className="grid size-7 place-items-center rounded-full bg-surface text-muted">
            <Icon className="size-3.5" />
          </span>
          {!isLast && <span className="w-px grow bg-line" />}
        </span>
        <div className="min-w-0 grow pb-4">
          <p className="break-words pt-0.5 font-medium text-sm">{title}</p>
          {detail && <p className="whitespace-pre-line break-words text-sm">{detail}</p>}
          <p className="text-muted text-xs">
            {by}
            {isEdited && ' · edited'}
          </p>
        </div>
        <EntryMenu {...{ entry, onFix, onRemove }} />
      </div>
    </li>
  )
}

/**
 * The trigger's label includes the entry's title, so that a screen reader can tell the many
 * identical buttons apart.
 */
function EntryMenu({ entry, onFix, onRemove }: Pick<EntryLineProps, 'entry' | 'onFix' | 'onRemove'>) {
  const { title, call, note } = entry
  // Entries such as bookings or assignments normally have neither, and so get no menu. With a call
  // the first item corrects the call, even if a note id is there as well; the id alone decides
  // whether removing is offered.
  if (!call && !note) return null
  return (
    <DropdownMenu>
      <DropdownMenuTrigger aria-label={`Options for ${title}`} className={`${ICON_BUTTON} self-start`}>
        <Ellipsis />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem onSelect={onFix}>{call ? 'Correct this call' : 'Edit note'}</DropdownMenuItem>
        {note && (
          <DropdownMenuItem className="text-bad" onSelect={() => onRemove(note)}>
            Remove note
          </DropdownMenuItem>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
