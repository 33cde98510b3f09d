/*
 * Holds the limits on custom fields and finds mistakes in a list of them. Archived fields are
 * passed over, so they may share a name with one in use.
 */
import { normText } from '../words'
import { type CustomFieldDef, hasChoices } from './custom-field'

export const MAX_ACTIVE_FIELDS = 40
export const MAX_LISTED_FIELDS = 2
export const MAX_OPTIONS = 50
export const LONGEST = { label: 60, option: 60, section: 40, help: 200 }

export const inUse = <Field extends { archived: boolean }>(fields: Field[]) =>
  fields.filter(({ archived }) => !archived)

/** What keeps fields in use from being saved, in their order: the field and a sentence about it. */
export function fieldMistakes<Field extends CustomFieldDef>(fields: Field[]) {
  const taken = new Set<string>()
  return inUse(fields).flatMap((field): [Field, string][] => {
    const label = field.label.trim()
    const isTaken = taken.has(normText(label))
    // Added before any return, so of two equal names only the later is reported. Two unnamed
    // fields each get the first message, as that check precedes `isTaken`.
    taken.add(normText(label))
    if (!label) return [[field, 'Give this field a name.']]
    if (isTaken) return [[field, `Another field is already called "${label}".`]]
    if (hasChoices(field.type) && !field.options.length) return [[field, 'Add at least one choice.']]
    return []
  })
}
