/*
 * Draws one setting as a bordered row with a label, an optional tip and a switch; the parent holds
 * its value.
 */
import { useId } from 'react'
import { InfoTip } from '../../ui/info-tip'
import { Switch } from '../../ui/switch'

interface OptionSwitchProps {
  label: string
  info: string
  checked: boolean
  disabled: boolean
  onChange(isOn: boolean): void
}

export function OptionSwitch({ label, info, checked, disabled, onChange }: OptionSwitchProps) {
  // Ties label and switch together, so pressing the text flips it too. The tip stays outside the
  // label.
  const id = useId()
  return (
    <div className="flex min-h-13 items-center gap-2 rounded-lg border border-line px-4 py-2">
      <label htmlFor={id} className="text-sm">
        {label}
      </label>
      {info && <InfoTip>{info}</InfoTip>}
      <Switch id={id} className="ml-auto" checked={checked} disabled={disabled} onCheckedChange={onChange} />
    </div>
  )
}
