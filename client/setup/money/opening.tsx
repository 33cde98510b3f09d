/*
 * Asks for the opening balances, which are entered in a sheet over the question, or lets a new
 * company say that it has none. The first card and the main button both open that sheet, and the
 * question is answered once the sheet reports a save. Closing it without saving leaves the
 * question as it was.
 */
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import { setupStepData } from '../../../model/setup/setup'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { OpeningBalancesSheet } from '../../money'
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'

export function Opening({ state, busy, answer }: StepProps) {
  // Needed for the start date in the text alone, so the question is usable before it loads and if
  // it fails; neutral words stand in for the date meanwhile.
  const { data: books } = useLoaded(() => rpc('acc.setup.get'), [], { live: false })
  const [isEntering, setEntering] = useState(false)
  // Adds a hint to the second card if the user said earlier that the company is new. It doesn't
  // choose for them.
  const isNew = setupStepData(state, 'money', 'start').how === 'new'
  const start = books?.books_from ? shortDate(books.books_from) : 'the day your books start'
  return (
    <>
      <div className="grid gap-3 sm:grid-cols-2">
        <Way
          title="Enter the balances"
          desc={`What each place held on ${start}. Not sure where it came from? Say so: it's kept "to confirm".`}
          disabled={busy}
          onClick={() => setEntering(true)}
        />
        <Way
          title="Nothing yet"
          desc={`A new company that starts at zero.${isNew ? ' (Matches what you told us.)' : ''}`}
          disabled={busy}
          onClick={() => answer('na')}
        />
      </div>
      <AnswerButtons
        label="Enter balances"
        others={['later']}
        busy={busy}
        answer={answer}
        note="An estimate is fine now: it shows as to confirm, and only the year-end close waits for it."
        onAnswer={() => setEntering(true)}
      />
      <OpeningBalancesSheet
        open={isEntering}
        onClose={() => setEntering(false)}
        onSaved={() => answer('done')}
      />
    </>
  )
}

/**
 * What isn't text is spread onto the button, so `disabled` and `onClick` reach it directly.
 */
const Way = ({
  title,
  desc,
  ...button
}: {
  title: string
  desc: string
  disabled: boolean
  onClick(): void
}) => (
  <button
    type="button"
    {...button}
    className="rounded-lg border border-line-strong bg-card px-4 py-3.5 text-left enabled:hover:bg-hover disabled:opacity-60"
  >
    <span className="block font-medium text-sm">{title}</span>
    <span className="mt-0.5 block text-compact text-muted">{desc}</span>
  </button>
)
