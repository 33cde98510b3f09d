/*
 * Lets the user choose whether commission is kept or taken back when a customer leaves early. A
 * missing rule shows as KEEP, but nothing is reported until the user changes something. Each
 * change hands over a whole rule, mode and days together.
 */
import type { CancelRule } from '../../../../model/incentives/rules'
import { ChoiceTabs } from '../../../ui/form/choice-tabs'
import { NumberInput } from '../../../ui/form/number-input'
import { LabelledField } from '../../../ui/inputs/labelled-field'

interface CancelRuleFieldProps {
  value: CancelRule | undefined
  onChange(rule: CancelRule): void
}

/**
 * Stands in for a missing value and is also what choosing 'keep' reports, so days goes back to 0
 * and the number typed before is forgotten.
 */
const KEEP: CancelRule = { mode: 'keep', days: 0 }
/**
 * Used when days is 0, as it is after 'keep': choosing 'clawback' then gives 90, while a rule that
 * already has 30 keeps 30.
 */
const USUAL_DAYS = 90

/** What happens to the pay for a customer who leaves. */
export function CancelRuleField({ value = KEEP, onChange }: CancelRuleFieldProps) {
  const { mode, days } = value
  return (
    <LabelledField isSmall label="When a customer cancels">
      <ChoiceTabs
        label="When a customer cancels"
        value={mode}
        onChange={chosen => onChange(chosen === 'keep' ? KEEP : { mode: chosen, days: days || USUAL_DAYS })}
        options={[
          { id: 'keep', label: 'Keep what was earned' },
          { id: 'clawback', label: 'Take it back if early' },
        ]}
      />
      <div className="mt-2 text-compact text-muted">
        {mode === 'keep' ? (
          'Default. They keep commission for every month the customer paid.'
        ) : (
          <div className="flex flex-wrap items-center gap-2">
            If they cancel within
            <NumberInput
              label="Days to cancel within"
              width={72}
              step={1}
              min={1}
              max={730}
              emptyAs={1}
              value={days}
              onChange={typed => onChange({ mode, days: typed ?? 1 })}
            />
            days of first paying, it comes off the next statement.
          </div>
        )}
      </div>
    </LabelledField>
  )
}
