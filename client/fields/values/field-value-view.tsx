/*
 * Shows a stored value for reading. Empty values are dealt with first, then lists as chips, and
 * what is left becomes a link or plain text. The text shown is formatted, but links are built from
 * the raw value.
 */
import type { CustomFieldDef, FieldValue } from '../../../model/fields/custom-field'
import { formatFieldValue, isEmptyValue } from '../../../model/fields/field-value'
import { Badge } from '../../ui/badge'

/** One value as text, link or chips. */
export function FieldValueView({ f, v }: { f: CustomFieldDef; v?: FieldValue | null }) {
  // A missing value stands out as a warning only if the field is required.
  if (isEmptyValue(v))
    return f.required ? (
      <span className="text-warn">Needs filling in</span>
    ) : (
      <span className="text-muted">Not added</span>
    )
  if (Array.isArray(v))
    return (
      <span className="flex flex-wrap gap-1">
        {v.map(choice => (
          <Badge key={choice}>{choice}</Badge>
        ))}
      </span>
    )
  const text = formatFieldValue(f, v)
  const link = linkOf(f, String(v))
  if (link)
    return (
      <a
        href={link}
        {...(f.type === 'link' && { target: '_blank', rel: 'noreferrer' })}
        // above the button that a row lays over its value
        className="relative z-1 break-words text-violet-ink underline-offset-4 hover:underline"
      >
        {text}
      </a>
    )
  const isNumber = f.type === 'number' || f.type === 'money'
  return <span className={isNumber ? 'num' : 'whitespace-pre-line break-words'}>{text}</span>
}

function linkOf({ type }: CustomFieldDef, value: string) {
  if (type === 'email') return `mailto:${value}`
  if (type === 'phone') return `tel:${value.replaceAll(/[^\d+]/g, '')}`
  return type === 'link' && /^https?:\/\//i.test(value) ? value : undefined
}
