/*
 * Decides what opens for a course id: a blank course for 'new' or no id, otherwise the stored
 * course once it has loaded. A new course needs canCreate from the signed-in user's boot data,
 * while a stored one needs canDesign on the course itself. CourseBuilder is mounted only after the
 * check that applies.
 */
import '../tours'
import { useEffect } from 'react'
import { newCourse } from '../../../model/training/course'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Loading } from '../../ui/loading'
import { ErrorState } from '../../ui/states'
import { CourseBuilder } from './course-builder'

/** Where a course is written: a new one, or one that is there. */
export function CourseBuilderPage({ params: { id = 'new' } }: PageProps) {
  // Undefined when there is no auth or training data, which counts as not allowed. It matters for
  // new courses alone: someone without it can still open a course they may design.
  const canCreate = useAuth()?.boot.training?.canCreate
  if (id !== 'new') return <LoadedCourse id={id} />
  return canCreate ? <CourseBuilder course={newCourse()} /> : <CannotStartNotice />
}

function LoadedCourse({ id }: { id: string }) {
  const { go, back } = useApp()
  // somebody is at work here: nothing is read again under their hands
  const { data, error, reload } = useLoaded(() => rpc('training.course.get', id, ''), [id], { live: false })
  // Falsy while loading, so the effect below sends nobody away before the answer is in.
  const isForOthers = data && !data.course.canDesign
  useEffect(() => {
    // Replaces this address in the history. Otherwise going back from the course page would land
    // here and redirect again.
    if (isForOthers) go('training.course', { id }, { replace: true })
  }, [isForOthers, id, go])
  if (error) return <ErrorState error={error} retry={reload} back={() => back('training.courses')} />
  // The redirect runs after the render, so the loading state also covers that moment and the
  // editor doesn't flash up for someone who can't design the course.
  if (!data || isForOthers) return <Loading label="Opening the course" />
  return <CourseBuilder course={data.course} />
}

function CannotStartNotice() {
  const { go, back } = useApp()
  return (
    <div className="grid h-full place-content-center justify-items-center gap-3 px-6 text-center">
      <h1 className="font-semibold text-xl">You can’t start a new course</h1>
      <p className="max-w-[52ch] text-muted text-reading">
        New courses are built by owners, the People admin and managers an owner names as training designers.
        You can still edit the courses you’re named on. Ask an owner if you need to build one.
      </p>
      <div className="mt-3 flex gap-2">
        <Button variant="outline" onClick={() => back('training.courses')}>
          Back
        </Button>
        <Button onClick={() => go('training.courses')}>Go to courses</Button>
      </div>
    </div>
  )
}
