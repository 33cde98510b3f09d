/*
 * Loads the course list and supplies the actions on it. Copying and archiving run through one
 * error wrapper, while deleting goes through an undo toast and a set of hidden ids, which are
 * filtered out of the list handed back.
 */
import { toast } from 'sonner'
import type { CourseSummary } from '../../../model/training/methods'
import { useApp } from '../../core/app-context'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { undoToast, useHiddenSet } from '../../ui/undo-toast'

const LONGEST_TITLE = 120

/** The company's courses with what can be done to them from their list. */
export function useCourses() {
  const { go } = useApp()
  const { data, error, reload } = useLoaded(() => rpc('training.courses'), [], { seenAs: 'training.courses' })
  const { gone, hide, show } = useHiddenSet()

  // Turns a failure into a toast. The first step that throws skips the rest, so a copy that wasn't
  // saved never opens the builder.
  const doing = async (work: () => Promise<unknown>) => {
    try {
      await work()
    } catch (failure) {
      toast.error(errorOrRetry(failure))
    }
  }

  const copy = ({ id }: CourseSummary) =>
    doing(async () => {
      const { course } = await rpc('training.course.get', id, '')
      const { kind, title, titleBn, summary, track, jobId, jobTitle, passMark, rules, lessons, blocks } =
        course
      const made = await rpc(
        'training.course.save',
        {
          ...{ id: '', updatedAt: '', kind, summary, track, passMark, rules, lessons },
          title: `${title.slice(0, LONGEST_TITLE - COPY.length)}${COPY}`,
          ...(titleBn && { titleBn }),
          ...(jobId && { jobId, jobTitle }),
        },
        blocks,
        false,
        false,
        false,
      )
      toast.success('Copied as a draft')
      go('training.builder', { id: made.course.id })
    })

  const archive = ({ id, title }: CourseSummary, archived: boolean) =>
    doing(async () => {
      await rpc('training.course.archive', id, archived)
      toast.success(archived ? `“${title}” archived. Results stay.` : `“${title}” restored`)
      await reload()
    })

  const remove = ({ id, title }: CourseSummary) =>
    undoToast({
      done: `“${title}” deleted`,
      hide: () => hide(id),
      restore: () => show(id),
      run: () => rpc('training.course.delete', id),
      onDone: reload,
    })

  // Once there is data an error is dropped, so a failed refresh leaves the list on screen.
  return {
    list: data && { ...data, courses: data.courses.filter(({ id }) => !gone.has(id)) },
    error: data ? undefined : error,
    ...{ reload, copy, archive, remove },
  }
}

/**
 * Its 7 characters come out of the 120: a 120-character title is cut to 113 before this is added.
 */
const COPY = ' (copy)'
