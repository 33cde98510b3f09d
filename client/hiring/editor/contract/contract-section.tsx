/*
 * Gives the parts of a job's contract tab a common frame of heading, optional info tip and
 * optional line above their content; a falsy `line` renders no paragraph, so callers can pass a
 * condition directly.
 */
import type { ReactNode } from 'react'
import { InfoTip } from '../../../ui/info-tip'

interface ContractSectionProps {
  title: string
  tip?: string
  line?: ReactNode
  tour?: string
  children: ReactNode
}

export const ContractSection = ({ title, tip, line, tour, children }: ContractSectionProps) => (
  <section aria-label={title} data-tour={tour} className="grid grid-cols-1 gap-3">
    <div>
      <h2 className="flex items-center gap-1 font-semibold text-base">
        {title}
        {tip && <InfoTip label={`About “${title}”`}>{tip}</InfoTip>}
      </h2>
      {line && <p className="text-compact text-muted">{line}</p>}
    </div>
    {children}
  </section>
)
