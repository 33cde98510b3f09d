/*
 * Loads the reader's own training once and chooses between two pages from it. Whoever has a plan
 * gets the onboarding home, which takes over the whole page; anybody else gets their courses,
 * split into those still to do and those passed. `MyLearning` only draws what it is handed, so
 * loading, errors and retrying stay in `MyLearningPage`.
 */
import '../tours'
import { ChevronRight } from 'lucide-react'
import type { OwnTraining } from '../../../model/training/methods'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { OnboardingHome } from '../../journeys'
import { Card, Row, Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState, ErrorState } from '../../ui/states'
import { CertificateList } from '../certificates/certificate-list'
import { AssignmentList } from './assignment-list'

/** The first weeks of whoever is new, with all that belongs to them; for everybody else the courses they were given. */
export function MyLearningPage() {
  // `own` is undefined until the first answer arrives. Error and loading are drawn only in that
  // time, so an error that comes while there is data doesn't take the courses away.
  const { data: own, error, reload } = useLoaded(() => rpc('training.me'), [], { seenAs: 'training.me' })
  if (own?.plan) return <OnboardingHome own={own} plan={own.plan} reload={reload} />
  return (
    <Page>
      {own && <MyLearning own={own} />}
      {!own &&
        (error ? <ErrorState error={error} retry={reload} /> : <Loading label="Loading your courses" />)}
    </Page>
  )
}

function MyLearning({ own: { assignments, reviewCount } }: { own: OwnTraining }) {
  const { go } = useApp()
  // Everything but Passed counts as to do, so a Failed or Needs coaching course stays in the upper
  // list. The two filters are exact opposites: with three assignments of which one is Passed, two
  // land here and one below. An empty upper list leaves a note, while an empty lower one drops its
  // whole section.
  const todo = assignments.filter(({ status }) => status !== 'Passed')
  const finished = assignments.filter(({ status }) => status === 'Passed')
  return (
    <>
      <PageHeader title="My learning" desc="Courses assigned to you. Progress saves as you go." />
      {reviewCount > 0 && (
        <Card className="mb-8">
          <Row onClick={() => go('training.reviews')}>
            <span className="grow font-medium text-sm">
              {reviewCount} to review: steps and answers from joiners
            </span>
            <ChevronRight aria-hidden="true" className="size-4 text-muted" />
          </Row>
        </Card>
      )}
      <Section title="To do" tour="learn-todo">
        {todo.length > 0 ? (
          <AssignmentList assignments={todo} />
        ) : (
          <EmptyState title="Nothing assigned" body="Courses you're given show here." />
        )}
      </Section>
      {finished.length > 0 && (
        <Section title="Finished">
          <AssignmentList assignments={finished} />
        </Section>
      )}
      <CertificateList title="Your certificates" />
    </>
  )
}
