/*
 * Turns the boot counts into three tiles above the planner; a click on one calls `show` with the
 * filter that lists the posts it counts.
 */
import type { SocialBoot } from '../../../model/social/methods'
import { plural } from '../../../model/words'
import type { StatTile } from '../../ui/charts/stat-tiles'
import type { PostFilter } from './post-filters'

/** How much waits for its time or for somebody; each leads to its posts. */
export function waitingTiles(
  { scheduled, drafts, failed, ready }: SocialBoot['counts'],
  show: (posts: PostFilter) => void,
): StatTile[] {
  // With 2 failed and 1 ready the tile says 3 in the warning tone, and the line below speaks of
  // the ready one. The words about failed posts appear when `ready` is 0, even if nothing failed.
  const needsSomebody = failed + ready
  return [
    {
      ...{ label: 'Scheduled', value: scheduled, sub: 'waiting to go out' },
      onClick: () => show('upcoming'),
    },
    { label: 'Drafts', value: drafts, sub: 'not scheduled yet', onClick: () => show('drafts') },
    {
      label: 'Needs you',
      value: needsSomebody,
      ...(needsSomebody > 0 && { tone: 'warn' }),
      sub: ready ? `${plural(ready, 'Reddit post')} ready` : "didn't post, last 14 days",
      onClick: () => show('attention'),
    },
  ]
}
