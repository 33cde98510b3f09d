import type { ComponentProps } from 'react'
import { FORM_ENTRY, FORM_TEXT, Input, TextArea } from '../input'
import { mergeClasses } from '../merge-classes'
import { NativeSelect } from './native-select'

type Changed<Props> = Omit<Props, 'value' | 'onChange'> & { value: string; onChange(value: string): void }

export function FormInput({ onChange, className, ...rest }: Changed<ComponentProps<'input'>>) {
  return (
    <Input
      {...rest}
      className={mergeClasses(FORM_ENTRY, className)}
      onChange={event => onChange(event.target.value)}
    />
  )
}

export function FormTextArea({
  onChange,
  rows = 3,
  className,
  ...rest
}: Changed<ComponentProps<'textarea'>>) {
  return (
    <TextArea
      {...rest}
      rows={rows}
      className={mergeClasses(FORM_TEXT, className)}
      onChange={event => onChange(event.target.value)}
    />
  )
}

interface FormSelectProps extends Omit<ComponentProps<typeof NativeSelect>, 'children'> {
  /** values, or pairs of a value and its label */
  options: readonly (string | readonly [string, string])[]
  placeholder?: string
}

export function FormSelect({ options, placeholder = 'Choose…', className, ...rest }: FormSelectProps) {
  return (
    <NativeSelect {...rest} className={mergeClasses(FORM_ENTRY, className)}>
      <option value="">{placeholder}</option>
      {options.map(option => {
        const [value, label] = typeof option === 'string' ? [option, option] : option
        return (
          <option key={value} value={value}>
            {label}
          </option>
        )
      })}
    </NativeSelect>
  )
}
