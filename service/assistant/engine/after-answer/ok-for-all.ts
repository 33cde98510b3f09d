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

const OK = '(?:ok(?:ay)?|yes|fine|good|agreed|approved?|ওকে|ঠিক আছে|thik ac?h?h?e|thik ase)'
const ALL =
  '(?:(?:them )?all(?: of (?:them|these|those|it))?|every(?:body|one|thing)|both(?: of them)?|sh?ob(?:ai|ar|aike)?(?: ?(?:gul[aoi]|ta|i))?|সব(?:াই|ার|াইকে)?(?: ?(?:গুলা|গুলো|টা|ই))?)'
const OK_FOR_ALL = writtenSo(
  `^(?:${OK}[\\s,]+(?:(?:for|to|with|from me for) )?${ALL}`,
  `|(?:(?:they|these|those) (?:are|r) )?${ALL} (?:(?:is|are|r) )?${OK})(?:[\\s,]+(?:from me|by me|please|pls|thanks|then))*[^\\p{L}\\p{N}]*$`,
)
