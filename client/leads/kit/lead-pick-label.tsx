import type { ReactNode } from 'react'

/** Above a group of answers. */
export const LeadPickLabel = ({ children }: { children: ReactNode }) => (
  <p className="mb-2 text-compact text-muted">{children}</p>
)
