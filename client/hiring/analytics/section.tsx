import type { ReactNode } from 'react'
import { ChartSection } from '../../ui/charts/report-layout'
import { ANALYTICS_HELP } from './help'

type SectionKey = keyof typeof ANALYTICS_HELP

interface AnalyticsSectionProps {
  id: SectionKey
  title: string
  children: ReactNode
}

/** One of the page's sections, with what its figures mean behind a button. */
export const AnalyticsSection = ({ id, title, children }: AnalyticsSectionProps) => (
  <ChartSection id={`a-${id}`} tour={`ha-${id}`} title={title} info={ANALYTICS_HELP[id]}>
    {children}
  </ChartSection>
)
