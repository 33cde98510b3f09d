import { useLeads } from '../data/leads-data'
import { ChoiceChip } from '../kit/choice-chip'
import { quickCallTimes } from '../sheets/quick-call-times'
import { TimeSlotPicker } from '../sheets/time-slot-picker'
import { Chips } from './chips'
import type { FormProps } from './form-props'
import { nextTryOf } from './next-try'

/** When they are called again; where nobody answered, the company's rules say it unless somebody does. */
export function CallBackTimes({ lead, form, onChange }: FormProps) {
  const { journey } = useLeads()
  const isUnreached = form.reached === 'no'
  const picks = [
    ...(isUnreached
      ? [{ id: 'auto', label: nextTryOf(journey, lead).closes ? 'Close the lead' : 'Automatic' }]
      : []),
    ...quickCallTimes(),
    { id: 'pick', label: 'Pick a time' },
  ]
  const chosen = form.when ?? (isUnreached ? 'auto' : undefined)
  return (
    <div className="mt-4 grid gap-3">
      {!isUnreached && <p className="text-compact text-muted">Pick one</p>}
      <Chips label="When to call">
        {picks.map(({ id, label }) => (
          <ChoiceChip key={id} on={id === chosen} onClick={() => onChange({ ...form, when: id })}>
            {label}
          </ChoiceChip>
        ))}
      </Chips>
      {form.when === 'pick' && (
        <TimeSlotPicker
          kind="call"
          self={lead.id}
          value={form.pickedTime}
          onChange={pickedTime => onChange({ ...form, pickedTime })}
        />
      )}
    </div>
  )
}
