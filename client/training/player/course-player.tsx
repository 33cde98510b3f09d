/*
 * Lays out the course screen, with header, paths, current step and footer all fed by the one
 * player object that usePlayer returns. Stage chooses what stands in the middle: a card if there
 * is one, else the part at the current place, else the end of the course. PartCard frames a part
 * and works out whether it can still be answered. The window keys act on the same player, so Enter
 * and the left arrow go through its continueStep and move.
 */
import { Check } from 'lucide-react'
import { type RefObject, useId } from 'react'
import type { CourseBlock } from '../../../model/training/blocks'
import { isRequired } from '../../../model/training/lessons'
import type { CourseView } from '../../../model/training/progress'
import { Badge } from '../../ui/badge'
import { FormError } from '../../ui/form/form-error'
import { useFocusAlong } from '../../ui/use-focus-along'
import { isForPage, useWindowKeys } from '../../ui/use-window-keys'
import { blockLook } from '../blocks/library'
import { AssignmentBanner } from './assignment-banner'
import { PlayerCard } from './cards'
import { CourseEnd } from './course-end'
import { CoursePath } from './course-path'
import { LessonRulesLine } from './lesson-rules'
import { PartView } from './parts/part-view'
import { playerKindOf } from './path'
import { PlayerFooter } from './player-footer'
import { PhonePath, PlayerHeader } from './player-header'
import { PointsCoin } from './points-pill'
import { type Player, usePlayer } from './use-player'

interface CoursePlayerProps {
  view: CourseView
  /** what an answer of the service brought */
  change(next: Partial<CourseView>): void
}

export function CoursePlayer({ view, change }: CoursePlayerProps) {
  const player = usePlayer(view, change)
  usePlayerKeys(player)
  return (
    <div className="flex h-full flex-col bg-background">
      <PlayerHeader player={player} />
      <PhonePath player={player} />
      <div className="flex min-h-0 grow border-line lg:border-t">
        <CoursePath player={player} />
        <Stage player={player} />
      </div>
      <PlayerFooter player={player} />
    </div>
  )
}

function Stage({ player }: { player: Player }) {
  const { assignment, progress, course, part, card, isEnd, at, error } = player
  // A card goes by its kind, anything else by its place in the course. The value is also the key
  // of the scrolling box, so a new step mounts a fresh box that starts at the top and fades in
  // again.
  const step = card ? card.kind : at
  const shown = useFocusAlong<HTMLElement>(step)
  // Every status but these two counts as sent in. Without an assignment the value is falsy, so no
  // banner shows.
  const isSentIn = assignment && assignment.status !== 'Assigned' && assignment.status !== 'In progress'
  return (
    <div
      key={step}
      data-tour="player-block"
      className="quiet-scroll min-w-0 grow overflow-y-auto overscroll-contain"
    >
      <div className="vkx-fade-in mx-auto max-w-[760px] px-4 py-6 md:px-8 md:py-8 turned:py-3">
        {progress && isSentIn && <AssignmentBanner progress={progress} rules={course.rules} />}
        {!assignment && (
          <p className="mb-4">
            <Badge tone="violet">Preview. Answers are not saved.</Badge>
          </p>
        )}
        {card ? (
          <PlayerCard player={player} />
        ) : part && !isEnd ? (
          <PartCard part={part} player={player} shown={shown} />
        ) : (
          <CourseEnd player={player} />
        )}
        {/* elsewhere it stands above the button that was pressed */}
        {(card || isEnd) && (
          <div className="mt-4">
            <FormError error={error} />
          </div>
        )}
      </div>
    </div>
  )
}

interface PartCardProps {
  part: CourseBlock
  player: Player
  shown: RefObject<HTMLElement | null>
}

/**
 * The section carries the ref from the focus hook in Stage, and its tabIndex of -1 lets code focus
 * it without making it a tab stop. The key on PartView joins id and draw, so another draw of the
 * same part mounts the view anew and its local state starts over.
 */
function PartCard({ part, player, shown }: PartCardProps) {
  const id = useId()
  const { course, at, lesson } = player
  const { label, points } = playerKindOf(part)
  const { icon: Icon } = blockLook(part)
  const isDone = player.isPartDone(part.id)
  // Compared by identity: the lesson has to hold the very same block object, as a copy with the
  // same id would not count.
  const isFirst = lesson?.parts[0] === part
  return (
    <>
      {isFirst && <LessonRulesLine lesson={lesson} player={player} />}
      <section
        ref={shown}
        tabIndex={-1}
        aria-labelledby={id}
        className="rounded-xl border border-line bg-card p-5 outline-none md:p-8"
      >
        <header id={id} className="mb-6 flex flex-wrap items-center gap-x-2 gap-y-1 text-compact text-muted">
          <Icon aria-hidden="true" className="size-4 text-violet-ink" />
          <span className="font-medium text-violet-ink">{label}</span>
          <span>
            Part {at + 1} of {course.blocks.length}
            {!isRequired(part) && ' · optional'}
            {lesson?.test && ` · Test · ${lesson.test.passMark}% to pass`}
          </span>
          <span className="num ml-auto flex items-center gap-1.5">
            {isDone ? <Check aria-hidden="true" className="size-4 text-good" /> : <PointsCoin size={16} />}+
            {points} {isDone ? 'earned' : 'points'}
          </span>
        </header>
        <PartView
          // what was picked by place says nothing of other answers
          key={`${part.id} ${part.data.draw}`}
          {...{ part, player }}
          readOnly={isReadOnly(part, player)}
        />
        {player.hasRunOut(part.id) && !isDone && (
          <p className="mt-4 text-sm text-warn">
            Time ran out before an answer was saved.{' '}
            {player.assignment && 'Close the course and open it again to have another go.'}
          </p>
        )}
      </section>
    </>
  )
}

/** What was sent waits for its reviewer as it is. */
function isReadOnly(part: CourseBlock, { closed, hasRunOut, assignment, results, lesson }: Player) {
  // Checked before any result, so a closed course or a part out of time is locked without an
  // assignment too.
  if (closed || hasRunOut(part.id)) return true
  // Results are kept by lesson, so one result decides for all parts of that lesson.
  const result = results[part.lesson]
  if (!assignment || !result) return false
  // Passing locks a lesson only when it is scored; the answers of other lessons stay open after a
  // pass.
  return result.status === 'submitted' || Boolean(result.passed && lesson?.isScored)
}

function usePlayerKeys({ at, busy, isEnd, card, move, continueStep }: Player) {
  useWindowKeys(event => {
    const { key, target, repeat, ctrlKey, metaKey, altKey } = event
    // With one of these held, the press is a shortcut of the browser or the system, such as Alt
    // with the left arrow to go back.
    if (ctrlKey || metaKey || altKey || !isForPage(event)) return
    if (key === 'ArrowLeft' && at > 0) return move(at - 1)
    // A held Enter repeats and would run through several steps, and busy keeps a second step from
    // starting during the first. At the end, Enter works only while a card is up.
    if (key !== 'Enter' || repeat || busy || (isEnd && !card)) return
    // Enter on a focused link or button already presses it, so continuing as well would act twice.
    // Answer options are buttons too, but their radio or checkbox role lets them through: there
    // Enter continues.
    const pressed = target instanceof Element && target.closest('a, button')
    if (pressed && !pressed.matches('[role=radio], [role=checkbox]')) return
    // Without this, Enter on a focused answer option would also click it and change the pick while
    // the step goes on.
    event.preventDefault()
    void continueStep()
  })
}
