/*
 * Lists the job's form questions with what the applicant gave for each. Every question gets a row,
 * which turns red when it caused a knock-out and then lists the reasons. Given picks how the reply
 * is shown, and whyEmpty words the reason when there is none. The reply side of the row carries
 * data-vexo-outside, which the label must stay out of.
 */
import { shortDate } from '../../../../model/dates'
import type { JobQuestion } from '../../../../model/hiring/job'
import { type ApplicationDetail, tellsWho } from '../../../../model/hiring/review'
import { mergeClasses } from '../../../ui/merge-classes'
import { QUESTION_ICONS } from '../../kit/looks'
import { SentFile } from './sent-file'
import { SentLink } from './sent-link'

/** What they wrote into the job's form, in its order. */
export function FormAnswers({ review }: { review: ApplicationDetail }) {
  const { form } = review.job
  if (!form.length)
    return <p className="text-muted text-sm">This job's form only asks for name, email and phone.</p>
  return (
    <dl className="grid gap-1">
      {form.map(question => (
        <FormAnswer key={question.id} question={question} review={review} />
      ))}
    </dl>
  )
}

function FormAnswer({ question, review }: { question: JobQuestion; review: ApplicationDetail }) {
  const { id, kind, label } = question
  const Icon = QUESTION_ICONS[kind]
  // One question can have several knock-outs. Each gets a line under the answer, keyed by its
  // reason, and an empty reason falls back to a general wording.
  const failed = review.knockouts.filter(one => one.question === id)
  return (
    <div
      className={mergeClasses(
        'grid gap-1 rounded-md px-3 py-2.5 text-sm sm:grid-cols-[minmax(0,2fr)_minmax(0,3fr)] sm:gap-6',
        failed.length > 0 && 'bg-bad-soft',
      )}
    >
      <dt className="flex gap-2 text-muted">
        <Icon className="mt-0.5 size-4 shrink-0" aria-hidden="true" />
        {label}
      </dt>
      <dd data-vexo-outside="" className="min-w-0 whitespace-pre-line break-words">
        <Given question={question} review={review} />
        {failed.map(({ reason }) => (
          <p key={reason} className="text-bad text-compact">
            Knock-out: {reason || "doesn't meet a requirement"}
          </p>
        ))}
      </dd>
    </div>
  )
}

/**
 * A file wins over text stored for the same question. After that, links, dates and yes/no answers
 * get a view of their own, and other kinds show their text.
 */
function Given({ question, review }: { question: JobQuestion; review: ApplicationDetail }) {
  const file = review.files[question.id]
  if (file) return <SentFile file={file} />
  // An answer may be one string or a list: ["Day", "Night"] becomes "Day, Night". A missing one
  // becomes an empty text and falls through to the reason below.
  const text = [review.form[question.id] ?? []].flat().join(', ')
  if (text && question.kind === 'link') return <SentLink address={text} />
  if (text && question.kind === 'date') return shortDate(text)
  if (text) return question.kind === 'yesno' ? (YES_NO[text] ?? text) : text
  return <span className="text-faint">{whyEmpty(question, review)}</span>
}

/**
 * A value that isn't listed here is shown as it was stored.
 */
const YES_NO: Record<string, string> = { yes: 'Yes', no: 'No' }

/**
 * The order matters, as several reasons can hold at once. Removal comes first, since a removed
 * answer won't appear after a decision either. The blind case applies just to questions that tell
 * who the applicant is, so others can still read as HR-only or unanswered.
 */
function whyEmpty(question: JobQuestion, { row, purged }: ApplicationDetail) {
  if (purged) return 'Removed'
  if (row.blind && tellsWho(question)) return 'Hidden until a decision'
  return question.hrOnly ? 'Only HR sees this' : 'No answer'
}
