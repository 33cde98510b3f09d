import type { ReactNode } from 'react'

interface ActionBarProps {
  /** belongs to a page that shows its actions beside the content where there is room */
  wide?: boolean
  note?: ReactNode
  children: ReactNode
}

/** A page's main buttons, within a thumb's reach on phones. What shows through above them can be tapped. */
export function ActionBar({ wide = false, note, children }: ActionBarProps) {
  const row = (
    <div className="pointer-events-auto mx-auto flex w-full max-w-[720px] flex-wrap items-center gap-3 max-md:[&>*]:w-full">
      {note && <div className="min-w-0 md:flex-1">{note}</div>}
      {children}
    </div>
  )
  return wide ? (
    <div className="ap-bar ap-bar-wide pointer-events-none fixed inset-x-0 bottom-0 z-20 px-5 pt-8 sm:px-8 lg:hidden print:hidden">
      {row}
    </div>
  ) : (
    <div className="ap-bar pointer-events-none sticky bottom-0 z-20 mt-auto pt-8 md:static md:mt-10 md:pt-0">
      {row}
    </div>
  )
}
