import { ChevronRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { mergeClasses } from '../merge-classes'
import { Fold } from './fold'

interface DisclosureProps {
  title: ReactNode
  defaultOpen?: boolean
  /** stands in a frame of its own */
  card?: boolean
  className?: string
  children: ReactNode
}

export function Disclosure({ title, defaultOpen, card = false, className, children }: DisclosureProps) {
  return (
    <Fold
      defaultOpen={defaultOpen}
      className={mergeClasses(card && 'rounded-lg border border-line bg-card', className)}
      buttonClassName={
        card
          ? 'w-full gap-2 rounded-lg px-4 py-3 font-medium text-sm'
          : 'hit gap-1 rounded-sm py-1 text-compact text-muted transition-colors hover:text-foreground'
      }
      contentClassName={card ? 'px-5 pb-4' : 'pt-2'}
      head={
        <>
          <ChevronRight
            className="size-4 shrink-0 text-faint transition-transform duration-200 group-aria-expanded:rotate-90"
            aria-hidden="true"
          />
          {title}
        </>
      }
    >
      {children}
    </Fold>
  )
}
