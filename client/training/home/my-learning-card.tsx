import { BadgeCheck, GraduationCap } from 'lucide-react'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { mergeClasses } from '../../ui/merge-classes'
import { MetricCard } from '../../ui/metric-card'

const SHOWN = 4

/** On Home: the courses somebody has, the first of them one tap away. Who never got one sees no card. */
export function MyLearningCard() {
  const { go } = useApp()
  const { data: assignments } = useLoaded(() => rpc('training.mine'), [], {
    seenAs: 'training.mine',
    persist: true,
  })
  if (!assignments?.length) return null
  const passed = assignments.filter(({ status }) => status === 'Passed').length
  return (
    <MetricCard
      title="My learning"
      link="Open"
      to={() => go('training.home')}
      headline={passed}
      caption={`of ${plural(assignments.length, 'course')} passed`}
    >
      <ul>
        {assignments.slice(0, SHOWN).map(({ id, courseId, course, status }) => {
          const isPassed = status === 'Passed'
          const Icon = isPassed ? BadgeCheck : GraduationCap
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
                <span className="min-w-0 grow truncate">{course}</span>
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
