/*
 * Judges a short reply that speaks of a whole list, such as one of approvals. Both functions bring
 * the text into its comparable form, match it against a pattern that spans the whole reply, and
 * count the points of the answer before to see what the words can stand for. One gives a boolean,
 * the other a sentence to say back, or '' where there is nothing to object to.
 */
import type { Turn } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { lastUses } from './how-it-stands'
import { answerBefore } from './just-told'
import { pointsTold } from './points-told'

/** "Any leave waiting?", "ok for all": a plain “All right” would be taken for their approval. */
export function approvesAllTold(turn: Turn, text: string) {
  const [use] = lastUses(turn.messages)
  return (
    use?.skill === 'approvals_waiting' &&
    pointsTold(answerBefore(turn) ?? '').length > 0 &&
    OK_FOR_ALL.test(comparable(text).trim())
  )
}

/** "Approve both" of three that were listed: which two, nobody but they know. */
export function bothOfMore(turn: Turn, text: string) {
  // A reply that doesn't match counts as 0 and ends like a short list: 3 points give the sentence
  // with “3” in it, while 2, 1 or 0 give ''.
  const count = BOTH_DECIDED.test(comparable(text).trim()) ? pointsTold(answerBefore(turn) ?? '').length : 0
  return count > 2
    ? `There are ${count} on that list, so I prepared nothing yet. Name the two that you mean.`
    : ''
}

const BOTH_DECIDED = writtenSo(
  '^(?:(?:ok(?:ay)?|yes|please|pls|then|ha|হ্যাঁ)[\\s,]+)*(?:(?:approve|accept|reject|decline|ok(?:ay)?)(?: (?:to|for))? both(?: of (?:them|these|those))?',
  '|(?:dui ?(?:ta|jon)(?:i|r(?: ?ta)?)?|দুই ?(?:টা|জন)(?:ই|র(?: ?টা)?)?) (?:approve|reject|onumodon|monjur|অ্যাপ্রুভ|রিজেক্ট|অনুমোদন|মঞ্জুর) (?:kor|কর)[\\p{L}\\p{M}]*(?: [dদ][\\p{L}\\p{M}]+)?)(?:[\\s,]+(?:please|pls))?[^\\p{L}\\p{N}]*$',
)

const OK = '(?:ok(?:ay)?|yes|fine|good|agreed|approved?|ওকে|ঠিক আছে|thik ac?h?h?e|thik ase)'
const ALL =
  '(?:(?:them )?all(?: of (?:them|these|those|it))?|every(?:body|one|thing)|both(?: of them)?|sh?ob(?:ai|ar|aike)?(?: ?(?:gul[aoi]|ta|i))?|সব(?:াই|ার|াইকে)?(?: ?(?:গুলা|গুলো|টা|ই))?)'
const OK_FOR_ALL = writtenSo(
  `^(?:${OK}[\\s,]+(?:(?:for|to|with|from me for) )?${ALL}`,
  `|(?:(?:they|these|those) (?:are|r) )?${ALL} (?:(?:is|are|r) )?${OK})(?:[\\s,]+(?:from me|by me|please|pls|thanks|then))*[^\\p{L}\\p{N}]*$`,
)
