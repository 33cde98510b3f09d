/*
 * Tells the learner in a coloured box how their assignment stands, followed by each reviewer's
 * note. Three states have their own sentence and tone; every other state falls back to the
 * "another try" text and the warning tone, so a state added to one table belongs in the other too.
 */
import type { CourseRules } from '../../../model/training/course'
import type { AssignmentState, CourseProgress } from '../../../model/training/progress'
import { mergeClasses } from '../../ui/merge-classes'
import { TONES, type Tone } from '../../ui/tones'

const TONE_OF: Partial<Record<AssignmentState, Tone>> = {
  Passed: 'good',
  'Pending review': 'info',
  'Needs coaching': 'bad',
}

interface AssignmentBannerProps {
  progress: CourseProgress
  rules: CourseRules
}

/** How the course as a whole stands, once it was sent in. */
export function AssignmentBanner({ progress: { assignment, reviews }, rules }: AssignmentBannerProps) {
  const { status, score, note, attempts } = assignment
  const text: Partial<Record<AssignmentState, string>> = {
    Passed: `Passed${score === null ? '' : ` · ${score}%`}`,
    'Pending review': "Sent. Waiting for your reviewer's score.",
    'Needs coaching': 'Your tries are used up. Your manager will plan the next step with you.',
  }
  // With the note "Speak slower", one attempt made and a limit of 3 this reads "Needs another try:
  // Speak slower (try 1 of 3)". Without a note or a limit that piece drops out.
  const again = `Needs another try${note && `: ${note}`}${rules.maxAttempts ? ` (try ${attempts} of ${rules.maxAttempts})` : ''}`
  return (
    <div
      role="status"
      className={mergeClasses('mb-5 rounded-md px-4 py-3 text-sm', TONES[TONE_OF[status] ?? 'warn'])}
    >
      <p className="font-medium">{text[status] ?? again}</p>
      {reviews.map(({ id, reviewer, note }) => (
        <p key={id} className="mt-1">
          {reviewer}: “{note}”
        </p>
      ))}
    </div>
  )
}
