/*
 * Gives the list and the journey page one shared set of actions on a journey, so that both send
 * the same calls and show the same messages. Everything but deletion goes through the store's
 * `write`; deletion goes through the confirm dialog and calls the server itself. The caller
 * therefore has to render the returned `dialog`, and has to use `onDeleted` to leave or refresh
 * its view.
 */
import { toast } from 'sonner'
import type { Journey } from '../../model/journeys/journey'
import { plural } from '../../model/words'
import { useApp } from '../core/app-context'
import { rpc } from '../core/rpc'
import { useConfirmDelete } from '../ui/use-confirm-step'
import type { JourneysStore } from './use-journeys'

export const LONGEST_NAME = 80

/** What can be done with a whole journey, from the list and from its own page. */
export function useJourneySteps({ write }: JourneysStore, onDeleted: () => unknown) {
  const { go } = useApp()
  const { ask, dialog } = useConfirmDelete()
  return {
    dialog,
    // The suffix takes 7 characters, so it survives whole on names of up to 73; longer results are
    // cut to the limit. The new copy is opened only if the answer carries its id.
    async copy({ name, data }: Journey) {
      const copy = { name: `${name} (copy)`.slice(0, LONGEST_NAME), data }
      const answer = await write(() => rpc('onb.template.save', copy), 'Copied as a new journey')
      if (answer?.saved) go('training.journey', { id: answer.saved })
    },
    setDefault: ({ id, name }: Journey, on: boolean) =>
      write(
        () => rpc('onb.template.default', on ? id : ''),
        on ? `${name} is the company default` : 'No company default now',
      ),
    archive: ({ id }: Journey, done = 'Archived') => write(() => rpc('onb.template.archive', id, true), done),
    restore: ({ id }: Journey) => write(() => rpc('onb.template.archive', id, false), 'Restored'),
    remove: ({ id, name, jobs, isDefault }: Journey) =>
      ask({
        title: `Delete “${name}”?`,
        body: 'Its stages and steps go. People already on it keep their plan: a plan copies its steps when it starts.',
        kept: [
          jobs.length > 0 && `${plural(jobs.length, 'job')} will give no journey until you pick another.`,
          isDefault && 'There will be no company default.',
        ]
          .filter(Boolean)
          .join(' '),
        action: 'Delete journey',
        run: () => rpc('onb.template.delete', id),
        onDone() {
          toast.success('Journey deleted')
          void onDeleted()
        },
      }),
  }
}
