/*
 * Lays out a full-height column for the designer: a header that keeps its height, and a body that
 * takes the rest and scrolls by itself. An error opens a note inside the header, under the row of
 * buttons, so it stays in view while the body scrolls. No state is kept here: what shows comes
 * from the props, and the close button calls back from the app context with 'incentives.home'.
 */
import { X } from 'lucide-react'
import type { ReactNode } from 'react'
import { useApp } from '../../core/app-context'
import { NoteBox } from '../../ui/note-box'
import { ICON_BUTTON } from '../../ui/toolbar'
import { TourButton } from '../../ui/tour-button'

interface DesignerFrameProps {
  /**
   * Cut with an ellipsis when too long. Its box has min-w-0, without which a flex child keeps the
   * width of its text and would push the buttons out of the bar.
   */
  title: string
  /** under the title */
  status?: string
  /** between the title and the tour */
  tools?: ReactNode
  /** at the end; on phones they stand under the thumb */
  actions?: ReactNode
  /** why the last of them failed */
  error?: string
  /**
   * Rendered inside the scrolling element, so it needs no scroll box of its own.
   */
  children: ReactNode
}

/** The designer has the window to itself: a bar with the way out, and what scrolls below it. */
export function DesignerFrame({ title, status, tools, actions, error, children }: DesignerFrameProps) {
  const { back } = useApp()
  return (
    <div className="flex h-full flex-col bg-background">
      <header className="shrink-0 border-line border-b">
        <div className="flex h-16 items-center gap-2 px-3 md:px-6 lg:gap-3">
          <button
            type="button"
            aria-label="Close"
            data-tour="designer-close"
            className={ICON_BUTTON}
            onClick={() => back('incentives.home')}
          >
            <X />
          </button>
          <div className="min-w-0 grow">
            <h1 className="truncate font-semibold text-reading">{title}</h1>
            {status && (
              <p
                title={status}
                className="num text-muted max-sm:line-clamp-2 max-sm:text-xs max-sm:leading-tight sm:truncate sm:text-compact"
              >
                {status}
              </p>
            )}
          </div>
          {tools}
          <TourButton compact />
          {actions && (
            <div
              data-tour="designer-publish"
              className="flex shrink-0 items-center gap-2 max-sm:fixed max-sm:inset-x-0 max-sm:bottom-0 max-sm:z-10 max-sm:border-line max-sm:border-t max-sm:bg-background max-sm:px-4 max-sm:pt-2.5 max-sm:pb-[max(10px,var(--sa-bottom))] max-sm:*:grow"
            >
              {actions}
            </div>
          )}
        </div>
        {error && (
          <NoteBox tone="bad" className="rounded-none px-4 md:px-8">
            {error}
          </NoteBox>
        )}
      </header>
      <div className="quiet-scroll min-h-0 grow overflow-y-auto overscroll-contain">{children}</div>
    </div>
  )
}
