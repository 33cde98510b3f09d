import { ChevronDown } from 'lucide-react'
import type { ReactNode } from 'react'
import { Fold } from './fold'

interface MoreOptionsProps {
  /** how many of them are set */
  count?: number
  label?: string
  /** while they are shown, where it is another one */
  openLabel?: string
  defaultOpen?: boolean
  children: ReactNode
}

/** What few people change, under a line at the end of a form. */
export function MoreOptions({
  count = 0,
  label = 'More options',
  openLabel = label,
  defaultOpen,
  children,
}: MoreOptionsProps) {
  return (
    <Fold
      defaultOpen={defaultOpen}
      className="border-line border-t"
      buttonClassName="h-10 w-full gap-2 rounded-sm font-medium text-muted text-sm transition-colors hover:text-foreground"
      contentClassName="pt-1 pb-2"
      head={isOpen => (
        <>
          <ChevronDown
            className="size-4 transition-transform duration-200 group-aria-expanded:rotate-180"
            aria-hidden="true"
          />
          {isOpen ? openLabel : label}
          {count > 0 && (
            <span className="num rounded-sm bg-violet-soft px-1.5 text-violet-ink text-xs leading-5">
              {count} set
            </span>
          )}
        </>
      )}
    >
      {children}
    </Fold>
  )
}
