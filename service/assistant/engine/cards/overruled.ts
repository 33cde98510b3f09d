import { GOES_ON } from '../after-answer/follow-up'
import { isJustBefore, isOpen, isWaiting, lastUses } from '../after-answer/how-it-stands'
import type { Piece, Turn } from '../engine'
import { comparable } from '../reading/read-words'
import { wantedInstead } from './dropped-first'
import { STILL_WAITS } from './dropped-from-cards'
import { OOPS, rightIn } from './what-is-right'

/** Said where nothing new takes the place of a card that was overruled. */
export const WITHDRAWN = 'I took away the card from before, so nothing of it is done.'

/** "Approve November", "no, how much is it?": whatever follows, what waits was ruled out. */
export function withdrawsRuledOut(turn: Turn, typed: string, pieces: Piece[]): Piece[] {
  const text = comparable(typed).trim()
  const right = wantedInstead(text)?.wish || (SAYS_NO.test(text) ? rightIn(text) : '')
  const isCorrected = pieces.some(
    piece =>
      'withdraws' in piece ||
      ('use' in piece && piece.use.insteadOf) ||
      // who isn't on any card was ruled out, and no card
      ('text' in piece && piece.text.includes(STILL_WAITS)),
  )
  if (!right || GOES_ON.test(right) || isCorrected) return []
  const withdrawn = justOnCards(turn)
  const [next] = pieces
  return withdrawn.length
    ? [...withdrawn, { text: next && 'text' in next ? `${WITHDRAWN}\n\n` : WITHDRAWN }]
    : []
}

/** Takes it away only where nothing was said since: whoever then asked for leave, which wasn't understood at once, may well correct that. */
export const justOnCards = (turn: Turn) =>
  isJustBefore(turn, lastUses(turn.messages).at(-1)) ? lastOnCards(turn) : []

/** Takes away what the last request put on cards, where nothing else was done since. */
export function lastOnCards({ messages }: Turn): Piece[] {
  return lastUses(messages)
    .filter(use => isOpen(use, messages) && isWaiting(use, messages))
    .map(({ id }) => ({ withdraws: id }))
}

const SAYS_NO = new RegExp(
  `^(?:(?:wait|${OOPS})[\\s,.]+)*(?:no+|nope|na+h?|not|na|না|wrong|[bv]h?ul|ভুল)(?![\\p{L}\\p{M}])`,
  'iu',
)
