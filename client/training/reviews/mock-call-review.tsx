/*
 * Lets a reviewer judge one practised call against a checklist. The answers are split into calls
 * still waiting and calls already judged; the reviewer picks a waiting one, ticks lines and
 * presses a button, and decide turns the ticks into scores for the shared useDecision form. That
 * form checks the two written remarks, sends everything and calls onDone.
 */
import { useState } from 'react'
import { isMock } from '../../../model/training/lessons'
import { daysAgoText } from '../../core/device-dates'
import { toggled } from '../../core/toggled'
import { Button } from '../../ui/button'
import { Checkbox } from '../../ui/checkbox'
import { DialogFooter } from '../../ui/dialog'
import { ChoicePills } from '../../ui/form/choice-pills'
import { passesInRow } from '../passes-in-row'
import type { ReviewProps } from './review-props'
import { useDecision } from './use-decision'
import { WellChangeFields } from './well-change-fields'

/** A call that was practised: every line of the checklist is met, or it isn't passed yet. */
export function MockCallReview({ work, onDone }: ReviewProps) {
  // Only waiting calls can be chosen; the judged ones feed the "Before" line, which lists them in
  // the order they came.
  const waiting = work.answers.filter(({ status }) => status === 'Pending review')
  const judged = work.answers.filter(({ status }) => status === 'Passed' || status === 'Not yet')
  // Without a mock block the checklist is empty and there is no reviewer note.
  const { items = [], reviewerNote } = work.blocks.find(isMock)?.data ?? {}
  // Starts on the first waiting call. With none waiting no call is found below, and both buttons
  // stay disabled.
  const [chosen, setChosen] = useState(waiting[0]?.id ?? '')
  const [ticked, setTicked] = useState<string[]>([])
  const form = useDecision(work.assignment.id, onDone)
  const call = waiting.find(({ id }) => id === chosen)
  // Pass needs every line ticked, while "Not yet" can be sent with any number of ticks. An empty
  // checklist counts as whole, because every() is true for an empty list.
  const isWhole = items.every(item => ticked.includes(item))
  // Each line is scored 1 or 0 under its own text: with lines A and B and only A ticked, it sends
  // { A: 1, B: 0 }. The second argument is the message shown once the call has succeeded.
  const decide = (decision: 'pass' | 'fail') =>
    form.decide(
      {
        decision,
        answerId: chosen,
        scores: Object.fromEntries(items.map(item => [item, ticked.includes(item) ? 1 : 0])),
      },
      decision === 'pass' ? 'Passed' : 'Marked not yet',
    )
  return (
    <>
      {waiting.length > 1 && (
        <ChoicePills
          label="Which call"
          items={waiting.map(({ id, at }, place) => [id, `Call ${place + 1} · ${daysAgoText(at)}`] as const)}
          value={chosen}
          onChange={setChosen}
        />
      )}
      {call?.answer.with && (
        <p className="text-sm">
          Played by {call.answer.with}
          {call.answer.note && ` · “${call.answer.note}”`}
        </p>
      )}
      <ul className="grid gap-1">
        {items.map(item => (
          <li key={item}>
            <label htmlFor={`check-${item}`} className="flex min-h-10 items-center gap-3 text-sm">
              <Checkbox
                id={`check-${item}`}
                checked={ticked.includes(item)}
                onCheckedChange={() => setTicked(toggled(ticked, item))}
              />
              {item}
            </label>
          </li>
        ))}
      </ul>
      <p className="text-compact text-muted">
        {judged.length > 0 &&
          `Before: ${judged.map(({ status }) => (status === 'Passed' ? 'pass' : 'not yet')).join(', ')}. `}
        {`${passesInRow(work.rules.consecutive)} completes this step.`}
      </p>
      {reviewerNote && (
        <p className="whitespace-pre-line rounded-md border border-line-strong border-dashed p-3 text-sm">
          {reviewerNote}
        </p>
      )}
      <WellChangeFields {...form} />
      {!isWhole && <p className="text-compact text-muted">Tick every line to pass.</p>}
      <DialogFooter error={form.error}>
        <Button variant="outline" disabled={form.busy || !call} onClick={() => decide('fail')}>
          Not yet
        </Button>
        <Button disabled={form.busy || !call || !isWhole} onClick={() => decide('pass')}>
          Pass
        </Button>
      </DialogFooter>
    </>
  )
}
