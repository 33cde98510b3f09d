/*
 * Draws one group of fields for each contact and reports every keystroke as a complete new list.
 * The parent owns the list, and contactSlots fills it up with blank entries beforehand.
 */
import type { ContactEntry } from '../../model/people/person'
import { Field } from '../ui/form/field'
import { FormInput } from '../ui/form/form-entries'

/**
 * Fills the free places: no contacts give two blanks, one gives one, and two or more give none.
 * Sharing the object is fine because edits copy it.
 */
const NOBODY: ContactEntry = { name: '', relation: '', phone: '' }

/** Room for everybody who is known, and for two at least. */
export const contactSlots = (contacts: ContactEntry[] = []) => [
  ...contacts,
  ...[NOBODY, NOBODY].slice(contacts.length),
]

interface ContactFieldsProps {
  contacts: ContactEntry[]
  onChange(contacts: ContactEntry[]): void
  /** what each is called, before its number */
  label?: string
  /**
   * Used only as the example in the placeholder, never as a value.
   */
  relation?: string
}

export function ContactFields({
  contacts,
  onChange,
  label = 'Contact',
  relation = 'Mother',
}: ContactFieldsProps) {
  // Takes the place first, then the field, then the text, so each input needs just set with its
  // field.
  const change = (place: number) => (key: keyof ContactEntry) => (text: string) =>
    onChange(contacts.map((contact, at) => (at === place ? { ...contact, [key]: text } : contact)))
  // Contacts have no id, so the place is the key; nothing here reorders them.
  return contacts.map((contact, place) => {
    const set = change(place)
    return (
      <fieldset key={place} className="grid gap-3">
        <legend className="mb-2 font-medium text-sm">
          {label} {place + 1}
          {place > 0 && ' (optional)'}
        </legend>
        <Field label="Name">
          <FormInput value={contact.name} onChange={set('name')} />
        </Field>
        <div className="grid grid-cols-2 gap-3">
          <Field label="Relation">
            <FormInput
              placeholder={`e.g. ${relation}`}
              className="placeholder:text-sm"
              value={contact.relation}
              onChange={set('relation')}
            />
          </Field>
          <Field label="Phone">
            <FormInput type="tel" value={contact.phone} onChange={set('phone')} />
          </Field>
        </div>
      </fieldset>
    )
  })
}
