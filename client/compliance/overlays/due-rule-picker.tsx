/*
 * Edits a frequency and its due code together, as a sentence made of selects and date inputs. The
 * caller holds both values: each render parses the code into parts, and a choice changes one part,
 * formats a new code and reports it with the frequency. The frequency decides what follows it: day
 * and month offset for month-based periods, day and month for a year, one date for the others, or
 * just a note where there is no fixed date.
 */
import {
  DUE_FREQUENCIES,
  type DueCodeParts,
  type DueFrequency,
  formatDueCode,
  ordinalDay,
  parseDueCode,
} from '../../../model/compliance/due-code'
import { MONTH_NAMES } from '../../../model/dates'
import { InfoPopover } from '../../ui/form/info-popover'
import { NativeSelect } from '../../ui/form/native-select'
import { FORM_ENTRY } from '../../ui/input'
import { DateInput } from '../../ui/inputs/date-input'

interface DueRulePickerProps {
  rep: DueFrequency
  /** its due code */
  rule: string
  /**
   * Frequency and code arrive in one call because a new frequency also means a newly formatted
   * code; store both together.
   */
  onChange(rep: DueFrequency, rule: string): void
  disabled?: boolean
  label?: string
  /** for what has a day */
  compact?: boolean
}

/**
 * A frequency listed here gets the choices of day and month offset. One without an entry has no
 * unit and goes to the yearly, dated or dateless branch instead.
 */
const UNITS: Partial<Record<DueFrequency, string>> = {
  Monthly: 'month',
  Quarterly: 'quarter',
  'Half-yearly': 'half-year',
}

/**
 * Gives '1' to '28' and then 'last'. Every month has a 28th, so none of these days can be missing
 * from a month, and the month's end is reached through 'last'.
 */
const DUE_DAY_OPTIONS = [...Array.from({ length: 28 }, (_, day) => String(day + 1)), 'last']
const dueDayLabel = (day: string) => (day === 'last' ? 'last day' : ordinalDay(Number(day)))

/** How often something is due and on which day, as a sentence of choices. */
export function DueRulePicker({
  rep,
  rule,
  onChange,
  disabled = false,
  label = 'When is it due?',
  compact = false,
}: DueRulePickerProps) {
  // The yearly branch also looks at the raw rule. While that is empty, a date input asks for the
  // day, and a date such as 2025-07-15 becomes "Y 07-15" because slice(5) drops the year; from
  // then on the day and month selects take over.
  const parts = parseDueCode(rule)
  // Replaces one part and keeps the others, so a newly picked day is formatted with the month
  // offset chosen before.
  const set = (change: Partial<DueCodeParts>) => onChange(rep, formatDueCode(rep, { ...parts, ...change }))
  // Carries the old parts over to the new frequency, which is how a day such as 30 from a yearly
  // rule can reach a monthly one. The casts hold because the options are the keys of
  // DUE_FREQUENCIES.
  const repeat = (next: string) => onChange(next as DueFrequency, formatDueCode(next as DueFrequency, parts))
  const frequencies = Object.entries(DUE_FREQUENCIES).filter(([key]) => !compact || key !== 'When it happens')
  const unit = UNITS[rep]
  return (
    <fieldset disabled={disabled} className="mt-4">
      <legend className="mb-1.5 flex items-center gap-1.5 font-medium text-compact">
        {label}
        {(rep === 'Quarterly' || rep === 'Half-yearly') && (
          <InfoPopover label="How quarters are counted">
            {rep === 'Quarterly' ? 'Quarters' : 'Halves'} follow the July–June year.
          </InfoPopover>
        )}
        {rep === 'When it happens' && (
          <InfoPopover label="About when it happens">
            No fixed date. You add a task whenever it comes up (for example, a director changes).
          </InfoPopover>
        )}
      </legend>
      <div className="flex flex-wrap items-center gap-2 text-sm">
        <Choice label="How often" value={rep} onChange={repeat} options={frequencies} />
        {unit && (
          <>
            by the
            <Choice
              label="Day"
              value={parts.day}
              onChange={day => set({ day })}
              // a day that came from a yearly rule stays until another is chosen
              options={[...new Set([...DUE_DAY_OPTIONS, parts.day])].map(day => [day, dueDayLabel(day)])}
            />
            of
            <Choice
              label="Which month"
              value={parts.off}
              onChange={off => set({ off })}
              options={[
                ['0', `the ${unit}'s last month`],
                ['1', `the month after the ${unit}`],
                ['2', `the 2nd month after the ${unit}`],
                ['3', `the 3rd month after the ${unit}`],
              ]}
            />
          </>
        )}
        {rep === 'Yearly' && !rule && (
          <>
            next due on
            <DateInput
              aria-label="Date"
              value=""
              onChange={date => date && onChange(rep, `Y ${date.slice(5)}`)}
              className="w-44"
            />
          </>
        )}
        {rep === 'Yearly' && rule && (
          <>
            by
            <Choice
              label="Day"
              value={parts.day === 'last' ? '28' : parts.day}
              onChange={day => set({ day })}
              options={Array.from({ length: 31 }, (_, day) => [String(day + 1), String(day + 1)])}
            />
            <Choice
              label="Month"
              value={parts.month}
              onChange={month => set({ month })}
              options={MONTH_NAMES.map((name, month) => [String(month + 1), name])}
            />
          </>
        )}
        {rep === 'When it happens' && <span className="text-muted">no fixed date</span>}
        {!unit && rep !== 'Yearly' && rep !== 'When it happens' && (
          <>
            {rep === 'Once' ? 'on' : 'next due on'}
            <DateInput
              aria-label="Date"
              value={parts.date}
              onChange={date => set({ date })}
              className="w-44"
            />
          </>
        )}
      </div>
    </fieldset>
  )
}

interface ChoiceProps {
  label: string
  value: string
  /**
   * Pairs of value and shown text. The value is also the React key, so it mustn't occur twice in a
   * list.
   */
  options: (readonly string[])[]
  onChange(value: string): void
}

/**
 * The label is only the accessible name; on the screen the words around the select explain it.
 */
const Choice = ({ label, value, options, onChange }: ChoiceProps) => (
  <NativeSelect aria-label={label} value={value} onChange={onChange} className={`${FORM_ENTRY} w-auto`}>
    {options.map(([key, text]) => (
      <option key={key} value={key}>
        {text}
      </option>
    ))}
  </NativeSelect>
)
