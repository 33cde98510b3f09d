/*
 * Edits who is emailed about new leads and how many calls a day each person should make. `usePart`
 * holds the typed values under the name 'alerts' and supplies the form state and the save call;
 * every field writes back through `change` with just its own key.
 */
import { FormTextArea } from '../../ui/form/form-entries'
import { NumberInput } from '../../ui/form/number-input'
import { TipField } from '../../ui/form/tip-field'
import type { PartProps } from './part-props'
import { SetupCard } from './setup-card'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'
import { usePart } from './use-part'

export function AlertsSetup({ setup, head, onSaved }: PartProps) {
  const { newLeadTo, managers } = setup.alerts
  // The two values come from different places, the addresses from the alerts and the target from
  // the rules, but are saved together. The cast adds null, which stands for an emptied number
  // field. Null and 0 both block saving, because the check below is for a truthy target.
  const { value, change, form, save } = usePart(
    'alerts',
    () => ({ newLeadTo, callsPerDay: setup.rules.callsPerDay as number | null }),
    { onSaved },
  )
  return (
    <SetupScreen {...head}>
      <SetupForm
        {...form}
        blocked={value.callsPerDay ? undefined : 'Set a target of at least 1 call a day.'}
        onSave={() => save(value, 'Alerts and targets saved.')}
      >
        <SetupCard>
          <TipField
            label="New leads are emailed to"
            tip="One email each time new leads arrive, with a button that opens Assign. Leave empty to use the managers’ emails. Separate several with commas."
          >
            <FormTextArea
              rows={2}
              maxLength={1000}
              inputMode="email"
              autoCapitalize="none"
              spellCheck={false}
              placeholder={managers.join(', ') || 'sales@example.com'}
              value={value.newLeadTo}
              onChange={addresses => change({ newLeadTo: addresses })}
            />
          </TipField>
          <TipField label="Calls per person per day" tip="The daily target on My score and Today.">
            <NumberInput
              step={1}
              max={200}
              width={120}
              value={value.callsPerDay}
              onChange={callsPerDay => change({ callsPerDay: callsPerDay ?? null })}
            />
          </TipField>
        </SetupCard>
      </SetupForm>
    </SetupScreen>
  )
}
