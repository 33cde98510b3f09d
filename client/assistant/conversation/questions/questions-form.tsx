/*
 * Shows the questions of one ask as a form and hands all answers back together, as strings in the
 * order of the questions. The picks are the only state, one entry for each question's place, and a
 * change goes through `pick`, which also passes the new list to `keepPicks`. The answers are
 * derived from the picks on each render, and whether one is still empty decides which buttons can
 * be used.
 */
import { ArrowUp } from 'lucide-react'
import { useState } from 'react'
import type { VexoAsk } from '../../../../model/assistant/conversation'
import { pluralWord } from '../../../../model/words'
import { Button } from '../../../ui/button'
import { VexoMark } from '../../../ui/vexo-mark'
import { answerOf, firstPicks, keepPicks, NO_PICKS, type Picks } from './picks'
import { QuestionField } from './question-field'

interface QuestionsFormProps {
  ask: VexoAsk
  busy: boolean
  onSend(answers: string[]): void
}

export function QuestionsForm({ ask, busy, onSend }: QuestionsFormProps) {
  const { questions } = ask
  // The first picks are read on mount only: another `ask` given to the same mounted form would
  // keep the old ones.
  const [picks, setPicks] = useState(() => firstPicks(ask))
  const pick = (place: number, changed: Picks) => {
    // `with` copies the list, so React sees a new array and renders again.
    const next = picks.with(place, changed)
    setPicks(next)
    keepPicks(ask, next)
  }
  const answers = picks.map(answerOf)
  // An empty answer counts as open: `['Yes', '']` is not whole, so the submit button stays
  // disabled.
  const isWhole = answers.every(Boolean)
  // Where no question has options there is nothing to recommend from, so the second button is left
  // out.
  const hasPicks = questions.some(({ options }) => options.length)
  return (
    <div
      role="group"
      aria-label="Vexo's questions"
      className="rounded-lg border border-violet/45 bg-card shadow-raised"
    >
      <p className="flex items-center gap-2 px-3.5 pt-3 font-semibold text-sm">
        <VexoMark size={14} />
        {questions.length === 1
          ? 'One question before I start'
          : `${questions.length} questions before I start`}
      </p>
      <form
        onSubmit={event => {
          event.preventDefault()
          // The same condition as on the button, kept here for a submit event that does not come
          // from a click.
          if (isWhole && !busy) onSend(answers)
        }}
      >
        <div className="divide-y divide-line px-3.5">
          {questions.map((question, place) => (
            <QuestionField
              key={place}
              question={question}
              picks={picks[place] ?? NO_PICKS}
              onPick={changed => pick(place, changed)}
              disabled={busy}
            />
          ))}
        </div>
        <div className="flex flex-wrap gap-2 border-line border-t px-3.5 py-3">
          <Button type="submit" size="sm" disabled={busy || !isWhole}>
            <ArrowUp aria-hidden="true" />
            Send {pluralWord(questions.length, 'answer')}
          </Button>
          {!isWhole && hasPicks && (
            <Button
              size="sm"
              variant="outline"
              title="Anything you haven't answered goes to your recommendation"
              disabled={busy}
              onClick={() => onSend(answers)}
            >
              Use your picks for the rest
            </Button>
          )}
        </div>
      </form>
    </div>
  )
}
