/*
 * Edits a rule that pays an amount once in a chosen month, if wanted only to those still there on
 * a given day. The months on offer lie around the current month, not around the rule's own.
 */
import { monthText } from '../../../../model/incentives/words/month-text'
import { Field } from '../../../ui/form/field'
import { NativeSelect } from '../../../ui/form/native-select'
import { DateInput } from '../../../ui/inputs/date-input'
import { openMonthChoices } from '../open-month-choices'
import type { FieldsProps } from './fields-props'
import { TakaInput } from './taka-input'

export function OneOffFields({ rule, options: { thisMonth }, change }: FieldsProps<'one_off'>) {
  // Goes into a Set with the nearby months, so it's listed once even when it's also one of them.
  // Sorting as text puts YYYY-MM months in order of date.
  const month = rule.month || thisMonth
  // With no locked months all of them pass: 2 back, this one and 18 ahead make 21. From 2026-03
  // they run from 2026-01 to 2027-09.
  const near = openMonthChoices(thisMonth, [], 2, 18)
  return (
    <div className="grid gap-4 sm:grid-cols-2">
      <Field label="Amount">
        <TakaInput emptyAs={0} value={rule.amount} onChange={typed => change({ amount: typed })} />
      </Field>
      <Field label="Paid in" hint="Once to each person. To pay one again later, add a new rule.">
        <NativeSelect value={month} onChange={chosen => change({ month: chosen })}>
          {/* years later its own month still stands there */}
          {[...new Set([month, ...near])].sort().map(choice => (
            <option key={choice} value={choice}>
              {monthText(choice)}
            </option>
          ))}
        </NativeSelect>
      </Field>
    </div>
  )
}

/**
 * An emptied day goes through to the rule, unlike the dates of a contest, since this condition may
 * be absent.
 */
export const OneOffOptions = ({ rule: { stayUntil }, change }: FieldsProps<'one_off'>) => (
  <Field
    label="Only if still here on"
    hint="Retention bonus: paid in that month, and only if they haven't left."
  >
    <DateInput className="max-w-56" value={stayUntil} onChange={day => change({ stayUntil: day })} />
  </Field>
)
