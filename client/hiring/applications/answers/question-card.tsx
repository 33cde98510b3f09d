/*
 * Shows one assessment question with its answer, score and signs of how the answering went. The
 * header comes from the block, so it appears for unanswered questions too. The badge, the answer's
 * body and the line below need an answer. The body is wrapped in data-vexo-outside, which leaves
 * the question and its guide outside that mark.
 */
import { TriangleAlert } from 'lucide-react'
import type { MarkedAnswer } from '../../../../model/hiring/review'
import { STEP_BLOCK_KINDS, type StepBlock } from '../../../../model/hiring/steps'
import { toTenth } from '../../../../model/numbers'
import { Badge } from '../../../ui/badge'
import { MetaLine } from '../../../ui/layout'
import { TONES } from '../../../ui/tones'
import { BLOCK_ICONS, BLOCK_TONES } from '../../kit/looks'
import { AnswerBody } from './answer-body'

interface QuestionCardProps {
  block: StepBlock
  place: number
  answer: MarkedAnswer | undefined
}

/**
 * The place is shown as given, so the caller does the numbering.
 */
export function QuestionCard({ block, place, answer }: QuestionCardProps) {
  const { type, q, guide } = block
  const Icon = BLOCK_ICONS[type]
  // Without an answer, or with one that has no maxScore, there is no badge. A missing autoScore
  // counts as 0. The badge turns good from a rounded 50 percent: 1 of 2 is good, while 1 of 3
  // gives 33 and is bad.
  const { autoScore = 0, maxScore } = answer ?? {}
  return (
    <article className="rounded-lg border border-line bg-card p-4 md:p-5">
      <header className="flex items-start gap-3">
        <span className={`grid size-9 shrink-0 place-items-center rounded-md ${TONES[BLOCK_TONES[type]]}`}>
          <Icon className="size-4" aria-hidden="true" />
        </span>
        <div className="min-w-0 grow">
          <p className="text-compact text-muted">
            <span className="num">{place}</span>
            {'\u2002'}
            {STEP_BLOCK_KINDS[type].label}
          </p>
          <h3 className="font-medium">{q}</h3>
          {guide && (
            <p className="mt-1 text-compact text-muted">
              <strong>Look for:</strong> {guide}
            </p>
          )}
        </div>
        {maxScore !== undefined && (
          <Badge tone={Math.round((autoScore / maxScore) * 100) >= 50 ? 'good' : 'bad'}>
            <span className="num">
              {toTenth(autoScore)}/{maxScore}
            </span>
          </Badge>
        )}
      </header>
      <div data-vexo-outside="" className="mt-4 text-sm">
        {answer ? <AnswerBody block={block} answer={answer} /> : <p className="text-muted">Not answered</p>}
      </div>
      {answer && <HowItWent answer={answer} />}
    </article>
  )
}

/**
 * Times under a minute are shown in whole seconds and longer ones in minutes, so 45 gives "45 s"
 * and 90 gives "1.5 min". A time of 0 and a single attempt leave false in the list instead of a
 * text.
 */
function HowItWent({ answer: { seconds, attempts, flags } }: { answer: MarkedAnswer }) {
  // A count that is 0 or missing yields a falsy entry, which the filter below removes. With tab at
  // 2 and paste at 0, just "Left the page 2×" remains.
  const signals = [flags.tab && `Left the page ${flags.tab}×`, flags.paste && `Pasted ${flags.paste}×`]
  return (
    <MetaLine
      className="mt-3"
      items={[
        seconds > 0 && (seconds < 60 ? `${Math.round(seconds)} s` : `${toTenth(seconds / 60)} min`),
        attempts > 1 && `${attempts} tries`,
        ...signals.filter(Boolean).map(signal => (
          <span key={signal} className="inline-flex items-center gap-1 text-warn">
            <TriangleAlert className="size-3.5" aria-hidden="true" />
            {signal}
          </span>
        )),
      ]}
    />
  )
}
