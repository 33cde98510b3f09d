/*
 * Draws one paper of the folder as a row that opens it, with a menu for the rest. Opening leads to
 * the signing page while the paper carries a signing, and otherwise to its file. Changes aren't
 * made here: the menu hands a step to `begin`, and the owner's dialogs take over. A withdrawn
 * paper stays readable, but loses its badge and its menu.
 */
import { Ellipsis, FileText, Signature } from 'lucide-react'
import type { BookPaper } from '../../../model/secretarial/book'
import { paperDate } from '../../../model/secretarial/phrases'
import { useApp } from '../../core/app-context'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'
import { ICON_BUTTON } from '../../ui/toolbar'
import { SigningBadge } from '../signing-badge'
import { usePaperFile } from '../use-paper-file'
import type { PaperStep } from './use-paper-steps'

interface PaperRowProps {
  paper: BookPaper
  mayChange: boolean
  /**
   * Only starts the step: its dialog lives outside the row, so it doesn't depend on the row
   * staying drawn.
   */
  begin(step: PaperStep): void
}

export function PaperRow({ paper, mayChange, begin }: PaperRowProps) {
  const { go } = useApp()
  const { id, title, ref, date, by, sentTo, void: isWithdrawn } = paper
  // Dropping the signing of a withdrawn paper settles three things at once: no badge, the plain
  // file icon, and a press that opens the file instead of the signing page.
  const signing = isWithdrawn ? undefined : paper.signing
  const { busy, open, download } = usePaperFile(id)
  // The menu's Open uses this too, so both ways lead to the same place.
  const openPaper = () => (signing ? go('sign', { id: signing.id }) : void open())
  const Icon = signing ? Signature : FileText
  // The title button's `after:inset-0` layer covers the whole row, so a press anywhere opens the
  // paper. The menu's trigger is `relative` and comes later, which keeps it above that layer;
  // without it, pressing the dots would open the paper.
  return (
    <div className="relative flex items-center gap-3 px-4 py-3 transition-colors has-[[data-open]:hover]:bg-hover">
      <span className="grid size-5 shrink-0 place-items-center text-muted">
        {busy ? <Spinner /> : <Icon aria-hidden="true" strokeWidth={1.6} className="size-5" />}
      </span>
      <div className="flex min-w-0 grow flex-wrap items-center gap-x-4 gap-y-1.5">
        <div className="min-w-0 grow basis-56">
          <button
            type="button"
            data-open=""
            disabled={busy}
            onClick={openPaper}
            className={mergeClasses(
              'no-hit block max-w-full truncate text-left font-medium text-sm after:absolute after:inset-0',
              isWithdrawn && 'text-muted line-through',
            )}
          >
            {title}
          </button>
          <MetaLine items={[ref, paperDate(date), by, sentTo && `Sent: ${sentTo}`]} />
        </div>
        {signing && <SigningBadge {...signing} />}
      </div>
      {!isWithdrawn && (
        <PaperMenu
          paper={paper}
          mayChange={mayChange}
          begin={begin}
          onOpen={openPaper}
          onDownload={download}
        />
      )}
    </div>
  )
}

/**
 * Opening and downloading come from the row, so that its spinner shows for them as well.
 */
interface PaperMenuProps extends PaperRowProps {
  onOpen(): void
  onDownload(): void
}

/** Only what people added themselves can be changed, and only that and copies of registers withdrawn here. */
function PaperMenu({ paper, mayChange, begin, onOpen, onDownload }: PaperMenuProps) {
  // The kind decides as much as the right does. With `mayChange`, an upload gets both changes, a
  // register only Withdraw, and a letter neither, so its menu ends after Download without a
  // separator.
  const isOwn = mayChange && paper.kind === 'upload'
  const canWithdraw = isOwn || (mayChange && paper.kind === 'register')
  return (
    <DropdownMenu>
      <DropdownMenuTrigger aria-label={`More for ${paper.title}`} className={`relative ${ICON_BUTTON}`}>
        <Ellipsis />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem onSelect={onOpen}>Open</DropdownMenuItem>
        <DropdownMenuItem onSelect={onDownload}>Download</DropdownMenuItem>
        {isOwn && (
          <DropdownMenuItem onSelect={() => begin({ what: 'rename', paper })}>
            Rename or move
          </DropdownMenuItem>
        )}
        {canWithdraw && (
          <>
            <DropdownMenuSeparator />
            <DropdownMenuItem className="text-bad" onSelect={() => begin({ what: 'withdraw', paper })}>
              Withdraw…
            </DropdownMenuItem>
          </>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
