/*
 * Sets a part of a sheet apart, with an optional heading row above it.
 */
import type { ReactNode } from 'react'
import { BlockTitle } from '../../ui/form/block-title'
import { InfoTip } from '../../ui/info-tip'

interface SheetSectionProps {
  title?: ReactNode
  aside?: ReactNode
  /**
   * Sits in the heading row, so it shows only where there is a title or an aside too.
   */
  info?: ReactNode
  tour?: string
  children: ReactNode
}

export const SheetSection = ({ title, aside, info, tour, children }: SheetSectionProps) => (
  <section data-tour={tour}>
    {(title || aside) && (
      <BlockTitle
        title={title}
        info={info && <InfoTip>{info}</InfoTip>}
        action={aside && <span className="text-muted">{aside}</span>}
      />
    )}
    {children}
  </section>
)
