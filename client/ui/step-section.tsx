/*
 * Lays out one section of a form: a header with an optional number, a hint and something at its
 * right end, and the fields in a column below. The first section among its siblings goes without
 * the line and the space above it.
 */
import type { ReactNode } from 'react'
import { mergeClasses } from './merge-classes'

interface StepSectionProps {
  /** its number, where people go through a form in order */
  step?: number
  title: string
  hint?: ReactNode
  aside?: ReactNode
  className?: string
  children: ReactNode
}

/** A part of a long form. */
export function StepSection({ step, title, hint, aside, className, children }: StepSectionProps) {
  // The number is checked against undefined, so a step 0 would still be drawn; an empty hint or
  // aside leaves out its whole box.
  return (
    <section
      className={mergeClasses('border-line border-t py-6 first:border-t-0 first:pt-0 last:pb-1', className)}
    >
      <header className="mb-3.5 flex items-start gap-3">
        {step !== undefined && (
          <span className="grid size-6 shrink-0 place-items-center rounded-full bg-violet-soft font-semibold text-violet-ink text-xs">
            {step}
          </span>
        )}
        <div className="min-w-0 grow">
          <h3 className="font-semibold text-reading">{title}</h3>
          {hint && <p className="text-compact text-muted">{hint}</p>}
        </div>
        {aside && <div className="shrink-0">{aside}</div>}
      </header>
      <div className="flex flex-col gap-3.5">{children}</div>
    </section>
  )
}
