/*
 * Edits the cap and the floor of a rule. It asks for those two fields alone, so the fields of
 * different kinds of rule can share it.
 */
import type { RulePart } from '../../../../model/incentives/rules'
import { Field } from '../../../ui/form/field'
import { TakaInput } from './taka-input'

interface LimitFieldsProps {
  rule: Pick<RulePart, 'cap' | 'floor'>
  /**
   * Amounts go out as the input reports them, with no fallback to 0, because an empty cap means no
   * limit.
   */
  change(part: Pick<RulePart, 'cap' | 'floor'>): void
}

/** The most and the least that a rule pays a person in a month. */
export const LimitFields = ({ rule: { cap, floor }, change }: LimitFieldsProps) => (
  <div className="grid gap-4 sm:grid-cols-2">
    <Field label="Most per month" hint="Leave empty for no limit.">
      <TakaInput placeholder="No limit" value={cap} onChange={amount => change({ cap: amount })} />
    </Field>
    <Field label="Guaranteed minimum per month" hint="Paid even if they earn less.">
      <TakaInput placeholder="None" value={floor} onChange={amount => change({ floor: amount })} />
    </Field>
  </div>
)
