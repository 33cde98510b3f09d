/*
 * Sums up several saves in one word and shows it. One waiting save is enough for "Saving", and
 * "Saved" needs all known ones to be through.
 */
import { Check } from 'lucide-react'
import { Spinner } from '../../../ui/spinner'
import type { Save } from '../saves/save'

type SaveState = 'saving' | 'saved' | ''

/** How the last answers stand: what failed says so elsewhere. */
export function saveState(saves: (Save | undefined)[]): SaveState {
  const known = saves.filter(save => save !== undefined)
  // Nothing shows before the first save, nor beside an error, where "Saved" would contradict it.
  if (!known.length || known.some(({ error }) => error)) return ''
  return known.some(({ state }) => state === 'waiting') ? 'saving' : 'saved'
}

export const SaveIndicator = ({ state }: { state: SaveState }) => (
  <span role="status" className="inline-flex min-h-5 items-center gap-1.5 text-compact text-muted">
    {state === 'saving' && (
      <>
        <Spinner className="size-3.5" />
        Saving
      </>
    )}
    {state === 'saved' && (
      <>
        <Check className="size-4 text-good" aria-hidden="true" />
        Saved
      </>
    )}
  </span>
)
