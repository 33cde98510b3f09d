/*
 * Gives each document view its label and icon, and decides which views a person is offered. The
 * order offered is that of DOCUMENT_VIEWS, not of the table here.
 */
import {
  Archive,
  CalendarClock,
  CalendarPlus,
  FileStack,
  Inbox,
  type LucideIcon,
  Sparkles,
  Star,
  Undo2,
  User,
} from 'lucide-react'
import { DOCUMENT_VIEWS, type DocumentsBoot, type DocumentView } from '../../../model/documents/hub'

/**
 * Keyed by DocumentView, so a view added to the model fails type checking until it has an entry.
 */
export const VIEWS: Record<DocumentView, { label: string; icon: LucideIcon }> = {
  all: { label: 'All documents', icon: FileStack },
  review: { label: 'To sort', icon: Inbox },
  filing: { label: 'Vexo filing', icon: Sparkles },
  mine: { label: 'My documents', icon: User },
  expiring: { label: 'Expiring soon', icon: CalendarClock },
  starred: { label: 'Starred', icon: Star },
  recent: { label: 'Added this month', icon: CalendarPlus },
  archived: { label: 'Archived', icon: Archive },
  withdrawn: { label: 'Withdrawn', icon: Undo2 },
}

/** Two of them show only to whom they offer something. */
export const offeredViews = (current: DocumentView, { counts, me }: DocumentsBoot) =>
  DOCUMENT_VIEWS.filter(view => {
    // Comes first, so the open view stays listed even when its own condition no longer holds, as
    // when the withdrawn count drops to 0.
    if (view === current) return true
    if (view === 'withdrawn') return counts.withdrawn > 0
    return view !== 'filing' || me.filing
  })
