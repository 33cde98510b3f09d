/*
 * Lists the courses of an applicant's onboarding and how each one stands, before approval as well
 * as after it. The title and the sentence of the card follow from the approval and from whether
 * the courses have landed, while each line goes by the status of its own course. Without
 * onboarding data nothing is drawn.
 */
import { Check } from 'lucide-react'
import { dayMonthShort } from '../../../model/dates'
import type { OnboardingCourse } from '../../../model/journeys/onboarding-preview'
import type { AssignmentState } from '../../../model/training/progress'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { TitledCard } from '../../ui/titled-card'
import type { ReviewProps } from './review-props'

/** What somebody is to learn in their first weeks, also before they are hired. */
export function OnboardingCoursesCard({ review: { row, job, onboarding } }: Pick<ReviewProps, 'review'>) {
  const { go } = useApp()
  if (!onboarding) return null
  const { landed, courses, plan } = onboarding
  const isHired = row.status === 'approved'
  // There are three cases: approved and landed, approved but not landed yet, and not approved,
  // where landed isn't looked at.
  const [title, line] = isHired
    ? landed
      ? ['Their onboarding courses', 'In their My learning since they were approved.']
      : ['Courses waiting for them', "They go into their My learning when they're approved."]
    : ["Courses they'll get", 'Put in their My learning when they sign and are approved.']
  return (
    <TitledCard title={title}>
      <div className="grid gap-3">
        <p className="text-compact text-muted">{line}</p>
        {courses.length > 0 && (
          <ul className="grid gap-2.5">
            {courses.map(course => (
              <CourseLine key={course.id} course={course} isHired={isHired} />
            ))}
          </ul>
        )}
        {plan && <p className="text-sm">Journey: {plan}</p>}
        <Button
          variant="outline"
          size="sm"
          className="justify-self-start"
          onClick={() => go('hiring.job', { id: job.id, tab: 'courses' })}
        >
          Change the job's courses
        </Button>
      </div>
    </TitledCard>
  )
}

/**
 * Holds only the states that stand out. One without an entry, such as Assigned, falls back to the
 * muted tone in CourseLine, as does a course without a status.
 */
const COURSE_STATUS_TONES: Partial<Record<AssignmentState, string>> = {
  Passed: 'text-good',
  'Pending review': 'text-violet-ink',
  'In progress': 'text-violet-ink',
  Failed: 'text-bad',
  'Sent back': 'text-warn',
}

/**
 * A course that isn't available stays in the list, struck through. Zero lessons, zero minutes or a
 * missing due date become falsy items rather than texts such as "0 lessons".
 */
function CourseLine({
  course: { title, lessons, minutes, due, status, available },
  isHired,
}: {
  course: OnboardingCourse
  isHired: boolean
}) {
  // Only Assigned is reworded, the other states show under their own names. A missing status stays
  // empty here, which lets the fallback at the end of the line take over.
  const standing = status === 'Assigned' ? 'In My learning' : status
  return (
    <li className="flex items-start gap-2 text-sm">
      {status === 'Passed' && (
        <Check role="img" aria-label="Passed" className="mt-0.5 size-4 shrink-0 text-good" />
      )}
      <div className="min-w-0 grow">
        <p className={mergeClasses('break-words', !available && 'text-muted line-through')}>{title}</p>
        <MetaLine
          items={[
            lessons > 0 && plural(lessons, 'lesson'),
            minutes > 0 && `about ${minutes} min`,
            due && `due ${dayMonthShort(due)}`,
          ]}
        />
      </div>
      <span
        className={mergeClasses(
          'shrink-0 text-compact',
          (status && COURSE_STATUS_TONES[status]) || 'text-muted',
        )}
      >
        {standing || (isHired ? 'When approved' : 'Will be added')}
      </span>
    </li>
  )
}
