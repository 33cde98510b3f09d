import { rankAsked } from './most-of-those'
import { BY_DAY } from './newest-of-those'

/** "Which is the biggest?", "সবচেয়ে পুরনোটা কোনটা": of what, only the talk tells, while “who is the newest?” is about colleagues. */
export function namesNoKind(text: string) {
  const rank = rankAsked(text)
  return (rank?.isOfList && !rank.isFirst) || (BY_DAY.test(text) && !ASKS_WHO.test(text))
}

const ASKS_WHO = /^(?:\S+ )?who(?!\p{L})/iu
