/*
 * Splits one message into clauses and reads each as a message of its own, so that several status
 * changes can come out of it. It answers only if every clause tells of work done or begun, and
 * returns undefined otherwise. Clauses that don't come out as status changes are named in
 * `leaves`, beside the uses of the others.
 */
import { isChange } from '../messages/wishes-in-turn'
import { BETWEEN } from '../reading/question-alone'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Found, Thinking, UsesFor } from '../thinking'

/** "I finished the comments and started the costing", "collar er kaj shesh, costing shuru korlam": how each piece of work stands. */
export async function toldDone(
  thinking: Thinking,
  usesFor: UsesFor,
): Promise<(Found & { thinking: Thinking; isEach: true; leaves?: string }) | undefined> {
  const parts = comparable(thinking.asked.text)
    .split(BETWEEN)
    .filter(part => part.trim())
  if (parts.length < 2 || parts.length > MOST || !parts.every(part => TELLS_DONE.test(part))) return undefined
  const each = await Promise.all(
    parts.map(async part => (await usesFor(thinking.asIf(part.trim().replace(VERB_FIRST, 'i ')))).uses),
  )
  // `every` is true of an empty list, hence the check of the length; one use of another kind
  // leaves out the whole clause.
  const isUnderstood = (uses: Found['uses']) =>
    uses.length > 0 && uses.every(use => use.skill === 'item_status' && isChange(thinking, use))
  const missed = parts.filter((_, place) => !isUnderstood(each[place] ?? []))
  if (missed.length === parts.length) return undefined
  const leaves = missed.map(part => `I left out “${part.trim()}”: ask me for that by itself.`).join('\n')
  const uses = each.filter(isUnderstood).flat()
  return { thinking, uses, isFound: false, isEach: true, ...(leaves && { leaves }) }
}

const MOST = 4
/**
 * Matches no characters, so replacing it only puts “i ” in front: "started the costing" is read as
 * "i started the costing".
 */
const VERB_FIRST = /^(?=(?:finished|completed|started|began|begun|did) )/iu
/**
 * English has the verb at the start of a clause, Bangla at its end, as in "costing shuru korlam".
 */
const TELLS_DONE = writtenSo(
  "^\\s*(?:(?:i|i['’]ve|have|just|also) )*(?:finished|completed|started|began|begun|did) \\S",
  '|(?<![\\p{L}\\p{M}])(?:sh?esh|sh?uru|done|complete|শেষ|শুরু)(?: (?:kor|di|কর|দি)[\\p{L}\\p{M}]*)?[^\\p{L}\\p{M}\\p{N}]*$',
)
