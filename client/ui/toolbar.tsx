import type { ReactNode } from 'react'

export const TOOLBAR_BUTTON =
  'hit inline-flex h-8 shrink-0 items-center gap-1.5 whitespace-nowrap rounded-md border border-line-strong px-2.5 text-compact ' +
  'transition-colors hover:bg-hover active:bg-hover data-[state=open]:bg-hover max-sm:h-9 [&_svg]:size-4 [&_svg]:text-muted'

export const ICON_BUTTON =
  'hit inline-grid size-9 shrink-0 place-items-center rounded-md text-muted transition-colors hover:bg-hover hover:text-foreground ' +
  'disabled:opacity-50 [&_svg]:size-4'

/** A screen's filters, and its actions at the far end. */
export function ToolbarRow({ children, end }: { children: ReactNode; end?: ReactNode }) {
  return (
    <div className="flex flex-wrap items-center gap-2">
      {children}
      {end && <div className="ml-auto flex shrink-0 items-center gap-1">{end}</div>}
    </div>
  )
}
