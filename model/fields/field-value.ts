/*
 * Turns the value of a custom field into text, in a form chosen by the field's type. Empty values
 * leave first, so the later steps meet only real ones; 0 and false count as real.
 */
import { periodText } from '../dates'
import type { CustomFieldDef, FieldValue } from './custom-field'

export const isEmptyValue = (value?: FieldValue | null): value is undefined | null | '' | [] =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && !value.length)

/** A value as people read it; nothing for an empty one. */
export function formatFieldValue({ type }: Pick<CustomFieldDef, 'type'>, value?: FieldValue | null): string {
  if (isEmptyValue(value)) return ''
  // Grouped the Indian way: 1234567.891 becomes "৳ 12,34,567.89".
  if (type === 'money') return `৳ ${grouped(value, 2)}`
  if (type === 'number') return grouped(value, 4)
  if (type === 'bool') return value ? 'Yes' : 'No'
  if (Array.isArray(value)) return value.join(', ')
  const text = String(value)
  if (type === 'date') return /^\d{4}-\d\d-\d\d$/.test(text) ? periodText(text) : text
  // For reading only: without its scheme the text no longer works as a link.
  return type === 'link' ? text.replace(/^https?:\/\/(www\.)?/i, '').replace(/\/$/, '') : text
}

/** What is no number stays as it was typed. */
function grouped(value: FieldValue, decimals: number) {
  const number = Number(value)
  return Number.isNaN(number)
    ? String(value)
    : number.toLocaleString('en-IN', { maximumFractionDigits: decimals })
}
