/*
 * Lists auto-marked questions with how many answered, how many were right and how well each tells
 * strong applicants from weak ones. The chosen order lives in the card's state; the sorting, the
 * badges and the tone of the last figure come from shared helpers. A click on a row drills to the
 * job and step the question belongs to, not to the question itself.
 */
import { useState } from 'react'
import type { QuestionFigures } from '../../../model/hiring/analytics'
import { Badge } from '../../ui/badge'
import { ChartCard } from '../../ui/charts/chart-card'
import { Meter } from '../../ui/charts/meter'
import { mergeClasses } from '../../ui/merge-classes'
import { SelectField } from '../../ui/select-field'
import { countText, percentText } from '../kit/figure-texts'
import {
  QUESTION_ORDERS,
  type QuestionOrder,
  questionBadge,
  sortQuestions,
  tellingTone,
} from './sort-questions'
import type { Drill } from './use-analytics'

/**
 * Applied after sorting, so the order decides which 30 appear: with 45 questions, 15 are left out
 * of the rows. The table is built from the full list, in the order it was passed in.
 */
const SHOWN = 30
/**
 * Keyed by the flag values in the figures and used for the table alone; the rows take their
 * wording from questionBadge.
 */
const FLAGS = { easy: 'Too easy', hard: 'Too hard' }

/** Each question that the service marks, those to rewrite first. */
export function QuestionsCard({ questions, drill }: { questions: QuestionFigures[]; drill: Drill }) {
  // Starts with flagged questions, so the row limit doesn't hide them behind others under the
  // default order.
  const [order, setOrder] = useState<QuestionOrder>('flag')
  return (
    <ChartCard
      title="Each auto-marked question"
      desc="Rewrite anything flagged, or that tells strong from weak under 0.2."
      actions={
        <SelectField
          aria-label="Sort questions"
          value={order}
          onChange={event => setOrder(event.target.value as QuestionOrder)}
        >
          {Object.entries(QUESTION_ORDERS).map(([id, label]) => (
            <option key={id} value={id}>
              {label}
            </option>
          ))}
        </SelectField>
      }
      table={{
        cols: ['Question', 'Answered', '% right', 'Tells strong from weak', 'Avg seconds', 'Flag'],
        rows: questions.map(({ q, n, pctRight, discrimination, avgSeconds, flag }) => [
          ...[q, n, percentText(pctRight), discrimination ?? '–', avgSeconds ?? '–', flag ? FLAGS[flag] : ''],
        ]),
      }}
    >
      {questions.length === 0 && <p className="text-muted text-sm">No auto-marked answers yet.</p>}
      {sortQuestions(questions, order)
        .slice(0, SHOWN)
        .map(question => (
          <QuestionRow
            key={`${question.jobId} ${question.blockId}`}
            question={question}
            onClick={() => drill({ job: question.jobId, step: question.stepId })}
          />
        ))}
    </ChartCard>
  )
}

/**
 * The whole row is one button, so nothing clickable should be nested in it. A null share of right
 * answers draws an empty meter while percentText still receives the null. Average seconds are left
 * out only when null, so 0 still shows. The last figure is rounded for display, 0.187 to "0.19",
 * but its tone is worked out from the question itself.
 */
function QuestionRow({ question, onClick }: { question: QuestionFigures; onClick(): void }) {
  const { q, n, avgSeconds, pctRight, discrimination, flag } = question
  const badge = questionBadge(question)
  return (
    <button
      type="button"
      onClick={onClick}
      className="viz-pick no-hit grid w-full grid-cols-[1fr_auto] items-center gap-x-4 gap-y-2 border-line border-t py-3 text-left text-compact first:border-t-0 md:grid-cols-[1fr_9rem_7.5rem_5rem]"
    >
      <span className="min-w-0 max-md:col-span-full">
        <span className="line-clamp-2">{q}</span>
        <span className="text-muted text-xs">
          {countText(n)} answered{avgSeconds !== null && ` · ${avgSeconds} s`}
        </span>
      </span>
      <Meter
        className="max-md:col-span-full"
        label="Right"
        value={pctRight ?? 0}
        max={100}
        valueText={percentText(pctRight)}
        tone={flag ? 'warn' : 'accent'}
      />
      <span className={mergeClasses('num md:text-right', tellingTone(question))}>
        {discrimination?.toFixed(2) ?? '–'} tells apart
      </span>
      <span className="text-right">{badge && <Badge tone={badge.tone}>{badge.text}</Badge>}</span>
    </button>
  )
}
