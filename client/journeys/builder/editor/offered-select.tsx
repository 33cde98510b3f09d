/*
 * Draws a native select from a list of permitted values and a table of words. When the current
 * value isn't in that list, it gets a hidden, disabled option so the box can show its words
 * without offering it again.
 */
import type { ComponentProps } from 'react'
import { NativeSelect } from '../../../ui/form/native-select'

interface OfferedSelectProps<Value extends string>
  extends Omit<ComponentProps<typeof NativeSelect>, 'children' | 'value' | 'onChange'> {
  /**
   * Has to cover values no longer offered too, since the current one is looked up here.
   */
  words: Record<Value, string>
  /** those that can be chosen */
  offered: readonly Value[]
  value: Value
  onChange(value: Value): void
}

/** A value from before, which isn't offered any more, still shows. */
export const OfferedSelect = <Value extends string>({
  words,
  offered,
  value,
  onChange,
  ...rest
}: OfferedSelectProps<Value>) => (
  <NativeSelect {...rest} value={value} onChange={next => onChange(next as Value)}>
    {!offered.includes(value) && (
      <option value={value} hidden disabled>
        {words[value]}
      </option>
    )}
    {offered.map(one => (
      <option key={one} value={one}>
        {words[one]}
      </option>
    ))}
  </NativeSelect>
)
