import type { ReactNode } from 'react'

/** What a tab is for, with its buttons at the end. */
export function TabIntro({ text, children }: { text: ReactNode; children?: ReactNode }) {
  return (
    <div className="mb-4 flex flex-wrap items-center gap-x-6 gap-y-3">
      <p className="min-w-[min(280px,100%)] flex-1 text-compact text-muted">{text}</p>
      {children}
    </div>
  )
}
