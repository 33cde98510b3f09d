/*
 * Draws one option as a button that assistive tech hears as a radio or a checkbox. It keeps no
 * state: isChosen comes from outside and a press only calls onPress, so the parent decides what
 * the press does.
 */
import { Check } from 'lucide-react'

interface ChoiceButtonProps {
  isChosen: boolean
  /** one of several that can be chosen together */
  isMulti?: boolean
  id?: string | undefined
  /** its question still needs an answer */
  isMissing?: boolean
  isLarge?: boolean
  label: string
  onPress(): void
}

/**
 * It has type button because a button inside a form submits it by default, and a choice would then
 * send the form. The mark is hidden from screen readers, which get the state from aria-checked. A
 * chosen option keeps its violet border even when isMissing is set.
 */
export const ChoiceButton = ({
  isChosen,
  isMulti = false,
  id,
  isMissing = false,
  isLarge = false,
  label,
  onPress,
}: ChoiceButtonProps) => (
  <button
    type="button"
    id={id}
    {...{ role: isMulti ? 'checkbox' : 'radio', 'aria-checked': isChosen }}
    onClick={onPress}
    className={`flex w-full items-center gap-3 rounded-lg border bg-card px-4 py-3 text-left text-base transition-colors ${
      isLarge ? 'min-h-14 font-medium' : 'min-h-12'
    } ${isChosen ? 'border-violet bg-violet-soft' : isMissing ? 'border-bad' : 'border-line-strong hover:bg-hover'}`}
  >
    <span
      aria-hidden="true"
      className={`grid size-5 shrink-0 place-items-center border ${isMulti ? 'rounded-sm' : 'rounded-full'} ${
        isChosen ? 'border-violet bg-violet text-on-violet' : 'border-line-strong'
      }`}
    >
      {isChosen &&
        (isMulti ? (
          <Check className="size-3.5" strokeWidth={3} />
        ) : (
          <span className="size-2 rounded-full bg-current" />
        ))}
    </span>
    <span className="min-w-0 [overflow-wrap:anywhere]">{label}</span>
  </button>
)
