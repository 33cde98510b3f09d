import { NumberInput } from '../../../ui/form/number-input'
import { ChoiceField } from './choice-field'
import type { FieldsProps } from './fields-props'
import { TakaInput } from './taka-input'

export function PoolFields({ rule, change }: FieldsProps<'pool'>) {
  const { source, amount, percent, split } = rule
  const size = { label: 'Pool size', width: 132, emptyAs: 0 }
  return (
    <>
      <ChoiceField
        label="Pot size"
        value={source}
        onChange={chosen => change({ source: chosen })}
        options={{ fixed: 'Fixed amount', revenue: "% of team's new sales" }}
      >
        {source === 'revenue' ? (
          <NumberInput
            {...size}
            max={100}
            suffix="%"
            value={percent}
            onChange={typed => change({ percent: typed })}
          />
        ) : (
          <TakaInput {...size} value={amount} onChange={typed => change({ amount: typed })} />
        )}
      </ChoiceField>
      <ChoiceField
        label="Split"
        value={split}
        onChange={chosen => change({ split: chosen })}
        options={{ equal: 'Equally', contribution: "By each person's sales" }}
      />
    </>
  )
}
