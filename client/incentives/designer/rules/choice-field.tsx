import type { ReactNode } from 'react'
import { ChoiceTabs } from '../../../ui/form/choice-tabs'
import { LabelledField } from '../../../ui/inputs/labelled-field'

interface ChoiceFieldProps<Id extends string> {
  label: string
  hint?: string
  value: Id
  options: Record<Id, string>
  onChange(value: NoInfer<Id>): void
  /** what the choice asks for, beside it */
  children?: ReactNode
}

/** One of a few ways, under its name. */
export const ChoiceField = <Id extends string>({
  label,
  hint,
  value,
  options,
  onChange,
  children,
}: ChoiceFieldProps<Id>) => (
  <LabelledField isSmall label={label} hint={hint}>
    <div className="flex flex-wrap items-center gap-2 text-sm">
      <ChoiceTabs
        label={label}
        value={value}
        onChange={onChange}
        options={(Object.keys(options) as Id[]).map(id => ({ id, label: options[id] }))}
      />
      {children}
    </div>
  </LabelledField>
)

/** What the chosen way means, on a line of its own. */
export const ChoiceNote = ({ children }: { children: ReactNode }) => (
  <div className="flex basis-full flex-wrap items-center gap-2 text-compact text-muted">{children}</div>
)
