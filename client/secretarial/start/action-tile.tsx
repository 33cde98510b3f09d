/*
 * Draws the two sizes of button from which a task is started, a large tile and a compact shortcut.
 * Both take the same props and share the TILE classes, and hand whatever isn't icon or wording
 * straight to the native button. A disabled tile therefore can't be clicked, without a check of
 * its own.
 */
import type { LucideIcon } from 'lucide-react'

interface TileProps {
  icon: LucideIcon
  title: string
  text: string
  disabled?: boolean
  onClick(): void
}

/**
 * The disabled hover classes repeat the resting border and background, since a disabled button
 * would otherwise still light up under the pointer.
 */
const TILE =
  'no-hit flex rounded-lg border border-line bg-card text-left transition-colors hover:border-line-strong hover:bg-hover ' +
  'disabled:cursor-not-allowed disabled:opacity-55 disabled:hover:border-line disabled:hover:bg-card'

/** One of the large steps that a page is for. */
export const ActionTile = ({ icon: Icon, title, text, ...press }: TileProps) => (
  <button type="button" {...press} className={`${TILE} gap-3.5 p-4 lg:flex-col`}>
    <span className="grid size-10 shrink-0 place-items-center rounded-md bg-violet-soft text-violet-ink">
      <Icon aria-hidden="true" className="size-5" />
    </span>
    <span>
      <span className="block font-semibold text-reading">{title}</span>
      <span className="mt-0.5 line-clamp-2 text-compact text-muted">{text}</span>
    </span>
  </button>
)

/** A smaller one beside others. */
export const ShortcutTile = ({ icon: Icon, title, text, ...press }: TileProps) => (
  <button type="button" {...press} className={`${TILE} items-center gap-3 px-4 py-3`}>
    <Icon aria-hidden="true" className="size-4.5 shrink-0 text-muted" />
    <span className="min-w-0">
      <span className="block font-medium text-sm">{title}</span>
      <span className="block truncate text-compact text-muted">{text}</span>
    </span>
  </button>
)
