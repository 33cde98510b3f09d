/*
 * Shows an earlier day that has no check-out and lets the person ask for one. The time typed goes
 * out as a fix request, and the answer decides whether the toast speaks of a finished fix or one
 * that waits for the manager. The boot is then read again, which brings the card's open day up to
 * date. While a fix is pending, the form gives way to a line of text.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDay } from '../../../model/dates'
import type { OpenDay } from '../../../model/time/punch'
import { pluralWord } from '../../../model/words'
import { onClock } from '../../core/own-clock'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { TimeInput } from '../../ui/inputs/time-input'
import { StayNote } from '../attendance/stay-note'
import { useTime } from '../use-time-boot'

/** Asks for the check-out of an earlier day that was left open. */
export function ForgotCheckOutNote({ open }: { open: OpenDay }) {
  const { day, in: came, more, pending } = open
  const { boot, reload } = useTime()
  // The card keys this note by the day, so when another open day takes its place the time typed
  // for the former one is gone.
  const [left, setLeft] = useState('')
  const { busy, step } = useStep()
  const send = () =>
    step('send', async () => {
      // If the request fails, neither the toast nor the reload runs, and the typed time stays for
      // another try.
      const { status } = await rpc('time.fix.request', day, '', left, 'Forgot to check out')
      toast.success(
        status === 'approved'
          ? "Fixed. That day's hours count now."
          : "Sent to your manager. Once approved, that day's hours count.",
      )
      await reload()
    })
  return (
    <div role="status" className="num mt-4 grid gap-3 rounded-md bg-warn-soft px-4 py-3 text-sm">
      <p>
        {shortDay(day, true)} is still open: you checked in{came && ` at ${onClock(came)}`} and didn't check
        out.
        {more > 0 &&
          ` ${more} more ${pluralWord(more, 'day is', 'days are')} open too: use Fix a day on the Attendance page.`}
      </p>
      {pending ? (
        <p className="text-muted">Your fix is waiting for your manager.</p>
      ) : (
        <div className="flex flex-wrap items-center gap-2">
          <label htmlFor="left-at">I left at</label>
          <TimeInput
            id="left-at"
            className="w-32"
            placeholder={onClock(boot.me.punch?.end || '17:00')}
            value={left}
            onChange={setLeft}
          />
          <Button variant="outline" disabled={Boolean(busy) || !left} onClick={send}>
            {busy ? 'Sending…' : 'Ask to fix'}
          </Button>
          <StayNote came={came} left={left} className="w-full" />
        </div>
      )}
    </div>
  )
}
