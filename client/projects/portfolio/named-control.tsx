import type { ReactNode } from 'react'

/** A name over what isn't a single field, as `Field` sets it. */
export const NamedControl = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="grid grid-cols-1 content-start gap-1.5">
    <p className="font-medium text-compact">{label}</p>
    {children}
  </div>
)
