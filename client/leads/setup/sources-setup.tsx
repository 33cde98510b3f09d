/*
 * Edits the list of places that leads come from. The texts stay as typed in the form's value, and
 * filled runs over them only on saving, so an empty row can stand while it's being written.
 */
import type { PartProps } from './part-props'
import { SetupCard } from './setup-card'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'
import { filled, TextList } from './text-list'
import { usePart } from './use-part'

export function SourcesSetup({ setup, head, onSaved }: PartProps) {
  // The list is wrapped in an object because change and save work with named fields, here just the
  // one. The screen sets its own limit of 40 entries on the list.
  const { value, change, form, save } = usePart('sources', () => ({ sources: setup.sources }), { onSaved })
  return (
    <SetupScreen {...head}>
      <SetupForm
        {...form}
        label="Save the sources"
        onSave={() => save({ sources: filled(value.sources) }, 'Lead sources saved.')}
      >
        <SetupCard
          title="Sources"
          tip="Each lead shows where it came from, and the Team page counts leads by source. Leads already in keep their source."
        >
          <TextList
            noun="Source"
            most={40}
            placeholder="E.g. Facebook page"
            texts={value.sources}
            onChange={sources => change({ sources })}
          />
        </SetupCard>
      </SetupForm>
    </SetupScreen>
  )
}
