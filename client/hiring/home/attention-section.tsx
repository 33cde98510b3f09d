/*
 * Lists the jobs it is handed, each with the reason it needs somebody, and opens the job on a
 * click. It neither sorts nor filters, so order and choice come from the overview.
 */
import { TriangleAlert } from 'lucide-react'
import type { HiringOverview } from '../../../model/hiring/overview'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { Card, Row, Section } from '../../ui/layout'
import { EmptyState } from '../../ui/states'

/** Jobs in which somebody should do something. */
export function AttentionSection({ jobs }: { jobs: HiringOverview['attention'] }) {
  // Rows are keyed by job id, so a job may stand in the list once. The onClick comes after the
  // peekLink spread and so wins over one from there.
  const { go } = useApp()
  return (
    <Section tour="hh-attention" title="Needs attention">
      {jobs.length === 0 && <EmptyState compact title="All jobs on track" />}
      {jobs.length > 0 && (
        <Card>
          {jobs.map(({ jobId: id, title, reason }) => (
            <Row key={id} {...peekLink('hiring.job', { id })} onClick={() => go('hiring.job', { id })}>
              <TriangleAlert className="size-4 shrink-0 text-warn" aria-hidden="true" />
              <span className="min-w-0">
                <span className="block truncate font-medium">{title}</span>
                <span className="block text-compact text-muted">{reason}</span>
              </span>
            </Row>
          ))}
        </Card>
      )}
    </Section>
  )
}
