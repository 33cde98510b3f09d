/*
 * Draws the bar at the top of a view: a back button, the title, a line of text when there is one,
 * and what the view adds at the end. The back button is hidden from 768 pixels up, so a view that
 * must be closed on a wide screen too hands in its own button as `children`.
 */
import { ChevronLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { ICON_BUTTON } from '../../ui/toolbar'

interface ChatViewHeaderProps {
  title: string
  text?: ReactNode
  /** to the conversations, which a narrow screen doesn't show beside it */
  onBack(): void
  children?: ReactNode
}

export const ChatViewHeader = ({ title, text, onBack, children }: ChatViewHeaderProps) => (
  <header className="flex min-h-14 shrink-0 items-center gap-2 border-line border-b px-5 py-2.5 max-md:px-2">
    <button type="button" aria-label="Back" onClick={onBack} className={`${ICON_BUTTON} min-[768px]:hidden`}>
      <ChevronLeft aria-hidden="true" />
    </button>
    <div className="min-w-0 grow">
      <h2 className="truncate font-semibold text-reading">{title}</h2>
      {text && <p className="text-compact text-muted">{text}</p>}
    </div>
    {children}
  </header>
)
