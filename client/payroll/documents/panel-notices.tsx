import type { ReactNode } from 'react'

/** Stands above the first field, as far from it and from the panel's head as fields are from each other. */
export const PanelNotices = ({ children }: { children: ReactNode }) => (
  <div className="grid gap-4 pt-4 *:mb-0 empty:hidden">{children}</div>
)
