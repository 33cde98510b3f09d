import type { ReactNode } from 'react'

/** Something that is allowed, but worth a second look. */
export const Caution = ({ children }: { children: ReactNode }) => (
  <p role="status" className="mt-2 text-sm text-warn">
    {children}
  </p>
)
