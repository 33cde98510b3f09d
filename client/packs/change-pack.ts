import type { PackApplyResult, PackRemoveResult } from '../../model/packs/methods'
import { plural } from '../../model/words'

/** What adding a pack did. */
export function addedText(
  { compliance: { added, switchedOn }, sales, journey }: PackApplyResult,
  name: string,
) {
  const done = [
    added &&
      `${plural(added, 'filing or licence', 'filings and licences')} ${added === 1 ? 'is' : 'are'} waiting in Compliance › Discover.`,
    switchedOn &&
      `${switchedOn === 1 ? '1 more is' : `${switchedOn} more are`} switched on in your filing rules.`,
    sales && 'Leads is set up for how you sell.',
    journey?.steps && `A “Joining · ${name}” journey is ready in the Journeys.`,
  ]
  return done.filter(Boolean).join(' ') || 'Added. You already had everything in this pack.'
}

export const removedText = ({ suggestions, switchedOff, journey }: PackRemoveResult, name: string) =>
  [
    `${name} removed.`,
    suggestions && `${plural(suggestions, 'waiting suggestion')} taken back.`,
    switchedOff &&
      `${plural(switchedOff, 'filing rule')} ${switchedOff === 1 ? 'is' : 'are'} switched off again.`,
    journey && 'Its unused joining journey is deleted.',
  ]
    .filter(Boolean)
    .join(' ')
