/*
 * Asks from which day deadlines are tracked and tells the user what the calendar will be made
 * from. The day is the only thing answered; the summary is worded from the company's fields and
 * changes nothing.
 */
import { CalendarDays, Sparkles } from 'lucide-react'
import { useState } from 'react'
import { isCompany } from '../../../model/compliance/setup'
import { lowerFirst } from '../../../model/words'
import { Field } from '../../ui/form/field'
import { DateInput } from '../../ui/inputs/date-input'
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'
import { ToldBox } from '../flow/told-box'

export function Track({ state: { company, today }, saved, busy, answer }: StepProps) {
  // Starts at the saved day, or today when there is none. Clearing the input also falls back to
  // today, so the answer always has a day to send.
  const [track_from, setFrom] = useState(saved.track_from ?? today)
  return (
    <>
      <Field
        label="Start tracking deadlines from"
        hint="Deadlines from this day on go on your calendar. Nothing earlier shows as late."
      >
        <DateInput settled value={track_from} onChange={day => setFrom(day || today)} className="max-w-56" />
      </Field>
      <ToldBox icon={CalendarDays}>{calendarWords(company.fields)}</ToldBox>
      <AnswerButtons
        label="Make my compliance calendar"
        icon={Sparkles}
        busy={busy}
        answer={answer}
        onAnswer={() => answer('done', { track_from })}
      />
    </>
  )
}

/**
 * Lists only what the fields support. With no fields at all it names Companies Act filings for a
 * company and income tax for a year ending 30 June, then the licence renewals; VAT and salaries
 * need a stored 'Yes'. A legal form that isn't a company drops the filings.
 */
function calendarWords(fields: Record<string, string>) {
  const form = fields['Legal form']
  const parts = [
    ...(!form || isCompany(form) ? [`Companies Act filings for a ${lowerFirst(form ?? 'company')}`] : []),
    `income tax for a year ending ${fields['Year end'] ?? '30 June'}`,
    ...(fields['VAT registered'] === 'Yes' ? ['VAT returns'] : []),
    ...(fields['Pays salaries'] === 'Yes' ? ['tax on salaries'] : []),
  ]
  return `We'll make your calendar from everything you've told us: ${parts.join(', ')}, and your licence renewals.`
}
