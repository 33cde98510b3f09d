/*
 * Offers the times for the next call as chips, with a time picker under them when somebody wants a
 * time of their own. The form keeps the id of the chip and not the time, so a quick time is worked
 * out at the moment of saving.
 */
import { useLeads } from '../data/leads-data'
import { LeadChoiceChip } from '../kit/lead-choice-chip'
import { callBackPicks } from '../sheets/call-back-picks'
import { LeadTimePicker } from '../sheets/lead-time-picker'
import { Chips } from './chips'
import type { FormProps } from './form-props'
import { nextTryOf } from './next-try'

/** When they are called again; where nobody answered, the company's rules say it unless somebody does. */
export function CallBackTimes({ lead, form, onChange }: FormProps) {
  const { journey } = useLeads()
  const isUnreached = form.reached === 'no'
  // The automatic choice exists only for a call nobody answered. After a talk there is no rule to
  // fall back on here, so a time has to be picked.
  const picks = [
    ...(isUnreached
      ? [{ id: 'auto', label: nextTryOf(journey, lead).closes ? 'Close the lead' : 'Automatic' }]
      : []),
    ...callBackPicks(),
    { id: 'pick', label: 'Pick a time' },
  ]
  // Lights the automatic chip without writing it to the form: `when` stays undefined until
  // somebody taps.
  const chosen = form.when ?? (isUnreached ? 'auto' : undefined)
  return (
    <div className="mt-4 grid gap-3">
      {!isUnreached && <p className="text-compact text-muted">Pick one</p>}
      <Chips label="When to call">
        {picks.map(({ id, label }) => (
          <LeadChoiceChip key={id} on={id === chosen} onClick={() => onChange({ ...form, when: id })}>
            {label}
          </LeadChoiceChip>
        ))}
      </Chips>
      {form.when === 'pick' && (
        <LeadTimePicker
          kind="call"
          self={lead.id}
          value={form.pickedTime}
          onChange={pickedTime => onChange({ ...form, pickedTime })}
        />
      )}
    </div>
  )
}
