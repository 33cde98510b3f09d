/*
 * Loads the list of jobs and gives a page what it needs to show and change them, with the delete
 * question handed back as `dialog` for the caller to render. An act calls the server, tells of its
 * success and loads the list again, except for a copy, which opens the new job instead. Deleting
 * goes one of two ways: a job without applicants can be undone from a toast, one with applicants
 * has to be confirmed first.
 */
import { useEffect } from 'react'
import { toast } from 'sonner'
import type { JobListRow } from '../../../model/hiring/job-methods'
import { plural, pluralWord } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { undoToast, useHiddenSet } from '../../ui/undo-toast'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { useKeptState } from '../../ui/use-kept-state'
import { hasNoneRunning, type JobFilter, titleOf } from './job-filters'

export type JobAct = 'publish' | 'pause' | 'close' | 'duplicate' | 'archive' | 'restore'

/** The jobs with what can be done to them from their list. */
export function useJobs() {
  const { go } = useApp()
  const { data, error, reload } = useLoaded(() => rpc('hiring.jobs'), [], { seenAs: 'hiring.jobs' })
  const [filter, setFilter] = useKeptState<JobFilter>('hiring.jobs.filter', 'live')
  const { ask, dialog } = useConfirmDelete()
  const { gone, hide, show } = useHiddenSet()

  useEffect(() => {
    // Looked at again whenever `data` changes, so a reload after an act can move the filter to
    // `all` too, not just the first load.
    if (data && hasNoneRunning(data)) setFilter('all')
  }, [data, setFilter])

  const act = async (id: string, name: JobAct) => {
    try {
      if (name === 'duplicate') {
        const copy = await rpc('hiring.job.duplicate', id)
        toast.success('Copied as a new draft')
        // Returns before the shared toast and reload below. `DONE` has no text for `duplicate`,
        // and this return is also what lets the type check accept `DONE[name]`.
        return go('hiring.job', { id: copy.id })
      }
      // Archiving and restoring share one method, told apart by the last argument: true archives,
      // false restores. The other acts become part of the method's name, so `pause` calls
      // `hiring.job.pause`; a new act needs a method of that name or a branch here.
      if (name === 'archive' || name === 'restore') await rpc('hiring.job.archive', id, name === 'archive')
      else await rpc(`hiring.job.${name}`, id)
      toast.success(DONE[name])
      await reload()
    } catch (failure) {
      toast.error(errorOrRetry(failure))
    }
  }

  const remove = (job: JobListRow) => {
    const { id, applicants, hires } = job
    const title = titleOf(job)
    // With no applications to lose, there is no question: the row is hidden by its id, and `show`
    // brings it back. The call passes `withApplicants: false`, whereas the confirmed way below
    // passes true.
    if (!applicants)
      return undoToast({
        done: `“${title}” deleted`,
        hide: () => hide(id),
        restore: () => show(id),
        run: () => rpc('hiring.job.remove', id, { withApplicants: false }),
        onDone: reload,
      })
    ask({
      title: `Delete “${title}” and its applications?`,
      body: `${plural(applicants, 'application')} ${applicants === 1 ? 'goes' : 'go'} with it: answers, recordings, files, reviews and the timeline. This can't be undone.`,
      kept: hires
        ? `The ${hires} ${pluralWord(hires, 'person', 'people')} you hired keep their People record.`
        : 'To keep the numbers but hide the job, archive it instead.',
      action: 'Delete for good',
      typeToConfirm: 'delete',
      run: () => rpc('hiring.job.remove', id, { withApplicants: true }),
      // The reload isn't waited for; the job is already deleted by then.
      onDone() {
        toast.success('Job deleted')
        void reload()
      },
    })
  }

  // Stays undefined until the first load. Hidden rows are left out here, so a reload that still
  // brings such a row doesn't show it again.
  const jobs = data?.filter(({ id }) => !gone.has(id))
  // Once there is data, an error is held back, so a failed reload leaves the list standing.
  return { jobs, error: data ? undefined : error, reload, filter, setFilter, act, remove, dialog }
}

const DONE = {
  publish: "Job published. It's open for applications.",
  pause: 'Job paused. The link stops taking applications.',
  close: 'Job closed.',
  archive: 'Archived. Find it under Archived.',
  restore: 'Restored to Closed',
}
