import type { EntryCard } from '../../../model/money/entry'
import type { IntentId } from '../../../model/money/intents'
import { rpc } from '../../core/rpc'
import { usePreview } from '../../ui/form/use-preview'
import { cardToSend, type EntryState } from './entry-state'

/** What the entry would do to the books as it stands; `replaces` is the one that somebody corrects. */
export function useEntryPreview(state: EntryState, replaces: string | undefined) {
  const card = cardToSend(state)
  const { intent, date } = state
  const request = card && intent && intent !== 'owner_put_in' && date ? { intent, card, date } : undefined
  return usePreview(
    request,
    (asked: { intent: IntentId; card: EntryCard; date: string }) =>
      rpc('acc.quick.preview', asked.intent, asked.card, asked.date, replaces),
    250,
  )
}

export type ShownPreview = ReturnType<typeof useEntryPreview>
