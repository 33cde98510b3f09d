import { formatTaka } from '../../../../model/money-text'
import { ChoiceTabs } from '../../../ui/form/choice-tabs'
import { Field } from '../../../ui/form/field'
import { NumberInput } from '../../../ui/form/number-input'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { CancelRuleField } from './cancel-rule-field'
import type { FieldsProps } from './fields-props'

/** A share for each product, and for how long it's paid. */
export function CommissionFields({ rule, options: { prices }, change }: FieldsProps<'plan_rate'>) {
  const { rates, timing, months, cancel } = rule
  return (
    <>
      <LabelledField isSmall label="Commission on the price before VAT">
        {prices.length ? (
          <div className="grid grid-cols-2 gap-3 sm:grid-cols-3">
            {prices.map(({ plan, label, monthly, once }) => {
              const price = monthly ?? once
              return (
                <Field key={plan} label={label} hint={price === undefined ? undefined : formatTaka(price)}>
                  <NumberInput
                    max={100}
                    suffix="%"
                    emptyAs={0}
                    value={rates[plan] ?? 0}
                    onChange={rate => change({ rates: { ...rates, [plan]: rate ?? 0 } })}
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
      <LabelledField isSmall label="Paid">
        <div className="flex flex-wrap items-center gap-2 text-sm">
          <ChoiceTabs
            label="Paid"
            value={timing}
            onChange={chosen => change({ timing: chosen })}
            options={[
              { id: 'every', label: 'Every month they pay' },
              { id: 'first', label: 'First payment only' },
              { id: 'months', label: 'First few months' },
            ]}
          />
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
                onChange={typed => change({ months: typed ?? 1 })}
              />
              months
            </>
          )}
        </div>
      </LabelledField>
      <CancelRuleField value={cancel} onChange={chosen => change({ cancel: chosen })} />
    </>
  )
}
