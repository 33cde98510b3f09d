/*
 * Ends a scheme from a chosen month on. StopDialog is the modal frame, shown while design.dialog
 * is 'stop', and StopForm holds the month and sends it to the server. After success closeAndRead
 * closes the dialog and reads the scheme again, so the page shows its new state.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { IncentiveScheme } from '../../../../model/incentives/scheme'
import { monthText } from '../../../../model/incentives/words/month-text'
import { rpc } from '../../../core/rpc'
import { DialogForm } from '../../../ui/form/dialog-form'
import { Field } from '../../../ui/form/field'
import { FormModal } from '../../../ui/form/form-modal'
import { NativeSelect } from '../../../ui/form/native-select'
import { useSaving } from '../../../ui/form/use-saving'
import { openMonthChoices } from '../open-month-choices'
import type { SchemeDesign } from '../use-scheme'

interface StopDialogProps {
  scheme: IncentiveScheme
  design: SchemeDesign
}

export const StopDialog = ({ scheme, design }: StopDialogProps) => (
  <FormModal
    open={design.dialog === 'stop'}
    onClose={() => design.setDialog('')}
    title="Stop this scheme"
    desc="Earlier months keep what was earned. Nothing new is earned from the month you pick."
  >
    <StopForm scheme={scheme} design={design} />
  </FormModal>
)

function StopForm({ scheme: { id, lockedMonths }, design }: StopDialogProps) {
  // Locked months are passed along here as in the publish form, but with 0 in place of 3 as the
  // third argument.
  const choices = openMonthChoices(design.options.thisMonth, lockedMonths, 0, 12)
  // Starts on the second open month, or on the first if there is just one. With none it is empty,
  // and the button stays disabled.
  const [month, setMonth] = useState(choices[1] ?? choices[0] ?? '')
  const saving = useSaving()
  return (
    <DialogForm
      {...saving}
      destructive
      disabled={!month}
      label={`Stop from ${monthText(month)}`}
      busyLabel="Stopping…"
      onClose={() => design.setDialog('')}
      onSave={() =>
        saving.save(
          () => rpc('inc.scheme.retire', id, month),
          () => {
            toast.success(`Stops from ${monthText(month)}`)
            // Runs after the server has accepted; a refusal leaves the dialog open with the error
            // from saving.
            design.closeAndRead()
          },
        )
      }
    >
      <Field label="First month without it">
        <NativeSelect value={month} onChange={setMonth}>
          {choices.map(choice => (
            <option key={choice} value={choice}>
              {monthText(choice)}
            </option>
          ))}
        </NativeSelect>
      </Field>
    </DialogForm>
  )
}
