/*
 * Shows a boolean as two tabs and turns the chosen tab back into a boolean, for rules where a low
 * score may be the good one.
 */
import { ChoiceTabs } from '../../../ui/form/choice-tabs'
import { LabelledField } from '../../../ui/inputs/labelled-field'

interface DirectionFieldProps {
  label: string
  hint?: string
  /**
   * Undefined shows as 'Higher is better', just like false. A choice reports true or false, not
   * undefined.
   */
  lowerIsBetter: boolean | undefined
  onChange(lowerIsBetter: boolean): void
}

/** Which way a score gets better. */
export const DirectionField = ({ label, hint, lowerIsBetter, onChange }: DirectionFieldProps) => (
  <LabelledField isSmall label={label} hint={hint}>
    <ChoiceTabs
      label={label}
      value={lowerIsBetter ? 'lower' : 'higher'}
      onChange={chosen => onChange(chosen === 'lower')}
      options={[
        { id: 'higher', label: 'Higher is better' },
        { id: 'lower', label: 'Lower is better' },
      ]}
    />
  </LabelledField>
)
