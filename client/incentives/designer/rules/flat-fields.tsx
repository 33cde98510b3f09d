/*
 * Edits a rule that pays a set amount for each new paying customer. FlatFields holds the amount,
 * FlatOptions the product choice, the cancel rule and the monthly limits, and both write to the
 * same rule through partial changes.
 */
import { Field } from '../../../ui/form/field'
import { CancelRuleField } from './cancel-rule-field'
import type { FieldsProps } from './fields-props'
import { LimitFields } from './limit-fields'
import { OnlyProducts } from './only-products'
import { TakaInput } from './taka-input'

export const FlatFields = ({ rule: { amount }, change }: FieldsProps<'flat_deal'>) => (
  <Field label="For each new paying customer">
    <TakaInput
      className="max-w-48"
      emptyAs={0}
      value={amount}
      onChange={typed => change({ amount: typed ?? 0 })}
    />
  </Field>
)

/**
 * CancelRuleField shows a rule without cancel as keeping the pay, so it needs no default here.
 */
export const FlatOptions = ({ rule, options, change }: FieldsProps<'flat_deal'>) => (
  <>
    <OnlyProducts products={options.prices} plans={rule.plans} onChange={plans => change({ plans })} />
    <CancelRuleField value={rule.cancel} onChange={cancel => change({ cancel })} />
    <LimitFields rule={rule} change={change} />
  </>
)
