import type { ComponentProps } from 'react'
import { Input, TextArea } from '../input'
import { SelectField } from '../select-field'

type Changed<Props> = Omit<Props, 'value' | 'onChange'> & { value: string; onChange(value: string): void }

export function FormInput({ onChange, ...rest }: Changed<ComponentProps<'input'>>) {
  return <Input {...rest} onChange={event => onChange(event.target.value)} />
}

export function FormTextArea({ onChange, rows = 3, ...rest }: Changed<ComponentProps<'textarea'>>) {
  return <TextArea {...rest} rows={rows} onChange={event => onChange(event.target.value)} />
}

interface FormSelectProps extends Changed<Omit<ComponentProps<'select'>, 'children'>> {
  /** values, or pairs of a value and its label */
  options: readonly (string | readonly [string, string])[]
  placeholder?: string
}

export function FormSelect({ onChange, options, placeholder = 'Choose…', ...rest }: FormSelectProps) {
  return (
    <SelectField {...rest} onChange={event => onChange(event.target.value)}>
      <option value="">{placeholder}</option>
      {options.map(option => {
        const [value, label] = typeof option === 'string' ? [option, option] : option
        return (
          <option key={value} value={value}>
            {label}
          </option>
        )
      })}
    </SelectField>
  )
}
