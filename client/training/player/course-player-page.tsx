import '../tours'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Loading } from '../../ui/loading'
import { ErrorState } from '../../ui/states'
import { CoursePlayer } from './course-player'

/** A course, part by part. Without an assignment it's a preview. */
export function CoursePlayerPage({ params: { id = '', a = '' } }: PageProps) {
  const { data: view, setData, error, reload } = useLoaded(() => rpc('training.course.get', id, a), [id, a])
  if (!view) return error ? <ErrorState error={error} retry={reload} /> : <Loading label="Loading" />
  return (
    <CoursePlayer
      key={`${view.course.id} ${view.progress?.assignment.id}`}
      view={view}
      change={next => setData(now => now && { ...now, ...next })}
    />
  )
}
