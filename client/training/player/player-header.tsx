/*
 * Shows where the learner is and how far they have come: title, place, points, progress ring and,
 * on a timed part, a countdown. The timer is keyed by part, so moving to another part mounts a new
 * one, and its name joins assignment and part. When it ends it calls player.timeUp, which marks
 * the part as run out unless a pending save fails; the mark then takes the timer off the header.
 * PhonePath draws the same progress as badges and a bar for narrow screens.
 */
import { ListChecks, X } from 'lucide-react'
import { useState } from 'react'
import { percentOf } from '../../../model/numbers'
import { Button } from '../../ui/button'
import { ProgressRing } from '../../ui/progress'
import { ICON_BUTTON } from '../../ui/toolbar'
import { TourButton } from '../../ui/tour-button'
import { LessonBadge } from './lesson-badge'
import { PartTimer } from './part-timer'
import { PointsPill } from './points-pill'
import { lessonsToPass, ProgressSheet } from './progress-sheet'
import type { Player } from './use-player'

export function PlayerHeader({ player }: { player: Player }) {
  const { course, part, points, leave, assignment, isEnd } = player
  const [isSheetOpen, setSheetOpen] = useState(false)
  // No limit counts as 0, which turns the timer off.
  const seconds = part?.data.timeSec ?? 0
  // A part that is answered, has run out or belongs to a closed assignment gets no countdown.
  // Testing part here also lets the markup below use part.id without a further check.
  const isTimed =
    seconds > 0 && part && !player.isPartDone(part.id) && !player.hasRunOut(part.id) && !player.closed
  return (
    <header className="flex shrink-0 items-center gap-3 px-4 py-3 md:px-6 turned:py-1">
      <button type="button" aria-label="Close" onClick={leave} className={ICON_BUTTON}>
        <X />
      </button>
      <div data-tour="player-where" className="min-w-0 grow">
        <h1 data-hero-to="" className="truncate font-semibold text-reading">
          {course.title}
        </h1>
        <p className="truncate text-compact text-muted">{placeText(player)}</p>
      </div>
      {isTimed && !isEnd && (
        <PartTimer
          key={part.id}
          name={`${assignment?.id ?? 'preview'}:${part.id}`}
          seconds={seconds}
          onUp={() => player.timeUp(part)}
        />
      )}
      {lessonsToPass(player).length > 0 && (
        <Button variant="ghost" aria-label="Your progress" onClick={() => setSheetOpen(true)}>
          <ListChecks />
          <span className="max-md:hidden">Progress</span>
        </Button>
      )}
      <PointsPill {...points} />
      <span aria-hidden="true" className="max-sm:hidden">
        <ProgressRing value={shareDone(player)} size={38} stroke={3} />
      </span>
      <TourButton compact className="max-sm:hidden" />
      <ProgressSheet player={player} open={isSheetOpen} onClose={() => setSheetOpen(false)} />
    </header>
  )
}

/**
 * The end is tested first, because there is no lesson left to name by then. A "sent" card has no
 * text of its own and shows the lesson's place.
 */
function placeText({ isEnd, card, course, lesson }: Player) {
  if (isEnd) return 'Finish'
  if (card?.kind === 'test') return 'Test result'
  if (card?.kind === 'complete') return 'Lesson complete'
  // place counts from 0 over all lessons, also those without parts, so it matches
  // course.lessons.length: place 2 of 5 lessons reads "Lesson 3 of 5".
  return lesson
    ? `Lesson ${lesson.place + 1} of ${course.lessons.length} · ${lesson.t || 'Lesson'}`
    : course.title
}

function shareDone({ course: { blocks }, isEnd, isPartDone }: Player) {
  // Reaching the end fills the ring even if some parts were passed by without an answer. A course
  // without parts stays at 0.
  if (isEnd) return blocks.length ? 100 : 0
  // Counts parts, not points or lessons: with 3 of 12 done it asks for the percentage of 3 in 12.
  return percentOf(blocks.filter(({ id }) => isPartDone(id)).length, blocks.length)
}

/** The badges and how far they are, where the path itself has no room. */
export function PhonePath({ player }: { player: Player }) {
  // The badge row needs at least two lessons; the bar below it is drawn either way. The ring
  // around a badge marks the current lesson until that lesson is done or the course is at its end.
  const { path, lesson, isEnd } = player
  const share = shareDone(player)
  return (
    <div className="shrink-0 px-4 pb-1 lg:hidden">
      {path.length > 1 && (
        // a phone that is turned has hardly room for the question
        <div className="mb-2 flex items-center gap-1.5 text-compact text-muted turned:hidden">
          <span className="no-bar flex min-w-0 gap-1.5 overflow-x-auto p-0.5">
            {path.map(({ id, place, isDone }) => (
              <span
                key={id}
                className={
                  !isDone && !isEnd && id === lesson?.id ? 'rounded-full ring-2 ring-violet' : undefined
                }
              >
                <LessonBadge number={place + 1} isEarned={isDone} size={24} />
              </span>
            ))}
          </span>
          <span className="num ml-auto whitespace-nowrap">
            {path.filter(({ isDone }) => isDone).length} of {path.length} badges
          </span>
        </div>
      )}
      <div
        role="progressbar"
        aria-label="Progress through the course"
        aria-valuenow={share}
        className="h-1 overflow-clip rounded-full bg-line"
      >
        <span
          className="block h-full bg-violet transition-[width] duration-300"
          style={{ width: `${share}%` }}
        />
      </div>
    </div>
  )
}
