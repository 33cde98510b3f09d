/*
 * Draws the icon of a record folder, picked by its key and coloured by whether its count is above
 * zero. It is hidden from screen readers, so the folder's name has to stand beside it.
 */
import {
  BriefcaseBusiness,
  CalendarDays,
  DoorOpen,
  Folder,
  GraduationCap,
  IdCard,
  type LucideIcon,
  Wallet,
  Wrench,
} from 'lucide-react'
import { mergeClasses } from '../../ui/merge-classes'

/**
 * Keyed by folder key; a key without an entry gets the plain folder icon.
 */
const FOLDER_ICONS: Record<string, LucideIcon> = {
  employment: BriefcaseBusiness,
  identity: IdCard,
  pay: Wallet,
  performance: Wrench,
  training: GraduationCap,
  leave: CalendarDays,
  exit: DoorOpen,
}

interface FolderIconProps {
  folder: { key: string; count: number }
  className?: string
}

/** In colour when the folder holds documents. */
export function FolderIcon({ folder: { key, count }, className }: FolderIconProps) {
  const Icon = FOLDER_ICONS[key] ?? Folder
  return (
    <Icon
      aria-hidden="true"
      className={mergeClasses('size-4 shrink-0', count ? 'text-violet-ink' : 'text-faint', className)}
    />
  )
}
