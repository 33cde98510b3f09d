/*
 * Lays out a titled block with an optional line below the heading, and marks it with data-tour.
 */
import type { ReactNode } from 'react'

interface SectionProps {
  title: string
  desc?: string | undefined
  tour: string
  children: ReactNode
}

export const Section = ({ title, desc, tour, children }: SectionProps) => (
  <section data-tour={tour}>
    <h2 className="font-semibold text-base">{title}</h2>
    {desc && <p className="text-muted text-sm">{desc}</p>}
    <div className="mt-3">{children}</div>
  </section>
)
