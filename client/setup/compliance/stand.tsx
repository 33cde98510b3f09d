/*
 * Asks when four yearly or regular duties were last done, and accepts 'never' and 'unknown' as
 * full answers. Each row keeps a single string that is empty, a typed time or one of the two
 * marks, so a row can't hold a time and a mark together. `Stand` owns the four strings and the
 * marks, while `LastTime` picks the right input for a row and reports its changes back. Continue
 * sends the form; the link sends every row as unknown.
 */
import { type ReactNode, useState } from 'react'
import { isDay } from '../../../model/dates'
import { NEVER, type StandAnswer, UNKNOWN } from '../../../model/setup/setup'
import { FilterChip } from '../../ui/form/filter-chip'
import { FormInput } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { DateInput } from '../../ui/inputs/date-input'
import { MonthInput } from '../../ui/inputs/month-input'
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'

const ROWS: Record<keyof StandAnswer, string> = {
  vat_return: 'Last VAT return filed',
  tax_return: 'Last income tax return (income year ending)',
  agm: 'Last annual general meeting',
  audit: 'Last audited accounts (year ending)',
}
const ENTRIES = Object.entries(ROWS) as [keyof StandAnswer, string][]
/**
 * Sent by the link in place of the form, so anything already typed is left out of that answer.
 */
const ALL_UNKNOWN: StandAnswer = { vat_return: UNKNOWN, tax_return: UNKNOWN, agm: UNKNOWN, audit: UNKNOWN }

export function Stand({ saved, busy, answer }: StepProps) {
  const { vat_return = '', tax_return = '', agm = '', audit = '' } = saved
  const [form, setForm] = useState<StandAnswer>({ vat_return, tax_return, agm, audit })
  // Blocks Continue on one to three digits: '202' is half typed, while '' and '2025' pass. Only
  // the two rows with a typed year need this.
  const isYearHalfTyped = [form.tax_return, form.audit].some(year => /^\d{1,3}$/.test(year))
  return (
    <>
      <ul className="divide-y divide-line rounded-lg border border-line">
        {ENTRIES.map(([key, label]) => {
          const value = form[key]
          const change = (next: string) => setForm({ ...form, [key]: next })
          // Pressing the mark that is on clears the row to ''; pressing the other mark, or one
          // over a typed time, replaces what was there.
          const toggle = (mark: string) => change(value === mark ? '' : mark)
          return (
            <li key={key} className="grid gap-2 px-4 py-3">
              <span id={`stand-${key}`} className="text-sm">
                {label}
              </span>
              <span className="flex flex-wrap items-center gap-2">
                <LastTime of={key} value={isMark(value) ? '' : value} onChange={change} />
                <FilterChip on={value === NEVER} onClick={() => toggle(NEVER)}>
                  Never
                </FilterChip>
                <FilterChip on={value === UNKNOWN} onClick={() => toggle(UNKNOWN)}>
                  Don't know
                </FilterChip>
              </span>
            </li>
          )
        })}
      </ul>
      <LinkButton disabled={busy} onClick={() => answer('done', ALL_UNKNOWN)}>
        I don't know any of this: note it for our adviser
      </LinkButton>
      <AnswerButtons
        label="Continue"
        disabled={isYearHalfTyped}
        busy={busy}
        answer={answer}
        note="Anything you don't know is noted for your adviser, so it isn't forgotten."
        onAnswer={() => answer('done', form)}
      />
    </>
  )
}

/**
 * Marks share the string with real times, so they are swapped for '' before reaching an input,
 * which would otherwise show them as text.
 */
const isMark = (value: string) => value === NEVER || value === UNKNOWN

function LastTime({
  of,
  value,
  onChange,
}: {
  of: keyof StandAnswer
  value: string
  onChange(value: string): void
}): ReactNode {
  // The id must match that of the row's span in `Stand`, from which the input takes its accessible
  // name.
  const named = { 'aria-labelledby': `stand-${of}`, value }
  // `value` comes after the spread so that it wins: text that isn't a day reaches the date input
  // as ''.
  if (of === 'agm')
    return <DateInput {...named} value={isDay(value) ? value : ''} onChange={onChange} className="w-40" />
  if (of === 'vat_return') return <MonthInput {...named} onChange={onChange} className="w-52" />
  return (
    <FormInput
      {...named}
      inputMode="numeric"
      placeholder="2025"
      onChange={typed => onChange(typed.replaceAll(/\D/g, '').slice(0, 4))}
      className="w-40"
    />
  )
}
