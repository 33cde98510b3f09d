/*
 * Edits a bonus for reaching a target, measured in new customers, new sales or a score entered by
 * hand. TargetFields holds the measure, the target and the bonus, and TargetOptions the period,
 * the share for coming close, the direction and the monthly limits. The measure steers both: it
 * decides which input the target gets and whether the score name and the direction show. The two
 * share nothing but the rule, so a measure chosen in one reaches the other through change and the
 * next render.
 */
import { ChoiceTabs } from '../../../ui/form/choice-tabs'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { NumberInput } from '../../../ui/form/number-input'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { DirectionField } from './direction-field'
import type { FieldsProps } from './fields-props'
import { LimitFields } from './limit-fields'
import { TakaInput } from './taka-input'

/**
 * Choosing customers or sales also sets lowerIsBetter to false. The direction shows only for
 * 'kpi', so a true left behind would stay out of sight and still be counted by countSet. For 'kpi'
 * the spread gets false and adds no key, which leaves the direction as it was.
 */
export function TargetFields({ rule, change }: FieldsProps<'target_bonus'>) {
  const { measure, target, amount, kpiName } = rule
  // Serves both target inputs. An undefined value becomes 1 and not 0, since a target of 0 would
  // be reached by doing nothing.
  const setTarget = (typed?: number) => change({ target: typed ?? 1 })
  return (
    <>
      <LabelledField isSmall label="Target is about">
        <ChoiceTabs
          label="Target is about"
          value={measure}
          // more customers are never worse
          onChange={chosen => change({ measure: chosen, ...(chosen !== 'kpi' && { lowerIsBetter: false }) })}
          options={[
            { id: 'customers', label: 'New customers' },
            { id: 'revenue', label: 'New sales (৳)' },
            { id: 'kpi', label: 'A score you enter' },
          ]}
        />
      </LabelledField>
      <div className="grid gap-4 sm:grid-flow-col sm:auto-cols-fr">
        {measure === 'kpi' && (
          <Field label="Score name">
            <FormInput
              maxLength={80}
              placeholder="e.g. CSAT, on-time delivery"
              value={kpiName}
              onChange={typed => change({ kpiName: typed })}
            />
          </Field>
        )}
        <Field label="Target">
          {measure === 'revenue' ? (
            <TakaInput emptyAs={1} value={target} onChange={setTarget} />
          ) : (
            <NumberInput
              emptyAs={1}
              suffix={measure === 'customers' && 'customers'}
              value={target}
              onChange={setTarget}
            />
          )}
        </Field>
        <Field label="Bonus">
          <TakaInput emptyAs={0} value={amount} onChange={typed => change({ amount: typed ?? 0 })} />
        </Field>
      </div>
    </>
  )
}

/**
 * With prorataFrom at 80 and a bonus of 10,000, reaching 90% of the target pays 9,000 and reaching
 * 79% pays nothing, as the hint describes it.
 */
export function TargetOptions({ rule, change }: FieldsProps<'target_bonus'>) {
  // Being off is stored as null in prorataFrom, so an emptied box still reports a definite value.
  // The box stops at 99, because a share from 100 would be the same as all or nothing.
  const { measure, period, prorataFrom, lowerIsBetter } = rule
  return (
    <>
      <LabelledField isSmall label="Counted over">
        <ChoiceTabs
          label="Counted over"
          value={period}
          onChange={chosen => change({ period: chosen })}
          options={[
            { id: 'month', label: 'Each month' },
            { id: 'quarter', label: 'Each quarter' },
          ]}
        />
      </LabelledField>
      <LabelledField
        isSmall
        label="Pay a share when close"
        hint="E.g. 80: someone at 90% of the target gets 90% of the bonus. Empty means all or nothing."
      >
        <NumberInput
          label="Pay a share from"
          width={168}
          step={1}
          min={1}
          max={99}
          placeholder="Off"
          suffix="% of target"
          value={prorataFrom}
          onChange={typed => change({ prorataFrom: typed ?? null })}
        />
      </LabelledField>
      {measure === 'kpi' && (
        <DirectionField
          label="Lower is better"
          hint="For things like response time or errors."
          lowerIsBetter={lowerIsBetter}
          onChange={chosen => change({ lowerIsBetter: chosen })}
        />
      )}
      <LimitFields rule={rule} change={change} />
    </>
  )
}
