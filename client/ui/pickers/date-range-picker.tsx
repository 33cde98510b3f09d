/*
 * Offers a date range in a popover, either as a named preset or as days picked in a calendar. The
 * menu swaps between the two views, and both report through one `onChange`, which passes the range
 * on and closes the popover. `future` runs through everything: it picks the default presets, their
 * labels, how a preset becomes a range, and whether coming days can be picked.
 */
import { useState } from 'react'
import { todayBd } from '../../../model/dates'
import {
  DATE_PRESETS,
  type DatePreset,
  type DateRange,
  FUTURE_PRESETS,
  isPreset,
  PAST_PRESETS,
  rangeFromPreset,
  rangeLabel,
} from '../../core/date-ranges'
import { CHOICE, ChoiceList, ChosenMark } from './choice-list'
import { Picker } from './picker'
import { RangeCalendar } from './range-calendar'

interface DateRangePickerProps {
  value: DateRange
  onChange(range: DateRange): void
  /** the spans to offer, in this order */
  presets?: string[]
  label?: string
  /** for lists that also look ahead: whole periods, and days to come */
  future?: boolean
}

export function DateRangePicker({ label = 'Range', ...rest }: DateRangePickerProps) {
  const { value, onChange, future = false } = rest
  // A preset shows its name; a custom range has none and shows its days, such as "27 Feb – 2 Mar".
  const text = isPreset(value.preset) ? labelOf(value.preset, future) : rangeLabel(value)
  return (
    <Picker label={label} text={text}>
      {close => (
        <RangeMenu
          {...rest}
          future={future}
          onChange={range => {
            onChange(range)
            close()
          }}
        />
      )}
    </Picker>
  )
}

function RangeMenu({
  value,
  onChange,
  future,
  presets = future ? FUTURE_PRESETS : PAST_PRESETS,
}: DateRangePickerProps & { future: boolean }) {
  // The calendar takes the place of the list, so going back unmounts it and drops days picked but
  // not applied.
  const [picksDays, setPicksDays] = useState(false)
  if (picksDays)
    return (
      <RangeCalendar initial={value} future={future} onApply={onChange} onBack={() => setPicksDays(false)} />
    )
  // Names that aren't presets are dropped from the list: `month`, `decade`, `today` gives two
  // rows. A custom range matches no row, so the button below carries the mark instead.
  return (
    <div className="w-60">
      <ChoiceList
        label="Date range"
        className="max-h-none"
        choices={presets.filter(isPreset).map(id => ({ id, label: labelOf(id, future) }))}
        value={value.preset}
        onChoose={preset => onChange(rangeFromPreset(preset, todayBd(), future))}
      />
      <div className="border-line border-t p-1">
        <button type="button" className={CHOICE} onClick={() => setPicksDays(true)}>
          <span className="grow">Custom range…</span>
          <ChosenMark on={value.preset === 'custom'} />
        </button>
      </div>
    </div>
  )
}

/** A list that looks ahead gives whole periods, so they don't end today. */
const WHOLE_LABELS: Partial<Record<DatePreset, string>> = { fy: 'This FY (Jul–Jun)', all: 'Any date' }

const labelOf = (preset: DatePreset, future: boolean) =>
  (future && WHOLE_LABELS[preset]) || DATE_PRESETS[preset].label
