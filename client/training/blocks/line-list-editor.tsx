/*
 * Edits a list of short texts under one label, with buttons to add and remove lines. The list
 * belongs to the parent: every edit builds a new array and hands it to `onChange`, and the new
 * lines show once they come back as `items`.
 */
import { Plus, X } from 'lucide-react'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { ICON_BUTTON } from '../../ui/toolbar'

interface LineListEditorProps {
  label: string
  hint?: string
  /**
   * Lines are told apart by position alone, and empty ones are kept. The last remaining line has
   * no remove button.
   */
  items: string[]
  /**
   * Gets the whole new list. `with` and `toSpliced` copy, so the array passed in is never changed.
   */
  onChange(items: string[]): void
  /** on the button that adds a line */
  add: string
  /**
   * Hides the add button once reached, 20 unless given; a longer list is still shown in full.
   */
  max?: number
}

/** Numbered lines, each edited in its place. */
export const LineListEditor = ({ label, hint, items, onChange, add, max = 20 }: LineListEditorProps) => (
  <LabelledField label={label} hint={hint} isSmall>
    <ol className="grid gap-2">
      {items.map((item, at) => (
        <li key={at} className="flex items-center gap-2">
          <span aria-hidden="true" className="num w-5 shrink-0 text-right text-compact text-faint">
            {at + 1}
          </span>
          <FormInput
            value={item}
            aria-label={`${label} ${at + 1}`}
            onChange={text => onChange(items.with(at, text))}
          />
          {items.length > 1 && (
            <button
              type="button"
              aria-label="Remove"
              className={ICON_BUTTON}
              onClick={() => onChange(items.toSpliced(at, 1))}
            >
              <X />
            </button>
          )}
        </li>
      ))}
    </ol>
    {items.length < max && (
      <Button variant="ghost" size="sm" className="mt-2" onClick={() => onChange([...items, ''])}>
        <Plus />
        {add}
      </Button>
    )}
  </LabelledField>
)
