/*
 * Edits a contest: the days it runs, whether it pays for every new customer or once after a number
 * of them, and the amount. ContestFields holds these, ContestOptions the product choice and the
 * monthly limits, and both report partial changes to the same rule. The two dates are tied
 * together, so a change of the start also writes the end.
 */
import { laterOf } from '../../../../model/dates'
import { ChoiceTabs } from '../../../ui/form/choice-tabs'
import { Field } from '../../../ui/form/field'
import { NumberInput } from '../../../ui/form/number-input'
import { DateInput } from '../../../ui/inputs/date-input'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import type { FieldsProps } from './fields-props'
import { LimitFields } from './limit-fields'
import { OnlyProducts } from './only-products'
import { TakaInput } from './taka-input'

/**
 * A start picked after the end pulls the end along: for a contest from the 1st to the 10th, a new
 * start on the 15th makes both the 15th, while a start on the 5th leaves the end on the 10th. An
 * emptied date is dropped by the day && check, so the rule keeps the day it had.
 */
export function ContestFields({ rule, change }: FieldsProps<'spif'>) {
  // The rule stores each as a boolean, but the tabs work with ids, so it's turned into 'each' or
  // 'once' and back. Changing tabs leaves minCount as it was.
  const { from, to, each, minCount, amount } = rule
  return (
    <>
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label="Starts">
          {/* a contest without a day would have none at all */}
          <DateInput
            settled
            value={from}
            onChange={day => day && change({ from: day, to: laterOf(day, to) })}
          />
        </Field>
        <Field label="Ends">
          <DateInput settled min={from} value={to} onChange={day => day && change({ to: day })} />
        </Field>
      </div>
      <LabelledField isSmall label="Pays">
        <div className="flex flex-wrap items-center gap-2 text-sm">
          <ChoiceTabs
            label="Pays"
            value={each ? 'each' : 'once'}
            onChange={chosen => change({ each: chosen === 'each' })}
            options={[
              { id: 'each', label: 'For every new customer' },
              { id: 'once', label: 'Once, after a number' },
            ]}
          />
          {!each && (
            <>
              after
              <NumberInput
                label="Customers before it pays"
                width={72}
                step={1}
                min={1}
                emptyAs={1}
                value={minCount || 5}
                onChange={typed => change({ minCount: typed ?? 1 })}
              />
              customers
            </>
          )}
        </div>
      </LabelledField>
      <Field label="Amount">
        <TakaInput
          className="max-w-48"
          emptyAs={0}
          value={amount}
          onChange={typed => change({ amount: typed ?? 0 })}
        />
      </Field>
    </>
  )
}

export const ContestOptions = ({ rule, options, change }: FieldsProps<'spif'>) => (
  <>
    <OnlyProducts products={options.prices} plans={rule.plans} onChange={plans => change({ plans })} />
    <LimitFields rule={rule} change={change} />
  </>
)
