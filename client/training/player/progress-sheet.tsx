/*
 * Lists the lessons that need a pass, with what each still asks for and a badge for how it stands.
 * The rows come from the saved progress, so without it the list is empty. A click on an open row
 * closes the sheet and takes the player to that lesson. The header uses lessonsToPass too, to
 * decide whether to offer the sheet at all.
 */
import { CircleHelp, ClipboardCheck } from 'lucide-react'
import type { CourseLesson } from '../../../model/training/course'
import type { LessonState } from '../../../model/training/progress'
import { plural } from '../../../model/words'
import { Badge } from '../../ui/badge'
import { FormModal } from '../../ui/form/form-modal'
import type { Tone } from '../../ui/tones'
import { dueByLabel } from './path'
import type { Player } from './use-player'

interface ProgressSheetProps {
  player: Player
  open: boolean
  onClose(): void
}

/** The lessons that must be passed, and what each still needs. */
export function ProgressSheet({ player, open, onClose }: ProgressSheetProps) {
  const { course, openLesson } = player
  const lessons = lessonsToPass(player)
  // The first in list order that can be worked on now; with none left, the line above the list is
  // dropped.
  const next = lessons.find(({ passed, locked }) => !passed && !locked)
  return (
    <FormModal
      open={open}
      onClose={onClose}
      wide
      title="Your progress"
      desc="Tests, lessons your reviewers score, and what each one opens."
    >
      {next && (
        <p className="text-sm">
          Next to pass: <b className="font-semibold">{next.t || 'Lesson'}</b>
          {next.kind === 'test' && ` (${next.passMark}% and every must-know)`}.
        </p>
      )}
      <ul className="grid gap-2">
        {lessons.map(state => (
          <li key={state.id}>
            <LessonRow
              state={state}
              lessons={course.lessons}
              onOpen={() => {
                // The sheet closes first, so that the lesson opens with nothing over it.
                onClose()
                openLesson(state.id)
              }}
            />
          </li>
        ))}
      </ul>
    </FormModal>
  )
}

/**
 * A lesson of the plain kind needs no pass and is left out.
 */
export const lessonsToPass = ({ progress }: Player) =>
  progress?.lessons.filter(({ kind }) => kind !== 'lesson') ?? []

interface LessonRowProps {
  state: LessonState
  lessons: CourseLesson[]
  onOpen(): void
}

function LessonRow({ state, lessons, onOpen }: LessonRowProps) {
  // A missing number of reviewers counts as one.
  const { t, kind, passed, locked, passMark, reviewers = 1, triesLeft, cooldownUntil, note } = state
  const Icon = kind === 'test' ? CircleHelp : ClipboardCheck
  // Turns the required ids into titles in course order. An id that is not in the course is left
  // out, so a locked row may have no "opens after" text.
  const titles = lessons.flatMap(({ id, t }) => (state.requires.includes(id) ? t || 'Untitled lesson' : []))
  const { text, tone } = standing(state)
  // Entries that do not apply are false or empty and are filtered out before joining. triesLeft is
  // compared with undefined because 0 tries left must still be told. For the wait, "by Sun 5 Jan,
  // 3:30 pm" becomes "try again after Sun 5 Jan, 3:30 pm".
  const facts = [
    kind === 'test'
      ? `Test · ${passMark}% to pass`
      : reviewers > 1
        ? `Scored by ${reviewers} reviewers`
        : 'Scored by your reviewer',
    !passed && triesLeft !== undefined && `${plural(triesLeft, 'try', 'tries')} left`,
    cooldownUntil && `try again ${dueByLabel(cooldownUntil).replace(/^by /, 'after ')}`,
    locked && titles.length > 0 && `opens after ${titles.join(', ')}`,
  ]
  return (
    <button
      type="button"
      disabled={locked}
      onClick={onOpen}
      className="flex w-full items-start gap-3 rounded-lg border border-line p-3.5 text-left transition-colors enabled:hover:bg-hover disabled:opacity-70"
    >
      <Icon aria-hidden="true" className="mt-0.5 size-5 shrink-0 text-muted" />
      <span className="min-w-0 grow text-sm">
        <span className="block font-medium">{t || 'Lesson'}</span>
        <span className="block text-compact text-muted">{facts.filter(Boolean).join(' · ')}</span>
        {!passed && state.reviewLessons.length > 0 && (
          <span className="mt-1 block text-compact">Read again: {state.reviewLessons.join(', ')}</span>
        )}
        {note && <span className="mt-1 block text-compact">Your manager: “{note}”</span>}
      </span>
      <Badge tone={tone}>{text}</Badge>
    </button>
  )
}

/**
 * The order of the checks decides the badge: a pass beats everything, and a lesson that is sent in
 * or out of tries says so even when it is also locked.
 */
function standing({ passed, locked, status, score, expectedBy }: LessonState): { text: string; tone: Tone } {
  // A null score means there is no percentage to show; a score of 0 would still be shown.
  if (passed) return { text: score === null ? 'Passed' : `Passed · ${score}%`, tone: 'good' }
  // Without an expected time the label is empty, and trim takes off the space left behind.
  if (status === 'submitted')
    return { text: `Waiting for review ${dueByLabel(expectedBy)}`.trim(), tone: 'info' }
  if (status === 'needs coaching') return { text: 'Tries used up', tone: 'bad' }
  if (locked) return { text: 'Locked', tone: 'neutral' }
  // Comes after the lock, so a failed lesson that is locked reads "Locked" until it opens.
  if (status === 'sent back' || status === 'failed') return { text: 'Try again', tone: 'warn' }
  return { text: 'Not started', tone: 'warn' }
}
