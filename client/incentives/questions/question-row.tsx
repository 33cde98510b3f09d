/*
 * Shows one question with its month, the line it is about, its state and any answer. It serves
 * both the list of everybody's questions and a single person's statement, which differ in whether
 * the name and the state are worth showing. Each row holds its own answer dialog; sending closes
 * that dialog first and then calls `onAnswered`, on which the parent loads again and the row gets
 * its new status.
 */
import { useState } from 'react'
import { dayOfMoment, shortDay } from '../../../model/dates'
import type { IncentiveQuestion } from '../../../model/incentives/statement'
import { monthText } from '../../../model/incentives/words/month-text'
import { firstName } from '../../../model/names'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { FormModal } from '../../ui/form/form-modal'
import { OutsideText } from '../../ui/outside-text'
import { Taka } from '../taka'
import { AnswerForm } from './answer-form'

interface QuestionRowProps {
  question: IncentiveQuestion
  /**
   * Not enough by itself: the button also needs the question to be open, so an answered one can't
   * be answered again from here.
   */
  canAnswer: boolean
  onAnswered(): void
  /** where questions of several people stand together */
  showsName?: boolean
  /** false where all that stand together wait, or are answered */
  showsState?: boolean
}

/** A question about a statement, and what was answered. */
export function QuestionRow({
  question,
  canAnswer,
  onAnswered,
  showsName = false,
  showsState = true,
}: QuestionRowProps) {
  const [isAnswering, setAnswering] = useState(false)
  const { name, month, raisedAt, status, line, answer, resolvedBy } = question
  const isOpen = status === 'Open'
  const stopAnswering = () => setAnswering(false)
  return (
    <div className="px-4 py-3.5">
      <p className="flex flex-wrap items-center gap-x-2 gap-y-1">
        {showsName && <span className="font-medium">{name}</span>}
        <span className="text-compact text-muted">
          {monthText(month)} · asked {shortDay(dayOfMoment(raisedAt))}
        </span>
        <StateBadge question={question} showsState={showsState} />
      </p>
      {line && (
        <p data-vexo-money="" className="mt-1 text-compact text-muted">
          About: {line}
        </p>
      )}
      <OutsideText className="mt-1 block whitespace-pre-line break-words">{question.question}</OutsideText>
      {!isOpen && (
        <div className="mt-2.5 rounded-md bg-surface px-3 py-2.5 text-sm">
          <p className="whitespace-pre-line break-words">
            {resolvedBy}: {answer}
          </p>
          <Correction question={question} />
        </div>
      )}
      {isOpen && canAnswer && (
        <Button
          variant="outline"
          size="sm"
          data-tour="q-answer"
          className="mt-2.5"
          onClick={() => setAnswering(true)}
        >
          Answer
        </Button>
      )}
      <FormModal
        open={isAnswering}
        onClose={stopAnswering}
        title={`Answer ${firstName(name)}`}
        desc={<OutsideText>{question.question}</OutsideText>}
      >
        <AnswerForm question={question.id} onClose={stopAnswering} onAnswered={onAnswered} />
      </FormModal>
    </div>
  )
}

function StateBadge({
  question: { status, late },
  showsState,
}: Required<Pick<QuestionRowProps, 'question' | 'showsState'>>) {
  // Comes before the `showsState` check so that a late question is marked even in the waiting
  // list, where the plain badge would say the same on each row.
  if (status === 'Open' && late) return <Badge tone="bad">Waiting over 7 days</Badge>
  if (!showsState) return null
  return status === 'Open' ? <Badge tone="info">Waiting</Badge> : <Badge tone="good">Answered</Badge>
}

function Correction({ question: { adjustment, adjustMonth } }: Pick<QuestionRowProps, 'question'>) {
  // Covers a missing correction and a zero one alike, so neither prints an amount. Below, the sign
  // is written by hand and the amount made positive: -250 gives a minus followed by 250, not two
  // signs.
  if (!adjustment) return null
  return (
    <p className="mt-1 font-semibold">
      {adjustment > 0 ? '+' : '−'}
      <Taka amount={Math.abs(adjustment)} /> added to {monthText(adjustMonth)}
    </p>
  )
}
