/*
 * Edits a wait as an amount and a unit, while its parent keeps plain minutes. Only the unit is
 * state here; the amount is worked out from the minutes on each render. The unit is chosen afresh
 * when the focus leaves the pair, not while typing.
 */
import { useState } from 'react'
import { NativeSelect } from '../../ui/form/native-select'
import { NumberInput } from '../../ui/form/number-input'
import { DAY, HOUR } from '../plans/wait-text'

/**
 * Minutes in one of each unit; the keys are also the words shown in the select.
 */
const UNITS = { min: 1, hours: HOUR, days: DAY }
type Unit = keyof typeof UNITS
/** The service takes no longer wait. */
const LONGEST = 365 * DAY

interface WaitEntryProps {
  minutes: number
  label: string
  onChange(minutes: number): void
}

/** How long a step waits, in the largest unit that says it in whole numbers. It stays while somebody types. */
export function WaitEntry({ minutes, label, onChange }: WaitEntryProps) {
  const [unit, setUnit] = useState(() => unitOf(minutes))
  const size = UNITS[unit]
  return (
    <div
      role="group"
      className="flex items-center gap-1.5"
      onBlur={({ currentTarget, relatedTarget }) => {
        // Moving between number and unit stays inside the group and changes nothing.
        if (!currentTarget.contains(relatedTarget)) setUnit(unitOf(minutes))
      }}
    >
      <NumberInput
        label={label}
        width={72}
        className="h-9"
        emptyAs={0}
        max={LONGEST / size}
        value={minutes / size}
        onChange={(amount = 0) => onChange(Math.round(amount * size))}
      />
      <NativeSelect
        aria-label={`${label} unit`}
        className="h-9 w-24"
        value={unit}
        onChange={chosen => {
          // A new unit keeps the amount, not the duration: 3 hours turned to days is 180 / 60 = 3,
          // so 3 days. The cap matters here, as 400 hours would become 400 days and is held at
          // 365.
          setUnit(chosen as Unit)
          onChange(Math.min(LONGEST, Math.round((minutes / size) * UNITS[chosen as Unit])))
        }}
      >
        {Object.keys(UNITS).map(one => (
          <option key={one}>{one}</option>
        ))}
      </NativeSelect>
    </div>
  )
}

function unitOf(minutes: number): Unit {
  // Zero divides evenly by everything, so it is ruled out first and stays in minutes. 120 gives
  // hours, while 90 fits no whole hour and gives min.
  if (minutes && minutes % DAY === 0) return 'days'
  return minutes && minutes % HOUR === 0 ? 'hours' : 'min'
}
