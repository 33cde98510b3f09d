/*
 * Puts a given name in place of “the winner” or “whoever did best” in the last message. The points
 * of the answer told last are narrowed to those about a person, their sizes are compared, and
 * whoever has the largest is written into the text. Where nobody comes out on top, the turn is
 * returned as it was.
 */
import { givenName } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { whoseLine } from '../after-answer/people-listed'
import { LINK, lastTold, pointsTold } from '../after-answer/points-told'
import { sizesTold } from '../after-answer/sizes-told'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'

/**
 * "Who made more calls, Fahim or Tasnim?", "tell the winner well done", "je beshi korse take dhonnobad dao": whoever has most in what was
 * just told. Of two who are level there, they say which.
 */
export function withWinnerNamed(call: ReadCall, turn: Turn): Turn {
  const said = turn.messages.at(-1)
  if (said?.who !== 'person' || !(WINNER.test(said.text) || WINNER_IN_BANGLA.test(said.text))) return turn
  const most = withMost(call, turn)
  const text = said.text
    .replace(WINNER, `$1${most.join(' or ')}`)
    .replace(WINNER_IN_BANGLA, `${most.join(' ba ')} ke`)
  return most.length ? { ...turn, messages: [...turn.messages.slice(0, -1), { ...said, text }] } : turn
}

function withMost(call: ReadCall, { messages }: Turn) {
  const whose = whoseLine(call)
  const told = lastTold(messages)
  const lines = pointsTold(told).flatMap(line => {
    const name = whose(`- ${line}`)
    return name ? { name: givenName(name), line: line.replaceAll(LINK, '$1') } : []
  })
  const listed = lines.map(({ line }) => line)
  // With fewer than two such lines `sizes` is empty, and its maximum, -Infinity, equals no missing
  // size, so nobody wins. Sizes of 12 and 12 give both names.
  const sizes = (lines.length > 1 && sizesTold(told, listed, false)) || []
  return lines.flatMap(({ name }, place) => (sizes[place] === Math.max(...sizes) ? name : []))
}

/**
 * The first group keeps the order with its trailing space, so “tell the winner well done” becomes
 * “tell Fahim well done”.
 */
const WINNER = writtenSo(
  '^((?:(?:please|pls|ok|and|then|now|can you)[\\s,]+)*(?:tell|message|text|ask|thank|congratulate|remind|inform|let|wish|write to|say (?:thanks|congratulations|well done) to) )',
  '(?:the (?:winner|(?:best|top|better) (?:one|seller|performer|of them|of the two))|the one (?:who|with) [^,;:]{0,30}?(?:most|more|best|better|first)(?: (?:calls|customers|sales|pieces|of them))?|whoever (?:won|is (?:first|ahead|best)|did (?:best|better|more)))(?!\\p{L})',
)
/**
 * The match swallows the “ke” or “take” too, which is why the replacement adds “ke” behind the
 * name.
 */
const WINNER_IN_BANGLA = writtenSo(
  '^(?:je (?:sh?obcheye )?(?:besh?i|bh?alo) (?:\\S+ )?\\S+(?:s|ch|chh)e,? (?:take|oke|unake)|winner(?: ?(?:jon|ta))? ?ke',
  '|যে (?:সবচেয়ে )?(?:বেশি|ভালো) (?:\\S+ )?\\S+(?:ছে|সে),? (?:তাকে|ওকে|উনাকে)|(?:বিজয়ী|উইনার)(?: ?জন)? ?কে)(?![\\p{L}\\p{M}])',
)
