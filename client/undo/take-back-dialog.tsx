/*
 * Lets somebody undo a recorded decision, or ask an owner to where they may not do it themselves.
 * Opening loads a plan, and that plan steers the rest: it may be blocked, already waiting for an
 * owner's answer, or open to act on. Only in the last case do the reason field and the main button
 * show. Undoing or asking closes the dialog, while withdrawing an earlier request keeps it open
 * and loads the plan again.
 */
import { Undo2 } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { UndoPlan } from '../../model/undo/methods'
import { isReason, upperFirst } from '../../model/words'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { BlockedNote } from '../ui/blocked-note'
import { Button } from '../ui/button'
import { DialogFor } from '../ui/dialog-for'
import { Field } from '../ui/form/field'
import { FormTextArea } from '../ui/form/form-entries'
import { FormModal } from '../ui/form/form-modal'
import { useStep } from '../ui/form/use-saving'
import { YesNo } from '../ui/form/yes-no'
import { Skeleton } from '../ui/skeletons'
import { UndoEffects } from './undo-effects'

interface TakeBackDialogProps {
  /** what the module of the record calls it, such as `payroll.approval` */
  kind: string
  id: string
  open: boolean
  onClose(): void
  /**
   * Runs after an undo, a request to the owners and a withdrawal alike, so it doesn't prove that
   * anything is undone yet.
   */
  onDone?(): void
  label?: string
  /** when it is the right step; the name of the record without it */
  desc?: string | undefined
}

/** Undoes a recorded decision, or asks the owners to. */
export const TakeBackDialog = (props: TakeBackDialogProps) => (
  <DialogFor value={props.open ? props.id : undefined}>
    {(id, open) => <OpenDialog {...props} id={id} open={open} />}
  </DialogFor>
)

function OpenDialog({ kind, id, open, onClose, onDone, label = 'Undo', desc }: TakeBackDialogProps) {
  const { data: plan, error, reload } = useLoaded(() => rpc('undo.plan', kind, id))
  const [reason, setReason] = useState('')
  // Stays undefined until the question is answered, as “No” is an answer too and must not look
  // like a missing one.
  const [yes, setYes] = useState<boolean>()
  const { busy, step } = useStep()
  const asks = plan?.can === 'ask'
  // While this is false there is nothing left to cancel, so the outline button reads “Close” once
  // the plan is there.
  const isOpen = plan && !plan.blocked && !plan.waiting

  // The plan's own `asks` is a question to the user and is renamed, as the outer `asks` says
  // whether an owner has to be asked.
  async function undo({ title, needsApproval, asks: question }: UndoPlan) {
    // Spread as a last argument only if the plan has a question: a “No” sends kind, id, reason and
    // `false`, a plan without one sends just the first three.
    const answer = question ? [yes] : []
    // The toasts sit inside the step, after the awaited call, so a call that throws never
    // announces success.
    const done = await step('undo', async () => {
      if (asks) toast.success(askedText((await rpc('undo.ask', kind, id, reason.trim(), ...answer)).owners))
      else {
        await rpc('undo.now', kind, id, reason.trim(), ...answer)
        // The wording goes by the plan loaded earlier, not by the reply: with a second approval
        // due, nothing may be called undone yet.
        toast.success(needsApproval ? `Waits for a second person’s approval: ${title}.` : `Undone: ${title}.`)
      }
    })
    // After a failure the dialog stays open with the reason still in it, ready for another try.
    if (!done) return
    onDone?.()
    onClose()
  }

  async function withdraw(request: string) {
    const done = await step('withdraw', () => rpc('undo.withdraw', request))
    if (!done) return
    toast.success('Withdrawn.')
    // The loaded plan still holds the withdrawn request, so it is read again; without a `waiting`
    // or `blocked` in the new one, the form comes back.
    void reload()
    onDone?.()
  }

  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={asks && !plan.blocked ? 'Ask an owner to undo' : label}
      desc={desc ?? (plan && upperFirst(plan.title))}
      footer={
        <>
          <Button variant="outline" onClick={onClose}>
            {plan && !isOpen ? 'Close' : 'Cancel'}
          </Button>
          {plan?.waiting?.mine && (
            <Button
              variant="outline"
              disabled={Boolean(busy)}
              onClick={() => plan.waiting && withdraw(plan.waiting.id)}
            >
              Withdraw my request
            </Button>
          )}
          {isOpen && (
            <Button
              disabled={Boolean(busy) || !isReason(reason) || Boolean(plan.asks && yes === undefined)}
              onClick={() => undo(plan)}
            >
              {!asks && <Undo2 />}
              {asks ? 'Ask an owner' : label}
            </Button>
          )}
        </>
      }
    >
      {error && (
        <p role="alert" className="text-bad text-sm">
          {error}
        </p>
      )}
      {!plan && !error && <Skeleton className="h-28" />}
      {plan?.blocked && <BlockedNote text={plan.blocked} />}
      {plan && !plan.blocked && (
        <>
          {plan.waiting && <WaitingNote {...plan.waiting} />}
          <UndoEffects plan={plan} />
          {!plan.waiting && (
            <Field
              label={asks ? 'Why should it be undone?' : 'Why undo it?'}
              hint={asks ? "The owners see this, and you'll hear their answer." : 'Kept with the record.'}
            >
              <FormTextArea
                rows={2}
                placeholder="For example: the wrong person was picked as chair"
                value={reason}
                onChange={setReason}
              />
            </Field>
          )}
          {isOpen && plan.asks && <YesNo question={plan.asks} value={yes} onChange={setYes} />}
        </>
      )}
    </FormModal>
  )
}

/**
 * 0 owners gives the text about Approvals, 1 gives “the owner”, 2 gives “the 2 owners”.
 */
function askedText(owners: number) {
  if (!owners) return 'Asked. An owner will see it on Approvals.'
  return `Sent to ${owners === 1 ? 'the owner' : `the ${owners} owners`}. You'll hear when they answer.`
}

const WaitingNote = ({ mine, by, reason }: NonNullable<UndoPlan['waiting']>) => (
  <p className="rounded-md bg-warn-soft p-3 text-sm">
    {mine ? 'You asked' : `${by} asked`} an owner to undo this: “{reason}”. It waits for their answer.
  </p>
)
