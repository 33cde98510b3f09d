import { ArrowRight } from 'lucide-react'
import type { ReactNode } from 'react'

/** Leads to the page behind a card; its words end in line with the card's content. */
export const MoreLinkButton = ({ onClick, children }: { onClick(): void; children: ReactNode }) => (
  <button
    type="button"
    onClick={onClick}
    className="group hit -mx-2 inline-flex h-8 items-center gap-1 rounded-md px-2 font-semibold text-compact text-violet-ink transition-colors hover:bg-violet-soft"
  >
    {children}
    <ArrowRight
      size={14}
      aria-hidden="true"
      className="transition-transform group-hover:translate-x-0.5 motion-reduce:transform-none"
    />
  </button>
)
