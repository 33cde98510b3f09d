/*
 * Turns what somebody typed or chose for a custom field into the value to keep, or refuses it with
 * a message they can read. Emptiness is settled first, the choice types next, and what is left
 * goes on as text to the check for its type.
 */
import type { CustomFieldDef, FieldTypeKey, FieldValue } from '../../model/fields/custom-field'
import { isEmptyValue } from '../../model/fields/field-value'
import { webAddress } from '../../model/web-address'
import { as, DAY, EMAIL, PHONE } from '../kernel/arguments'
import { refuse } from '../kernel/refusal'

/** A value as it is kept, from what a person typed or chose; nothing clears it. */
export function readFieldValue(
  field: CustomFieldDef,
  given: FieldValue | null,
  before?: FieldValue,
): FieldValue | null {
  const { label, type, options, required } = field
  // Trimmed before anything else, so spaces around a text are neither kept nor counted toward its
  // length.
  const value = typeof given === 'string' ? given.trim() : given
  if (isEmptyValue(value)) return required ? refuse(`“${label}” can't be empty.`) : null

  // An option that has since left the list still passes for whoever has it. `flat` lets `before`
  // be one value, a list or nothing.
  const isChoice = (text: FieldValue) =>
    typeof text === 'string' && (options.includes(text) || [before].flat().includes(text))
  if (type === 'bool') return typeof value === 'boolean' ? value : refuse('Choose Yes or No.')
  if (type === 'select') return isChoice(value) ? value : refuse('Choose one from the list.')
  // Repeats are dropped and the first order kept: A, B, A becomes A, B.
  if (type === 'multi')
    return Array.isArray(value) && value.every(isChoice)
      ? [...new Set(value)]
      : refuse('Choose from the list.')
  return readTyped(type, String(value))
}

function readTyped(type: Exclude<FieldTypeKey, 'bool' | 'select' | 'multi'>, text: string): FieldValue {
  const longest = type === 'longtext' ? 4000 : 500
  if (text.length > longest) refuse(`This is too long. Use up to ${longest} characters.`)
  if (type === 'number' || type === 'money')
    return readNumber(text) ?? refuse('Write a number, like 1,450 or 12.5.')
  if (type === 'date') return DAY.safeParse(text).data ?? refuse('Choose a date.')
  if (type === 'email') return as('email', EMAIL).check(text)
  if (type === 'phone') return as('phone', PHONE).check(text)
  if (type === 'link') return webAddress(text) ?? refuse('Write a web address, like example.com/page.')
  return text
}

/** Commas may stand anywhere, as lakhs and thousands group differently; more digits than a number holds are refused. */
function readNumber(text: string) {
  // Both 1,45,000 and 145,000 come to 145000. The typographic minus becomes a hyphen, which
  // `Number` can read.
  const plain = text.replaceAll(/[,\s৳]/g, '').replace('−', '-')
  const number = Number(plain)
  // `Number` alone would also take 1e5 and 0x10, and make 0 of a lone comma; the pattern stops
  // these.
  return /^-?(\d+\.?\d*|\.\d+)$/.test(plain) && Math.abs(number) <= Number.MAX_SAFE_INTEGER
    ? number
    : undefined
}
