/*
 * Lets a reviewer read or hear somebody's answers and score them. The work's blocks are split into
 * those a person scores, shown with their answers, and auto-marked questions, shown only as a
 * count of right ones. The scored blocks supply the lines for ScoreLines, whose picks are kept
 * here. On a decision, scores and note join the remarks held by useDecision, which sends them.
 */
import { useState } from 'react'
import type { CourseBlock } from '../../../model/training/blocks'
import { isAutoMarked, isMock, isPersonScored } from '../../../model/training/lessons'
import { type LineScores, scoredLines } from '../../../model/training/marking'
import type { ReviewedAnswer } from '../../../model/training/review'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { Disclosure } from '../../ui/form/disclosure'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import type { ReviewProps } from './review-props'
import { ScoreLines } from './score-lines'
import { useDecision } from './use-decision'
import { WellChangeFields } from './well-change-fields'

/** Written and spoken answers, scored line by line. */
export function ScoredReview({ item, work, onDone }: ReviewProps) {
  // Starts empty and is keyed by line name, so a missing key means a line not scored yet.
  const [scores, setScores] = useState<LineScores>({})
  const [note, setNote] = useState('')
  const form = useDecision(work.assignment.id, onDone)
  // Mock calls are taken out because they have their own checklist form.
  const judged = work.blocks.filter(block => isPersonScored(block) && !isMock(block))
  const questions = work.blocks.filter(isAutoMarked)
  const lines = scoredLines(judged)
  // Matches by block id and gives undefined for a skipped block, which GivenAnswer shows as "No
  // answer." and the auto-scored count treats as not right.
  const answerOf = ({ id }: CourseBlock) => work.answers.find(({ blockId }) => blockId === id)

  // Saving a score needs every line filled; sending back doesn't, and passes on whatever was
  // picked so far. Both still go through form.decide, which asks for the two remarks.
  const decide = (decision: 'score' | 'fail') => {
    // Uses the form's own error, so this message shows in the same footer as a failed request.
    if (decision === 'score' && lines.some(({ name }) => !scores[name]))
      return form.setError('Score every line first.')
    // Spreading a missing lesson adds nothing, so the lesson key is sent only when the item has
    // one.
    const lesson = item.lesson && { lesson: item.lesson }
    void form.decide(
      { decision, scores, note, ...lesson },
      decision === 'score' ? 'Score saved' : 'Sent back',
    )
  }
  return (
    <>
      {questions.length > 0 && (
        <p className="num text-compact text-muted">
          Auto-scored questions: {questions.filter(question => answerOf(question)?.auto).length} of{' '}
          {questions.length} right
        </p>
      )}
      {judged.map(block => (
        <section key={block.id} className="grid gap-2">
          <h3 className="whitespace-pre-line font-semibold text-reading">{block.data.q}</h3>
          <GivenAnswer answer={answerOf(block)} />
          {block.data.reviewerNote && (
            <Disclosure title="What to listen for (reviewers only)">
              <p className="whitespace-pre-line text-sm">{block.data.reviewerNote}</p>
            </Disclosure>
          )}
        </section>
      ))}
      <ScoreLines lines={lines} scores={scores} onChange={setScores} work={work} />
      <WellChangeFields {...form} />
      <Field label="Anything else" optional>
        <FormTextArea rows={2} maxLength={2000} value={note} onChange={setNote} />
      </Field>
      <DialogFooter error={form.error}>
        <Button variant="outline" disabled={form.busy} onClick={() => decide('fail')}>
          Send back
        </Button>
        <Button disabled={form.busy} onClick={() => decide('score')}>
          Save score
        </Button>
      </DialogFooter>
    </>
  )
}

/**
 * A recording wins over text: with audio present only the player is drawn. Missing and empty text
 * both read "No answer."
 */
function GivenAnswer({ answer }: { answer: ReviewedAnswer | undefined }) {
  if (answer?.audio)
    // biome-ignore lint/a11y/useMediaCaption: a recording that nobody has written down
    return <audio controls src={answer.audio} className="w-full" />
  return (
    <p className="whitespace-pre-line rounded-md bg-surface p-4 text-reading">
      {answer?.answer.text || 'No answer.'}
    </p>
  )
}
