/*
 * Shows a record of options as a row of buttons that act as radios, with a tick in the chosen one.
 * The choice is held by the caller: a click only reports the option's key.
 */
import { Check } from 'lucide-react'
import { mergeClasses } from './merge-classes'
import { TOOLBAR_BUTTON } from './toolbar'

interface ChoiceChipsProps<Options> {
  label: string
  /** the words of each */
  options: Options
  /** empty while nothing is chosen */
  value: keyof Options | ''
  /**
   * Also called when the chosen option is pressed again; it is never called with the empty value,
   * so a choice can't be undone here.
   */
  onChange(value: keyof Options): void
}

/** One of a few short answers. */
export function ChoiceChips<Options extends Record<string, string>>({
  label,
  options,
  value,
  onChange,
}: ChoiceChipsProps<Options>) {
  return (
    <div role="radiogroup" aria-label={label} className="flex flex-wrap gap-2">
      {Object.entries(options).map(([option, words]) => (
        <button
          key={option}
          type="button"
          role="radio"
          aria-checked={option === value}
          onClick={() => onChange(option)}
          className={mergeClasses(
            TOOLBAR_BUTTON,
            option === value &&
              'border-primary bg-primary text-on-primary hover:bg-primary [&_svg]:text-on-primary',
          )}
        >
          {option === value && <Check aria-hidden="true" />}
          {words}
        </button>
      ))}
    </div>
  )
}
