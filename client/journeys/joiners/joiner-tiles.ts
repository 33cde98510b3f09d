/*
 * Builds the board's tiles from the finished figures, with clicks that either set the filter or
 * open the review queue.
 */
import type { JoinerBoard } from '../../../model/journeys/plan'
import { plural } from '../../../model/words'
import type { StatTile } from '../../ui/charts/stat-tiles'
import { type BoardFigures, EVERY_JOINER, type JoinerFilter } from './board-figures'

interface TileSteps {
  choose(filter: Partial<JoinerFilter>): void
  openReviews(): void
}

export function joinerTiles(
  { waitingOnYou }: JoinerBoard,
  { active, tracks, risks, waiting, daysToLive }: BoardFigures,
  { choose, openReviews }: TileSteps,
): StatTile[] {
  // The waiting tile warns above one step per active joiner: 7 steps for 6 joiners do, 6 don't.
  // The last tile is left out when `daysToLive` is falsy, and shows a dash when there is no median
  // yet.
  return [
    {
      label: 'Joining now',
      value: active.length,
      sub: plural(tracks.length, 'role'),
      // A complete filter, so it clears all three choices.
      onClick: () => choose(EVERY_JOINER),
    },
    {
      label: 'Need help now',
      info: 'Red: stuck past a hard limit or a review is very late. Amber: slipping.',
      value: risks.red,
      ...(risks.red > 0 && { tone: 'bad' }),
      sub: `${risks.amber} slipping`,
      // Changes the risk alone: with a stage still chosen, the list can hold fewer joiners than
      // the tile says.
      onClick: () => choose({ risk: 'red' }),
    },
    {
      label: 'Steps waiting',
      value: waiting,
      ...(waiting > active.length && { tone: 'warn' }),
      sub: waitingOnYou
        ? `${plural(waitingOnYou, 'thing')} in your review queue`
        : 'Your review queue is clear',
      ...(waitingOnYou > 0 && { onClick: openReviews }),
    },
    ...(daysToLive
      ? [
          {
            label: 'Days to live leads',
            info: "Working days from start date to “Ready for live leads”. Days off and holidays don't count.",
            value: daysToLive.median ?? '–',
            sub: daysToLive.median === undefined ? 'nobody live yet' : 'median, working days',
          },
        ]
      : []),
  ]
}
