/*
 * Edits a commission rule: a percentage for each product in the price list, when it's paid, and
 * what happens on a cancellation. Rates live in a record keyed by plan, and each box writes a
 * fresh copy with only its own key replaced, so the other rates survive. Timing, months and cancel
 * go out as partial changes of their own. With no products a line of text stands in for the boxes,
 * and the fields below it stay.
 */
import { formatTaka } from '../../../../model/money-text'
import { Field } from '../../../ui/form/field'
import { NumberInput } from '../../../ui/form/number-input'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { CancelRuleField } from './cancel-rule-field'
import { ChoiceField } from './choice-field'
import type { FieldsProps } from './fields-props'

/** A share for each product, and for how long it's paid. */
export function CommissionFields({ rule, options: { prices }, change }: FieldsProps<'plan_rate'>) {
  const { rates, timing, months, cancel } = rule
  return (
    <>
      <LabelledField isSmall label="Commission on the price before VAT">
        {prices.length ? (
          <div className="grid grid-cols-2 gap-3 sm:grid-cols-3">
            {prices.map(({ plan, label, commission, monthly, once }) => {
              // The monthly price wins over the one-off price. With ?? a monthly price of 0 still
              // counts as a price; || would skip it.
              const price = monthly ?? once
              // Only a missing key counts as new. A stored 0 is a rate like any other and gets no
              // hint.
              const isNew = rates[plan] === undefined
              // Parts that don't apply are false or undefined and get filtered out before joining.
              // If none are left, the empty text becomes undefined, so the field gets no hint.
              const hints = [
                price !== undefined && formatTaka(price),
                isNew && (commission ? `no rate yet, ${commission}% in the price list` : 'no rate yet'),
              ]
              return (
                <Field key={plan} label={label} hint={hints.filter(Boolean).join(' · ') || undefined}>
                  <NumberInput
                    max={100}
                    suffix="%"
                    emptyAs={0}
                    value={rates[plan]}
                    onChange={rate => change({ rates: { ...rates, [plan]: rate } })}
                  />
                </Field>
              )
            })}
          </div>
        ) : (
          <p className="text-muted text-sm">
            Nothing to set yet. Add what you sell in Settings › Products and prices.
          </p>
        )}
      </LabelledField>
      <ChoiceField
        label="Paid"
        value={timing}
        onChange={chosen => change({ timing: chosen })}
        options={{ every: 'Every month they pay', first: 'First payment only', months: 'First few months' }}
      >
        {timing === 'months' && (
          <>
            <NumberInput
              label="Number of months"
              width={72}
              step={1}
              min={1}
              max={120}
              emptyAs={1}
              value={months || 12}
              onChange={typed => change({ months: typed })}
            />
            months
          </>
        )}
      </ChoiceField>
      <CancelRuleField value={cancel} onChange={chosen => change({ cancel: chosen })} />
    </>
  )
}
