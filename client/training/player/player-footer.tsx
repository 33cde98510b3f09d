/*
 * Draws the bar under a part: Back, a hint about what comes next and the one button that goes on.
 * What the button does is decided in the player's continueStep; here the label, icon and hint are
 * picked from the same flags, so they have to change together with it.
 */
import { ArrowRight, Send } from 'lucide-react'
import { Button } from '../../ui/button'
import { FormError } from '../../ui/form/form-error'
import { Kbd } from '../../ui/kbd'
import { dueByLabel, playerKindOf } from './path'
import type { Player } from './use-player'

export function PlayerFooter({ player }: { player: Player }) {
  const { at, busy, card, isEnd, move, continueStep, endsScored, error } = player
  // Result cards and the end of the course have no footer.
  if (card || isEnd) return null
  return (
    <footer
      data-tour="player-nav"
      className="flex shrink-0 flex-wrap items-center gap-x-4 gap-y-2 border-line border-t px-4 pt-3 pb-[max(12px,var(--sa-bottom))] md:px-6 turned:pt-1 turned:pb-[max(4px,var(--sa-bottom))]"
    >
      <div className="basis-full empty:hidden">
        <FormError error={error} />
      </div>
      <Button variant="ghost" disabled={at === 0} onClick={() => move(at - 1)}>
        Back
      </Button>
      <p className="min-w-0 grow truncate text-right text-compact text-muted max-md:hidden">
        <Hint player={player} />
      </p>
      <Button className="ml-auto h-11 px-5" disabled={busy} onClick={continueStep}>
        {endsScored && <Send />}
        {buttonText(player)}
        {!endsScored && <ArrowRight />}
      </Button>
    </footer>
  )
}

/**
 * The test comes first, in the order continueStep uses: a lesson that ends both ways has its
 * answers checked before it is sent.
 */
function buttonText({ endsTest, endsScored, next }: Player) {
  if (endsTest) return 'Check my answers'
  if (endsScored) return 'Send this lesson'
  return next ? 'Continue' : 'Finish'
}

function Hint({ player }: { player: Player }) {
  const { endsTest, endsScored, lesson, next, results, progress } = player
  if (endsTest) return `Last question of the test. ${lesson?.test?.passMark}% opens the next lesson.`
  if (endsScored) return 'End of this lesson. Next, send it to your reviewer.'
  // With no next part this holds too, since undefined differs from the lesson's id.
  const isLastOfLesson = next?.lesson !== lesson?.id
  if (lesson && isLastOfLesson && results[lesson.id]?.status === 'submitted') {
    // Without progress or a matching lesson the time is empty, and the hint says "soon".
    const { expectedBy = '' } = progress?.lessons.find(({ id }) => id === lesson.id) ?? {}
    return `Sent in. Your reviewer scores it ${dueByLabel(expectedBy) || 'soon'}.`
  }
  // Has to stay above the last return, which reads the kind of the next part.
  if (!next) return 'Last part. Next, send it in.'
  return (
    <span className="inline-flex items-center gap-1.5">
      Up next: {playerKindOf(next).label.toLowerCase()} · <Kbd>Enter</Kbd> to continue
    </span>
  )
}
