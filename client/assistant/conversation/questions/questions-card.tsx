import { useRef } from 'react'
import type { VexoAsk } from '../../../../model/assistant/conversation'
import { AskedQuestions } from './asked-questions'
import { QuestionsForm } from './questions-form'

interface QuestionsCardProps {
  ask: VexoAsk
  /** can be answered: its reply is done, and nothing followed */
  live: boolean
  /** a run goes on */
  busy: boolean
  /** one text for each question, empty for one left to the assistant */
  onSend(answers: string[]): void
}

/** What the assistant wants to know before it starts, and afterwards what it was told. */
export function QuestionsCard({ ask, live, busy, onSend }: QuestionsCardProps) {
  const card = useRef<HTMLDivElement>(null)
  const send = (answers: string[]) => {
    // the form goes, and the focus with it
    card.current?.focus({ preventScroll: true })
    onSend(answers)
  }
  return (
    <div ref={card} tabIndex={-1} className="outline-none">
      {live && !ask.answered ? (
        <QuestionsForm ask={ask} busy={busy} onSend={send} />
      ) : (
        <AskedQuestions ask={ask} />
      )}
    </div>
  )
}
