/*
 * Saves a pattern, assigns it to the people picked, and words the result for a toast. The two
 * calls run in sequence because the assignment needs the id that the first one returns. That id is
 * remembered between attempts together with the content it was saved with.
 */
import { useRef } from 'react'
import { toast } from 'sonner'
import { weekdayDate } from '../../../../model/dates'
import { toServerPattern } from '../../../../model/time/pattern-forms'
import type { PreviewRequest } from '../../../../model/time/patterns-board'
import type { EditedPattern } from '../../../../model/time/work-pattern'
import { rpc } from '../../../core/rpc'
import { useSaving } from '../../../ui/form/use-saving'
import type { PatternsBoard } from '../board'
import { movedText } from '../use-who-changes'

interface PatternSave {
  name: string
  body: EditedPattern
  who: Omit<PreviewRequest, 'patternId' | 'pattern'>
  consent: string[]
}

/**
 * Saves a pattern and then gives it to people; one that has an `id` is changed. When only the second fails, pressing
 * again repeats just that, so that no second pattern comes of it.
 */
export function useSavePattern(board: PatternsBoard, id?: string) {
  const made = useRef<{ id: string; for: string }>(undefined)
  const { busy, error, save } = useSaving()
  const stored = (body: EditedPattern) => toServerPattern(body, board.shifts)

  async function savePattern({ name, body, who }: PatternSave) {
    const pattern = { ...stored(body), ...(id && { id }), name }
    const content = JSON.stringify(pattern)
    // The same content was saved before, so the failed step after it can run again without a
    // second save.
    if (made.current?.for === content) return { id: made.current.id, from: who.from }
    // If the answers changed since that save, the known id goes along with the new content, so it
    // still concerns the same pattern.
    const again = made.current && { id: made.current.id }
    const saved = await rpc('time.patterns.save', { ...pattern, ...again }, id ? who.from : '')
    // Reached only after the call succeeds; a failed save leaves nothing remembered.
    made.current = { id: saved.pattern.id, for: content }
    return { id: saved.pattern.id, from: saved.from }
  }

  async function saveAll(wanted: PatternSave) {
    const { name, who, consent } = wanted
    const { id: patternId, from } = await savePattern(wanted)
    // A change ends here and assigns nobody, as does a new pattern with no one picked, just below.
    if (id) return `Saved. The change counts from ${weekdayDate(from)}.`
    if (!who.keys.length) return `${name} saved.`
    const answer = await rpc('time.patterns.assign', { patternId, ...who, consent })
    return `${name} saved. ${movedText(answer, who.from)}`
  }

  return {
    busy,
    error,
    stored,
    save: (wanted: PatternSave, then: () => void) =>
      save(
        () => saveAll(wanted),
        words => {
          toast.success(words)
          then()
        },
      ),
  }
}
