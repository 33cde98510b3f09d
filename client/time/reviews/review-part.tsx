import type { ReactNode } from 'react'
import { mergeClasses } from '../../ui/merge-classes'

interface ReviewPartProps {
  title: string
  className?: string
  children: ReactNode
}

/** A part of a day or its review, under a small heading. */
export const ReviewPart = ({ title, className, children }: ReviewPartProps) => (
  <section className={mergeClasses('text-sm', className)}>
    <h3 className="mb-2 font-medium text-compact text-muted">{title}</h3>
    {children}
  </section>
)
