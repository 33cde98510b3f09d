import { todayBd } from '../../../model/dates'
import { DateInput } from './date-input'
import { TimeInput } from './time-input'

interface MomentInputProps {
  label: string
  /** `YYYY-MM-DDTHH:MM`, or empty until both are there */
  value: string
  onChange(value: string): void
  /** the first day that can be picked, if not today */
  from?: string
}

/** A day and a time of it. */
export function MomentInput({ label, value, onChange, from = todayBd() }: MomentInputProps) {
  const [day = '', time = ''] = value.split('T')
  // half of it is kept as well, so that the other half can follow
  const change = (day: string, time: string) => onChange(day || time ? `${day}T${time}` : '')
  return (
    <div role="group" aria-label={label} className="grid gap-1.5">
      <span className="font-medium text-compact">{label}</span>
      <div className="grid grid-cols-[1fr_7rem] gap-2">
        <DateInput
          aria-label={`${label}: day`}
          min={from}
          value={day}
          onChange={next => change(next, time || '09:00')}
        />
        <TimeInput aria-label={`${label}: time`} value={time} onChange={next => change(day, next)} />
      </div>
    </div>
  )
}
