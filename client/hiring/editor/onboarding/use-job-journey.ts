/*
 * Connects a job's onboarding setting with the journeys that can be picked. Choices go through the
 * editor's `change`, so they wait for the job to be saved, whereas `make` creates a journey on the
 * server at once and then picks it.
 */
import { toast } from 'sonner'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { useStep } from '../../../ui/form/use-saving'
import { useLoadFailure } from '../../kit/use-load-failure'
import type { JobEditor } from '../use-job-editor'

const LONGEST_NAME = 80

/** The journey a job gives, and those it could give; the choice is saved with the job. */
export function useJobJourney({ job, change }: JobEditor) {
  const { data, error, reload } = useLoaded(() => rpc('hiring.onboarding.options'), [], { live: false })
  // Reported just while there is no data, so a failed reload doesn't raise it over a list already
  // shown.
  useLoadFailure('job-journeys', !data && error ? `Couldn't load the journeys. ${error}` : undefined, reload)
  const { busy, step } = useStep()
  // Taken apart so that `choose` can leave `onboarding` out altogether.
  const { onboarding, ...settings } = job.settings
  const { planId, courses = [] } = onboarding ?? {}
  // Undefined means still loading; a failed load gives an empty list, which ends the skeleton.
  const options = data?.plans ?? (error === undefined ? undefined : [])
  const standard = options?.find(({ isDefault }) => isDefault)

  // Clearing the journey keeps `onboarding` when it has courses, without a `planId`. With no
  // courses either, the key disappears from the settings.
  const choose = (journey: string | undefined) =>
    change({
      settings: {
        ...settings,
        ...((journey || courses.length > 0) && {
          onboarding: { courses, ...(journey && { planId: journey }) },
        }),
      },
    })
  return {
    ...{ options, planId, standard, choose },
    /** none where the chosen one is gone */
    gets: planId ? options?.find(({ id }) => id === planId) : standard,
    isMaking: Boolean(busy),
    make: () =>
      step('make', async () => {
        // Cut after the suffix is added, so a very long title can lose part of "onboarding".
        const name = `${job.title || 'New job'} onboarding`.slice(0, LONGEST_NAME)
        const { saved } = await rpc('onb.template.save', { name, data: { tasks: [], roles: [] } })
        // Reloaded before choosing, so that the new journey is among the options when `planId`
        // points to it.
        await reload()
        choose(saved)
        toast.success('Journey made and picked. Save the job, then add its steps in Onboarding › Journeys.')
      }),
  }
}
