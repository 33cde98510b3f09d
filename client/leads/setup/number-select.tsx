/*
 * Offers a list of numbers as a native select and turns the chosen text back into a number for its
 * caller.
 */
import type { ComponentProps } from 'react'
import { NativeSelect } from '../../ui/form/native-select'
import { FORM_ENTRY } from '../../ui/input'

interface NumberSelectProps extends Omit<ComponentProps<typeof NativeSelect>, 'value' | 'onChange'> {
  options: number[]
  text(option: number): string
  value: number
  onChange(value: number): void
}

/**
 * A value outside the options is put first: 4 with options 3 and 5 lists 4, 3, 5.
 */
export const NumberSelect = ({ options, text, value, onChange, ...rest }: NumberSelectProps) => (
  <NativeSelect {...rest} className={FORM_ENTRY} value={value} onChange={chosen => onChange(Number(chosen))}>
    {/* what was saved some other way stays as it is until somebody chooses */}
    {(options.includes(value) ? options : [value, ...options]).map(option => (
      <option key={option} value={option}>
        {text(option)}
      </option>
    ))}
  </NativeSelect>
)
