/*
 * Turns one question of the application form into a picture of its field. The label and help go to
 * MockField, while the question's kind decides what is drawn as the place to answer. Nothing can
 * be picked or typed.
 */
import { Upload } from 'lucide-react'
import { type JobQuestion, QUESTION_KINDS } from '../../../../model/hiring/job'
import { mergeClasses } from '../../../ui/merge-classes'
import { QUESTION_ICONS } from '../../kit/looks'
import { MockBox, MockField } from './mock-field'

/**
 * Keeps a long list from filling the preview; options past the sixth are left out without a note.
 */
const MOST_OPTIONS = 6

/**
 * Optional questions are marked, required ones are not: "Portfolio" reads "Portfolio (optional)"
 * unless it is required.
 */
export const QuestionPreview = ({ question }: { question: JobQuestion }) => (
  <MockField
    label={`${question.label || 'Untitled question'}${question.required ? '' : ' (optional)'}`}
    help={question.help}
  >
    <AnswerBox {...question} />
  </MockField>
)

/**
 * Missing options count as an empty list, so a choice question without any draws an empty grid
 * rather than failing.
 */
function AnswerBox({ kind, options = [] }: JobQuestion) {
  switch (kind) {
    case 'yesno':
      return (
        <div className="grid grid-cols-2 gap-2">
          <MockBox className="justify-center">Yes</MockBox>
          <MockBox className="justify-center">No</MockBox>
        </div>
      )
    case 'select':
    // Both kinds share the drawing and differ in the mark: round for one choice, square for
    // several. Blank options are dropped before the cut, so 8 options with 3 blank show 5. The
    // index serves as key because two options may have the same text.
    case 'multi':
      return (
        <div className="grid gap-2">
          {options
            .filter(option => option.trim())
            .slice(0, MOST_OPTIONS)
            .map((option, at) => (
              <MockBox key={at}>
                <span
                  aria-hidden="true"
                  className={mergeClasses(
                    'size-4 shrink-0 border border-line-strong',
                    kind === 'select' ? 'rounded-full' : 'rounded-xs',
                  )}
                />
                {option}
              </MockBox>
            ))}
        </div>
      )
    case 'cv':
    case 'file':
      return (
        <MockBox isDrop icon={Upload}>
          Choose a file
        </MockBox>
      )
    case 'long':
      // Left empty, with extra height to suggest a longer answer.
      return <MockBox className="min-h-24" />
    // The remaining kinds are one-line fields, and each needs an entry in both QUESTION_KINDS and
    // QUESTION_ICONS.
    default:
      return (
        <MockBox isEmpty icon={QUESTION_ICONS[kind]}>
          {QUESTION_KINDS[kind].hint}
        </MockBox>
      )
  }
}
