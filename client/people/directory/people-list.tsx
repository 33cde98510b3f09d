/*
 * Draws the people it is given as a table-like list that opens a profile when a row is pressed.
 * The heading and the rows share one set of grid columns, chosen by whether grades are shown, and
 * cells disappear on narrower screens. Each class string therefore has to agree with the cells
 * visible at that width. Order and filtering are settled by the caller, and rows are drawn through
 * a virtual list so that long lists stay quick.
 */
import { ChevronRight } from 'lucide-react'
import { memo } from 'react'
import { shortDate } from '../../../model/dates'
import type { DirectoryPerson } from '../../../model/people/profile'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { gradeColour, LevelChip } from '../../grades'
import { Avatar } from '../../ui/avatar'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { VirtualList } from '../../ui/virtual-list'
import { PersonStatusText } from '../person-status-text'
import { departmentsOf } from './find-people'

/**
 * The narrowest layout has two tracks, the name and the arrow. Everything else a phone shows is
 * stacked inside the name cell.
 */
const COLUMNS = 'grid w-full items-center gap-x-4 px-4 text-left grid-cols-[minmax(0,1fr)_16px] xl:gap-x-3 '
/**
 * Tracks match the visible cells in order. At md there are four: name, job title, status and
 * arrow. At xl department, reports to and started join them, which makes seven. Adding or hiding a
 * cell means changing the tracks of that width too.
 */
const WITHOUT_GRADES =
  COLUMNS +
  'md:grid-cols-[minmax(0,1.3fr)_minmax(0,1fr)_150px_16px] ' +
  'xl:grid-cols-[minmax(0,1.9fr)_minmax(0,1.35fr)_minmax(0,0.9fr)_minmax(0,1fr)_132px_96px_16px]'
/**
 * One track more than without grades: five at md and eight at xl, where the grade is fourth, after
 * the department. At 2xl the count stays eight, but the grade track widens from 64px because the
 * grade's title appears beside its chip.
 */
const WITH_GRADES =
  COLUMNS +
  'md:grid-cols-[minmax(0,1.3fr)_minmax(0,1fr)_64px_136px_16px] ' +
  'xl:grid-cols-[minmax(0,1.9fr)_minmax(0,1.35fr)_minmax(0,0.9fr)_64px_minmax(0,1fr)_116px_96px_16px] ' +
  '2xl:grid-cols-[minmax(0,1.9fr)_minmax(0,1.35fr)_minmax(0,0.9fr)_minmax(0,1.1fr)_minmax(0,1fr)_132px_96px_16px]'
/**
 * Hiding takes a cell out of the grid altogether, so the next one moves into its track. That is
 * why the cells hidden at a width must be exactly those the column strings leave out there.
 */
const FROM_MEDIUM = 'max-md:hidden'
const WHEN_WIDE = 'max-xl:hidden'

/**
 * The people come already ordered and filtered. Whether there are grades is passed in rather than
 * read from these rows, which may be a filtered few without any.
 */
interface PeopleListProps {
  people: DirectoryPerson[]
  hasGrades: boolean
}

/**
 * Skips drawing when the array and the flag are the same as before. That only works while callers
 * pass a stable array, so one built anew on each render would undo it. The heading is hidden from
 * screen readers, who get the rows as a list.
 */
export const PeopleList = memo(({ people, hasGrades }: PeopleListProps) => {
  // Picked once for the heading and all rows, so they can't drift apart.
  const columns = hasGrades ? WITH_GRADES : WITHOUT_GRADES
  return (
    <Card>
      <div
        aria-hidden="true"
        className={mergeClasses(columns, FROM_MEDIUM, 'border-line border-b py-2 text-faint text-xs')}
      >
        <span>Name</span>
        <span>Job title</span>
        <span className={WHEN_WIDE}>Department</span>
        {hasGrades && <span>Grade</span>}
        <span className={WHEN_WIDE}>Reports to</span>
        <span>Status</span>
        <span className={WHEN_WIDE}>Started</span>
      </div>
      <VirtualList
        items={people}
        keyOf={({ id }) => id}
        estimate={57}
        divided
        role="list"
        render={person => (
          <div role="listitem">
            <PersonRow person={person} columns={columns} hasGrades={hasGrades} />
          </div>
        )}
      />
    </Card>
  )
})

