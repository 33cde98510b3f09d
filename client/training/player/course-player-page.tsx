/*
 * Loads a course with the learner's progress, and hands the player that view and a way to change
 * it.
 */
import '../tours'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Loading } from '../../ui/loading'
import { ErrorState } from '../../ui/states'
import { CoursePlayer } from './course-player'

/** A course, part by part. Without an assignment it's a preview. */
export function CoursePlayerPage({ params: { id = '', a = '' } }: PageProps) {
  // A missing assignment id is sent as an empty string. A later error doesn't replace a view that
  // is already there.
  const { data: view, setData, error, reload } = useLoaded(() => rpc('training.course.get', id, a), [id, a])
  const { back } = useApp()
  if (!view && error) return <ErrorState error={error} retry={reload} back={() => back('training.home')} />
  if (!view) return <Loading label="Loading" />
  // The key starts a fresh player for another course or assignment, but a new version of the same
  // course keeps the player and its unsaved state. `change` replaces whole top-level fields of the
  // view and does nothing before it has loaded.
  return (
    <CoursePlayer
      key={`${view.course.id} ${view.progress?.assignment.id}`}
      view={view}
      change={next => setData(now => now && { ...now, ...next })}
    />
  )
}
