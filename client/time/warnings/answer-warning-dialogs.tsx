/*
 * Holds two dialogs that answer a warning: one acknowledges it with an optional reply, the other
 * withdraws it with a required reason. Both keep their text in local state and run their call
 * inside a step from useStep, whose busy value locks both footer buttons. After the call they show
 * a toast, close, and then tell the parent that something changed.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { dayOfMoment, shortDate } from '../../../model/dates'
import { WARNING_LEVELS, type Warning } from '../../../model/time/warnings'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'

interface AnswerProps {
  warning: Warning
  /**
   * Both dialogs render their modal with open fixed to true, so the parent has to unmount them
   * when this is called.
   */
  onClose(): void
  onDone(): void
}

/** The person says that they have read it, and their side if they like. */
export function AcknowledgeWarningDialog({ warning, onClose, onDone }: AnswerProps) {
  const [side, setSide] = useState('')
  const { busy, step } = useStep()
  const send = () =>
    step('ack', async () => {
      // What follows waits for this call. If it rejects, there is no toast and neither callback
      // runs, so the typed reply stays in the dialog.
      await rpc('warnings.ack', warning.id, side.trim())
      toast.success('Acknowledged. Your reply is kept with the letter.')
      onClose()
      onDone()
    })
  return (
    <FormModal
      open
      onClose={onClose}
      title="Acknowledge this warning"
      desc="Acknowledging says you've read it, not that you agree. You can add your side."
    >
      <div className="rounded-lg border border-line p-3 text-sm">
        <p className="num text-compact text-muted">
          {WARNING_LEVELS[warning.level].title} from {warning.by}, {shortDate(dayOfMoment(warning.at))}
        </p>
        <p className="mt-1 whitespace-pre-line">{warning.reason}</p>
      </div>
      <Field label="Your side (optional)" hint="Your manager and the People team see it.">
        <FormTextArea value={side} onChange={setSide} placeholder="Anything you'd like them to know" />
      </Field>
      <DialogFooter>
        <Button variant="outline" disabled={Boolean(busy)} onClick={onClose}>
          Cancel
        </Button>
        <Button disabled={Boolean(busy)} onClick={send}>
          {busy ? 'Saving…' : 'Acknowledge'}
        </Button>
      </DialogFooter>
    </FormModal>
  )
}

/**
 * Withdrawing needs a reason, unlike acknowledging. The button stays disabled below four
 * characters, counted after trimming: " ok " counts as 2 and is refused, "late" counts as 4 and
 * passes.
 */
export function WithdrawWarningDialog({ warning, onClose, onDone }: AnswerProps) {
  const [why, setWhy] = useState('')
  const { busy, step } = useStep()
  const send = () =>
    step('withdraw', async () => {
      // Trimmed in the same way as for the length check on the button, so the text that was
      // measured is the text that is sent.
      await rpc('warnings.withdraw', warning.id, why.trim())
      toast.success('Warning withdrawn')
      onClose()
      // Runs after onClose, so the parent has already been asked to drop the dialog when it
      // refreshes.
      onDone()
    })
  return (
    <FormModal
      open
      onClose={onClose}
      title="Withdraw this warning?"
      desc={`${warning.personName.split(' ')[0]} is told, with your reason. The record and the letter are kept, marked withdrawn.`}
    >
      <Field label="Why">
        <FormTextArea
          value={why}
          onChange={setWhy}
          placeholder="For example: we talked it through; it was a misunderstanding."
        />
      </Field>
      <DialogFooter>
        <Button variant="outline" disabled={Boolean(busy)} onClick={onClose}>
          Keep it
        </Button>
        <Button variant="destructive" disabled={Boolean(busy) || why.trim().length < 4} onClick={send}>
          {busy ? 'Withdrawing…' : 'Withdraw'}
        </Button>
      </DialogFooter>
    </FormModal>
  )
}
