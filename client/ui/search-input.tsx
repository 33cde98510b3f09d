import type { ComponentProps } from 'react'
import { Input } from './input'
import { mergeClasses } from './merge-classes'

interface SearchInputProps extends Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'type'> {
  value: string
  onChange(text: string): void
}

/** Narrows a list as people type; as high as the filters it stands beside. */
export const SearchInput = ({ className, onChange, ...rest }: SearchInputProps) => (
  <Input
    {...rest}
    type="search"
    onChange={event => onChange(event.target.value)}
    className={mergeClasses('h-8 max-sm:h-9', className)}
  />
)
