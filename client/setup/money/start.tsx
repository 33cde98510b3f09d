/*
 * Asks how the company brings its past into the books. The choice is saved as `how` with the start
 * step, where firstBooks, isDayNeeded and Opening read it later to suggest a start date, ask for
 * the incorporation day or word a hint.
 */
import { useState } from 'react'
import type { StartAnswer } from '../../../model/setup/setup'
import { AnswerButtons } from '../flow/answer-buttons'
import { ChoiceCards } from '../flow/choice-cards'
import type { StepProps } from '../flow/step-props'

const WAYS: Record<StartAnswer['how'], { title: string; desc: string; badge?: string }> = {
  new: { title: "We're a new company", desc: 'Nothing to bring in: the books start from the first day.' },
  catchup: {
    title: 'Catch up from our bank statements',
    desc: 'Upload statements; every line becomes an entry you approve.',
    badge: 'Recommended',
  },
  tb: {
    title: 'Our accountant has a trial balance',
    desc: 'Start from their balances on a date, then carry on here.',
  },
  not_sure: { title: 'Not sure', desc: "We'll pick the easiest way from your company's age." },
}

export function Start({ saved, busy, answer }: StepProps) {
  // An earlier answer wins; without one the recommended card is preselected, so Continue can be
  // pressed right away.
  const [how, setHow] = useState(saved.how ?? 'catchup')
  return (
    <>
      <ChoiceCards label="How you start" choices={WAYS} value={how} onChange={setHow} />
      <AnswerButtons label="Continue" busy={busy} answer={answer} onAnswer={() => answer('done', { how })} />
    </>
  )
}
