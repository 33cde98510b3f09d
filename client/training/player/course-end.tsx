/*
 * Draws the last step of a course: a heading, the lesson badges, the points, and then what the
 * assignment's state calls for. A preview has no assignment and is only told about sending.
 * Required mock calls that aren't yet passed in a row bring a note in place of the send button, an
 * open assignment gets the button, and a closed one that wasn't passed gets a closing line.
 * `lackingText` serves both heading and button, so the two agree on whether something is still to
 * do.
 */
import { isMock, isRequired } from '../../../model/training/lessons'
import { hasPassedInRow } from '../../../model/training/marking'
import { plural, pluralWord } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'
import { CertificateArt } from '../certificates/certificate-art'
import { Figure, Figures, PointsAndBadges } from './figures'
import { LessonBadge } from './lesson-badge'
import type { Player } from './use-player'

/** The end of a course, from which it is sent in. */
export function CourseEnd({ player }: { player: Player }) {
  const { assignment, progress, path, closed } = player
  // TypeScript follows this constant back to `assignment`, so wherever `hasPassed` is tested the
  // assignment is known to exist and `assignment.score` needs no check of its own.
  const hasPassed = assignment?.status === 'Passed'
  const { title, eyebrow } = headingOf(player)
  return (
    <section
      className={mergeClasses(
        'vkx-fade-in grid justify-items-center gap-4 py-8 text-center',
        hasPassed && 'reward-rays',
      )}
    >
      <p className="font-medium text-sm text-violet-ink">{eyebrow}</p>
      <h2 className="text-balance font-semibold text-2xl tracking-[-0.02em]">{title}</h2>
      {path.length > 0 && (
        <ul className="my-4 flex flex-wrap justify-center gap-6">
          {path.map(({ id, t, place, isDone }) => (
            <li key={id} className="grid w-28 content-start justify-items-center gap-2 text-compact">
              <LessonBadge number={place + 1} isEarned={isDone} size={64} />
              <span className={isDone ? undefined : 'text-muted'}>{t || `Lesson ${place + 1}`}</span>
            </li>
          ))}
        </ul>
      )}
      <Figures>
        <PointsAndBadges player={player} />
        {hasPassed && assignment.score !== null && <Figure label="score">{assignment.score}%</Figure>}
      </Figures>
      {hasPassed && progress?.cert && <OwnCertificate id={progress.cert} />}
      {!assignment && <p className="text-muted">This was a preview. Learners send it in here.</p>}
      {waitsForCalls(player) ? (
        <p className="text-muted">Mock calls are scored one by one. Go back to log the next one.</p>
      ) : (
        assignment && !closed && <Sending player={player} />
      )}
      {assignment && closed && !hasPassed && (
        <p className="text-muted">
          {assignment.status === 'Pending review'
            ? "You'll get a notification when it's scored."
            : 'Nothing more to do here.'}
        </p>
      )}
    </section>
  )
}

function OwnCertificate({ id }: { id: string }) {
  const { go } = useApp()
  // Only the picture waits for the certificate. Opening it takes just the id, so the button below
  // works while this loads and also if it fails.
  const { data: certificate } = useLoaded(() => rpc('cert.view', id), [id])
  const open = () => go('training.certificate', { id })
  return (
    <div className="my-2 grid w-full max-w-[560px] justify-items-center gap-4">
      {certificate && (
        <button type="button" aria-label="Open your certificate" onClick={open} className="w-full">
          <CertificateArt certificate={certificate} />
        </button>
      )}
      <Button variant="outline" onClick={open}>
        See your certificate
      </Button>
    </div>
  )
}

function Sending({ player }: { player: Player }) {
  const { busy, sendCourse, move, course } = player
  // With `maxAttempts` 3 and `cooldownH` 24 the text ends by naming three tries, 24 hours apart;
  // without a cooldown it stops after the tries. The cooldown is mentioned only along with a
  // limit.
  const { maxAttempts, cooldownH } = course.rules
  // Any text here does two things: it takes the place of the explanation and it disables the send
  // button. An empty string means ready to send.
  const lacking = lackingText(player)
  return (
    <div className="grid max-w-[52ch] justify-items-center gap-5">
      <p className="text-muted text-reading">
        {lacking ||
          `Quizzes are marked straight away; written and recorded answers go to your reviewer.${course.rules.cert?.off ? '' : ' Pass, and your certificate is ready.'}`}
        {maxAttempts && ` You have ${plural(maxAttempts, 'try', 'tries')}`}
        {maxAttempts && cooldownH ? `, ${plural(cooldownH, 'hour')} apart.` : maxAttempts && '.'}
      </p>
      <div className="flex flex-wrap justify-center gap-3">
        <Button variant="outline" className="h-11 px-5" onClick={() => move(0)}>
          Back to the start
        </Button>
        <Button className="h-11 px-6" disabled={busy || Boolean(lacking)} onClick={sendCourse}>
          {busy && <Spinner />}
          Send it in
        </Button>
      </div>
    </div>
  )
}

/** With enough calls passed the course is sent in by itself, and by hand after that. */
const waitsForCalls = ({ course: { blocks, rules }, progress }: Player) =>
  progress !== undefined &&
  progress.assignment.status !== 'Passed' &&
  blocks.some(block => isMock(block) && isRequired(block)) &&
  !hasPassedInRow(
    progress.mocks.map(({ status }) => status === 'Passed'),
    rules.consecutive,
  )

/** What is still to do before it can be sent. */
function lackingText({ course, progress, isPartDone }: Player) {
  // Counts the parts that hold the course back. Optional parts and mock calls don't, the calls
  // being judged by `waitsForCalls`, and neither does an unfinished part in a lesson whose
  // checkpoint was passed. Of five required parts with one mock call and two done, two remain: "2
  // parts still to do. Go back and finish them first."
  const parts = course.blocks.filter(
    part =>
      isRequired(part) &&
      !isMock(part) &&
      !isPartDone(part.id) &&
      !progress?.checkpoints[part.lesson]?.passed,
  ).length
  if (parts)
    return `${parts} ${pluralWord(parts, 'part')} still to do. Go back and finish ${parts > 1 ? 'them' : 'it'} first.`
  // Looked at only when no part is left. Plain lessons have nothing to pass, so just the other
  // kinds count, and without progress there are none.
  const pending = progress?.lessons.filter(({ kind, passed }) => kind !== 'lesson' && !passed) ?? []
  if (!pending.length) return ''
  // A single one is named by its title. Two, of which one was submitted, give "Pass 2 tests and
  // reviewed lessons first (some are waiting for your reviewer)."
  const what = pending.length === 1 ? `“${pending[0]?.t}”` : `${pending.length} tests and reviewed lessons`
  const waits = pending.some(({ status }) => status === 'submitted')
  return `Pass ${what} first${waits ? ' (some are waiting for your reviewer)' : ''}.`
}

/**
 * The order of the cases matters: a passed course is answered before `closed` is looked at, and
 * `closed` before what is lacking, so nobody is told "Almost there" about a course they can no
 * longer send.
 */
function headingOf(player: Player) {
  const { assignment, closed, course } = player
  if (!assignment) return { eyebrow: 'End of the preview', title: course.title }
  if (assignment.status === 'Passed') return { eyebrow: 'Course complete', title: 'You passed. Well done.' }
  const title = closed
    ? assignment.status === 'Pending review'
      ? 'Sent in. Your reviewer is on it.'
      : 'Nothing more to do here'
    : lackingText(player)
      ? 'Almost there'
      : "Everything's done. Send it in."
  return { eyebrow: 'Last step', title }
}
