/*
 * Loads what can still be taken off a person's day, then lets the viewer choose an amount and give
 * a reason. The loaded context steers the sheet: its mode decides between the form and a line
 * saying why there is none, and its leftMin caps the amount. What is typed goes through
 * parseMinutes, and the amount, the note, the button and the request all follow from that one
 * number. After saving, the sheet closes and hands the new deduction to its parent.
 */
import { CircleCheck, Clock } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { givenName } from '../../../model/names'
import type { Deduction, DeductionContext } from '../../../model/time/deductions'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { RadioCard } from '../../ui/form/radio-card'
import { useSaving } from '../../ui/form/use-saving'
import { SectionSkeleton } from '../../ui/skeletons'
import { minutesLong, parseMinutes } from './parse-minutes'

interface DeductSheetProps {
  open: boolean
  personId: string
  day: string
  /** the review it answers */
  reviewId?: string
  onClose(): void
  onDone(deduction: Deduction): void
}

/** Takes time off one day's worked hours. */
export function DeductSheet({ open, ...rest }: DeductSheetProps) {
  // Closing unmounts the sheet, so typed text and loaded figures are dropped. The key does the
  // same when person or day changes while it is open, so no amount meant for one day carries over
  // to another.
  return open ? <OpenDeductSheet key={rest.personId + rest.day} {...rest} /> : null
}

/**
 * Passes through loading, error and content; once the context is there, an error no longer shows.
 * Without a mode the earlier deductions are still listed, with the reason in place of the form.
 */
function OpenDeductSheet(props: Omit<DeductSheetProps, 'open'>) {
  const { personId, day, onClose } = props
  const { data: context, error } = useLoaded(() => rpc('time.deductions.context', personId, day))
  return (
    <FormModal
      open
      onClose={onClose}
      title="Deduct time"
      desc={context ? dayLine(context) : "Take time off one day's worked hours."}
    >
      {!context && error && <p className="py-6 text-center text-sm">{error}</p>}
      {!context && !error && <SectionSkeleton rows={3} />}
      {context && <TakenAlready items={context.items} />}
      {context && !context.mode && <p className="text-sm">{context.why}</p>}
      {context?.mode && <DeductForm {...props} context={context} />}
    </FormModal>
  )
}

const dayLine = ({ name, day, workedMin, deductedMin }: DeductionContext) =>
  `${name}, ${shortDay(day, true)}. Worked ${durationText(workedMin)}${deductedMin ? `, ${durationText(deductedMin)} already taken off` : ''}`

function TakenAlready({ items }: { items: Deduction[] }) {
  // Declined and withdrawn deductions are left out. Pending ones stay, so a second request isn't
  // made unawares.
  const counting = items.filter(({ status }) => status === 'approved' || status === 'pending')
  if (!counting.length) return null
  return (
    <ul className="grid gap-1.5 text-compact text-muted">
      {counting.map(({ id, minutes, status, reason }) => {
        const [Icon, words] =
          status === 'pending' ? [Clock, 'waiting for an owner'] : [CircleCheck, 'taken off']
        return (
          <li key={id} className="num flex gap-2">
            <Icon aria-hidden="true" className="mt-0.5 size-3.5 shrink-0" />
            {durationText(minutes)} {words} · {reason}
          </li>
        )
      })}
    </ul>
  )
}

function DeductForm({
  context,
  reviewId,
  onClose,
  onDone,
}: Omit<DeductSheetProps, 'open'> & { context: DeductionContext }) {
  const { personId, name, day, leftMin, deductedMin, mode } = context
  // Unset at first, so that removing a whole day takes a deliberate choice.
  const [choice, setChoice] = useState<'whole' | 'some'>()
  const [typed, setTyped] = useState('')
  const [why, setWhy] = useState('')
  const saving = useSaving()
  // Zero stands for no choice as well as for text that can't be read, and either keeps the button
  // off. With 480 minutes left, the whole day gives 480 and a typed "1:30" gives 90.
  const amount = choice === 'whole' ? leftMin : choice === 'some' ? parseMinutes(typed) : 0
  const left = durationText(leftMin)
  const person = givenName(name)
  // The limits are inclusive: with 90 minutes left, 90 passes and 91 doesn't. The reason needs
  // four characters once trimmed, so spaces don't count.
  const isReady = amount > 0 && amount <= leftMin && why.trim().length >= 4
  // For a whole day no number of minutes is sent, just wholeDay. The message afterwards therefore
  // uses the minutes and status in the answer, which may differ from what this form had loaded.
  const send = () =>
    saving.save(
      () =>
        rpc('time.deductions.add', {
          personId,
          day,
          ...(choice === 'whole' ? { wholeDay: true } : { minutes: amount }),
          reason: why.trim(),
          ...(reviewId && { reviewId }),
        }),
      deduction => {
        toast.success(
          deduction.status === 'approved'
            ? `${durationText(deduction.minutes)} taken off ${person}'s hours`
            : 'Sent to an owner to approve',
        )
        // Reached when the request has succeeded; the parent hears of the deduction after it was
        // told to close.
        onClose()
        onDone(deduction)
      },
    )
  // The amount shows here even when it is over the limit, but the button is disabled then.
  const label =
    mode === 'owner' ? 'Send to an owner' : amount ? `Take ${durationText(amount)} off` : 'Take time off'
  return (
    <DialogForm {...saving} label={label} disabled={!isReady} onSave={send} onClose={onClose}>
      <div role="radiogroup" aria-label="How much to take off" className="grid gap-2">
        <RadioCard
          on={choice === 'whole'}
          onClick={() => setChoice('whole')}
          title={`Remove the whole day's hours (${left})`}
          desc={deductedMin ? 'Everything still left on this day' : 'Nothing of this day counts as worked'}
        />
        <RadioCard
          on={choice === 'some'}
          onClick={() => setChoice('some')}
          title="Remove some time"
          desc="Type how much: 45, 1h, 1:30"
        />
      </div>
      {choice === 'some' && (
        <Field label="How much time" {...amountNote(typed, amount, leftMin)}>
          <FormInput autoFocus value={typed} onChange={setTyped} placeholder="45m" maxLength={20} />
        </Field>
      )}
      <Field label="Why" hint="Kept on their record. They can see it and add their side.">
        <FormTextArea
          value={why}
          onChange={setWhy}
          maxLength={500}
          placeholder="For example: left at 15:00 for a personal errand, not on leave"
        />
      </Field>
      {amount > 0 && amount <= leftMin && (
        <p className="num text-compact text-muted">
          {mode === 'now'
            ? `Takes ${minutesLong(amount)} off ${person}'s hours for ${shortDay(day, true)}. It's kept on their record.`
            : `Goes to an owner to approve. Nothing changes on ${person}'s hours until then.`}
        </p>
      )}
    </DialogForm>
  )
}

/**
 * The result is spread into Field, so it carries either a hint or an error.
 */
function amountNote(typed: string, amount: number, leftMin: number) {
  // Has to come before the zero check: an empty entry reads as 0 too and would show an error
  // before anything was typed.
  if (!typed.trim()) return { hint: `Up to ${durationText(leftMin)}` }
  if (!amount) return { error: 'Write it like 45, 1h or 1:30' }
  if (amount > leftMin) return { error: `Only ${durationText(leftMin)} is left on this day` }
  // Repeats how the entry was understood, so "90" is answered with "= 1h 30m".
  return { hint: `= ${minutesLong(amount)}` }
}
