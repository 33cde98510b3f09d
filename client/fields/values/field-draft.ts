import type { CustomFieldDef, FieldValue } from '../../../model/fields/custom-field'
import { isEmptyValue } from '../../../model/fields/field-value'

/** A value while somebody edits it: the chosen texts of a `multi`, a text for everything else. */
export type FieldDraft = string | string[]

type Typed = Pick<CustomFieldDef, 'type'>

export function toFieldDraft({ type }: Typed, value?: FieldValue | null): FieldDraft {
  if (type === 'multi') return Array.isArray(value) ? [...value] : []
  if (isEmptyValue(value)) return ''
  return type === 'bool' ? (value ? 'yes' : 'no') : String(value)
}

/** The value to send; nothing clears it. */
export function fromFieldDraft({ type }: Typed, draft: FieldDraft): FieldValue | null {
  if (Array.isArray(draft)) return draft.length ? draft : null
  const text = draft.trim()
  if (!text) return null
  return type === 'bool' ? text === 'yes' : text
}
