/*
 * Draws a titled column with a close button above whatever content it is handed. It keeps no
 * state: whether it is open is up to the caller, and the button does no more than call onClose.
 */
import { X } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '../../ui/button'

interface SidePanelProps {
  title: string
  /**
   * Left out or empty, no second line is drawn under the title.
   */
  sub?: string | undefined
  onClose(): void
  children: ReactNode
}

/** Beside the conversation where there is room, else over it. */
export function SidePanel({ title, sub, onClose, children }: SidePanelProps) {
  return (
    <section
      aria-label={title}
      className="absolute inset-y-0 right-0 z-10 flex w-full max-w-[420px] flex-col border-line border-l bg-background shadow-float 2xl:static 2xl:w-[380px] 2xl:shrink-0 2xl:shadow-none"
    >
      <header className="flex h-[52px] shrink-0 items-center gap-2 border-line border-b pr-2 pl-4">
        {/* either may name a channel */}
        <div data-vexo-outside="" className="min-w-0 grow">
          <h2 className="truncate font-semibold text-sm">{title}</h2>
          {sub && <p className="truncate text-muted text-xs">{sub}</p>}
        </div>
        <Button variant="ghost" size="icon" aria-label="Close" onClick={onClose}>
          <X />
        </Button>
      </header>
      {children}
    </section>
  )
}
