/*
 * Shows the options as a group of buttons and reports the complete new selection after each press.
 * The selection belongs to the caller: unless chosen changes, the buttons look the same as before.
 */
import { ChoiceButton } from './choice-button'

interface ChoicesProps<Value extends string | number> {
  /** of the element that asks */
  labelledBy: string
  isMulti: boolean
  options: { value: Value; label: string }[]
  chosen: Value[]
  /** whatever is chosen now: several where that is allowed */
  onChange(chosen: Value[]): void
  /** of its first button */
  id?: string
  isMissing?: boolean
  isLarge?: boolean
  className?: string
}

/** One answer of several, or all that apply. */
export function Choices<Value extends string | number>({
  labelledBy,
  isMulti,
  options,
  chosen,
  onChange,
  id,
  isMissing = false,
  isLarge = false,
  className = '',
}: ChoicesProps<Value>) {
  const press = (value: Value) => {
    // Pressing the chosen one again reports it again, so a single answer can be changed but not
    // cleared.
    if (!isMulti) return onChange([value])
    // With a and b chosen, pressing a gives [b] and pressing c gives [a, b, c]. New ones go last,
    // so the list follows the order of the presses and not that of the options.
    onChange(chosen.includes(value) ? chosen.filter(one => one !== value) : [...chosen, value])
  }
  const group = { role: isMulti ? 'group' : 'radiogroup', 'aria-labelledby': labelledBy }
  return (
    <>
      <div {...group} className={`grid gap-2.5 ${className}`}>
        {options.map(({ value, label }, place) => (
          <ChoiceButton
            key={value}
            id={place ? undefined : id}
            isChosen={chosen.includes(value)}
            {...{ label, isMulti, isMissing, isLarge }}
            onPress={() => press(value)}
          />
        ))}
      </div>
      {isMulti && <p className="mt-1.5 text-compact text-muted">Pick all that apply.</p>}
    </>
  )
}
