import { Switch } from '../switch'

interface ToggleSwitchProps {
  on: boolean
  /** was pressed; whoever holds the value turns it */
  onChange(): void
  label: string
  disabled?: boolean
}

export const ToggleSwitch = ({ on, onChange, label, disabled }: ToggleSwitchProps) => (
  <Switch checked={on} onCheckedChange={() => onChange()} aria-label={label} disabled={disabled} />
)
