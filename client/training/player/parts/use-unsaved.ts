import { useEffect } from 'react'
import type { PartAnswer } from '../../../../model/training/progress'
import type { PartProps } from './part-props'

/** An answer that isn't saved yet: going on saves it, looking back at a lesson keeps it, and leaving the course asks first. */
export function useUnsaved({ part, player, readOnly }: PartProps, answer: PartAnswer | undefined) {
  const unsaved = readOnly ? undefined : answer
  useEffect(() => {
    player.pending.current = unsaved && (() => player.save(part, unsaved))
    player.keepDraft(part.id, unsaved)
  })
}
