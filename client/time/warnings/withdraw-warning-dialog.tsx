import { useState } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'
import type { AnswerWarningProps } from './acknowledge-warning-dialog'

const LEAST_REASON = 4

export function WithdrawWarningDialog({ warning, onClose, onDone }: AnswerWarningProps) {
  const [why, setWhy] = useState('')
  const { busy, step } = useStep()
  const send = () =>
    step('withdraw', async () => {
      if (why.trim().length < LEAST_REASON) throw new Error("Say why you're withdrawing it.")
      await rpc('warnings.withdraw', warning.id, why.trim())
      toast.success('Warning withdrawn')
      onClose()
      onDone()
    })
  return (
    <FormModal
      open
      onClose={onClose}
      title="Withdraw this warning?"
      desc={`${firstName(warning.personName)} is told, with your reason. The record and the letter are kept, marked withdrawn.`}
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
        <Button variant="destructive" disabled={Boolean(busy)} onClick={send}>
          {busy ? 'Withdrawing…' : 'Withdraw'}
        </Button>
      </DialogFooter>
    </FormModal>
  )
}
