/*
 * Draws one setup question: its place in the section, the heading with its reason, any earlier
 * answer, the form that takes the answer, and what it sets up. The words and the form come from
 * questionOf, while the row brings the answer and the data saved before.
 */
import { Check, Sparkles } from 'lucide-react'
import { ANSWER_LABELS, type SetupModule } from '../../../model/setup/setup'
import { Card } from '../../ui/layout'
import { questionOf } from './questions'
import { keyOf, type SetupRow } from './rows'
import { sectionLabel } from './setup-step-list'
import type { StepProps } from './step-props'

interface QuestionCardProps extends Pick<StepProps, 'state' | 'busy' | 'answer'> {
  module: SetupModule
  rows: SetupRow[]
  row: SetupRow
}

/**
 * What is left in step is state, busy and answer, which go on to Body unchanged.
 */
export function QuestionCard({ module, rows, row, ...step }: QuestionCardProps) {
  const { q, why, unlocks = [], Body } = questionOf(row)
  // Counts within the section: after four basics, the first of eight money rows reads "1 of 8",
  // not "5 of 12". indexOf compares by identity, so row must be an object out of rows; a copy
  // would read 0.
  const ofSection = rows.filter(({ section }) => section === row.section)
  // The heading has keyOf(row) as its id and takes focus from code only, which is how the flow
  // moves the keyboard to a new question.
  return (
    <Card className="vkx-fade-in p-5 sm:p-7">
      <p className="text-muted text-xs">
        {sectionLabel(row, module)} · {ofSection.indexOf(row) + 1} of {ofSection.length}
        {!row.required && ' · Optional'}
      </p>
      <h2
        id={keyOf(row)}
        tabIndex={-1}
        className="mt-2 font-semibold text-xl tracking-[-0.01em] outline-none"
      >
        {q}
      </h2>
      <p className="mt-1 text-muted text-sm">{why}</p>
      {row.state && (
        <p className="mt-3 inline-flex items-center gap-1.5 rounded-full bg-good-soft px-3 py-1 text-compact text-good">
          <Check className="size-3.5" aria-hidden="true" />
          Answered: {ANSWER_LABELS[row.state]}. Change it below if you like.
        </p>
      )}
      <div className="mt-6 grid grid-cols-1 gap-5">
        <Body {...step} saved={row.data} />
      </div>
      {unlocks.length > 0 && (
        <div className="mt-6 flex flex-wrap items-center gap-2 border-line border-t pt-4 text-muted text-xs">
          Sets up
          {unlocks.map(part => (
            <span
              key={part}
              className="inline-flex items-center gap-1 rounded-full bg-surface px-2.5 py-1 text-foreground"
            >
              <Sparkles className="size-3 text-violet-ink" aria-hidden="true" />
              {part}
            </span>
          ))}
        </div>
      )}
    </Card>
  )
}
