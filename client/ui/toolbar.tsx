import type { ReactNode } from 'react'
import { HScroll } from './hscroll'
import { mergeClasses } from './merge-classes'

export const TOOLBAR_BUTTON =
  'hit inline-flex h-8 shrink-0 items-center gap-1.5 whitespace-nowrap rounded-md border border-line-strong px-2.5 text-compact ' +
  'transition-colors hover:bg-hover active:bg-hover data-[state=open]:bg-hover max-sm:h-9 [&_svg]:size-4 [&_svg]:text-muted'

export const ICON_BUTTON =
  'hit inline-grid size-9 shrink-0 place-items-center rounded-md text-muted transition-colors hover:bg-hover hover:text-foreground ' +
  'disabled:opacity-50 [&_svg]:size-4'

interface ToolbarRowProps {
  /** what the filters depend on, such as the kind of period */
  lead?: ReactNode
  children: ReactNode
  end?: ReactNode
}

/**
 * A screen's filters, and its actions at the far end. On phones the filters are one line that scrolls to the edge,
 * below what leads them.
 */
export function ToolbarRow({ lead, children, end }: ToolbarRowProps) {
  const isWhole = Boolean(lead) || !end
  return (
    <div className="flex min-w-0 flex-wrap items-center gap-2">
      {lead}
      <HScroll
        snap={false}
        className={mergeClasses(
          'max-sm:-my-1 max-sm:-ml-4 max-sm:flex max-sm:min-w-0 max-sm:flex-1 max-sm:items-center max-sm:gap-2 max-sm:py-1 max-sm:pl-4 sm:contents',
          isWhole && 'max-sm:-mr-4 max-sm:pr-4',
          lead && 'max-sm:order-1 max-sm:basis-[calc(100%+2rem)]',
        )}
      >
        {children}
      </HScroll>
      {end && <div className="ml-auto flex shrink-0 items-center gap-1">{end}</div>}
    </div>
  )
}
