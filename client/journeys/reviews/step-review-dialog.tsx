/*
 * Lets a reviewer approve one item or send it back. For a checkpoint the joiner's plan is loaded
 * first, to show the steps it depends on; logged evidence follows where there is some, and the
 * decision comes last. Both kinds of item are decided by the same server call and differ only in
 * their words. The dialog doesn't close itself after a decision: `onDone` has to see to that.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { StepEvidence, StepToReview } from '../../../model/journeys/plan'
import { rpc } from '../../core/rpc'
import { timeAgo } from '../../core/time-ago'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { DialogFor } from '../../ui/dialog-for'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { Card, Row } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { StepStatusBadge } from '../status-badges'
import { stepsBefore } from '../steps/plan-steps'

interface StepReviewDialogProps {
  /**
   * Undefined means there is nothing to review, and keeps the dialog closed.
   */
  item: StepToReview | undefined
  onClose(): void
  onDone(): void
}

/** A joiner's finished step, or a checkpoint to sign. */
export const StepReviewDialog = ({ item, onClose, onDone }: StepReviewDialogProps) => (
  <DialogFor value={item}>
    {(item, open) => (
      <FormModal
        open={open}
        onClose={onClose}
        wide
        title={item.title}
        desc={`${item.name} · ${item.kind === 'gate' ? 'sign-off' : `finished ${timeAgo(item.task.doneAt)}`}`}
      >
        {item.kind === 'gate' && <NeededSteps item={item} />}
        {item.task.evidence.length > 0 && <Evidence evidence={item.task.evidence} />}
        <Decision item={item} onDone={onDone} />
      </FormModal>
    )}
  </DialogFor>
)

/** What a checkpoint waits for. It can be signed as well where that can't be read. */
function NeededSteps({ item: { pid, name, task } }: { item: StepToReview }) {
  // The item carries only its own step, so the whole plan is needed to find the steps named in
  // `deps`. It is loaded again when `pid` changes.
  const { data, failure } = useLoaded(() => rpc('onb.plan', pid), [pid], { live: false })
  // Empty while loading, after a failure and for a checkpoint without `deps`. The section is left
  // out then, and the decision below doesn't depend on it.
  const steps = data?.plan ? stepsBefore(data.plan, task) : []
  // A gate that has no entry in `SIGNED` gives undefined here, and no sentence is shown. The `?.`
  // is needed although the type promises a function for every key.
  const opens = SIGNED[task.gate]?.(name)
  return (
    <>
      {!data && !failure && <Loading label="Loading their steps" className="min-h-24" />}
      {steps.length > 0 && (
        <section className="grid gap-2">
          <h3 className="font-medium text-compact">What this needs</h3>
          <Card>
            {steps.map(({ id, title, status, late }) => (
              <Row key={id}>
                <span className="min-w-0 grow text-sm">{title}</span>
                <StepStatusBadge status={status} late={late} />
              </Row>
            ))}
          </Card>
        </section>
      )}
      {opens && <p className="text-muted text-sm">{opens}</p>}
    </>
  )
}

/** What comes of signing a checkpoint, by what it opens. */
const SIGNED: Record<string, (name: string) => string> = {
  L: name => `Signing lets ${name} call live leads on their own. Their target starts and steps up weekly.`,
  W: name => `Signing opens the rest of VexoKX for ${name}.`,
}

/**
 * The entries are only shown, without state of their own, so the index will do as key. Line breaks
 * typed into a note are kept by `whitespace-pre-line`.
 */
const Evidence = ({ evidence }: { evidence: StepEvidence[] }) => (
  <section className="grid gap-2">
    <h3 className="font-medium text-compact">What they logged</h3>
    <ul className="grid gap-1.5 rounded-md bg-surface p-4 text-sm">
      {evidence.map((entry, index) => (
        <li key={index} className="whitespace-pre-line">
          {loggedText(entry)}
          <span className="text-muted"> · {timeAgo(entry.at)}</span>
        </li>
      ))}
    </ul>
  </section>
)

/**
 * Joins whatever was filled in: a name "Rahim" with the outcome "demo booked" gives "With Rahim ·
 * demo booked". An entry with none of the parts reads "Marked done".
 */
function loggedText({ e }: StepEvidence) {
  // The score is compared with undefined, not tested for truth, so a score of 0 still shows as
  // "(0%)".
  const parts = [
    e.with && `With ${e.with}`,
    e.outcome,
    e.note,
    e.auto && `Course ${e.auto}${e.score === undefined ? '' : ` (${e.score}%)`}`,
  ]
  return parts.filter(Boolean).join(' · ') || 'Marked done'
}

function Decision({ item, onDone }: { item: StepToReview; onDone(): void }) {
  // One note serves both buttons, so it is sent along with an approval too.
  const [note, setNote] = useState('')
  const { busy, error, save } = useSaving()
  const isSignOff = item.kind === 'gate'
  // Both buttons come through here, with their own decision and toast. What the reviewer sees of a
  // failed call is `error` in the footer, next to the note.
  const decide = (decision: 'approve' | 'send back', done: string) =>
    save(
      () => rpc('onb.task.review', item.task.id, decision, note, item.since),
      () => {
        toast.success(done)
        onDone()
      },
    )
  return (
    <>
      <Field label="Note" hint="Needed when you send it back: say what to fix.">
        <FormTextArea value={note} onChange={setNote} maxLength={2000} />
      </Field>
      <DialogFooter error={error}>
        <Button
          variant="outline"
          disabled={busy}
          onClick={() => decide('send back', 'Sent back with your note')}
        >
          Send back
        </Button>
        <Button
          disabled={busy}
          onClick={() =>
            decide(
              'approve',
              isSignOff ? `${item.name} passed: ${item.title}` : 'Approved. Their next step is open.',
            )
          }
        >
          {isSignOff ? 'Sign off' : 'Approve'}
        </Button>
      </DialogFooter>
    </>
  )
}
