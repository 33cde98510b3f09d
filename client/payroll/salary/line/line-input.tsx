/*
 * Draws one labelled field of a salary line, and the headings between groups of such fields. A
 * field name is enough for the input to find its value and to report typing, so callers don't need
 * to know where the line stores it.
 */
import { PAY_HEADS, type PayHead } from '../../../../model/payroll/salary-line'
import { FormInput } from '../../../ui/form/form-entries'
import { FormRow } from '../../../ui/form/form-row'
import { InfoPopover } from '../../../ui/form/info-popover'
import { MonthInput } from '../../../ui/inputs/month-input'
import { enteredAmount } from '../../entered-amount'
import type { LineField, WorkingLine } from '../working-line'

export interface LineProps {
  line: WorkingLine
  isLocked: boolean
  onType(field: LineField, value: string): void
}

interface LineInputProps extends LineProps {
  field: LineField
  label: string
  title?: string
  inputMode?: 'numeric' | 'decimal'
  isMonth?: boolean
  placeholder?: string
  disabled?: boolean
  hint?: string | undefined
}

/**
 * What isn't taken out here, such as placeholder and title, goes on to the input unchanged. A
 * locked line disables the field whatever `disabled` says.
 */
export function LineInput({
  line,
  isLocked,
  onType,
  field,
  label,
  hint,
  disabled,
  isMonth,
  ...input
}: LineInputProps) {
  // Includes the line's key, so the same field on two lines gets two ids and each label finds its
  // own input.
  const id = `${line.key}-${field}`
  // Pay heads live under `amounts`, the other fields directly on the line. Membership in PAY_HEADS
  // decides which, and the casts merely repeat that for the compiler.
  const value =
    field in PAY_HEADS ? line.amounts[field as PayHead] : line[field as Exclude<LineField, PayHead>]
  const Entry = isMonth ? MonthInput : FormInput
  return (
    <FormRow label={label} htmlFor={id} hint={hint}>
      <Entry
        {...input}
        id={id}
        disabled={isLocked || disabled}
        value={enteredAmount(value)}
        onChange={typed => onType(field, typed)}
      />
    </FormRow>
  )
}

interface HeadingProps {
  tour: string
  info?: string
  children: string
}

/**
 * The title has to be a plain string because the popover's label is made from it: "Basic Pay"
 * gives "About basic pay".
 */
export const Heading = ({ tour, info, children }: HeadingProps) => (
  <div data-tour={tour} className="mt-7 flex items-center gap-1.5">
    <h3 className="font-semibold text-sm">{children}</h3>
    {info && <InfoPopover label={`About ${children.toLowerCase()}`}>{info}</InfoPopover>}
  </div>
)
