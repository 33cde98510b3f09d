/*
 * Shows what to practise in a mock call, the calls logged so far, and a form to log another. The
 * form goes through player.save and the list reads progress.mocks, so a new call appears once the
 * player's progress holds it. Without progress there is neither list nor form.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { MockLog } from '../../../../model/training/progress'
import { daysAgoText } from '../../../core/device-dates'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { Field } from '../../../ui/form/field'
import { FormInput, FormTextArea } from '../../../ui/form/form-entries'
import type { Tone } from '../../../ui/tones'
import { passesInRow } from '../../passes-in-row'
import type { PartProps } from './part-props'
import { QuestionHead } from './question-head'

/**
 * Keyed by every status of a log, so a status added to the model fails the type check until it
 * gets a look here.
 */
const LOOKS: Record<MockLog['status'], { label: string; tone: Tone }> = {
  Passed: { label: 'Passed', tone: 'good' },
  'Not yet': { label: 'Not yet', tone: 'warn' },
  'Pending review': { label: 'Waiting for score', tone: 'info' },
}

/** Calls that were practised with somebody, each logged for a reviewer. */
export function MockCallView({ part, player }: PartProps) {
  // The items double as list keys, so each should be worded differently.
  const { scenario, items = [] } = part.data
  const { progress, course, busy } = player
  // The form goes away only when the assignment has passed, so calls can be logged after the
  // course was sent in as well.
  const isOpen = progress && progress.assignment.status !== 'Passed'
  const [who, setWho] = useState('')
  const [note, setNote] = useState('')
  // This view doesn't call useUnsaved as QuestionView does, so what is typed here is sent by the
  // button and not handed over as a pending answer.
  const log = async () => {
    // When save gives back something falsy, both fields keep their text for another go. After a
    // success only the note is emptied, which leaves the name ready for the next call with the
    // same person.
    if (!(await player.save(part, { with: who, note }))) return
    setNote('')
    toast.success('Logged. Your reviewer will score it.')
  }
  return (
    <div className="grid gap-5">
      <QuestionHead part={part} />
      {scenario && (
        <p>
          Objection to practise: <b className="font-semibold">“{scenario}”</b>
        </p>
      )}
      <section className="text-sm">
        <p className="font-medium">What the reviewer checks</p>
        <ul className="mt-1 grid gap-1 text-muted">
          {items.map(item => (
            <li key={item}>· {item}</li>
          ))}
        </ul>
        <p className="mt-3">{passesInRow(course.rules.consecutive)} and this step is done.</p>
      </section>
      {progress && progress.mocks.length > 0 && (
        <ol className="grid gap-2 text-sm">
          {progress.mocks.map(({ id, answer, at, status }, place) => (
            <li key={id} className="flex items-center gap-3">
              <span className="num text-muted">{place + 1}</span>
              <span className="min-w-0 grow truncate">
                With {answer.with || 'someone'} · {daysAgoText(at)}
              </span>
              <Badge tone={LOOKS[status].tone}>{LOOKS[status].label}</Badge>
            </li>
          ))}
        </ol>
      )}
      {isOpen && (
        <section className="grid gap-4 rounded-lg border border-line p-4">
          <h3 className="font-medium text-sm">Log a mock call you just did</h3>
          <Field label="Who played the merchant">
            <FormInput value={who} maxLength={120} placeholder="Your buddy or manager" onChange={setWho} />
          </Field>
          <Field label="Note" optional>
            <FormTextArea rows={2} maxLength={2000} value={note} onChange={setNote} />
          </Field>
          <p>
            <Button disabled={busy || !who.trim()} onClick={log}>
              Send for scoring
            </Button>
          </p>
        </section>
      )}
    </div>
  )
}
