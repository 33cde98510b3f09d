import type { ComponentProps } from 'react'
import { SelectField } from '../select-field'

interface NativeSelectProps extends Omit<ComponentProps<'select'>, 'onChange'> {
  onChange(value: string): void
}

/** The browser's own select box, which reports what was chosen. */
export function NativeSelect({ onChange, ...rest }: NativeSelectProps) {
  return <SelectField {...rest} onChange={event => onChange(event.target.value)} />
}
