/*
 * Wraps the dialog that asks for a reason, so that its callers give only the facts of their step
 * and share one layout, hint and shortest reason.
 */
import { toast } from 'sonner'
import { Effects } from '../ui/effects'
import { type ReasonRequest, useConfirmWithReason } from '../ui/use-confirm-step'

/**
 * The omitted props are the ones the hook sets itself, so no caller can pass its own.
 */
interface StepToConfirm extends Omit<ReasonRequest, 'body' | 'cancel' | 'reasonHint' | 'shortest' | 'tone'> {
  about: string
  will: string[]
  done: string
  onDone(): void
}

/** Asks why before a step that the book keeps a trace of, and says what it does. */
export function useReasonConfirm() {
  const { ask, dialog } = useConfirmWithReason()
  const confirm = ({ about, will, done, onDone, ...step }: StepToConfirm) =>
    ask({
      ...step,
      body: (
        <div className="grid gap-3">
          <p>{about}</p>
          <Effects title="This will" items={will} />
        </div>
      ),
      reasonHint: 'Kept with the record, with your name and the time.',
      shortest: 4,
      cancel: 'Keep it',
      // The caller's `onDone` runs after the toast and isn't awaited.
      onDone: () => {
        toast.success(done)
        onDone()
      },
    })
  return { confirm, dialog }
}
