/*
 * Edits a bonus that depends on a score. ScoreFields holds the name, the target and the bonus, and
 * ScoreOptions the share needed to earn anything, the best possible pay, the direction and the
 * monthly limits. Numbers reported as undefined get fallbacks of their own: 1 for the target, 0
 * for the bonus and the threshold, 100 for the best possible. The cap and the floor may stay
 * empty.
 */
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { NumberInput } from '../../../ui/form/number-input'
import { DirectionField } from './direction-field'
import type { FieldsProps } from './fields-props'
import { LimitFields } from './limit-fields'
import { TakaInput } from './taka-input'

/**
 * The target falls back to 1 and not 0, because the threshold is a share of it.
 */
export const ScoreFields = ({ rule: { name, target, amount }, change }: FieldsProps<'kpi'>) => (
  <div className="grid gap-4 sm:grid-cols-3">
    <Field label="Score name">
      <FormInput
        maxLength={80}
        placeholder="CSAT, quality, response time"
        value={name}
        onChange={typed => change({ name: typed })}
      />
    </Field>
    <Field label="Target score">
      <NumberInput emptyAs={1} value={target} onChange={typed => change({ target: typed ?? 1 })} />
    </Field>
    <Field label="Bonus at target">
      <TakaInput emptyAs={0} value={amount} onChange={typed => change({ amount: typed ?? 0 })} />
    </Field>
  </div>
)

/**
 * The two percentages have different bases. With higher as better, a target of 90 and a threshold
 * of 80, a score under 72 earns nothing; with a bonus of 5000 and maxPct 120, the most is 6000
 * before the monthly limits.
 */
export const ScoreOptions = ({ rule, change }: FieldsProps<'kpi'>) => (
  <>
    <div className="grid gap-4 sm:grid-cols-2">
      <Field label="Nothing below" hint="Share of the target needed to earn anything.">
        <NumberInput
          step={1}
          max={100}
          suffix="% of target"
          emptyAs={0}
          value={rule.threshold}
          onChange={typed => change({ threshold: typed ?? 0 })}
        />
      </Field>
      <Field label="Best possible" hint="100 means doing better than the target pays no more.">
        <NumberInput
          step={1}
          min={100}
          max={300}
          suffix="% of bonus"
          emptyAs={100}
          value={rule.maxPct}
          onChange={typed => change({ maxPct: typed ?? 100 })}
        />
      </Field>
    </div>
    <DirectionField
      label="Direction"
      lowerIsBetter={rule.lowerIsBetter}
      onChange={lowerIsBetter => change({ lowerIsBetter })}
    />
    <LimitFields rule={rule} change={change} />
  </>
)
