/*
 * Draws the row of buttons for one item: asking about it, following it, copying its link, a menu
 * for staff, and in the side panel also opening the full page and closing. Following is the one
 * action that this code sends to the server itself, with a reload after it; archiving, deleting,
 * opening and closing go to the caller's callbacks. The bar keeps no state of its own, so what it
 * shows follows from the item and boot that it is given.
 */
import { Bell, BellRing, Ellipsis, Link2, Maximize2, X } from 'lucide-react'
import { toast } from 'sonner'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemDetail } from '../../../model/projects/item'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { AskVexoButton } from '../../ui/ask-vexo-button'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { TourButton } from '../../ui/tour-button'
import { copyText } from '../lib/copy-text'
import { itemLink } from '../lib/item-link'

interface ItemActionsBarProps {
  boot: ProjectsBoot
  item: ItemDetail
  /** in the panel beside a list */
  peek?: { onClose(): void; onOpenFull(): void } | undefined
  reload(): Promise<void>
  /**
   * Gets the state that is wanted, not the present one: true archives the item, false restores it.
   */
  onArchive(yes: boolean): void
  /**
   * Reached only through the staff menu, and there only when the item allows it by canDelete.
   */
  onDelete(): void
}

/**
 * When peek is given, the tour button goes, the link button keeps its label for screen readers
 * only, and the two buttons of the panel appear.
 */
export function ItemActionsBar({ boot, item, peek, reload, onArchive, onDelete }: ItemActionsBarProps) {
  const { id, key, title, archived, watchers } = item
  // Worked out from the item on each render, so the button changes only when a reload has brought
  // the new watchers. After a failed call it stays as it was.
  const follows = watchers.includes(boot.me.id)
  const follow = async () => {
    try {
      // Sends the wanted state and not a mere toggle, so a second press before the reload repeats
      // the same request and doesn't undo the first.
      await rpc('projects.issue.watch', id, !follows)
      await reload()
    } catch (error) {
      toast.error(errorOrRetry(error))
    }
  }
  // Needs its capital letter: JSX takes a lower-case tag for an HTML element, not for a component
  // held in a variable.
  const Follow = follows ? BellRing : Bell
  return (
    <div className="ml-auto flex shrink-0 items-center gap-0.5">
      {!peek && <TourButton compact />}
      <AskVexoButton
        compact
        item={{ source: 'projects', id, title: `${key} ${title}`, what: 'item' }}
        className="max-sm:hidden"
      />
      <Button
        size="sm"
        variant="ghost"
        data-tour="pi-follow"
        aria-pressed={follows}
        title={follows ? 'You hear about changes. Click to stop.' : 'Hear about changes and comments'}
        onClick={() => void follow()}
        className="px-2"
      >
        <Follow className={follows ? 'text-violet' : undefined} />
        <span className="max-sm:sr-only">{follows ? 'Following' : 'Follow'}</span>
      </Button>
      <Button
        size="sm"
        variant="ghost"
        title="Copy link"
        onClick={() => void copyText(itemLink(item), 'Link copied.')}
        className="px-2"
      >
        <Link2 />
        <span className={peek ? 'sr-only' : 'max-sm:sr-only'}>Copy link</span>
      </Button>
      {boot.me.staff && (
        <DropdownMenu>
          <DropdownMenuTrigger asChild>
            <Button size="icon" variant="ghost" aria-label="More" title="More" className="size-8">
              <Ellipsis />
            </Button>
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end">
            <DropdownMenuItem onSelect={() => void copyText(key, `${key} copied.`)}>
              Copy {key}
            </DropdownMenuItem>
            <DropdownMenuItem onSelect={() => void copyText(`${key} ${title}`, 'Copied.')}>
              Copy number and title
            </DropdownMenuItem>
            <DropdownMenuItem onSelect={() => onArchive(!archived)}>
              {archived ? 'Restore' : 'Archive'}
            </DropdownMenuItem>
            {item.canDelete && (
              <>
                <DropdownMenuSeparator />
                <DropdownMenuItem onSelect={onDelete} className="text-bad">
                  Delete
                </DropdownMenuItem>
              </>
            )}
          </DropdownMenuContent>
        </DropdownMenu>
      )}
      {peek && (
        <>
          <Button
            size="icon"
            variant="ghost"
            aria-label="Open the full page"
            title="Open the full page"
            onClick={peek.onOpenFull}
            className="size-8"
          >
            <Maximize2 />
          </Button>
          <Button
            size="icon"
            variant="ghost"
            aria-label="Close (Esc)"
            title="Close (Esc)"
            onClick={peek.onClose}
            className="size-8"
          >
            <X />
          </Button>
        </>
      )}
    </div>
  )
}
