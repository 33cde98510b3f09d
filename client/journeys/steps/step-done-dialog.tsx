/*
 * Marks a step as done, or logs one more time of a step that is counted. `wordsFor` derives the
 * title, button and toast from the step, and `DoneForm` holds what is typed and sends it. After
 * the server accepts, the form gives its feedback and then waits for the caller's `onDone`; a
 * refusal leaves the form as it was.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { type PlanStep, timesLogged } from '../../../model/journeys/plan'
import { celebrate } from '../../core/celebrate'
import { rpc } from '../../core/rpc'
import { DialogFor } from '../../ui/dialog-for'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { isCounted, isJoiners } from './plan-steps'

interface StepDoneDialogProps {
  /** none closes it */
  step: PlanStep | undefined
  /**
   * Nothing here clears `step` after a save; the caller does that in `onDone`, as `YoursToDo`
   * does.
   */
  onClose(): void
  onDone(): Promise<unknown>
}

/** How a step is marked done, or one more time of it noted. */
export const StepDoneDialog = ({ step, onClose, onDone }: StepDoneDialogProps) => (
  <DialogFor value={step}>
    {(step, open) => {
      const { title, desc } = wordsFor(step)
      return (
        <FormModal open={open} onClose={onClose} title={title} desc={desc}>
          <DoneForm step={step} onClose={onClose} onDone={onDone} />
        </FormModal>
      )
    }}
  </DialogFor>
)

function DoneForm({ step, onClose, onDone }: StepDoneDialogProps & { step: PlanStep }) {
  const [note, setNote] = useState('')
  const [company, setCompany] = useState('')
  const [outcome, setOutcome] = useState('')
  // What is left besides `save` is spread into the form, which shows the progress and the error.
  const { save, ...saving } = useSaving()
  const counted = isCounted(step)
  const { button, done } = wordsFor(step)
  // When the call is refused nothing after it runs: no toast, no `onDone`, and the typed text
  // stays.
  const send = async () => {
    // `company` and `outcome` go out as empty strings for a step that isn't counted, since their
    // fields aren't shown.
    const { plan } = await rpc('onb.task.done', step.id, { note, with: company, outcome })
    // This is the status of the whole plan, not of the step, so the celebration takes the toast's
    // place only when the plan is done.
    if (plan.status === 'Done') celebrate(FINISHED)
    else toast.success(done)
    await onDone()
  }
  return (
    <DialogForm {...saving} label={button} onSave={() => save(send, () => {})} onClose={onClose}>
      <AboutStep step={step} />
      {step.status === 'Sent back' && step.note && <NoteBox>Reviewer's note: {step.note}</NoteBox>}
      {counted && (
        <>
          <Field label="With whom" hint="The caller you listened with, or who ran the demo.">
            <FormInput value={company} onChange={setCompany} placeholder="Name" />
          </Field>
          <Field label="What happened">
            <FormInput
              value={outcome}
              onChange={setOutcome}
              placeholder="e.g. demo booked, not interested, call back"
            />
          </Field>
        </>
      )}
      <Field label={counted ? 'One thing you learned' : 'Note'} optional={!counted}>
        <FormTextArea value={note} onChange={setNote} />
      </Field>
    </DialogForm>
  )
}

/** What whoever designed the step says of it. */
const AboutStep = ({ step: { why, checklist } }: { step: PlanStep }) => (
  <>
    {why && <p className="text-sm">{why}</p>}
    {checklist.length > 0 && (
      <div className="rounded-md bg-surface px-4 py-3 text-sm">
        <p className="mb-1 font-medium text-compact">It should include</p>
        <ul className="grid list-disc gap-1 pl-4">
          {checklist.map(item => (
            <li key={item}>{item}</li>
          ))}
        </ul>
      </div>
    )}
  </>
)

const FINISHED = {
  title: 'Onboarding done',
  sub: 'Every step is finished. Welcome to the team, properly.',
  page: 'training.home',
}

/** What is asked for, and what to say once it's sent. */
function wordsFor(step: PlanStep) {
  // Only the joiner's own steps go to review. A step of owner 'M' with `review` set still says
  // "Mark done" and "Done".
  const isReviewed = isJoiners(step) && step.review
  const done = isReviewed ? 'Sent for review' : 'Done'
  if (isCounted(step)) {
    // Adds the time that is about to be logged. With 2 logged of 5, the title is "Log one (3 of
    // 5)" and the toast "Logged 3 of 5". With 4 logged, `time` equals `count`, so the toast is
    // "Done", or "Sent for review" where the step is reviewed.
    const time = timesLogged(step) + 1
    const progress = `${time} of ${step.count}`
    return {
      title: `Log one (${progress})`,
      desc: step.title,
      button: 'Log it',
      done: time < step.count ? `Logged ${progress}` : done,
    }
  }
  if (!isReviewed) return { title: step.title, button: 'Mark done', done }
  // Only the first entry of `reviewer` counts. An empty one, or a letter that `CHECKERS` lacks,
  // falls back to the manager's words.
  const desc = `${CHECKERS[step.reviewer[0] ?? ''] ?? CHECKERS.M} this, then the next step opens.`
  return { title: step.title, desc, button: 'Send for review', done }
}

/** By the letter of whoever comes first. */
const CHECKERS: Record<string, string> = {
  M: 'Your manager checks',
  A: 'The People admin checks',
  B: 'Your buddy checks',
  O: 'The owners check',
}
