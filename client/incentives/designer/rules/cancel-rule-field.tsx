import type { CancelRule } from '../../../../model/incentives/rules'
import { NumberInput } from '../../../ui/form/number-input'
import { ChoiceField, ChoiceNote } from './choice-field'

interface CancelRuleFieldProps {
  value: CancelRule | undefined
  onChange(rule: CancelRule): void
}

const KEEP: CancelRule = { mode: 'keep', days: 0 }
const USUAL_DAYS = 90

/** What happens to the pay for a customer who leaves. */
export function CancelRuleField({ value = KEEP, onChange }: CancelRuleFieldProps) {
  const { mode, days } = value
  return (
    <ChoiceField
      label="When a customer cancels"
      value={mode}
      onChange={chosen => onChange(chosen === 'keep' ? KEEP : { mode: chosen, days: days || USUAL_DAYS })}
      options={{ keep: 'Keep what was earned', clawback: 'Take it back if early' }}
    >
      <ChoiceNote>
        {mode === 'keep' ? (
          'Default. They keep commission for every month the customer paid.'
        ) : (
          <>
            If they cancel within
            <NumberInput
              label="Days to cancel within"
              width={72}
              step={1}
              min={1}
              max={730}
              emptyAs={1}
              value={days}
              onChange={typed => onChange({ mode, days: typed })}
            />
            days of first paying, it comes off the next statement.
          </>
        )}
      </ChoiceNote>
    </ChoiceField>
  )
}
