/*
 * Holds the editors for typed values: one line, a date or a longer text. They keep no state,
 * showing the draft as a string and reporting changes through setDraft; saving and cancelling by
 * key is left to the component around them.
 */
import type { ComponentProps } from 'react'
import type { FieldTypeKey } from '../../../model/fields/custom-field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { DateInput } from '../../ui/inputs/date-input'
import type { FieldEditorProps } from './field-editor-props'

/**
 * Only what differs by type is listed. These props are spread after the defaults in LineEditor, so
 * the 254 for email replaces the general limit of 500.
 */
const INPUTS: { [Type in FieldTypeKey]?: ComponentProps<'input'> } = {
  text: { placeholder: 'Type here' },
  number: { placeholder: '0', inputMode: 'decimal' },
  money: { placeholder: '0', inputMode: 'decimal' },
  phone: { placeholder: '01712-345678', type: 'tel' },
  email: { placeholder: 'name@example.com', inputMode: 'email', autoCapitalize: 'none', maxLength: 254 },
  link: { placeholder: 'example.com/page', inputMode: 'url', autoCapitalize: 'none' },
}

export function LineEditor({ f, draft, setDraft, id }: FieldEditorProps) {
  // A type without an entry gets no extra props. The ref is taken out because the input's prop
  // type includes one, which shouldn't be passed on with the rest.
  const { ref: _ref, ...input } = INPUTS[f.type] ?? {}
  // Money gets extra padding on the left to make room for the currency sign laid over the input.
  const isMoney = f.type === 'money'
  return (
    <div className="relative">
      {isMoney && (
        <span aria-hidden="true" className="absolute inset-y-0 left-3 grid place-items-center text-muted">
          ৳
        </span>
      )}
      <FormInput
        maxLength={500}
        autoComplete="off"
        {...input}
        id={id}
        aria-label={f.label}
        aria-required={f.required}
        value={String(draft)}
        onChange={setDraft}
        className={isMoney ? 'pl-8' : undefined}
      />
    </div>
  )
}

export const DateEditor = ({ f, draft, setDraft, id }: FieldEditorProps) => (
  <DateInput
    id={id}
    aria-label={f.label}
    aria-required={f.required}
    value={String(draft)}
    onChange={setDraft}
  />
)

/**
 * Plain Enter saves where onCommit is given, so the placeholder points to Shift + Enter, which
 * FieldValueEditor leaves to the text area.
 */
export const LongTextEditor = ({ f, draft, setDraft, id }: FieldEditorProps) => (
  <FormTextArea
    id={id}
    aria-label={f.label}
    aria-required={f.required}
    rows={3}
    maxLength={4000}
    placeholder="Type here. Shift + Enter for a new line."
    value={String(draft)}
    onChange={setDraft}
  />
)
