/*
 * Feeds the guide overlay with the missions that can be done right now, and tells users where to
 * go when a mission's place isn't on the screen.
 */
import { GuideOverlay } from '../../../ui/workplace/guide/guide-overlay'
import { showPlace } from '../../../ui/workplace/guide/show-place'
import type { JourneyBuilder } from '../use-journey-builder'

/** What to do once in the builder, in its corner. */
export function BuilderCoach({ builder: { guide, shownTarget } }: { builder: JourneyBuilder }) {
  // A weekly target needs a role that has one. A finished mission stays listed, even after
  // switching to a role without a target.
  const missions = guide.missions.filter(({ id }) => id !== 'metric' || shownTarget || guide.isDone(id))
  // Counted over the filtered list, so 6 of 6 can be reached while the target mission is left out.
  const count = missions.filter(({ id }) => guide.isDone(id)).length
  return (
    <GuideOverlay
      guide={{ ...guide, missions, count }}
      title="Build it by doing"
      allDone="Every part of the builder, done once."
      progress={`Guide · ${count}/${missions.length}`}
      tour="jb-coach"
      className="bottom-[calc(16px+var(--sa-bottom))] left-4 max-w-[calc(100vw-32px)]"
      onShow={({ id, at }) =>
        showPlace(at, {
          elsewhere:
            id === 'metric' ? 'Pick a role with a target (like Sales) first.' : 'Switch to the board first.',
        })
      }
    />
  )
}
