/*
 * Puts Tabs in a labelled group for switching between options, with each hint as a tooltip on its
 * label. The tabs get their ids from the options, which is why the id that comes back can be cast
 * to Id.
 */
import type { ReactNode } from 'react'
import { Tabs } from '../tabs'

interface ChoiceTabsProps<Id extends string> {
  value: Id
  onChange(id: NoInfer<Id>): void
  options: readonly { id: NoInfer<Id>; label: ReactNode; hint?: string }[]
  label: string
  /** the name a guided tour points at */
  tour?: string
  className?: string
}

export function ChoiceTabs<Id extends string>({
  value,
  onChange,
  options,
  label,
  tour,
  className,
}: ChoiceTabsProps<Id>) {
  return (
    <div role="group" aria-label={label} data-tour={tour} className={className}>
      <Tabs
        label={label}
        value={value}
        onChange={id => onChange(id as Id)}
        tabs={options.map(({ id, label: text, hint }) => ({ id, label: <span title={hint}>{text}</span> }))}
        className="flex-wrap"
      />
    </div>
  )
}
