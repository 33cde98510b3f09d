/*
 * Lets a person confirm that they have read a warning and add a reply if they want to. The reply
 * lives in local state until it goes out through rpc with the warning's id. What useSaving returns
 * is spread into DialogForm, so the form and the call share one saving state.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { dayOfMoment, shortDate } from '../../../model/dates'
import { WARNING_LEVELS, type Warning } from '../../../model/time/warnings'
import { rpc } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { LEVEL_TONES } from './level-bars'

export interface AnswerWarningProps {
  warning: Warning
  /**
   * The modal below is rendered with open fixed to true, so the dialog goes away only when the
   * parent stops rendering it in answer to this call.
   */
  onClose(): void
  onDone(): void
}

/** The person says that they have read it, and their side if they like. */
export function AcknowledgeWarningDialog({ warning, onClose, onDone }: AnswerWarningProps) {
  const [side, setSide] = useState('')
  const saving = useSaving()
  // The reply is optional and is sent even when empty: one of only spaces is trimmed to an empty
  // string, and nothing here holds the call back.
  const send = () =>
    saving.save(
      () => rpc('warnings.ack', warning.id, side.trim()),
      () => {
        toast.success('Acknowledged. Your reply is kept with the letter.')
        // Closing comes first, then the parent hears that its data has changed and can load the
        // list again.
        onClose()
        onDone()
      },
    )
  return (
    <FormModal
      open
      onClose={onClose}
      title="Acknowledge this warning"
      desc="Acknowledging says you've read it, not that you agree. You can add your side."
    >
      <DialogForm {...saving} label="Acknowledge" onSave={send} onClose={onClose}>
        <div className="rounded-lg border border-line p-3 text-sm">
          <p className="num flex flex-wrap items-center gap-2 text-compact text-muted">
            <Badge tone={LEVEL_TONES[warning.level]}>{WARNING_LEVELS[warning.level].title}</Badge>
            From {warning.by}, {shortDate(dayOfMoment(warning.at))}
          </p>
          <p className="mt-2 whitespace-pre-line">{warning.reason}</p>
        </div>
        <Field label="Your side (optional)" hint="Your manager and the People team see it.">
          <FormTextArea value={side} onChange={setSide} placeholder="Anything you'd like them to know" />
        </Field>
      </DialogForm>
    </FormModal>
  )
}
