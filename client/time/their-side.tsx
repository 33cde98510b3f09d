import type { ReactNode } from 'react'
import { mergeClasses } from '../ui/merge-classes'

interface TheirSideProps {
  /** whose it is */
  title: ReactNode
  className?: string
  children: string
}

/** What somebody answered to what is held against them. */
export const TheirSide = ({ title, className, children }: TheirSideProps) => (
  <figure className={mergeClasses('border-line-strong border-l-2 pl-3', className)}>
    <figcaption className="text-compact text-muted">{title}</figcaption>
    <blockquote className="whitespace-pre-line">{children}</blockquote>
  </figure>
)
