/*
 * Adds or edits one company office: a name, a point on the map and a radius around it. The form
 * keeps its own state, checks that there is a name and a place, and hands a whole office to the
 * caller, who does the storing. The caller's answer decides what comes next: the dialog closes
 * when the office was saved and otherwise stays open with what was entered.
 */
import { useState } from 'react'
import type { NewOffice } from '../../../model/time/settings'
import type { Spot } from '../../../model/time/where'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { LazyPlacePicker } from '../../ui/map/lazy-place-picker'
import { useLingering } from '../../ui/use-lingering'

interface OfficeDialogProps {
  /** none keeps it closed; without a name it is a new one */
  office: Partial<NewOffice> | undefined
  onClose(): void
  /** says whether it was saved */
  onSave(office: NewOffice): Promise<boolean>
}

export function OfficeDialog({ office, onClose, onSave }: OfficeDialogProps) {
  // The empty object stands in while there is no office, so the title and the form can read their
  // fields without a check.
  const shown = useLingering(office) ?? {}
  return (
    <FormModal
      open={Boolean(office)}
      onClose={onClose}
      size="lg"
      title={shown.name ? 'Edit the office' : 'Add an office'}
      desc="Where it is, and how far around it still counts as the office."
    >
      <OfficeForm office={shown} onClose={onClose} onSave={onSave} />
    </FormModal>
  )
}

/**
 * In metres, for an office that has no radius yet.
 */
const USUAL_RADIUS = 150

function OfficeForm({ office, onClose, onSave }: OfficeDialogProps & { office: Partial<NewOffice> }) {
  const { id, lat, lng } = office
  // Compares with undefined because 0 is a valid latitude and longitude. Both have to be there;
  // with just one of them the office counts as not placed.
  const start = lat !== undefined && lng !== undefined ? { lat, lng } : null
  const [name, setName] = useState(office.name ?? '')
  const [spot, setSpot] = useState<Spot | null>(start)
  const [radius, setRadius] = useState(office.radius ?? USUAL_RADIUS)
  const [busy, setBusy] = useState(false)
  const [problem, setProblem] = useState('')

  async function save() {
    // One problem is shown at a time: with neither a name nor a place, it asks for the name. When
    // nothing is wrong the empty string clears the message of an earlier try.
    setProblem((!name.trim() && 'Give the office a name.') || (!spot && 'Place the office on the map.') || '')
    // Tests the values again because problem keeps its old value until the next render. It also
    // tells the compiler that spot isn't null further down.
    if (!name.trim() || !spot) return
    setBusy(true)
    // The id goes along as it came, so an edited office keeps its own and a new one has none.
    const isSaved = await onSave({ id, name: name.trim(), lat: spot.lat, lng: spot.lng, radius })
    setBusy(false)
    if (isSaved) onClose()
  }
  // The map picker is given start and not spot, so the place it reports isn't fed back to it as a
  // new starting point. The slider goes from 50 to 1000 in steps of 50, and its text value is made
  // a number before it is kept.
  return (
    <DialogForm busy={busy} error={problem} onSave={save} onClose={onClose}>
      <Field label="Name">
        <FormInput value={name} onChange={setName} maxLength={80} placeholder="Head office" />
      </Field>
      <LabelledField
        label="Location"
        hint="Search the address and move the map so the pin sits on the building."
      >
        <LazyPlacePicker start={start} onChange={setSpot} className="h-80" />
        <p className="num mt-2 text-compact text-muted">
          {spot ? `${spot.lat}, ${spot.lng}` : 'Not placed yet'}
        </p>
      </LabelledField>
      <Field label={`Counts as the office within ${radius} m`}>
        <input
          type="range"
          min={50}
          max={1000}
          step={50}
          value={radius}
          onChange={event => setRadius(Number(event.target.value))}
          className="h-11 w-full accent-violet sm:h-8"
        />
      </Field>
    </DialogForm>
  )
}
