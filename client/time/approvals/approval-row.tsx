import { type ComponentProps, type ReactNode, useId, useState } from 'react'
import { toast } from 'sonner'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { focusAfterRemove } from '../../ui/focus-restore'
import { useStep } from '../../ui/form/use-saving'
import { DeclineWithReasonDialog } from '../leave/decline-dialog'

interface ApprovalRowProps {
  name: string
  children: ReactNode
  /** what the toast says once it's approved */
  approved: string
  decline: Pick<ComponentProps<typeof DeclineWithReasonDialog>, 'title' | 'what' | 'placeholder'>
  /** a reason declines */
  decide(reason?: string): Promise<unknown>
  onDone(): void
}

/** What somebody asks for, answered on the spot. */
export function ApprovalRow({ name, children, approved, decline, decide, onDone }: ApprovalRowProps) {
  const row = useId()
  const [declining, setDeclining] = useState(false)
  const [answered, setAnswered] = useState(false)
  const { busy, step } = useStep()
  const isClosed = answered || Boolean(busy)
  const answer = (reason?: string) =>
    step(reason === undefined ? 'approve' : 'decline', async () => {
      await decide(reason)
      setAnswered(true)
      toast.success(reason === undefined ? approved : "Declined. They're told why.")
      setDeclining(false)
      focusAfterRemove(row)
      onDone()
    })
  return (
    <li
      data-item=""
      className="flex flex-wrap items-center gap-x-3 gap-y-2 border-line border-t px-4 py-3 first:border-t-0"
    >
      <Avatar name={name} size={32} className="self-start" />
      <div className="num min-w-0 grow basis-56 text-sm">{children}</div>
      <div className="ml-auto flex gap-1.5">
        <Button
          variant="ghost"
          size="sm"
          data-focus={row}
          disabled={isClosed}
          onClick={() => setDeclining(true)}
        >
          Decline<span className="sr-only"> {name}</span>
        </Button>
        <Button haptic variant="outline" size="sm" disabled={isClosed} onClick={() => answer()}>
          {busy === 'approve' ? 'Approving…' : 'Approve'}
          <span className="sr-only"> {name}</span>
        </Button>
      </div>
      <DeclineWithReasonDialog
        {...decline}
        open={declining}
        onClose={() => setDeclining(false)}
        busy={busy === 'decline'}
        hint="They see this with the decline."
        onDecline={reason => void answer(reason)}
      />
    </li>
  )
}
