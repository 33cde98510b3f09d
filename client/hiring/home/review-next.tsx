/*
 * Shows the applications waiting for review, with their scores and status, and opens one on a
 * click. The rows come from the overview's queue in the order it has, so 'oldest first' rests on
 * whoever fills that queue. The link beside the title leads to the list of all open ones.
 */
import type { HiringOverview } from '../../../model/hiring/overview'
import { scoreOutOfFive } from '../../../model/hiring/scores'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { timeAgo } from '../../core/time-ago'
import { Card, Row, Section } from '../../ui/layout'
import { PageLink } from '../../ui/page-link'
import { EmptyState } from '../../ui/states'
import { CandidateAvatar } from '../kit/candidate-avatar'
import { countText } from '../kit/figure-texts'
import { ScoreBar } from '../kit/score-bar'
import { ApplicationStatusBadge } from '../kit/status-badges'

/** Whoever waits longest. */
export function ReviewNext({ overview: { queue, kpis } }: { overview: HiringOverview }) {
  // The link's number is kpis.toReview and not the queue's length, so the two may differ when the
  // queue holds only a part. A review score is tested against null because 0 is a score and must
  // show as such; with null the column stays blank but keeps its width, so the badges remain in
  // line. The auto score is hidden on small screens.
  const { go } = useApp()
  return (
    <Section
      tour="hh-queue"
      title="Review next"
      info="Oldest first. Score each one on the rubric before you see anyone else's scores."
      aside={
        queue.length > 0 && (
          <PageLink page="hiring.candidates" params={{ status: 'open' }}>
            {`All ${countText(kpis.toReview)}`}
          </PageLink>
        )
      }
    >
      {queue.length === 0 && (
        <EmptyState compact title="Nothing to review" body="New applications land here as they're sent." />
      )}
      {queue.length > 0 && (
        <Card>
          {queue.map(({ id, name, blind, jobTitle, submittedAt, autoScore, reviewScore, status }) => (
            <Row
              key={id}
              {...peekLink('hiring.candidate', { id })}
              onClick={() => go('hiring.candidate', { id })}
            >
              <span className="min-w-0 grow">
                <CandidateAvatar
                  {...{ id, name, blind }}
                  sub={[jobTitle, timeAgo(submittedAt)].filter(Boolean).join(' · ')}
                />
              </span>
              <span className="w-32 shrink-0 max-sm:hidden">
                <ScoreBar value={autoScore} label="Auto score" />
              </span>
              <span className="num w-10 shrink-0 text-right text-compact text-muted">
                {reviewScore !== null && `${scoreOutOfFive(reviewScore)}/5`}
              </span>
              <span className="shrink-0 text-right sm:w-20">
                <ApplicationStatusBadge status={status} />
              </span>
            </Row>
          ))}
        </Card>
      )}
    </Section>
  )
}
