import type { Use } from '../engine'
import { toUse } from '../reading/slots-of'
import type { Thinking } from '../thinking'
import { TELLS } from './not-for'
import { namedTogether } from './tellings'
import { WRITES } from './those-listed'

/**
 * "Tell Kamal the training costs too much", "tell Moriom the buttons are here", "message Nusrat: my payslip is wrong": whoever is named right
 * behind “tell” is to read all that follows, also where its words ask for something else elsewhere.
 */
export function toldOutright({ turn, request: { text, people } }: Thinking): Use[] {
  const [reader, ...others] = namedTogether(text, people)
  const skill = turn.skills.find(({ name }) => name === WRITES)
  if (!skill || !reader || others.length || !ONLY_TELLS.test(text.slice(0, reader.at))) return []
  const { what } = SAYS.exec(text.slice(reader.end))?.groups ?? {}
  return what ? [toUse(skill, { who: reader.text, what })] : []
}

const ONLY_TELLS = new RegExp(`^${TELLS} $`, 'is')
/** A sentence, or what is asked */
const SAYS =
  /^(?: that (?=\S+ \S+ \S)|(?::? |:)(?=(?:the|an?|my|our|his|her|their|this|these|those|i|we|s?he|they|it|there|no|nobody|somebody|some|if|whether|when|where|why|how|what|which|who)(?:['’]\p{L}+)? \S+ \S))(?<what>.+)$/isu
