/*
 * Shows one request with "Approve" and "Decline", and blocks both once it is answered. Approving
 * runs at once and offers an undo in a toast; declining goes through a dialog that asks for a
 * reason. Both end in `leave`, which closes the row, moves the focus on and tells the parent. The
 * undo reverses that and opens the row again.
 */
import { type ComponentProps, type ReactNode, useId, useState } from 'react'
import { toast } from 'sonner'
import { approvedToast } from '../../ui/approved-toast'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { focusAfterRemove } from '../../ui/focus-restore'
import { useStep } from '../../ui/form/use-saving'
import { DeclineWithReasonDialog } from '../leave/decline-dialog'

interface ApprovalRowProps {
  name: string
  children: ReactNode
  /** whose request is approved, and what comes of it: "Rafi's day is fixed." */
  approved: string
  /**
   * The answer says how long the undo can be offered; the toast takes the number from here.
   */
  approve(): Promise<{ undoSeconds: number }>
  /** until they hear of it */
  undo(): Promise<unknown>
  decline: Pick<ComponentProps<typeof DeclineWithReasonDialog>, 'title' | 'what' | 'placeholder'> & {
    run(reason: string): Promise<unknown>
  }
  onDone(): void
}

/** What somebody asks for, answered on the spot. */
export function ApprovalRow({ name, children, approved, approve, undo, decline, onDone }: ApprovalRowProps) {
  // Also stands in `data-focus` on the text, which is how `focusAfterRemove` is told which row is
  // going.
  const row = useId()
  const [declining, setDeclining] = useState(false)
  // Keeps the buttons off after `busy` has ended, for as long as the parent still shows the row.
  // Without it a second click could answer the same request twice.
  const [answered, setAnswered] = useState(false)
  const { busy, step } = useStep()
  const isClosed = answered || Boolean(busy)
  // `run` is split off because the rest is spread into the dialog as its props.
  const { run, ...question } = decline
  // The focus is dealt with before `onDone`, while the row is still there; the parent may take it
  // away after that.
  const leave = () => {
    setAnswered(true)
    focusAfterRemove(row)
    onDone()
  }
  // The buttons come back only after `undo` has resolved. If it rejects, the row stays answered.
  const takeBack = async () => {
    await undo()
    setAnswered(false)
    onDone()
  }
  const sayYes = () =>
    step('approve', async () => {
      const { undoSeconds } = await approve()
      // The toast gets `takeBack`, not the bare `undo`, so that the row and the parent follow when
      // the approval is taken back.
      approvedToast({ done: `${approved} They hear in a few seconds.`, undoSeconds, undo: takeBack })
      leave()
    })
  // The dialog closes after `run` has resolved. If it rejects, the lines below are skipped, and
  // the dialog stays open for another try.
  const sayNo = (reason: string) =>
    step('decline', async () => {
      await run(reason)
      toast.success("Declined. They're told why.")
      setDeclining(false)
      leave()
    })
  return (
    <li
      data-item=""
      className="flex flex-wrap items-center gap-x-3 gap-y-2 border-line border-t px-4 py-3 first:border-t-0"
    >
      <Avatar name={name} size={32} className="self-start" />
      <div data-focus={row} tabIndex={-1} className="num min-w-0 grow basis-56 text-sm">
        {children}
      </div>
      <div className="ml-auto flex gap-1.5 max-sm:w-full max-sm:pl-8">
        <Button variant="ghost" size="sm" disabled={isClosed} onClick={() => setDeclining(true)}>
          Decline<span className="sr-only"> {name}</span>
        </Button>
        <Button haptic variant="outline" size="sm" disabled={isClosed} onClick={sayYes}>
          {busy === 'approve' ? 'Approving…' : 'Approve'}
          <span className="sr-only"> {name}</span>
        </Button>
      </div>
      <DeclineWithReasonDialog
        {...question}
        open={declining}
        onClose={() => setDeclining(false)}
        busy={busy === 'decline'}
        hint="They see this with the decline."
        onDecline={reason => void sayNo(reason)}
      />
    </li>
  )
}
