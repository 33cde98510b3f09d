/*
 * Lists the papers a company should have and records for each whether it is there, to be asked for
 * or missing. `file` gives the rows and says which papers are already held; the choices are kept
 * by paper key and sent together. No row is required, so a checklist may be saved partly filled.
 */
import { Check } from 'lucide-react'
import { useState } from 'react'
import {
  type ChecklistAnswer,
  PAPER_ANSWERS,
  PAPER_LABELS,
  type PaperAnswer,
} from '../../../model/setup/setup'
import { ChoicePills } from '../../ui/form/choice-pills'
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'

const CHOICES = Object.entries(PAPER_ANSWERS) as [Exclude<PaperAnswer, ''>, string][]

export function Checklist({ state: { file }, saved, busy, answer }: StepProps) {
  // A paper that is held starts as 'have' whatever was saved, then comes the saved choice, then
  // ''. The function runs only on the first render, so a later change of `file` doesn't reset the
  // choices.
  const [items, setItems] = useState<ChecklistAnswer['items']>(() =>
    Object.fromEntries(file.map(({ key, have }) => [key, have ? 'have' : (saved.items?.[key] ?? '')])),
  )
  // An empty choice doesn't count: with one paper held, one saved choice and three untouched, the
  // button says 2 of 5.
  const chosen = file.filter(({ key }) => items[key]).length
  return (
    <>
      <ul className="divide-y divide-line rounded-lg border border-line">
        {file.map(({ key, have }) => (
          <li key={key} className="flex flex-wrap items-center justify-between gap-x-4 gap-y-2 px-4 py-3">
            <span className="flex min-w-0 items-center gap-2 text-sm">
              {have && <Check className="size-4 shrink-0 text-good" aria-hidden="true" />}
              {PAPER_LABELS[key]}
              {have && <span className="text-compact text-muted">in Documents</span>}
            </span>
            <ChoicePills
              label={PAPER_LABELS[key]}
              size="sm"
              dropdown={false}
              items={CHOICES}
              value={items[key] || undefined}
              onChange={choice => setItems({ ...items, [key]: choice })}
            />
          </li>
        ))}
      </ul>
      <AnswerButtons
        label={`Save the checklist (${chosen} of ${file.length})`}
        busy={busy}
        answer={answer}
        note="Anything you mark Ask for it or Don't have stays on Documents' home as a to-do."
        onAnswer={() => answer('done', { items })}
      />
    </>
  )
}
