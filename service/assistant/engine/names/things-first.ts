import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'

/** "New leads nobody has called yet? Split them between Fahim and Tasnim": “them” are those that stand before it. */
export const withThingsFirst = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said => {
    const { those, order, rest } =
      (said.who === 'person' && THINGS_FIRST.exec(said.text.trim())?.groups) || {}
    return those ? { ...said, text: `${order} ${those} ${rest}` } : said
  }),
})

const THINGS_FIRST = writtenSo(
  '^(?:any |are there (?:any )?)?(?!(?:how|which|what|who|whose|are|is|do|does|did|have|has|can|any)(?!\\p{L}))',
  '(?<those>(?:(?:the|all|our|those) )?(?:[\\p{L}-]+ ){0,3}(?:leads|tasks|items)(?: (?:that|which|with|without|nobody|no ?one)(?!\\p{L})[^?,.;]{3,50})?)\\?+ ',
  '(?:(?:please|pls|just|can you|then) )*(?<order>(?:split|divide|share|distribute|give|assign|hand|pass)(?: (?:out|up))?) (?:them|those|these)(?: all)? (?<rest>[^?]{3,80})$',
)
