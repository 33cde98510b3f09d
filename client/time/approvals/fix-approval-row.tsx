import { useState } from 'react'
import { toast } from 'sonner'
import { shortDay } from '../../../model/dates'
import type { AttendanceFix } from '../../../model/time/attendance'
import { firstWord } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { DeclineWithReasonDialog } from '../leave/decline-dialog'

/** A wish to set a day's times right, answered on the spot. */
export function FixApprovalRow({ fix, onDone }: { fix: AttendanceFix; onDone(): void }) {
  const { id, name, day, in: came, out, reason } = fix
  const [declining, setDeclining] = useState(false)
  const { busy, step } = useStep()
  const decide = (decision: 'approve' | 'reject', note: string) =>
    step(decision, async () => {
      await rpc('time.fix.decide', id, decision, note)
      toast.success(decision === 'approve' ? "Fixed. They're told." : "Declined. They're told why.")
      setDeclining(false)
      onDone()
    })
  return (
    <li className="flex flex-wrap items-center gap-x-3 gap-y-2 border-line border-t px-4 py-3 first:border-t-0">
      <Avatar name={name} size={32} className="self-start" />
      <div className="min-w-0 grow basis-56 text-sm">
        <p className="num">
          <span className="font-medium">{name}</span> · {shortDay(day, true)}
        </p>
        <p className="num mt-0.5 text-compact text-muted">
          {[came && `In ${came}`, out && `Out ${out}`, reason && `“${reason}”`].filter(Boolean).join(' · ')}
        </p>
      </div>
      <div className="ml-auto flex gap-1.5">
        <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={() => setDeclining(true)}>
          Decline
        </Button>
        <Button size="sm" disabled={Boolean(busy)} onClick={() => decide('approve', '')}>
          {busy === 'approve' ? 'Approving…' : 'Approve'}
        </Button>
      </div>
      <DeclineWithReasonDialog
        open={declining}
        onClose={() => setDeclining(false)}
        busy={busy === 'reject'}
        title={`Decline ${firstWord(name)}'s attendance fix?`}
        what={[shortDay(day, true), came && `in ${came}`, out && `out ${out}`].filter(Boolean).join(' · ')}
        hint="They see this with the decline."
        placeholder="The gate log shows you came in at 10:40."
        onDecline={why => void decide('reject', why)}
      />
    </li>
  )
}
