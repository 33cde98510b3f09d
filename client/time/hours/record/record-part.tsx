/*
 * Wraps children in a titled section whose heading text also labels it.
 */
import type { ReactNode } from 'react'

export const RecordPart = ({ title, children }: { title: string; children: ReactNode }) => (
  <section aria-label={title}>
    <h2 className="mb-3 font-semibold text-base">{title}</h2>
    {children}
  </section>
)
