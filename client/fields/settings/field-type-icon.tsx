/*
 * Draws a type's icon on a tinted square, both looked up by type key; `muted` swaps the tone for
 * neutral, and screen readers skip it, so a text must stand beside it.
 */
import type { FieldTypeKey } from '../../../model/fields/custom-field'
import { mergeClasses } from '../../ui/merge-classes'
import { TONES } from '../../ui/tones'
import { FIELD_TYPES_BY_KEY } from '../field-types'

export function FieldTypeIcon({ type, muted = false }: { type: FieldTypeKey; muted?: boolean }) {
  const { icon: Icon, tone } = FIELD_TYPES_BY_KEY[type]
  return (
    <span
      aria-hidden="true"
      className={mergeClasses(
        'grid size-7 shrink-0 place-items-center rounded-sm',
        TONES[muted ? 'neutral' : tone],
      )}
    >
      <Icon className="size-4" />
    </span>
  )
}
