/*
 * Shows one waiting change as a sentence, with buttons to approve, decline or withdraw it. What
 * appears depends on the rights that come with the change; deciding goes before withdrawing, so a
 * viewer who may do both gets the decision. Declining takes two presses, the first of which opens
 * a field for a note. Every request runs through act, which reports success and tells the parent.
 */
import { Check, Undo2, X } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import { CHANGE_KINDS, type GradeChange } from '../../../model/grades/grade-change'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { useStep } from '../../ui/form/use-saving'
import { gradeTaka } from '../parts/amounts'

interface PendingChangeStripProps {
  change: GradeChange
  /**
   * Called after a request has succeeded. The strip doesn't alter the change it was given, so the
   * parent has to fetch it again or drop it.
   */
  onDone(): void
}

/** A promotion or an increment that waits, with what the viewer may do about it. */
export function PendingChangeStrip({ change, onDone }: PendingChangeStripProps) {
  const { id, kind, person, inBand, can } = change
  // One busy state covers all the buttons, so that an approval can't be followed by a decline
  // while it is still on its way.
  const { busy, step } = useStep()
  // Opens the note field and sends nothing. Closing it again keeps what was typed, since the note
  // lives in the strip and not in the field.
  const [declining, setDeclining] = useState(false)
  const [note, setNote] = useState('')
  // Runs one request under a name for the step. The work is passed as a function so that the
  // request starts inside the step, where busy is already looked after.
  const act = (name: string, work: () => Promise<unknown>, done: string) =>
    step(name, async () => {
      // If the request fails, the await throws and neither the message nor onDone follows, so
      // nobody is told of a success that didn't happen.
      await work()
      toast.success(done)
      onDone()
    })
  return (
    <div className="my-3 grid gap-3 rounded-md bg-surface px-3 py-3 text-sm">
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2">
        <p className="min-w-0 grow basis-96">
          <Badge tone={inBand ? 'info' : 'warn'} className="mr-2">
            {CHANGE_KINDS[kind]} waiting
          </Badge>
          {changeText(change)}
        </p>
        {can.decide ? (
          <>
            <Button
              variant="outline"
              size="sm"
              disabled={Boolean(busy)}
              aria-expanded={declining}
              onClick={() => setDeclining(!declining)}
            >
              <X />
              Decline
            </Button>
            <Button
              size="sm"
              disabled={Boolean(busy)}
              onClick={() =>
                act(
                  'approve',
                  () => rpc('grades.change.decide', [id], { approve: true }),
                  `${firstName(person.name)}: approved. The letter is in their Records.`,
                )
              }
            >
              <Check />
              Approve
            </Button>
          </>
        ) : (
          can.withdraw && (
            <Button
              variant="outline"
              size="sm"
              disabled={Boolean(busy)}
              onClick={() => act('withdraw', () => rpc('grades.change.withdraw', id), 'Withdrawn')}
            >
              <Undo2 />
              Withdraw
            </Button>
          )
        )}
      </div>
      {can.decide && declining && (
        <div className="flex flex-wrap items-end gap-2">
          <div className="min-w-0 grow basis-60">
            <Field label="Why not (they see this)">
              <FormInput value={note} onChange={setNote} placeholder="e.g. Next review cycle" />
            </Field>
          </div>
          <Button
            variant="outline"
            className="h-10"
            disabled={Boolean(busy)}
            onClick={() =>
              act(
                'decline',
                () => rpc('grades.change.decide', [id], { approve: false, note: note.trim() }),
                'Declined',
              )
            }
          >
            Decline it
          </Button>
        </div>
      )}
    </div>
  )
}

/** "To Senior Executive (E3) from 1 Jan 2027, ৳42,000 gross. Proposed by Tanvir Ahmed. “Leads the line.”" */
function changeText({ kind, title, to, effective, gross, by, reason }: GradeChange) {
  // A promotion names the new title and level, as in "To Senior Executive (E3)"; an increment
  // gives just the level, as in "On E3".
  const where = kind === 'promotion' ? `To ${title} (${to.level})` : `On ${to.level}`
  // The gross is null where there is no amount to show, and the whole clause goes, comma included.
  const pay = gross === null ? '' : `, ${gradeTaka(gross)} gross`
  // An empty reason adds nothing, because && then gives back the empty string itself.
  return `${where} from ${shortDate(effective)}${pay}. Proposed by ${by}.${reason && ` “${reason}”`}`
}
