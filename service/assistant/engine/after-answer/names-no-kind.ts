import { mostAsked } from './most-asked'

/** "Which is the biggest?", "সবচেয়ে পুরনোটা কোনটা": of what, only the talk tells, while “who is the newest?” is about colleagues. */
export function namesNoKind(text: string) {
  const { by, isOfThose, isOfList, asksWho } = mostAsked(text) ?? {}
  return isOfThose || Boolean(isOfList && by !== 'turn' && !(by === 'age' && asksWho))
}
