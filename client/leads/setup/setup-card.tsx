/*
 * Stacks the fields of a setup form in a card, whose tip shows only beside a title, because its
 * button is named after it: “Sources” gives “About sources”.
 */
import type { ReactNode } from 'react'
import { InfoTip } from '../../ui/info-tip'
import { TitledCard } from '../../ui/titled-card'

interface SetupCardProps {
  title?: string
  /** explains it, behind a small button */
  tip?: string
  children: ReactNode
}

export const SetupCard = ({ title, tip, children }: SetupCardProps) => (
  <div data-tour="setup-form">
    <TitledCard
      title={title}
      info={tip && title && <InfoTip label={`About ${title.toLowerCase()}`}>{tip}</InfoTip>}
    >
      <div className="grid grid-cols-1 gap-4">{children}</div>
    </TitledCard>
  </div>
)
