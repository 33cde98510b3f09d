/*
 * Lets a reviewer score each criterion, pick a verdict and add a note, or shows the review that
 * they saved before. Changes go into local state and also into the drafts that the caller passes
 * in, keyed by step, so that unsaved work can be picked up on a later mount. Saving sends the
 * draft to the service, then drops it and hands the answered review to the caller. The view
 * depends on whether a saved review exists, whether it is being edited and whether the application
 * is still undecided.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { isUndecided } from '../../../../model/hiring/application'
import {
  type ApplicationDetail,
  type CandidateReview,
  VERDICTS,
  type Verdict,
} from '../../../../model/hiring/review'
import { scoreOutOfFive } from '../../../../model/hiring/scores'
import { sumOf } from '../../../../model/numbers'
import { plural } from '../../../../model/words'
import { refreshBadges } from '../../../core/badge-counts'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { FormTextArea } from '../../../ui/form/form-entries'
import { useSaving } from '../../../ui/form/use-saving'
import { InfoTip } from '../../../ui/info-tip'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { TitledCard } from '../../../ui/titled-card'
import type { ReviewProps } from '../review-props'
import { GivenScores } from './given-scores'
import { RubricLine } from './rubric-line'
import type { Drafts, ScoreDraft } from './use-drafts'

interface ScorerProps extends ReviewProps {
  drafts: Drafts
  /** a live call, which its panel scores by itself */
  step?: string
  title?: string
  /** without a frame, in a sheet */
  isBare?: boolean
}

/** Scores the application on each line of the job's rubric, or shows how one did. */
export function Scorer({ review, onChange, drafts, step = '', title = 'Your score', isBare }: ScorerProps) {
  const { job, row } = review
  // An empty step stands for the application as a whole, any other is looked up among the viewer's
  // own reviews.
  const mine = step ? review.myReviews.find(({ stepId }) => stepId === step) : review.myReview
  // A draft left behind opens the form at once, so that an unfinished change doesn't hide behind
  // the saved score.
  const [isEditing, setEditing] = useState(!mine || drafts.has(step))
  // A draft wins over the saved review. Both states take their first value on mounting only, so
  // another step needs a mount of its own.
  const [draft, setDraft] = useState(() => drafts.get(step) ?? draftOf(mine))
  const { busy, error, save } = useSaving()
  const isOpen = isUndecided(row.status)
  // Only scores for the job's present criteria count, and missing ones drop out. With 4 criteria
  // and 3 scores the length is 3, which keeps the save button disabled.
  const given = job.criteria.flatMap(({ id }) => draft.scores[id] ?? [])
  // Merges the top level only, so whoever changes one score must pass the other scores along, as
  // the rubric lines do.
  const change = (part: Partial<ScoreDraft>) => {
    const next = { ...draft, ...part }
    drafts.set(step, next)
    setDraft(next)
  }
  // The draft is dropped only where the answer has arrived, so a failed save keeps what was
  // entered. Editing ends there too, which brings up the saved review once the caller passes it
  // back in.
  const saveScore = (verdict: Verdict) =>
    save(
      () => rpc('hiring.review.save', row.id, draft.scores, verdict, draft.note.trim(), step),
      next => {
        drafts.delete(step)
        void refreshBadges()
        setEditing(false)
        toast.success(savedText(next))
        onChange(next)
      },
    )

  // The order matters. A saved review shows unless it is being edited on an open application, a
  // closed one without a review says why, and the form is left for the rest. Editing can still be
  // on when a decision arrives, so isOpen is checked along with it.
  const content =
    mine && !(isEditing && isOpen) ? (
      <div className="grid gap-3">
        <GivenScores review={mine} criteria={job.criteria} />
        {isOpen && (
          <Button variant="outline" className="justify-self-start" onClick={() => setEditing(true)}>
            Change my score
          </Button>
        )}
      </div>
    ) : !isOpen ? (
      <p className="text-muted text-sm">
        {row.status === 'started' ? "Score once they've sent it." : 'Decided. Scoring is closed.'}
      </p>
    ) : (
      <div className="grid gap-5">
        {job.criteria.map(line => (
          <RubricLine
            key={line.id}
            line={line}
            value={draft.scores[line.id]}
            onChange={score => change({ scores: { ...draft.scores, [line.id]: score } })}
          />
        ))}
        <LabelledField label="Your call">
          <ChoicePills
            label="Your call"
            items={Object.entries(VERDICTS) as [Verdict, string][]}
            {...(draft.verdict && { value: draft.verdict })}
            onChange={verdict => change({ verdict })}
          />
        </LabelledField>
        <FormTextArea
          aria-label="Note"
          rows={2}
          maxLength={1000}
          value={draft.note}
          placeholder="Evidence: what they said or did (needed for a 1 or a 5)"
          onChange={note => change({ note })}
        />
        {error && (
          <p role="alert" className="text-bad text-sm">
            {error}
          </p>
        )}
        <Button
          disabled={busy || given.length < job.criteria.length || !draft.verdict}
          onClick={() => draft.verdict && saveScore(draft.verdict)}
        >
          {busy ? 'Saving…' : saveLabel(job.criteria.length - given.length, draft.verdict)}
        </Button>
      </div>
    )

  // Waits until each criterion is scored, and leaves out a job without criteria, where it would
  // divide by zero. Times twenty turns points into the scale that scoreOutOfFive takes: 3, 4 and 5
  // average 4, which becomes 80 and reads as 4 out of five again.
  const mean = given.length === job.criteria.length && given.length > 0 && (
    <span className="num text-muted">{scoreOutOfFive((sumOf(given) / given.length) * 20)} / 5</span>
  )
  return isBare ? (
    <div>
      <p className="mb-4 flex items-center justify-between pr-8 font-semibold">
        {title} {mean}
      </p>
      {content}
    </div>
  ) : (
    <div data-tour="hv-rubric">
      <TitledCard title={title} info={<InfoTip>{HOW}</InfoTip>} action={mean}>
        {content}
      </TitledCard>
    </div>
  )
}

const HOW =
  "Score each line from 1 to 5 using the words under 1, 3 and 5. You see other reviewers' scores only after saving yours, so nobody anchors on anyone else."

/**
 * Without a saved review this starts with no scores, no verdict and an empty note. Otherwise the
 * draft shares the scores object with the saved review, so a change must copy it and not write
 * into it.
 */
const draftOf = (mine?: CandidateReview): ScoreDraft => ({
  ...{ scores: mine?.scores ?? {}, verdict: mine?.verdict, note: mine?.note ?? '' },
})

/**
 * Missing scores are named before a missing verdict: with 2 lines left it reads "Score 2 more",
 * whether or not a call is picked.
 */
function saveLabel(missing: number, verdict?: Verdict) {
  if (missing) return `Score ${missing} more`
  return verdict ? 'Save my score' : 'Pick your call'
}

/**
 * Counts the other reviews in the answer, which saving one's own has brought into view. With none
 * of them the text stays short.
 */
const savedText = ({ reviews }: ApplicationDetail) =>
  reviews.length
    ? `Saved. ${plural(reviews.length, 'other review')} now ${reviews.length === 1 ? 'shows' : 'show'}.`
    : 'Score saved'
