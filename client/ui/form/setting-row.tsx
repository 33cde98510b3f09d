import { type ReactNode, useId } from 'react'
import { mergeClasses } from '../merge-classes'
import { Switch } from '../switch'

interface SettingRowProps {
  label: string
  desc?: ReactNode
  /** the control it names */
  htmlFor?: string
  /** the control is small enough to stay beside its name on a phone */
  isSmall?: boolean
  children: ReactNode
}

/** A line of a card of settings: what it is called, and its control. */
export function SettingRow({ label, desc, htmlFor, isSmall, children }: SettingRowProps) {
  return (
    <div className={mergeClasses('flex items-center gap-x-6 gap-y-3 px-5 py-3.5', !isSmall && 'flex-wrap')}>
      <div className={mergeClasses('min-w-0 grow', !isSmall && 'basis-64')}>
        <label htmlFor={htmlFor} className="font-medium text-sm">
          {label}
        </label>
        {desc && <p className="mt-0.5 text-compact text-muted">{desc}</p>}
      </div>
      {children}
    </div>
  )
}

interface SettingSwitchRowProps extends Omit<SettingRowProps, 'children' | 'htmlFor' | 'isSmall'> {
  on: boolean
  onChange(on: boolean): void
  disabled?: boolean
}

export function SettingSwitchRow({ on, onChange, disabled, ...row }: SettingSwitchRowProps) {
  const id = useId()
  return (
    <SettingRow {...row} htmlFor={id} isSmall>
      <Switch id={id} checked={on} disabled={disabled} onCheckedChange={onChange} />
    </SettingRow>
  )
}
