import '../tours'
import { ChevronRight, GraduationCap } from 'lucide-react'
import { shortDay } from '../../../model/dates'
import type { CourseAssignment } from '../../../model/training/methods'
import type { AssignmentState } from '../../../model/training/progress'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Card, Row, Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState, ErrorState } from '../../ui/states'
import type { Tone } from '../../ui/tones'
import { CertificateList } from '../certificates/certificate-list'

/** The courses that somebody was given. */
export function MyLearningPage() {
  const { go } = useApp()
  const { data: own, error, reload } = useLoaded(() => rpc('training.me'), [], { seenAs: 'training.me' })
  const todo = own?.assignments.filter(({ status }) => status !== 'Passed')
  const finished = own?.assignments.filter(({ status }) => status === 'Passed')
  return (
    <Page>
      <PageHeader title="My learning" desc="Courses assigned to you. Progress saves as you go." />
      {!own &&
        (error ? <ErrorState error={error} retry={reload} /> : <Loading label="Loading your courses" />)}
      {own && own.reviewCount > 0 && (
        <Card className="mb-8">
          <Row onClick={() => go('training.reviews')}>
            <span className="grow font-medium text-sm">
              {own.reviewCount} to review: answers from learners
            </span>
            <ChevronRight aria-hidden="true" className="size-4 text-muted" />
          </Row>
        </Card>
      )}
      {todo && (
        <Section title="To do" tour="learn-todo">
          {todo.length > 0 ? (
            <Assignments assignments={todo} />
          ) : (
            <EmptyState title="Nothing assigned" body="Courses you're given show here." />
          )}
        </Section>
      )}
      {finished && finished.length > 0 && (
        <Section title="Finished">
          <Assignments assignments={finished} />
        </Section>
      )}
      <CertificateList title="Your certificates" />
    </Page>
  )
}

const Assignments = ({ assignments }: { assignments: CourseAssignment[] }) => (
  <Card>
    {assignments.map(assignment => (
      <AssignmentRow key={assignment.id} {...assignment} />
    ))}
  </Card>
)

function AssignmentRow({ id, courseId, course, kind, status, due, score }: CourseAssignment) {
  const { go } = useApp()
  const params = { id: courseId, a: id }
  const { text, tone } = LOOKS[status]
  const fact =
    status === 'Passed'
      ? 'Finished'
      : due
        ? `Due ${shortDay(due)}`
        : kind === 'evaluation'
          ? 'Evaluation'
          : 'Course'
  return (
    <Row {...peekLink('training.course', params)} onClick={() => go('training.course', params)}>
      <GraduationCap aria-hidden="true" className="size-5 shrink-0 text-violet" />
      <span className="min-w-0 grow">
        <span className="block font-medium text-reading">{course}</span>
        <span className="num block text-compact text-muted">
          {fact}
          {score !== null && ` · ${score}%`}
        </span>
      </span>
      <Badge tone={tone}>{text}</Badge>
    </Row>
  )
}

const LOOKS: Record<AssignmentState, { text: string; tone: Tone }> = {
  Assigned: { text: 'Not started', tone: 'violet' },
  'In progress': { text: 'In progress', tone: 'violet' },
  'Pending review': { text: 'Waiting for review', tone: 'info' },
  Passed: { text: 'Passed', tone: 'good' },
  'Sent back': { text: 'Sent back', tone: 'warn' },
  Failed: { text: 'Failed', tone: 'bad' },
  'Needs coaching': { text: 'Needs coaching', tone: 'violet' },
}
