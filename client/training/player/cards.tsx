/*
 * Shows what stands between one lesson and the next: a test's result, a lesson sent to a reviewer,
 * or a finished lesson. `player.card` chooses which it is and carries the lesson's id and, for a
 * test, the result; without a card nothing is drawn. The three share one frame whose button calls
 * `player.continueStep`, so a card only words the next step and the player decides where it leads.
 */
import { Clock } from 'lucide-react'
import type { ReactNode } from 'react'
import { joinNames } from '../../../model/names'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { WrittenText } from '../../ui/written-text'
import { Figure, Figures, PointsAndBadges } from './figures'
import { LessonBadge } from './lesson-badge'
import { dueByLabel, TEST_BONUS_POINTS } from './path'
import type { Player } from './use-player'

/** What a lesson came to, before the next one begins. */
export function PlayerCard({ player }: { player: Player }) {
  const { card } = player
  // Tests and sent lessons are picked out by kind, and whatever card remains is drawn as a
  // finished lesson. A new kind needs its own line before that last one.
  if (card?.kind === 'test') return <TestResultCard player={player} {...card} />
  if (card?.kind === 'sent') return <LessonSentCard player={player} lesson={card.lesson} />
  return card ? <LessonCompleteCard player={player} lesson={card.lesson} /> : null
}

interface CardFrameProps {
  mark: ReactNode
  /** something was passed */
  isWon?: boolean
  eyebrow: string
  title: string
  button: string
  player: Player
  children?: ReactNode
}

/**
 * The button takes the focus as the card appears, so the keyboard can carry straight on, and the
 * status role lets screen readers announce the outcome. `isWon` changes only the look.
 */
const CardFrame = ({ mark, isWon, eyebrow, title, button, player, children }: CardFrameProps) => (
  <section
    role="status"
    className={mergeClasses(
      'vkx-fade-in grid justify-items-center gap-3 rounded-xl border border-line bg-card px-6 py-12 text-center',
      isWon && 'reward-rays',
    )}
  >
    {mark}
    <p className="mt-2 font-medium text-sm text-violet-ink">{eyebrow}</p>
    <h2 className="max-w-[26ch] text-balance font-semibold text-2xl tracking-[-0.02em]">
      <WrittenText>{title}</WrittenText>
    </h2>
    <div className="grid max-w-[46ch] gap-2 text-muted text-reading">{children}</div>
    <Button className="mt-4 h-11 px-6" autoFocus onClick={player.continueStep}>
      {button}
    </Button>
  </section>
)

/**
 * `place` counts from 0, so the badges and headings add 1: the lesson at place 0 is "Lesson 1". An
 * empty `next` can mean that no lesson follows or that the one that follows has no title, which is
 * why the test card also asks `player.next` before it speaks of the last lesson.
 */
function lessonAround({ course: { lessons } }: Player, id: string) {
  const place = lessons.findIndex(lesson => lesson.id === id)
  return { place, title: lessons[place]?.t ?? '', next: lessons[place + 1]?.t ?? '' }
}

const NextLesson = ({ title }: { title: string }) => (
  <p>
    Next: <b className="font-semibold text-foreground">{title}</b>
  </p>
)

/**
 * Picks the test variant out of the card union, so that its `lesson` and `result` follow the
 * player's own type when that changes.
 */
type TestCard = Extract<NonNullable<Player['card']>, { kind: 'test' }>

