/*
 * Draws the controls over a report, holding no state of its own. REPORTS tells whether a report
 * covers a year, a period or a day, and the matching picker is shown; kinds in COMPARED get a
 * comparison as well. Each control hands choose only the fields it changes, so whoever owns the
 * choice has to merge them in.
 */
import type { ReactNode } from 'react'
import { todayBd } from '../../../model/dates'
import { COMPARED, MONTHLY, PERIODS, REPORTS, type ReportKind } from '../../../model/money/reports'
import { Field } from '../../ui/form/field'
import { NativeSelect } from '../../ui/form/native-select'
import { DateInput } from '../../ui/inputs/date-input'
import type { ReportChoice } from './report-choice'

interface ReportFiltersProps {
  choice: ReportChoice
  /** no year of the books is over yet */
  isFirstYear: boolean
  choose(change: Partial<ReportChoice>): void
}

/**
 * 'fs' stands apart: it shows neither the report picker nor the about text, and the picker of the
 * other reports doesn't list it.
 */
export function ReportFilters({ choice, isFirstYear, choose }: ReportFiltersProps) {
  const { kind } = choice
  const { over, about } = REPORTS[kind]
  return (
    <div data-tour="rep-filters" className="mb-6">
      <div className="flex flex-wrap items-end gap-3 max-sm:grid max-sm:grid-cols-2">
        {kind !== 'fs' && (
          <Picker
            label="Report"
            className="max-sm:col-span-2"
            value={kind}
            items={Object.fromEntries(
              Object.entries(REPORTS).flatMap(([id, { label }]) => (id === 'fs' ? [] : [[id, label]])),
            )}
            onChange={next => choose({ kind: next as ReportKind })}
          />
        )}
        {over === 'year' && <YearPicker choice={choice} isFirstYear={isFirstYear} choose={choose} />}
        {over === 'period' && <PeriodPicker choice={choice} choose={choose} />}
        {over === 'day' && <DayPicker choice={choice} choose={choose} />}
        {COMPARED.includes(kind) && <ComparePicker choice={choice} choose={choose} />}
      </div>
      {kind !== 'fs' && <p className="mt-3 text-muted text-sm">{about}</p>}
    </div>
  )
}

/**
 * In the first year 'last' is not offered, so year must not be 'last' then; useReportChoice sees
 * to that by showing 'running'. A custom year needs only its end day, and from is passed back
 * unchanged.
 */
const YearPicker = ({ choice: { year, custom }, isFirstYear, choose }: ReportFiltersProps) => (
  <>
    <Picker
      label="Year"
      className="max-sm:col-span-2"
      value={year}
      items={{
        ...(!isFirstYear && { last: 'Last full year' }),
        ...{ running: 'This year to date', custom: 'A year to a date' },
      }}
      onChange={next => choose({ year: next })}
    />
    {year === 'custom' && (
      <Day label="To" value={custom.to} onChange={to => choose({ custom: { ...custom, to } })} />
    )}
  </>
)

type PickerOverProps = Omit<ReportFiltersProps, 'isFirstYear'>

/**
 * The two days limit each other: From can't be later than To, and To can't be earlier than From
 * or, by the default in Day, later than today.
 */
const PeriodPicker = ({ choice: { period, custom }, choose }: PickerOverProps) => (
  <>
    <Picker label="Period" value={period} items={PERIODS} onChange={next => choose({ period: next })} />
    {period === 'custom' && (
      <>
        <Day
          label="From"
          value={custom.from}
          max={custom.to}
          onChange={from => choose({ custom: { ...custom, from } })}
        />
        <Day
          label="To"
          value={custom.to}
          min={custom.from}
          onChange={to => choose({ custom: { ...custom, to } })}
        />
      </>
    )}
  </>
)

/**
 * The single day is kept in custom.to, the same field the year and period pickers use, so it
 * carries over between reports.
 */
const DayPicker = ({ choice: { day, custom }, choose }: PickerOverProps) => (
  <>
    <Picker
      label="As at"
      value={day}
      items={{ today: 'Today', last_month: 'End of last month', custom: 'A date…' }}
      onChange={next => choose({ day: next })}
    />
    {day === 'custom' && (
      <Day label="On" value={custom.to} onChange={to => choose({ custom: { ...custom, to } })} />
    )}
  </>
)

/**
 * One select stands for two fields. 'month' sets monthly and leaves compare as it was; any other
 * answer clears monthly and sets compare.
 */
function ComparePicker({ choice: { kind, compare, monthly }, choose }: PickerOverProps) {
  const isMonthly = MONTHLY.includes(kind)
  const items = {
    none: 'Nothing',
    prior: REPORTS[kind].over === 'period' ? 'Previous period' : 'Month before',
    year: 'A year before',
    ...(isMonthly && { month: 'Month by month' }),
  }
  // monthly may still be true from another report, so 'month' is shown only where this kind offers
  // it.
  return (
    <Picker
      label="Compare"
      value={monthly && isMonthly ? 'month' : compare}
      items={items}
      onChange={next => choose(next === 'month' ? { monthly: true } : { monthly: false, compare: next })}
    />
  )
}

interface PickerProps<Value extends string> {
  label: string
  value: Value
  /**
   * Optional, so that a choice can be left out, as 'last' and 'month' are at times.
   */
  items: { [Key in Value]?: string }
  onChange(value: Value): void
  className?: string
}

/**
 * Object.entries and the select deal in plain strings, hence the casts. They hold because the
 * options are built from the keys of items.
 */
const Picker = <Value extends string>({ label, value, items, onChange, className }: PickerProps<Value>) => (
  <Labelled className={className}>
    <Field label={label}>
      <NativeSelect value={value} onChange={next => onChange(next as Value)}>
        {(Object.entries(items) as [string, string][]).map(([id, text]) => (
          <option key={id} value={id}>
            {text}
          </option>
        ))}
      </NativeSelect>
    </Field>
  </Labelled>
)

interface DayProps {
  label: string
  value: string
  min?: string
  max?: string
  onChange(day: string): void
}

/**
 * A cleared date is not passed on, so the caller keeps its last full day.
 */
const Day = ({ label, max = todayBd(), onChange, ...rest }: DayProps) => (
  <Labelled>
    <Field label={label}>
      <DateInput settled max={max} {...rest} onChange={day => day && onChange(day)} />
    </Field>
  </Labelled>
)

/**
 * Gives each control a minimum width, dropped on small screens where the filters become a grid of
 * two columns; className lets a picker span both.
 */
const Labelled = ({ className = '', children }: { className?: string | undefined; children: ReactNode }) => (
  <div className={`min-w-44 max-sm:min-w-0 ${className}`}>{children}</div>
)
