/*
 * Lets somebody add a free note to the call, kept in the form with the other answers.
 */
import { useId } from 'react'
import { FormTextArea } from '../../ui/form/form-entries'
import type { FormProps } from './form-props'

export function CallNote({ form, onChange }: FormProps) {
  // Has to stay above the early return: React needs the same hooks in each render, and the outcome
  // can change to "wrong" between two of them.
  const id = useId()
  if (form.outcome === 'wrong') return null
  return (
    <section className="grid gap-2">
      <div className="flex items-baseline justify-between gap-3">
        <label htmlFor={id} className="font-semibold text-base">
          Anything to remember?
        </label>
        <span className="text-compact text-muted">Optional</span>
      </div>
      <FormTextArea
        id={id}
        value={form.note}
        onChange={note => onChange({ ...form, note })}
        maxLength={1000}
        placeholder="One line is enough. Tap the mic on your keyboard to speak it."
      />
    </section>
  )
}
