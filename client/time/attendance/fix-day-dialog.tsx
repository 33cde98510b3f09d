/*
 * Lets somebody ask for corrected times on a day and shows the requests they sent before.
 * FixDayDialog is the modal frame; FixDayForm holds what is typed and sends it with
 * time.fix.request, and the status in the answer picks the toast before the dialog closes.
 * MyFixRequests sits inside the same form but loads its own list and shares no state with the
 * fields above it.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDay } from '../../../model/dates'
import type { AttendanceFix, FixStatus } from '../../../model/time/attendance'
import { onClock } from '../../core/own-clock'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { TimeInput } from '../../ui/inputs/time-input'
import { undoToast, useHiddenSet } from '../../ui/undo-toast'
import { useTime } from '../use-time-boot'
import { FixStayNote } from './fix-stay-note'

/** Somebody who forgot to check in or out asks for the right times. */
export function FixDayDialog({ open, onClose }: { open: boolean; onClose(): void }) {
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Fix a day"
      desc="Forgot to check in or out? Tell your manager the right times."
    >
      <FixDayForm onClose={onClose} />
    </FormModal>
  )
}

function FixDayForm({ onClose }: { onClose(): void }) {
  // today is both the day first offered and the max of the date input.
  const { today, me } = useTime().boot
  const [day, setDay] = useState(today)
  // An empty time means it isn't asked for, and it goes to the service as an empty string.
  const [came, setCame] = useState('')
  const [left, setLeft] = useState('')
  const [why, setWhy] = useState('')
  const saving = useSaving()
  // One of the two times is enough, so a forgotten check-out needs only "Left". A reason of
  // nothing but spaces keeps Send disabled, though why itself is sent untrimmed.
  const isReady = day && (came || left) && why.trim()
  const send = () =>
    saving.save(
      () => rpc('time.fix.request', day, came, left, why),
      ({ status }) => {
        // A request can come back approved at once, and then there is no manager to wait for.
        toast.success(status === 'approved' ? "Fixed. That day's hours count now." : 'Sent to your manager.')
        onClose()
      },
    )
  return (
    <DialogForm
      {...saving}
      label="Send"
      busyLabel="Sending…"
      disabled={!isReady}
      onSave={send}
      onClose={onClose}
    >
      <Field label="Day">
        <DateInput value={day} onChange={setDay} max={today} />
      </Field>
      <div className="grid grid-cols-2 gap-4">
        <Field label="Came in">
          <TimeInput value={came} onChange={setCame} />
        </Field>
        <Field label="Left">
          <TimeInput value={left} onChange={setLeft} />
        </Field>
      </div>
      {day && (came || left) && <FixStayNote personId={me.personId} day={day} came={came} left={left} />}
      <Field label="What happened">
        <FormTextArea
          value={why}
          onChange={setWhy}
          rows={2}
          maxLength={500}
          placeholder="Phone battery died at 5pm"
        />
      </Field>
      <MyFixRequests />
    </DialogForm>
  )
}

const SHOWN = 8
/**
 * Record over FixStatus makes the type check fail if a status is added without words for it.
 */
const STATUS_WORDS: Record<FixStatus, string> = {
  pending: 'Waiting',
  approved: 'Fixed',
  rejected: 'Not changed',
  cancelled: 'Withdrawn',
}

function MyFixRequests() {
  // The empty default covers the time before the list has loaded, so the section stays away until
  // there is something to show.
  const { data = [] } = useLoaded(() => rpc('time.fix.mine'))
  const { gone, hide, show } = useHiddenSet()
  // Hidden requests go before the cut to SHOWN, so the next one moves up: of 10 with one
  // withdrawn, 9 remain and the first 8 show.
  const fixes = data.filter(({ id }) => !gone.has(id)).slice(0, SHOWN)
  if (!fixes.length) return null
  // Hiding touches only the local set of ids, which is what lets restore bring the row back
  // without asking the service. The service hears of it through run alone.
  const withdraw = ({ id, day }: AttendanceFix) =>
    undoToast({
      done: `Fix for ${shortDay(day)} withdrawn`,
      hide: () => hide(id),
      restore: () => show(id),
      run: () => rpc('time.fix.withdraw', id),
    })
  return (
    <section>
      <h3 className="mb-1.5 font-medium text-compact">Your requests</h3>
      <ul className="divide-y divide-line border-line border-y text-sm">
        {fixes.map(fix => (
          <li key={fix.id} className="flex min-h-10 items-center gap-3 py-1.5">
            <span className="min-w-0 grow">
              <span className="num">
                {shortDay(fix.day)} · {onClock(fix.in) || '…'} to {onClock(fix.out) || '…'}
              </span>
              {fix.status === 'rejected' && fix.note && (
                <span className="block text-compact text-muted">{fix.note}</span>
              )}
            </span>
            {fix.status === 'pending' && (
              <Button variant="ghost" size="sm" onClick={() => withdraw(fix)}>
                Withdraw
              </Button>
            )}
            <span
              className={fix.status === 'approved' ? 'text-compact text-good' : 'text-compact text-muted'}
            >
              {STATUS_WORDS[fix.status]}
            </span>
          </li>
        ))}
      </ul>
    </section>
  )
}
