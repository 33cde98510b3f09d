/*
 * Edits a shared pot: how large it is and how it's divided. The source decides which field the
 * size box edits, percent for 'revenue' and amount otherwise. Changing the source reports the
 * source alone, so the other number stays on the rule and shows again when the user switches back.
 */
import { ChoiceTabs } from '../../../ui/form/choice-tabs'
import { NumberInput } from '../../../ui/form/number-input'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import type { FieldsProps } from './fields-props'
import { TakaInput } from './taka-input'

export function PoolFields({ rule, change }: FieldsProps<'pool'>) {
  const { source, amount, percent, split } = rule
  // Shared by both boxes, so the label and width stay the same when one replaces the other. It's
  // spread first, and each box adds its own value and onChange; only the percentage has a maximum
  // of 100.
  const size = { label: 'Pool size', width: 132, emptyAs: 0 }
  return (
    <>
      <LabelledField isSmall label="Pot size">
        <div className="flex flex-wrap items-center gap-2">
          <ChoiceTabs
            label="Pot size"
            value={source}
            onChange={chosen => change({ source: chosen })}
            options={[
              { id: 'fixed', label: 'Fixed amount' },
              { id: 'revenue', label: "% of team's new sales" },
            ]}
          />
          {source === 'revenue' ? (
            <NumberInput
              {...size}
              max={100}
              suffix="%"
              value={percent}
              onChange={typed => change({ percent: typed ?? 0 })}
            />
          ) : (
            <TakaInput {...size} value={amount} onChange={typed => change({ amount: typed ?? 0 })} />
          )}
        </div>
      </LabelledField>
      <LabelledField isSmall label="Split">
        <ChoiceTabs
          label="Split"
          value={split}
          onChange={chosen => change({ split: chosen })}
          options={[
            { id: 'equal', label: 'Equally' },
            { id: 'contribution', label: "By each person's sales" },
          ]}
        />
      </LabelledField>
    </>
  )
}
