/*
 * Draws a radio group with a card for each entry of a record. The caller holds the chosen value: a
 * click only reports its key through onChange.
 */
import { RadioCard } from '../../ui/form/radio-card'
import { mergeClasses } from '../../ui/merge-classes'

interface ChoiceCardsProps<Value extends string> {
  label: string
  /**
   * Cards follow the order of the keys, except that keys like '1' would come first, as in any
   * JavaScript object.
   */
  choices: Record<Value, { title: string; desc: string; badge?: string }>
  /**
   * While undefined, no card is on.
   */
  value: Value | undefined
  onChange(value: Value): void
  /** side by side where there is room */
  isPaired?: boolean
}

/** One of a few choices that need a sentence each. */
export const ChoiceCards = <Value extends string>({
  label,
  choices,
  value,
  onChange,
  isPaired = false,
}: ChoiceCardsProps<Value>) => (
  <div
    role="radiogroup"
    aria-label={label}
    className={mergeClasses('grid grid-cols-1 gap-3', isPaired && 'sm:grid-cols-2')}
  >
    {(Object.entries(choices) as [Value, ChoiceCardsProps<Value>['choices'][Value]][]).map(
      ([key, choice]) => (
        <RadioCard key={key} {...choice} on={key === value} onClick={() => onChange(key)} />
      ),
    )}
  </div>
)
