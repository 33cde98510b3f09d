import type { ReactNode } from 'react'

/** Short answers, of which one is chosen. */
export const Chips = ({ label, children }: { label: string; children: ReactNode }) => (
  <div role="group" aria-label={label} className="flex flex-wrap gap-2">
    {children}
  </div>
)
