/*
 * Applies one change to many tasks at once: a new owner, a new status or a new due date. `what`
 * selects the title, the field shown and the property sent, while a single `value` serves all
 * three. The answer tells which tasks were changed and how many were skipped, and the closing
 * message is put together from it, with a caution about tasks that ended up closed without proof.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { hasProof, mayIn } from '../../../model/compliance/boot'
import type { BulkChange } from '../../../model/compliance/methods'
import { isTaskOpen, TASK_STATES } from '../../../model/compliance/task'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { FormSelect } from '../../ui/form/form-entries'
import { FormRow } from '../../ui/form/form-row'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { complianceStore } from '../data/compliance-store'
import { saved } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { Hint } from '../kit/section-label'
import { BULK_TOUR } from '../panel-tours'
import type { ComplianceOverlay } from './overlay'
import { OwnerSelect } from './owner-select'
import { PanelForm } from './panel-form'

/**
 * Takes its props from the 'bulk' variant of the overlays, so a change to that variant reaches
 * this panel through the types.
 */
type BulkPanelProps = Omit<Extract<ComplianceOverlay, { kind: 'bulk' }>, 'kind'> & { onClose(): void }

/**
 * The keys are the task properties that get changed, so they must match what `what` can be.
 */
const TITLES = { owner: 'Assign', st: 'Set the status of', due: 'Move the due date of' }

/** One change for every selected task. */
export function BulkPanel({ what, ids, done, onClose }: BulkPanelProps) {
  const { boot } = useCompliance()
  // Undefined means nothing chosen yet, while an empty text can be a real choice: no owner. That
  // is why Apply compares with undefined and refuses an empty value only for status and due date.
  const [value, setValue] = useState<string>()
  const saving = useSaving()
  const count = plural(ids.length, 'task')
  // `what` becomes the name of the property: 'due' with 2031-03-10 sends `{ due: '2031-03-10' }`.
  // The cast is there because TypeScript doesn't narrow a computed key to one variant.
  const apply = () =>
    saving.save(
      () => saved(rpc('legacy:apiKxBulk', ids, { [what]: value } as BulkChange)),
      ({ changed, skipped, emailed }) => {
        // Parts that don't apply are false or empty and drop out before joining. Three changed,
        // one skipped and nobody emailed gives "3 tasks changed, 1 skipped (not yours to change)."
        // The caution brings its own leading space.
        toast.success(
          [
            `${plural(changed.length, 'task')} changed`,
            skipped > 0 && `, ${skipped} skipped (not yours to change)`,
            emailed ? '. Their new owner has been told.' : '.',
            cautionFor(changed),
          ]
            .filter(Boolean)
            .join(''),
        )
        // Both run only after a successful save; after a failure the panel stays open with its
        // value.
        onClose()
        done()
      },
    )
  return (
    <PanelForm
      title={`${TITLES[what]} ${count}`}
      tour={BULK_TOUR}
      {...saving}
      disabled={value === undefined || (what !== 'owner' && !value)}
      label={`Apply to ${count}`}
      busyLabel="Saving…"
      stepTour="bulk-apply"
      onSave={apply}
      onClose={onClose}
    >
      {what === 'owner' && (
        <FormRow
          label="New owner"
          htmlFor="bulk-value"
          tour="bulk-pick"
          hint={
            <span data-tour="bulk-note">Each new owner gets one message listing all their new tasks.</span>
          }
        >
          <OwnerSelect id="bulk-value" nobody="No owner" value={value} onChange={setValue} />
        </FormRow>
      )}
      {what === 'st' && (
        <FormRow label="New status" htmlFor="bulk-value" tour="bulk-pick">
          <FormSelect
            id="bulk-value"
            placeholder="Pick a status"
            options={TASK_STATES}
            value={value ?? ''}
            onChange={setValue}
          />
          {!mayIn(boot, 'edit_any') && <Hint>Only tasks you own or created will change.</Hint>}
        </FormRow>
      )}
      {what === 'due' && (
        <FormRow label="New due date" htmlFor="bulk-value" tour="bulk-pick">
          <DateInput id="bulk-value" value={value ?? ''} onChange={setValue} />
        </FormRow>
      )}
    </PanelForm>
  )
}

/** Only of those that were closed just now. */
function cautionFor(changed: string[]) {
  // Read from the store at this moment, because the `boot` held by the panel belongs to the render
  // in which Apply was pressed and may still show the tasks as they were. It relies on the store
  // having taken in the change by now.
  const { boot } = complianceStore.data()
  // Looks only at the ids the server reports as changed, so skipped tasks don't count. A change of
  // owner or date can bring the caution too, if a changed task is closed and has no proof.
  const bare = boot?.tasks.filter(
    task => changed.includes(task.id) && !isTaskOpen(task) && !hasProof(boot, task),
  )
  // Without loaded data or without such tasks this is empty, and the message ends where it was.
  return bare?.length ? ` Caution: ${bare.length} closed without proof.` : ''
}
