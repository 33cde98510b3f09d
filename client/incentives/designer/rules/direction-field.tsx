import { ChoiceField } from './choice-field'

interface DirectionFieldProps {
  label: string
  hint?: string
  lowerIsBetter: boolean | undefined
  onChange(lowerIsBetter: boolean): void
}

/** Which way a score gets better. */
export const DirectionField = ({ label, hint, lowerIsBetter, onChange }: DirectionFieldProps) => (
  <ChoiceField
    label={label}
    hint={hint}
    value={lowerIsBetter ? 'lower' : 'higher'}
    onChange={chosen => onChange(chosen === 'lower')}
    options={{ higher: 'Higher is better', lower: 'Lower is better' }}
  />
)
