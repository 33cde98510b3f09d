/*
 * Draws the open leads as a ring with one slice for each phase of the journey, each opening the
 * board at its phase. Closed leads are filtered out before phaseCounts sees them.
 */
import { Donut } from '../../ui/charts/donut'
import { LinkButton } from '../../ui/form/link-button'
import { Card, Section } from '../../ui/layout'
import { useLeads } from '../data/leads-data'
import { useLeadsNav } from '../data/use-leads-nav'
import { phaseColor } from '../phases/phase-colors'
import { phaseCounts } from '../phases/phase-counts'

/** Where all open leads stand, and the one that is next among them. */
export function JourneyDonut({ next }: { next: string | undefined }) {
  // `next` is compared with phase ids, so it must be the phase of the next lead, not the lead's
  // own id. A phase without a count becomes 0, which keeps its slice in the list.
  const { leads, journey, me } = useLeads()
  const nav = useLeadsNav()
  const counts = phaseCounts(
    journey,
    leads.filter(({ closed }) => !closed),
  )
  return (
    <Section
      tour="today-journey"
      title={me.admin ? 'Team journey' : 'Your journey'}
      aside={
        <LinkButton quiet onClick={() => nav.journey()}>
          Open the board
        </LinkButton>
      }
    >
      <Card className="p-4">
        <Donut
          centerLabel="open leads"
          slices={journey.shape.phases.map(({ id, t }) => ({
            ...{ key: id, label: id === next ? `${t} (next lead)` : t, value: counts[id] ?? 0 },
            ...{ color: phaseColor(journey, id), onClick: () => nav.journey(id) },
          }))}
        />
      </Card>
    </Section>
  )
}
