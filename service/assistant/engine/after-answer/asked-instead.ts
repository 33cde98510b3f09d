import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'

/** "What did we spend on electricity?", "no, I meant gas": the same of that. */
export function askedInstead(thinking: Thinking): Thinking | undefined {
  const { turn, request, asIf } = thinking
  const { what } = I_MEANT.exec(request.text)?.groups ?? {}
  return what && !turn.cards?.length && justLookedUp(thinking) ? asIf(`and ${what}?`) : undefined
}

/**
 * The name is matched lazily, so a closing “er kotha bolchi” stays out of it.
 */
const I_MEANT = writtenSo(
  '^(?:(?:no+|sorry|not that|na|না)[\\s,.]+)*(?:i (?:meant?|said|was asking (?:about|for))|(?:ami |আমি )(?=.* (?:kotha|কথা) )) ?(?:the )?(?<what>[\\p{L}\\p{M}\\p{N}][^,;:?]{1,40}?)(?: ?(?:er|এর)? (?:kotha|কথা) (?:bol|jan|জান|বল)[\\p{L}\\p{M}]*)?[^\\p{L}\\p{M}\\p{N}]*$',
)
