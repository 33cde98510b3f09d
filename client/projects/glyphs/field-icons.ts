import {
  Bell,
  Box,
  CalendarDays,
  type LucideIcon,
  Milestone,
  Pencil,
  Tag,
  UserRound,
  UsersRound,
} from 'lucide-react'
import type { FilterField } from '../../../model/projects/view'

/** On the chips of the filter bar; the other fields show an icon with each of their values, or need none. */
export const FIELD_ICONS: Partial<Record<FilterField, LucideIcon>> = {
  assignee: UserRound,
  creator: Pencil,
  labels: Tag,
  project: Box,
  milestone: Milestone,
  team: UsersRound,
  due: CalendarDays,
  created: CalendarDays,
  updated: CalendarDays,
  completed: CalendarDays,
  following: Bell,
}
