/*
 * Offers a few values as pills or as a select box. Both forms work with an item's place as text:
 * the current value is looked up to get its place, and choose turns a place back into the item's
 * own value, so a number comes out as a number. Unless the caller sets dropdown, the items decide
 * the form.
 */
import type { ReactNode } from 'react'
import { sumOf } from '../../../model/numbers'
import { mergeClasses } from '../merge-classes'
import { Tabs } from '../tabs'
import { NativeSelect } from './native-select'

const MOST_PILLS = 4
const LONGEST_ROW = 46

interface ChoicePillsProps<Value extends string | number> {
  /**
   * NoInfer leaves the type to be inferred from value, so an item of another type is an error.
   */
  items: readonly (readonly [value: NoInfer<Value>, label: ReactNode])[]
  value?: Value
  onChange(value: NoInfer<Value>): void
  label?: string
  size?: 'md' | 'sm'
  /** one form whatever the items are */
  dropdown?: boolean
  placeholder?: string
  disabled?: boolean
  className?: string
}

/** One of a few, side by side; a select box where they wouldn't fit. */
export function ChoicePills<Value extends string | number>({
  items,
  value,
  onChange,
  label,
  size = 'md',
  dropdown = !fitInARow(items),
  placeholder = 'Choose…',
  disabled = false,
  className,
}: ChoicePillsProps<Value>) {
  // values may be of any kind, so that both forms go by place
  const place = String(items.findIndex(([own]) => own === value))
  const choose = (at: string) => {
    const item = items[Number(at)]
    if (item && !disabled) onChange(item[0])
  }

  if (dropdown)
    return (
      <NativeSelect
        aria-label={label}
        value={place}
        onChange={choose}
        disabled={disabled}
        className={mergeClasses(size === 'sm' && 'h-9 sm:text-sm md:text-sm', className)}
      >
        {place === '-1' && (
          <option value="-1" disabled>
            {placeholder}
          </option>
        )}
        {items.map((item, at) => (
          <option key={item[0]} value={at}>
            {textOf(item)}
          </option>
        ))}
      </NativeSelect>
    )
  return (
    <Tabs
      role="radiogroup"
      label={label}
      size={size}
      disabled={disabled}
      value={place}
      onChange={choose}
      tabs={items.map(([, text], at) => ({ id: String(at), label: text }))}
      className={className}
    />
  )
}

/**
 * Both limits must hold: four labels of 12 letters are few enough, but their 48 letters call for
 * the select box.
 */
function fitInARow(items: ChoicePillsProps<string | number>['items']) {
  const letters = sumOf(items, item => textOf(item).length)
  return items.length <= MOST_PILLS && letters <= LONGEST_ROW
}

/**
 * An option needs plain text, so a label that is an element gives way to its value, also when
 * letters are counted.
 */
const textOf = ([value, label]: readonly [string | number, ReactNode]) =>
  String(typeof label === 'string' || typeof label === 'number' ? label : value)
