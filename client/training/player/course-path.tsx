/*
 * Draws the side list of lessons with the learner's progress and lets them jump to a part. Each
 * lesson shows its badge and a status line, but only the current one unfolds into its parts, and a
 * last entry leads to the end of the course. All positions are indexes into `course.blocks`: `at`
 * says where the learner is, `mayOpen` decides whether a button works, and `move` goes there.
 */
import { Check, Clock, Flag, Lock } from 'lucide-react'
import { mergeClasses } from '../../ui/merge-classes'
import { WrittenText } from '../../ui/written-text'
import { blockLook } from '../blocks/library'
import { LessonBadge } from './lesson-badge'
import { lessonStatusLine } from './lesson-status'
import { blockTitle, type PathLesson, playerKindOf } from './path'
import type { Player } from './use-player'

/** The way through the course, beside it where there is room. */
export function CoursePath({ player }: { player: Player }) {
  // The end has the index `course.blocks.length`, one past the last part: in a course of six parts
  // these are 0 to 5 and Finish is 6. That is why the last entry passes the length to `mayOpen`
  // and `move`.
  const { path, course, isEnd, at, move } = player
  // Counts every part of the course, optional ones included, so this can be short of the total
  // while nothing required is left to do.
  const done = course.blocks.filter(({ id }) => player.isPartDone(id)).length
  return (
    <nav
      aria-label="Your path"
      className="quiet-scroll w-[300px] shrink-0 overflow-y-auto border-line border-r px-4 py-6 max-lg:hidden"
    >
      <h2 className="font-semibold text-base">Your path</h2>
      <p className="num mt-1 mb-5 text-compact text-muted">
        {done} of {course.blocks.length} parts · {path.filter(({ isDone }) => isDone).length} of {path.length}{' '}
        badges
      </p>
      <ol className="grid grid-cols-1 gap-2">
        {path.map(lesson => (
          <LessonPathItem key={lesson.id} lesson={lesson} player={player} />
        ))}
        <li className="flex items-center gap-3 p-2">
          <button
            type="button"
            disabled={!player.mayOpen(course.blocks.length)}
            onClick={() => move(course.blocks.length)}
            className="flex items-center gap-3 text-left disabled:opacity-60"
          >
            <span
              className={mergeClasses(
                'grid size-[34px] place-items-center rounded-full border border-line-strong border-dashed text-muted',
                at >= course.blocks.length && 'border-violet text-violet',
              )}
            >
              <Flag aria-hidden="true" className="size-4" />
            </span>
            <span className="text-sm">
              <span className={isEnd ? 'font-semibold' : 'font-medium'}>Finish</span>
              <span className="block text-compact text-muted">
                {course.rules.cert?.off ? 'Send it in' : 'Send it in for your certificate'}
              </span>
            </span>
          </button>
        </li>
      </ol>
    </nav>
  )
}

function LessonPathItem({ lesson, player }: { lesson: PathLesson; player: Player }) {
  const { course, progress, part, isEnd, at, move, mayOpen } = player
  // At the end no lesson is current, whatever `part` still holds, so the whole list is folded and
  // Finish alone stands out.
  const isCurrent = !isEnd && lesson.id === part?.lesson
  const state = progress?.lessons.find(({ id }) => id === lesson.id)
  // A shut lesson shows the lock even when its state is submitted; the clock comes second, and
  // other lessons get no icon. The capital letter is needed for JSX to treat the variable as a
  // component.
  const Waits = lesson.isShut ? Lock : state?.status === 'submitted' ? Clock : undefined
  return (
    <li className={mergeClasses('rounded-lg p-2', isCurrent && 'border border-line bg-card')}>
      <div className="flex items-center gap-3">
        <LessonBadge number={lesson.place + 1} isEarned={lesson.isDone} size={isCurrent ? 40 : 34} />
        <p className={mergeClasses('min-w-0 text-sm', !isCurrent && !lesson.isDone && 'text-muted')}>
          <span className={isCurrent ? 'font-semibold' : 'font-medium'}>
            <WrittenText>{lesson.t || `Lesson ${lesson.place + 1}`}</WrittenText>
          </span>
          <span className="block text-compact text-muted">
            {Waits && <Waits aria-hidden="true" className="mr-1 inline size-3.5 align-[-2px]" />}
            {lessonStatusLine(lesson, course.lessons, state)}
          </span>
        </p>
      </div>
      {isCurrent && (
        <ol className="mt-2 grid grid-cols-1">
          {lesson.parts.map(one => {
            // The place in the whole course, not in this lesson, because `at`, `mayOpen` and
            // `move` count that way. If a first lesson fills places 0 to 2, the first part of the
            // second lesson is 3. `indexOf` compares by identity, so `lesson.parts` has to hold
            // the very objects from `course.blocks`; copies would give -1.
            const place = course.blocks.indexOf(one)
            // The tick replaces the part's own icon only when the learner is elsewhere, so the
            // part they are on keeps its icon even when done.
            const isDone = player.isPartDone(one.id)
            const { icon: Icon } = blockLook(one)
            return (
              <li key={one.id}>
                <button
                  type="button"
                  aria-current={place === at ? 'step' : undefined}
                  disabled={!mayOpen(place)}
                  onClick={() => move(place)}
                  className={mergeClasses(
                    'flex min-h-9 w-full items-center gap-2.5 rounded-md px-2 text-left text-compact transition-colors enabled:hover:bg-hover disabled:text-faint',
                    place === at && 'bg-violet-soft font-medium',
                  )}
                >
                  {isDone && place !== at ? (
                    <Check aria-label="Done" className="size-4 shrink-0 text-good" />
                  ) : (
                    <Icon aria-hidden="true" className="size-4 shrink-0 text-muted" />
                  )}
                  <span className="min-w-0 grow truncate">
                    <WrittenText>{blockTitle(one)}</WrittenText>
                  </span>
                  <span className="num text-muted text-xs">+{playerKindOf(one).points}</span>
                </button>
              </li>
            )
          })}
        </ol>
      )}
    </li>
  )
}
