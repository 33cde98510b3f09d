/*
 * Finds one journey by id in the store's data and lays out its jobs, contents, checks, people and
 * management buttons. Loading, failure and a missing journey are settled first, so the view below
 * them can count on a real journey. Actions come from the shared journey steps and work on the
 * store, which is passed down so that the sections read the same data. What a person can do
 * depends on two separate rights, one for managing and one for designing.
 */
import { Copy, PenLine } from 'lucide-react'
import type { Journey } from '../../../model/journeys/journey'
import { journeySummary } from '../../../model/journeys/step-words'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { peekLink } from '../../core/peek-link'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { Card, Row, Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { NoteBox } from '../../ui/note-box'
import { Page } from '../../ui/page'
import { BackButton, PageHeader } from '../../ui/page-header'
import { RecordTitle } from '../../ui/record-title'
import { EmptyState, ErrorState } from '../../ui/states'
import { useGrowingList } from '../../ui/use-growing-list'
import { useJourneySteps } from '../journey-steps'
import { type JourneysStore, useJourneys } from '../use-journeys'
import { JourneyChecks } from './journey-checks'
import { WhoGetsIt } from './who-gets-it'

/** One journey: who gets it, what is in it, and who is on it. */
export function JourneyPage({ params: { id = '' } }: PageProps) {
  const store = useJourneys()
  const { data, error, reload } = store
  const { go } = useApp()
  // The error is shown only while there is no data at all. Once data has arrived, a later error
  // leaves the page standing.
  if (!data)
    return (
      <Page>
        {error ? <ErrorState error={error} retry={reload} /> : <Loading label="Opening the journey" />}
      </Page>
    )
  // Looked up again on each render instead of being kept in state, so a change to the store's data
  // shows at once, and a journey that drops out of it gives the empty state below.
  const journey = data.templates.find(template => template.id === id)
  if (journey) return <JourneyView journey={journey} store={store} />
  return (
    <Page>
      <EmptyState
        title="This journey is gone"
        body="It may have been deleted."
        action={
          <Button variant="outline" onClick={() => go('training.journeys')}>
            All journeys
          </Button>
        }
      />
    </Page>
  )
}

function JourneyView({ journey, store }: { journey: Journey; store: JourneysStore }) {
  const { go } = useApp()
  const { id, name, data, archived, people, canDesign } = journey
  // Managing rests on the store-wide `canCreate`, while opening the builder rests on the journey's
  // own `canDesign`. Somebody can have either one without the other, so don't swap them.
  const canManage = Boolean(store.data?.canCreate)
  // `dialog` is taken out because it has to be rendered at the end of the page for the delete
  // question to appear. After deletion the page goes to the list, as this id would no longer find
  // a journey.
  const { dialog, ...steps } = useJourneySteps(store, () => go('training.journeys'))
  // Being undefined is itself the signal that the builder is closed to this reader: the header
  // drops its button, the stage rows stop being clickable and the checks lose their Fix links. An
  // archived journey counts as closed even for a designer. With a step, as in `openBuilder('s1')`,
  // the params are the journey's id and that step; without one, `step` is left out of the params
  // altogether.
  const openBuilder =
    canDesign && !archived
      ? (step?: string) => go('training.templates', { id, ...(step && { step }) })
      : undefined
  return (
    <Page>
      <RecordTitle t={name} />
      <PageHeader
        back={
          <BackButton label="Journeys" className="max-sm:hidden" onClick={() => go('training.journeys')} />
        }
        title={name}
        desc={journeySummary(data)}
        primary={openBuilder && { icon: PenLine, label: 'Open builder', onClick: () => openBuilder() }}
      />
      {archived && (
        <NoteBox className="mb-8">
          Archived: nobody new gets it.{' '}
          {canManage && <LinkButton onClick={() => steps.restore(journey)}>Restore it</LinkButton>}
        </NoteBox>
      )}
      <WhoGetsIt journey={journey} store={store} canManage={canManage} onDefault={steps.setDefault} />
      <Contents journey={journey} onOpen={openBuilder} />
      <JourneyChecks journey={journey} courses={store.data?.courses ?? []} onFix={openBuilder} />
      <Section title={people.length ? `On it now (${people.length})` : 'On it now'}>
        <People people={people} />
      </Section>
      {canManage && (
        <Section title="Manage">
          <div className="flex flex-wrap gap-2">
            {!archived && (
              <Button variant="outline" disabled={store.isBusy} onClick={() => steps.copy(journey)}>
                <Copy aria-hidden="true" /> Copy
              </Button>
            )}
            <Button
              variant="outline"
              disabled={store.isBusy}
              onClick={() => (archived ? steps.restore(journey) : steps.archive(journey))}
            >
              {archived ? 'Restore' : 'Archive'}
            </Button>
            <Button variant="ghost" className="text-bad" onClick={() => steps.remove(journey)}>
              Delete journey
            </Button>
          </div>
        </Section>
      )}
      {dialog}
    </Page>
  )
}

/**
 * Lists the stages in their stored order, each with the number of tasks that point to it; a stage
 * without tasks still shows, with a count of 0. The click is wrapped in a function without
 * arguments because `onOpen` is really the builder opener, which would take a passed click event
 * for a step.
 */
function Contents({ journey: { data }, onOpen }: { journey: Journey; onOpen: (() => void) | undefined }) {
  // Counts different courses, not course steps: tasks with courses A, A, B and none give 2. The
  // filter comes before the Set so that steps without a course don't add one.
  const courses = new Set(data.tasks.map(({ course }) => course).filter(Boolean)).size
  return (
    <Section title="What's in it">
      <Card>
        {data.stages.map(({ id, t, hint }) => (
          <Row key={id} onClick={onOpen && (() => onOpen())}>
            <span className="min-w-0 grow">
              <span className="block font-medium text-sm">{t}</span>
              {hint && <span className="block text-compact text-muted">{hint}</span>}
            </span>
            <span className="num shrink-0 text-compact text-muted">
              {plural(data.tasks.filter(({ stage }) => stage === id).length, 'step')}
            </span>
          </Row>
        ))}
      </Card>
      <p className="mt-2 text-compact text-muted">
        {courses
          ? `${plural(courses, 'course')} inside, opened from their steps.`
          : 'No courses inside yet. Add a Course step in the builder.'}
      </p>
    </Section>
  )
}

function People({ people }: Pick<Journey, 'people'>) {
  const { go } = useApp()
  // Called before the empty check because hooks must run in the same order on every render.
  // `shown` is the part of the list to draw now and `end` belongs right after it; the section's
  // title counts all the people, not just those shown.
  const { shown, end } = useGrowingList(people)
  if (!people.length) return <p className="text-muted text-sm">Nobody is on it yet.</p>
  return (
    <>
      <Card>
        {shown.map(({ pid, name, status }) => (
          <Row
            key={pid}
            {...peekLink('training.person', { pid })}
            onClick={() => go('training.person', { pid })}
          >
            <Avatar id={pid} name={name} size={30} />
            <span className="min-w-0 grow truncate font-medium text-sm">{name}</span>
            <span className="text-compact text-muted">{status === 'Done' ? 'Finished' : 'In progress'}</span>
          </Row>
        ))}
      </Card>
      {end}
    </>
  )
}
