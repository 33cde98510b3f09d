/*
 * Lays out a whole notice in a dialog, with slots that callers fill for their own audience. The
 * sender, title and pills stay above and the footer below, while the lead, text, facts and note
 * scroll between them. It keeps no state: open comes from the caller, and a wish to close goes
 * back through onClose.
 */
import type { ReactNode } from 'react'
import type { Notice } from '../../../model/notices/notice'
import { Dialog, DialogContent, DialogDescription, DialogFooter, DialogTitle } from '../../ui/dialog'
import { focusPanel } from '../../ui/panel-parts'
import { ScrollRegion } from '../../ui/scroll-region'
import { NoticeByline } from './notice-byline'
import { NoticeFacts } from './notice-facts'
import { NoticeKindIcon } from './notice-kind-icon'

/**
 * The slots hold what differs between a reader and an approver, so this layout needs to know
 * nothing of roles or statuses.
 */
interface NoticeDialogProps {
  notice: Notice
  open: boolean
  /**
   * Called when the dialog asks to close; it stays on screen until the caller turns open to false.
   */
  onClose(): void
  /** when it came */
  meta: string
  pills: ReactNode
  /** above its text */
  lead?: ReactNode
  /** the row that says by when to answer, for those whom it still waits for */
  due?: ReactNode
  /**
   * Small print at the end of the scrolling part, after the facts.
   */
  note: string
  /**
   * Sits outside the scrolling part, so its buttons stay in reach however long the notice is.
   */
  footer: ReactNode
}

/** A whole notice, for its readers and for whoever approves it. */
export function NoticeDialog({
  notice,
  open,
  onClose,
  meta,
  pills,
  lead,
  due,
  note,
  footer,
}: NoticeDialogProps) {
  // The body is put in as plain text, where pre-wrap keeps the writer's line breaks and any markup
  // shows as typed.
  const { kind, level, title, body, by } = notice
  return (
    <Dialog open={open} onOpenChange={shown => !shown && onClose()}>
      <DialogContent
        guard={false}
        onOpenAutoFocus={focusPanel}
        className="gap-0 overflow-clip p-0 max-sm:px-0 max-sm:pt-0 sm:max-h-[min(88dvh,780px)] sm:max-w-[580px]"
      >
        <div className="flex items-start gap-3 px-6 pt-6 pr-12 max-sm:px-5 max-sm:pt-8">
          <NoticeKindIcon kind={kind} size={44} urgent={level === 'urgent'} />
          <div className="min-w-0">
            <NoticeByline notice={notice} />
            <p className="text-compact text-muted">{meta}</p>
          </div>
        </div>
        <div className="px-6 pt-4 pb-3 max-sm:px-5">
          <DialogTitle className="text-lg">{title}</DialogTitle>
          <DialogDescription className="sr-only">Notice from {by}</DialogDescription>
          <div className="mt-2 flex flex-wrap gap-1.5">{pills}</div>
        </div>
        <ScrollRegion
          aria-label="The notice"
          className="relative min-h-0 space-y-4 overscroll-contain px-6 pb-5 max-sm:px-5"
        >
          {lead}
          {body && <p className="whitespace-pre-wrap break-words text-reading">{body}</p>}
          <NoticeFacts notice={notice} due={due} />
          <p className="text-faint text-xs">{note}</p>
        </ScrollRegion>
        <div className="border-line border-t px-6 py-4 max-sm:px-5">
          <DialogFooter>{footer}</DialogFooter>
        </div>
      </DialogContent>
    </Dialog>
  )
}
