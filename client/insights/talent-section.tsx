/*
 * Shows applicants and courses side by side, each only if its figures are there. The section's
 * title and explanation follow from the same two props, so the heading fits the cards below it.
 * Applicants draws the hiring stages as a funnel, and Courses splits the assigned courses into a
 * bar of three parts.
 */
import type { CourseInsights, HiringInsights, PeopleInsights } from '../../model/insights/people-insights'
import { plural } from '../../model/words'
import { useApp } from '../core/app-context'
import { ChartCard } from '../ui/charts/chart-card'
import { FunnelBars } from '../ui/charts/funnel-bars'
import { ChartGrid, ChartSection } from '../ui/charts/report-layout'
import { ShareBar } from '../ui/charts/share-bar'

/**
 * Either part can be absent, and then its card is left out and the wording of the section changes
 * with it.
 */
type TalentSectionProps = Pick<PeopleInsights, 'hiring' | 'training'>

/** Who wants to come, and how far people are with what they are to learn. */
export const TalentSection = ({ hiring, training }: TalentSectionProps) => (
  <ChartSection
    id="i-talent"
    title={talentTitle({ hiring, training })}
    info={
      !training
        ? 'Open jobs and applicants.'
        : hiring
          ? 'Open jobs and applicants, and courses people still have to finish.'
          : 'Courses people still have to finish.'
    }
  >
    <ChartGrid>
      {hiring && <Applicants {...hiring} />}
      {training && <Courses {...training} />}
    </ChartGrid>
  </ChartSection>
)

/**
 * Exported apart from the section, so that another caller can use the very heading the section
 * shows.
 */
export const talentTitle = ({ hiring, training }: TalentSectionProps) =>
  hiring && training ? 'Hiring and onboarding' : hiring ? 'Hiring' : 'Onboarding'

/**
 * The en-IN format groups digits the Indian way, so 123456 applicants read 1,23,456. Each stage
 * keeps its own fields and gains a click to the candidates page.
 */
function Applicants({ open, applied30, funnel }: HiringInsights) {
  const { go } = useApp()
  return (
    <ChartCard
      title="Applicants"
      desc={`${plural(open, 'open job')} · ${applied30.toLocaleString('en-IN')} applied in 30 days`}
      table={{ cols: ['Stage', 'People'], rows: funnel.map(({ label, value }) => [label, value]) }}
    >
      <FunnelBars stages={funnel.map(stage => ({ ...stage, onClick: () => go('hiring.candidates') }))} />
    </ChartCard>
  )
}

/**
 * The open count includes the overdue ones, so they are taken off before "In progress" is shown.
 * With 12 open and 3 overdue the bar has 9 and 3, and its parts add up to done + open.
 */
function Courses({ done, open, overdue }: CourseInsights) {
  const { go } = useApp()
  return (
    <ChartCard title="Courses and onboarding" desc="Assigned to people in this view">
      <ShareBar
        segs={[
          { key: 'done', label: 'Finished', count: done, status: 'good' },
          { key: 'open', label: 'In progress', count: open - overdue, status: 'info' },
          {
            ...{ key: 'overdue', label: 'Overdue', count: overdue, status: 'critical' },
            // Only the overdue part can be clicked; the other two have no handler.
            onClick: () => go('training.board'),
          },
        ]}
      />
    </ChartCard>
  )
}
