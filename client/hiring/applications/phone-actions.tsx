/*
 * Keeps a bar at the foot of the page with the buttons for scoring, inviting and deciding. Two
 * questions settle what it holds: whether the viewer can score here, which also needs a scorer
 * from the caller, and whether deciding or inviting belongs in the bar, which it does only on a
 * narrow screen. The scoring form is drawn by the caller's function, inside a sheet that this
 * component opens and that the form can close through the callback it gets.
 */
import { type ReactNode, useState } from 'react'
import { isUndecided, shownName } from '../../../model/hiring/application'
import type { ApplicationDetail } from '../../../model/hiring/review'
import { scoreOutOfFive } from '../../../model/hiring/scores'
import { Button } from '../../ui/button'
import { Sheet, SheetContent, SheetDescription, SheetTitle } from '../../ui/sheet'
import { useMedia } from '../../ui/use-media'
import { DecisionMenus } from './decision-menus'
import { InviteButton } from './meetings/invite-button'
import type { Meetings } from './meetings/use-meetings'
import type { ApplicationActions } from './use-application-actions'

interface PhoneActionsProps {
  review: ApplicationDetail
  actions: ApplicationActions
  meetings: Meetings
  /** where no column beside the answers holds it */
  scorer: ((done: () => void) => ReactNode) | undefined
}

/** Where the page is narrow, scoring and deciding stay under the thumb. */
export function PhoneActions({ review, actions, meetings, scorer }: PhoneActionsProps) {
  // From 768px up the deciding controls leave the bar, while the score button stays as long as a
  // scorer is given.
  const isWide = useMedia('(min-width: 768px)')
  const { row, myReview, canReview } = review
  const scores = scorer && canReview && isUndecided(row.status)
  // Either right is enough for the menus. Those who may invite but not decide get the separate
  // invite button next to them as well.
  const decides = !isWide && (actions.mayDecide || meetings.invite)
  // This has to stand above the early return, since React needs the same hooks in the same order
  // on each render.
  const [isScoring, setScoring] = useState(false)
  if (!scores && !decides) return null
  return (
    <div className="vkx-foot-bar sticky bottom-[calc(16px+var(--above-tabs,0px)+var(--below-tabs,0px))] z-10 mt-6 flex gap-2 rounded-lg border border-line bg-card p-2 shadow-float [&>button]:h-11 [&>button]:grow [&>button[aria-haspopup]]:grow-0">
      {scores && (
        <Button
          variant={myReview || actions.mayDecide ? 'outline' : 'default'}
          onClick={() => setScoring(true)}
        >
          {myReview ? `Your score ${scoreOutOfFive(myReview.total)}` : 'Score'}
        </Button>
      )}
      {decides && !actions.mayDecide && <InviteButton review={review} meetings={meetings} />}
      {decides && (
        <DecisionMenus
          row={row}
          actions={actions}
          invite={meetings.invite}
          isInvited={Boolean(review.interview)}
        />
      )}
      <Sheet open={isScoring} onOpenChange={setScoring}>
        <SheetContent side="bottom" className="max-h-[88dvh]">
          <SheetTitle className="sr-only">Your score</SheetTitle>
          <SheetDescription className="sr-only">
            Score {row.blind ? `candidate ${row.id}` : shownName(row)} on each line from 1 to 5.
          </SheetDescription>
          {scorer?.(() => setScoring(false))}
        </SheetContent>
      </Sheet>
    </div>
  )
}
