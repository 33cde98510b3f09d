/*
 * Draws the inputs for an invoice's number, date and other party. It keeps no state: values come
 * from `details`, and each edit goes back through `onChange` for the owner to store. The lines and
 * the note have no box here.
 */
import type { VatDetails, VatRecord } from '../../../model/money/vat'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { DateInput } from '../../ui/inputs/date-input'
import type { EditedLine } from './vat-line-editor'

/**
 * The lines carry a `key` as well, which `VatLineEditor` needs to tell them apart.
 */
export type EditedDetails = Omit<VatDetails, 'lines'> & { lines: EditedLine[] }

interface VatDetailsFieldsProps {
  details: EditedDetails
  /**
   * Gets only the field that changed. The owner must merge it into the rest; storing it as the
   * whole would lose the other fields.
   */
  onChange(part: Partial<EditedDetails>): void
  side: VatRecord['side']
  labels?: { number: string; date: string }
}

/** The invoice, and whom it is from or to. */
export function VatDetailsFields({
  details,
  onChange,
  side,
  labels = { number: 'Invoice no.', date: 'Invoice date' },
}: VatDetailsFieldsProps) {
  const them = side === 'purchase' ? 'Supplier' : 'Buyer'
  // `issued_on` is null without a date, but the date box works with an empty string, so it's
  // converted on the way in and back when cleared.
  const { number, issued_on, cp_name, cp_address, cp_bin, cp_nid } = details
  return (
    <div className="grid grid-cols-1 gap-4 sm:grid-cols-2">
      <Field label={labels.number}>
        <FormInput value={number} maxLength={160} onChange={number => onChange({ number })} />
      </Field>
      <Field label={labels.date}>
        <DateInput value={issued_on ?? ''} onChange={day => onChange({ issued_on: day || null })} />
      </Field>
      <Field label={them}>
        <FormInput value={cp_name} maxLength={160} onChange={cp_name => onChange({ cp_name })} />
      </Field>
      <Field label={`${them}'s address`}>
        <FormInput value={cp_address} maxLength={300} onChange={cp_address => onChange({ cp_address })} />
      </Field>
      <Field label="BIN">
        <FormInput
          value={cp_bin}
          inputMode="numeric"
          maxLength={160}
          placeholder="000000000-0000"
          onChange={cp_bin => onChange({ cp_bin })}
        />
      </Field>
      <Field label="NID (if not registered)">
        <FormInput
          value={cp_nid}
          inputMode="numeric"
          maxLength={160}
          onChange={cp_nid => onChange({ cp_nid })}
        />
      </Field>
    </div>
  )
}
