/*
 * Lists courses and evaluations in two sections, with archived ones in a third, and opens the
 * dialogs for assigning, seeing holders and naming designers. `useCourses` supplies the list and
 * the row actions; three pieces of state say which dialog is open and for what. The dialogs report
 * back through `reload`, so the rows pick up new figures after a change. Permissions come from two
 * sources: the viewer's role and the flags in the loaded list.
 */
import '../tours'
import { Plus, Users } from 'lucide-react'
import { useState } from 'react'
import type { CourseSummary } from '../../../model/training/methods'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { Button } from '../../ui/button'
import { Card, Row, Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { PageLink } from '../../ui/page-link'
import { EmptyState, ErrorState } from '../../ui/states'
import { AssignDialog } from './assign-dialog'
import { CourseRow } from './course-row'
import { DesignersDialog } from './designers-dialog'
import { HoldersDialog } from './holders-dialog'
import { useCourses } from './use-courses'

/** The company's courses and evaluations, for those who build them or give them to people. */
export function CoursesPage({ params }: PageProps) {
  const { go, role, allows } = useApp()
  // `acts` collects `copy`, `archive` and `remove`, which are spread onto each `CourseRow`. Their
  // names must match the row's props, so rename both together.
  const { list, error, reload, ...acts } = useCourses()
  // Holds the course itself, whereas `held` holds an id looked up in the current list on each
  // render. That id can therefore come from the page's params before the list has loaded.
  const [assigned, setAssigned] = useState<CourseSummary>()
  // a notice leads to who has a course
  const [held, setHeld] = useState(params.holders)
  // Can turn true before the list arrives, since the button depends on role alone; the dialog then
  // appears once there is a list to fill it.
  const [isNaming, setNaming] = useState(false)
  // False while loading, so the New course button waits until the list has said it may appear.
  const canCreate = Boolean(list?.canCreate)
  const runsTraining = role === 'owner' || role === 'admin'
  // Stays undefined until the list loads, which keeps the sections from saying “Nothing here yet”
  // too early. `archived` can fall back to an empty array because its section is skipped at length
  // 0.
  const shown = list?.courses.filter(({ archived }) => !archived)
  const archived = list?.courses.filter(({ archived }) => archived) ?? []

  return (
    <Page>
      <PageHeader
        title="Courses"
        desc={
          canCreate
            ? 'Build courses and evaluations, then assign them.'
            : 'Courses and evaluations you can give your team.'
        }
        info="Courses new joiners take go inside a journey (Onboarding › Journeys)."
        actions={
          runsTraining && (
            <Button variant="outline" data-tour="courses-designers" onClick={() => setNaming(true)}>
              <Users />
              Who can design
            </Button>
          )
        }
        {...(canCreate && {
          primary: {
            icon: Plus,
            label: 'New course',
            tour: 'courses-new',
            onClick: () => go('training.builder', { id: 'new' }),
          },
        })}
      />
      {!list && (error ? <ErrorState error={error} retry={reload} /> : <Loading label="Loading courses" />)}
      {shown &&
        SECTIONS.map(({ kind, title, tour }) => {
          // A section with no match still renders, and `|| undefined` keeps a 0 out of its
          // heading.
          const courses = shown.filter(course => course.kind === kind)
          return (
            <Section key={kind} title={title} aside={courses.length || undefined} tour={tour}>
              {courses.length > 0 ? (
                <Card>
                  {courses.map((course, at) => (
                    <CourseRow
                      key={course.id}
                      course={course}
                      isFirst={at === 0}
                      canCreate={canCreate}
                      onAssign={() => setAssigned(course)}
                      onHolders={() => setHeld(course.id)}
                      {...acts}
                    />
                  ))}
                </Card>
              ) : (
                <EmptyState
                  compact
                  title="Nothing here yet"
                  body={canCreate && 'Build one with New course.'}
                />
              )}
            </Section>
          )
        })}
      {archived.length > 0 && (
        <Section title="Archived" aside={archived.length}>
          <Card>
            {archived.map(course => (
              <ArchivedRow key={course.id} course={course} onRestore={() => acts.archive(course, false)} />
            ))}
          </Card>
        </Section>
      )}
      {list && runsTraining && allows('training.journeys') && (
        <p className="mt-6 text-muted text-sm">
          Courses new joiners take go inside a journey: <PageLink page="training.journeys">Journeys</PageLink>
          .
        </p>
      )}
      <AssignDialog course={assigned} onClose={() => setAssigned(undefined)} onDone={reload} />
      <HoldersDialog
        course={list?.courses.find(({ id }) => id === held)}
        onClose={() => setHeld(undefined)}
        onChange={reload}
      />
      {list && (
        <DesignersDialog open={isNaming} list={list} onClose={() => setNaming(false)} onSaved={reload} />
      )}
    </Page>
  )
}

/**
 * Sets the order of the sections and the kind each accepts. A course of a further kind would be in
 * neither, so a new kind needs an entry here.
 */
const SECTIONS = [
  { kind: 'course', title: 'Courses', tour: 'courses-list' },
  { kind: 'evaluation', title: 'Evaluations', tour: 'evaluations-list' },
] as const

/**
 * Restoring is offered to those who can design the course, and calls `archive` with `false`. Stats
 * of 6 passed out of 9 read “Course · 6 of 9 passed · results kept”; without stats the middle part
 * is left out.
 */
const ArchivedRow = ({ course, onRestore }: { course: CourseSummary; onRestore(): void }) => (
  <Row>
    <span className="min-w-0 grow">
      <span className="block font-medium text-reading">{course.title}</span>
      <span className="block text-compact text-muted">
        {course.kind === 'course' ? 'Course' : 'Evaluation'}
        {course.stats && ` · ${course.stats.passed} of ${course.stats.assigned} passed`} · results kept
      </span>
    </span>
    {course.canDesign && (
      <Button variant="outline" size="sm" onClick={onRestore}>
        Restore
      </Button>
    )}
  </Row>
)
