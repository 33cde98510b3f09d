/*
 * Lists the questions of the form, with the state of their saving and a button to go on. All the
 * behaviour sits in useForm: the fields get its whole result, and the submit handler decides
 * whether onNext is called.
 */
import { ArrowRight } from 'lucide-react'
import { ActionBar } from '../../frame/action-bar'
import { PRIMARY } from '../../frame/controls'
import { SaveIndicator } from '../kit/save-indicator'
import { SaveProblem } from '../kit/save-problem'
import type { OwnApplication } from '../use-application'
import { FormField } from './form-field'
import { useForm } from './use-form'

/** What the job asks everybody who applies. */
export function ApplicationForm({ own, onNext }: { own: OwnApplication; onNext(): void }) {
  const form = useForm(own, onNext)
  // With noValidate the browser doesn't stop a submit over an empty or odd field, so submit runs
  // each time and the messages come from errorOf. The button is off while leaving, so a second
  // press can't start another wait.
  return (
    <form noValidate className="flex grow flex-col" onSubmit={form.submit}>
      <div className="space-y-7">
        {own.application.form.map(field => (
          <FormField key={field.id} field={field} form={form} />
        ))}
      </div>
      <div className="mt-6">
        <SaveProblem save={form.stuck} />
      </div>
      <ActionBar note={<SaveIndicator state={form.saving} />}>
        <button type="submit" className={PRIMARY} disabled={form.isLeaving}>
          Next
          <ArrowRight className="ap-arrow" aria-hidden="true" />
        </button>
      </ActionBar>
    </form>
  )
}
