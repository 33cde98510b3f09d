/*
 * Lets a manager tick the jobs that should give one journey and saves the ticks in a single call.
 * The ticks live in the form until saving; the server's answer then goes to the parent through
 * `onSaved`, so this dialog never edits the shared job list itself. Unticking everything is a
 * valid save and takes the journey off its jobs.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { Journey } from '../../../model/journeys/journey'
import type { JourneysAnswer } from '../../../model/journeys/methods'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { toggled } from '../../core/toggled'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { TickList } from '../../ui/pickers/tick-list'
import { jobStatusWord } from './job-status-word'

interface GiveToJobsDialogProps {
  open: boolean
  journey: Journey
  jobs: JourneysAnswer['jobs']
  onClose(): void
  onSaved(answer: JourneysAnswer): void
}

/** Chooses all jobs that give a journey at once. */
export const GiveToJobsDialog = ({ open, ...form }: GiveToJobsDialogProps) => (
  <FormModal
    open={open}
    onClose={form.onClose}
    title="Give it to jobs"
    desc="People hired through these jobs get this journey when their joining is approved."
  >
    <JobsForm {...form} />
  </FormModal>
)

function JobsForm({ journey, jobs, onClose, onSaved }: Omit<GiveToJobsDialogProps, 'open'>) {
  // Starts from the jobs that give this journey now. The empty array drops a job from the result,
  // so with journey 'a' and jobs 1 on 'a', 2 on 'b' and 3 on none, only job 1 starts ticked. The
  // function runs on the first render only: a later change to `jobs` doesn't overwrite ticks in
  // progress.
  const [ticked, setTicked] = useState(() =>
    jobs.flatMap(({ id, journeyId }) => (journeyId === journey.id ? id : [])),
  )
  const { save, ...saving } = useSaving()
  // Warns that a job gives one journey at a time. A job with no journey, or with this one, gets no
  // note; a job on another journey is told apart by its tick, since saving would move it here only
  // when ticked.
  const moveText = (journeyId: string, isTicked: boolean) => {
    if (!journeyId || journeyId === journey.id) return ''
    return isTicked ? ' · moves here from its other journey' : ' · gives another journey now'
  }
  return (
    <DialogForm
      {...saving}
      onClose={onClose}
      onSave={() =>
        save(
          () => rpc('onb.template.jobs', journey.id, ticked),
          answer => {
            // Hands over the fresh answer before closing, so the page behind already has the new
            // jobs when the dialog goes.
            onSaved(answer)
            onClose()
            toast.success(ticked.length ? `Given to ${plural(ticked.length, 'job')}` : 'Taken off every job')
          },
        )
      }
    >
      {jobs.length > 0 ? (
        <TickList
          items={jobs}
          keyOf={({ id }) => id}
          textOf={({ title }) => title}
          isPicked={({ id }) => ticked.includes(id)}
          onToggle={({ id }) => setTicked(toggled(ticked, id))}
          searchLabel="Find a job"
          nobody={search => `No job matches “${search}”.`}
        >
          {({ id, title, status, journeyId }) => (
            <span className="min-w-0">
              <span className="block font-medium text-sm">{title || 'Untitled job'}</span>
              <span className="block text-compact text-muted">
                {jobStatusWord(status)}
                {moveText(journeyId, ticked.includes(id))}
              </span>
            </span>
          )}
        </TickList>
      ) : (
        <p className="text-muted text-sm">No jobs in Hiring yet. Make a job, then come back.</p>
      )}
    </DialogForm>
  )
}
