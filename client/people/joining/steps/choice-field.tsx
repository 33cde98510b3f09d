/*
 * Lets somebody pick one answer from a list of strings by tapping chips, with a label above and a
 * hint below. The option's own text is both what is shown and what is stored.
 */
import { ChoiceChips } from '../../../ui/choice-chips'
import { Optional } from '../../../ui/form/optional'

interface ChoiceFieldProps {
  /**
   * Its visible copy is hidden from screen readers, because the chips are given the same label and
   * it would be read twice.
   */
  label: string
  optional?: boolean
  hint?: string
  /**
   * Must be distinct: they become object keys, so two equal options would give one chip.
   */
  options: readonly string[]
  value: string
  /** empty once what was chosen is pressed again */
  onChange(value: string): void
}

/** One of a few answers, a tap each. */
export const ChoiceField = ({ label, optional, hint, options, value, onChange }: ChoiceFieldProps) => (
  <div className="grid gap-1.5">
    <span aria-hidden="true" className="font-medium text-compact">
      {label}
      {optional && <Optional />}
    </span>
    <ChoiceChips
      label={label}
      options={Object.fromEntries(options.map(option => [option, option]))}
      value={value}
      onChange={chosen => onChange(chosen === value ? '' : String(chosen))}
    />
    {hint && <p className="text-compact text-muted">{hint}</p>}
  </div>
)