/**
 * The flag goes along with the columns, because the row has to render a grade cell exactly when
 * the columns hold a track for one.
 */
interface PersonRowProps {
  person: DirectoryPerson
  columns: string
  hasGrades: boolean
}

/**
 * The whole row is one button, so nothing inside it can be a control of its own. On a phone the
 * line under the name joins what is filled in, such as "Cutter · Production" for somebody without
 * a grade, and falls back to the email when all of it is empty. The status is added there only
 * when it isn't Active.
 */
function PersonRow({ person, columns, hasGrades }: PersonRowProps) {
  const { go } = useApp()
  // The function is read from person further down, since its name is a reserved word and can't
  // become a variable as it stands.
  const { id, name, jobTitle, email, department, reportsTo, status, startDate, you, grade } = person
  return (
    <button
      type="button"
      {...peekLink('people.profile', { id })}
      onClick={() => go('people.profile', { id })}
      className={mergeClasses(
        columns,
        'no-hit min-h-14 py-2 text-sm transition-colors hover:bg-hover focus-visible:-outline-offset-2 active:bg-hover',
      )}
    >
      <span className="flex min-w-0 items-center gap-3">
        <Avatar id={id} name={name} />
        <span className="min-w-0">
          <span className="line-clamp-2 break-words font-medium">
            {name}
            {you && <span className="font-normal text-muted"> (you)</span>}
          </span>
          <span className="block truncate text-compact text-muted md:hidden">
            {[jobTitle, grade?.level, person.function].filter(Boolean).join(' · ') || email}
          </span>
          {status !== 'Active' && (
            <span className="block text-compact md:hidden">
              <PersonStatusText status={status} />
            </span>
          )}
          <span className={mergeClasses('block truncate text-compact text-muted', FROM_MEDIUM)}>
            {email || person.function}
          </span>
        </span>
      </span>
      <span className={mergeClasses('min-w-0', FROM_MEDIUM)}>
        <span className="block truncate">{jobTitle}</span>
        <span className="block truncate text-compact text-muted xl:hidden">{person.function}</span>
      </span>
      <span className={mergeClasses('truncate text-muted', WHEN_WIDE)} title={department}>
        {departmentsOf(person).join(', ')}
      </span>
      {hasGrades && <GradeCell grade={grade} />}
      <span className={mergeClasses('truncate text-muted', WHEN_WIDE)}>{reportsTo}</span>
      <span className={FROM_MEDIUM}>
        <PersonStatusText status={status} />
      </span>
      <span className={mergeClasses('num text-muted', WHEN_WIDE)}>{shortDate(startDate)}</span>
      <ChevronRight className="size-4 text-faint" aria-hidden="true" />
    </button>
  )
}

/**
 * The outer span is there even without a grade. Leaving it out would shift the cells after it one
 * track to the left.
 */
const GradeCell = ({ grade }: Pick<DirectoryPerson, 'grade'>) => (
  <span className={mergeClasses('flex min-w-0 items-center gap-1.5', FROM_MEDIUM)}>
    {grade && (
      <>
        <span
          title={grade.track}
          className="size-2 shrink-0 rounded-full"
          style={{ background: gradeColour(grade.tone, 0.85) }}
        />
        <LevelChip code={grade.level} rank={grade.rank} of={grade.of} size="sm" />
        {/* a level without a title goes by its code */}
        {grade.title !== grade.level && (
          <span className="truncate text-muted max-2xl:hidden">{grade.title}</span>
        )}
      </>
    )}
  </span>
)
