import type { Piece } from '../engine'
import type { Thinking, UsesFor } from '../thinking'
import { justRefused } from './just-refused'
import { justLookedUp } from './last-used'
import { namesNoKind } from './names-no-kind'

/**
 * "Which invoices are unpaid?" (not theirs to see), "the oldest one?": the same again. Where nothing before it has such things, they are
 * asked which: by itself, it would be heard as a question about colleagues or customers.
 */
export async function mostOfNoKind(thinking: Thinking, usesFor: UsesFor): Promise<Piece | undefined> {
  const { turn, request } = thinking
  if (!namesNoKind(request.text)) return undefined
  const refused = justRefused(turn)
  if (refused) return { text: refused.refusal }
  const before = justLookedUp(thinking)?.skill
  const { uses } = before && !before.guides ? await usesFor(thinking) : { uses: [] }
  const isOfLast = uses.some(use =>
    turn.skills.some(({ name, module }) => name === use.skill && module === before?.module),
  )
  return isOfLast ? undefined : { text: OF_WHAT }
}

const OF_WHAT =
  'I’m not sure which things to compare. Say it with them, such as “Which project is the biggest?”'
