import { mergeClasses } from '../../ui/merge-classes'
import { holds, toggleInList } from './field-editing'

interface ChoiceChipsProps {
  id?: string
  /** names with commas between them */
  value: string
  choices: string[]
  onChange(value: string): void
}

/** Any number of a few, kept as one text. */
export function ChoiceChips({ id, value, choices, onChange }: ChoiceChipsProps) {
  if (!choices.length) return <p className="text-muted text-sm">None yet.</p>
  return (
    <div id={id} role="group" aria-labelledby={`${id}-label`} className="flex flex-wrap gap-2">
      {choices.map(choice => (
        <ToggleChip
          key={choice}
          on={holds(value, choice)}
          onClick={() => onChange(toggleInList(value, choice))}
        >
          {choice}
        </ToggleChip>
      ))}
    </div>
  )
}

export function ToggleChip({ on, onClick, children }: { on: boolean; onClick(): void; children: string }) {
  return (
    <button
      type="button"
      aria-pressed={on}
      onClick={onClick}
      className={mergeClasses(
        'hit h-8 rounded-full border border-line-strong px-3 text-compact transition-colors hover:bg-hover max-sm:h-10',
        on && 'border-violet bg-violet-soft text-violet-ink hover:bg-violet-soft',
      )}
    >
      {children}
    </button>
  )
}
