/*
 * Runs the shared journey checks on the tasks, stages and courses and shows each result as a row
 * under a summarising title. The checks are worked out again on each render, so they follow the
 * journey passed in and nothing here stores a result.
 */
import { journeyChecks } from '../../../model/journeys/checks'
import type { Journey } from '../../../model/journeys/journey'
import type { JourneysAnswer } from '../../../model/journeys/methods'
import { CheckCircle } from '../../ui/check-circle'
import { LinkButton } from '../../ui/form/link-button'
import { Card, Row, Section } from '../../ui/layout'
import { checksText } from '../checks/checks-text'

interface JourneyChecksProps {
  journey: Journey
  courses: JourneysAnswer['courses']
  /**
   * Undefined when the reader can't open the builder. A Fix link needs this, a failed check and a
   * check that names a step; otherwise the row only tells the result.
   */
  onFix: ((step: string) => void) | undefined
}

/** What makes the journey clear for joiners, and the way to what doesn't. */
export function JourneyChecks({ journey: { data }, courses, onFix }: JourneyChecksProps) {
  const checks = journeyChecks(data.tasks, data.stages, courses)
  return (
    <Section title={checksText(checks)}>
      <Card>
        {checks.map(({ label, ok, key }) => (
          <Row key={label}>
            <CheckCircle checked={ok} outline tone="good" />
            <span className={`min-w-0 grow text-sm ${ok ? 'text-muted' : ''}`}>{label}</span>
            {!ok && key !== undefined && onFix && <LinkButton onClick={() => onFix(key)}>Fix</LinkButton>}
          </Row>
        ))}
      </Card>
    </Section>
  )
}
