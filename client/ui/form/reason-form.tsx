import { type ComponentProps, type ReactNode, useState } from 'react'
import { isReason } from '../../../model/words'
import { DialogForm } from './dialog-form'
import { Field } from './field'
import { FormTextArea } from './form-entries'
import { useSaving } from './use-saving'

interface ReasonFormProps<Result>
  extends Pick<ComponentProps<typeof DialogForm>, 'busyLabel' | 'cancel' | 'destructive' | 'onClose'> {
  question?: string
  hint?: string
  placeholder?: string
  /** the step that needs a reason */
  label: string
  /** it may be done without one */
  optional?: boolean
  maxLength?: number
  /** something else is still to be answered */
  disabled?: boolean
  /** what it asks besides */
  children?: ReactNode
  run(reason: string): Promise<Result>
  onDone(result: Result): void
}

/** A step that is done once somebody has said why. */
export function ReasonForm<Result>({
  question = 'Why',
  placeholder,
  optional = false,
  hint = optional ? undefined : 'At least 4 characters. Kept with the record.',
  maxLength = 1000,
  disabled = false,
  children,
  run,
  onDone,
  onClose,
  ...step
}: ReasonFormProps<Result>) {
  const [text, setText] = useState('')
  const reason = text.trim()
  const saving = useSaving()
  return (
    <DialogForm
      {...saving}
      {...step}
      disabled={disabled || (!optional && !isReason(reason))}
      onSave={() =>
        saving.save(
          () => run(reason),
          result => {
            onClose()
            onDone(result)
          },
        )
      }
      onClose={onClose}
    >
      <Field label={question} optional={optional} hint={hint}>
        <FormTextArea value={text} onChange={setText} placeholder={placeholder} maxLength={maxLength} />
      </Field>
      {children}
    </DialogForm>
  )
}
