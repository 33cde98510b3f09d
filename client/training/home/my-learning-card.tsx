/*
 * Fills one card from a single call whose answer may hold a plan beside the assignments. With a
 * plan the card's figure is its progress; without one it is the count of passed courses. Either
 * way the list below shows assignments, and choosing one opens that course.
 */
import { BadgeCheck, GraduationCap } from 'lucide-react'
import type { OnboardingPlan } from '../../../model/journeys/plan'
import type { CourseAssignment } from '../../../model/training/methods'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { mergeClasses } from '../../ui/merge-classes'
import { MetricCard } from '../../ui/metric-card'
import { OutsideText } from '../../ui/outside-text'
import { ProgressBar } from '../../ui/progress'

/**
 * Limits the rows, not the figures: with 7 courses the card lists 4 and still counts all 7.
 */
const SHOWN = 4

/** On Home: how far somebody new is, and the courses that people have, the first of them one tap away. */
export function MyLearningCard() {
  const { go } = useApp()
  const { data, error } = useLoaded(() => rpc('training.mine'), [], {
    seenAs: 'training.mine',
    persist: true,
  })
  // The card disappears when loading failed with nothing to show; if data is there despite an
  // error, it stays.
  if (!data && error) return null
  // While loading, these defaults let the rest render with no plan and no rows.
  const { plan, assignments = [] } = data ?? {}
  return (
    <MetricCard
      link="Open"
      to={() => go('training.home')}
      loading={!data}
      {...(plan ? planFigure(plan) : courseFigure(assignments))}
    >
      {plan && <ProgressBar value={plan.pct} className="mb-3" />}
      <ul>
        {assignments.slice(0, SHOWN).map(({ id, courseId, course, status }) => {
          const isPassed = status === 'Passed'
          const Icon = isPassed ? BadgeCheck : GraduationCap
          // Shared by the peek link and the click so that both lead to the same place; `a` carries
          // the assignment's id beside the course's.
          const params = { id: courseId, a: id }
          return (
            <li key={id}>
              <button
                type="button"
                {...peekLink('training.course', params)}
                onClick={() => go('training.course', params)}
                className="-mx-2 flex min-h-10 w-[calc(100%+16px)] items-center gap-3 rounded-md px-2 py-1.5 text-left text-sm transition-colors hover:bg-hover"
              >
                <Icon
                  aria-hidden="true"
                  className={mergeClasses('size-4 shrink-0 text-violet', isPassed && 'text-good')}
                />
                <OutsideText className="min-w-0 grow truncate">{course}</OutsideText>
                <span
                  className={mergeClasses(
                    'shrink-0 text-compact text-muted',
                    status === 'Sent back' && 'text-warn',
                  )}
                >
                  {status}
                </span>
              </button>
            </li>
          )
        })}
      </ul>
    </MetricCard>
  )
}

/**
 * With `pct` 60 and `pending` 2 the card reads “60%” and “done · 2 waiting for review”.
 */
const planFigure = ({ pct, pending }: OnboardingPlan) => ({
  title: 'My onboarding',
  headline: `${pct}%`,
  caption: pending ? `done · ${pending} waiting for review` : 'done',
})

/**
 * With 5 assignments, 3 of them passed, the headline is 3 and the caption “of 5 courses passed”.
 * With none there is no headline, so the card doesn't show a bare 0.
 */
const courseFigure = (assignments: CourseAssignment[]) =>
  assignments.length
    ? {
        title: 'My learning',
        headline: assignments.filter(({ status }) => status === 'Passed').length,
        caption: `of ${plural(assignments.length, 'course')} passed`,
      }
    : { title: 'My learning', caption: 'No courses assigned yet' }
