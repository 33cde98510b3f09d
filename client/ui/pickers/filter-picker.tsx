/*
 * Joins a `Picker` button to a `ChoiceList` for filters with a few fixed options, and closes the
 * popover once one is chosen.
 */
import { ChoiceList } from './choice-list'
import { Picker } from './picker'

export interface FilterOption {
  id: string
  label: string
  /** how many it would leave */
  n?: number
}

interface FilterPickerProps {
  label: string
  value: string
  options: FilterOption[]
  onChange(id: string): void
  className?: string
}

export function FilterPicker({ label, value, options, onChange, className }: FilterPickerProps) {
  // An id without an option is shown as it is, so the button still says what is set. A count of 0
  // is shown as well, since the list leaves out only missing notes.
  const chosen = options.find(({ id }) => id === value)
  return (
    <Picker label={label} text={chosen?.label ?? value} className={className}>
      {close => (
        <ChoiceList
          label={label}
          choices={options.map(({ n, ...option }) => ({ ...option, note: n }))}
          value={value}
          onChoose={id => {
            onChange(id)
            close()
          }}
        />
      )}
    </Picker>
  )
}