function TestResultCard({ player, lesson, result }: { player: Player } & TestCard) {
  // `triesLeft` has three meanings: undefined is no limit and leaves the count out, 0 is used up,
  // and a higher number is shown. With two must-know questions missed and three wrong answers the
  // text reads "2 must-know questions aren't right yet. 3 answers need another look."
  const { passed, score, passMark, wrong, mustKnowMissed, reviewLessons, triesLeft, preview } = result
  const { place, title, next } = lessonAround(player, lesson)
  if (passed)
    return (
      <CardFrame
        player={player}
        isWon
        mark={<LessonBadge number={place + 1} isEarned isNew size={128} />}
        eyebrow="Test passed"
        title={title || 'Test'}
        button={next ? 'Start the next lesson' : 'Continue'}
      >
        <Figures>
          <Figure label="your score">{score}%</Figure>
          <Figure coin label="bonus points">
            +{TEST_BONUS_POINTS}
          </Figure>
        </Figures>
        {preview && <p>Preview: the test always passes here.</p>}
        {next ? <NextLesson title={next} /> : !player.next && <p>That was the last lesson.</p>}
      </CardFrame>
    )
  // Compared with 0 and not just tested for being falsy, because undefined stands for unlimited
  // tries and must not tell the learner that their manager has to step in.
  const isUsedUp = triesLeft === 0
  return (
    <CardFrame
      player={player}
      mark={
        <span className="num grid size-28 place-items-center rounded-full border-2 border-line-strong border-dashed font-semibold text-2xl">
          {score}%
        </span>
      }
      eyebrow="Not yet"
      title={`You scored ${score}%. ${passMark}% opens the next lesson.`}
      button={isUsedUp ? 'Back to my training' : 'Go back to the lessons'}
    >
      <p>
        {mustKnowMissed > 0 &&
          `${mustKnowMissed === 1 ? "A must-know question isn't" : `${mustKnowMissed} must-know questions aren't`} right yet. `}
        {wrong === 1 ? 'One answer needs another look.' : `${wrong} answers need another look.`}
      </p>
      {reviewLessons.length > 0 && (
        <p>
          Read these lessons again:{' '}
          <b className="font-semibold text-foreground">{joinNames(reviewLessons)}</b>
        </p>
      )}
      <p>
        {isUsedUp
          ? 'Your tries on this test are used up. Your manager has been told and will plan the next step with you.'
          : `${triesLeft === undefined ? '' : `${plural(triesLeft, 'try', 'tries')} left. `}The questions are reshuffled each try.`}
      </p>
    </CardFrame>
  )
}

function LessonCompleteCard({ player, lesson }: { player: Player; lesson: string }) {
  const { place, title, next } = lessonAround(player, lesson)
  return (
    <CardFrame
      player={player}
      isWon
      mark={<LessonBadge number={place + 1} isEarned isNew size={128} />}
      eyebrow={`Lesson ${place + 1} complete`}
      title={title || 'Well done'}
      button="Start the next lesson"
    >
      <Figures>
        <PointsAndBadges player={player} />
      </Figures>
      {next && <NextLesson title={next} />}
    </CardFrame>
  )
}

function LessonSentCard({ player, lesson }: { player: Player; lesson: string }) {
  const { title, next } = lessonAround(player, lesson)
  // Looked up for `expectedBy` alone. When the lesson has no state or the label comes out empty,
  // the sentence says "soon".
  const state = player.progress?.lessons.find(({ id }) => id === lesson)
  // True when the player has a next part and that part's lesson is locked. The button then leads
  // back to the training and the text says what opens the lesson; otherwise the learner is told
  // they can carry on while they wait, provided the next lesson has a title.
  const isShut = Boolean(player.next && player.locked.includes(player.next.lesson))
  return (
    <CardFrame
      player={player}
      mark={
        <span className="grid size-28 place-items-center rounded-full border-2 border-line-strong border-dashed">
          <Clock aria-hidden="true" className="size-10 text-muted" />
        </span>
      }
      eyebrow={player.assignment ? 'Waiting for review' : 'Sent (preview)'}
      title={title || 'Lesson'}
      button={isShut ? 'Back to my training' : next ? 'Start the next lesson' : 'Continue'}
    >
      {player.assignment ? (
        <p>
          Your reviewer scores it {dueByLabel(state?.expectedBy ?? '') || 'soon'}. You'll get a notification.
          {isShut ? " The next lesson opens when it's passed." : next && ' You can carry on meanwhile.'}
        </p>
      ) : (
        <p>Learners wait for their reviewer here. In a preview it counts as passed.</p>
      )}
    </CardFrame>
  )
}
