import type { ComponentProps } from 'react'
import { FilterChip } from '../../ui/form/filter-chip'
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

/** As high as a thumb on phones. */
export const ToggleChip = (props: Omit<ComponentProps<typeof FilterChip>, 'className'>) => (
  <FilterChip {...props} className="max-sm:h-10" />
)
