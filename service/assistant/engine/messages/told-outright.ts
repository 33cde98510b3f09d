import type { Use } from '../engine'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { TELLS } from './not-for'
import { namedTogether } from './tellings'
import { WRITES } from './those-listed'

/**
 * "Tell Kamal the training costs too much", "tell Moriom the buttons are here", "message Nusrat: my payslip is wrong": whoever is named right
 * behind “tell” is to read all that follows, also where its words ask for something else elsewhere. "Tell everybody that salaries come on the
 * 7th" is a notice, and no question about the salaries.
 */
export function toldOutright({ turn, request: { text, people } }: Thinking): Use[] {
  const { said, told = said } = TO_ALL.exec(text)?.groups ?? {}
  const posts = turn.skills.find(({ name }) => name === 'notice_tell')
  if (told && posts) return [toUse(posts, { text: told })]
  const [reader, ...others] = namedTogether(text, people)
  const skill = turn.skills.find(({ name }) => name === WRITES)
  if (!skill || !reader || others.length || !ONLY_TELLS.test(text.slice(0, reader.at))) return []
  const { what } = SAYS.exec(text.slice(reader.end))?.groups ?? {}
  return what ? [toUse(skill, { who: reader.text, what })] : []
}

const ONLY_TELLS = new RegExp(`^${TELLS} $`, 'is')
/** A sentence, or what is asked; in Bangla, a colon alone tells that */
const SAYS =
  /^(?: that (?=\S+ \S+ \S)|(?::? |:)(?=(?:the|an?|my|our|his|her|their|this|these|those|i|we|s?he|they|it|there|no|nobody|somebody|some|if|whether|when|where|why|how|what|which|who)(?:['’]\p{L}+)? \S+ \S)|: ?(?=[\u0980-\u09ff]+ \S+ \S))(?<what>.+)$/isu

const TO_ALL = writtenSo(
  '^(?:(?:please|pls|ok|can you|could you)[\\s,]+)*(?:(?:tell|inform|notify) (?:everybody|everyone|all(?: (?:staff|of them))?)|let (?:everybody|everyone|all(?: staff)?) know|announce(?: to (?:everybody|everyone|all))?)(?: that |: ?)(?<said>\\S+ \\S+ \\S[^?]*)$',
  '|^(?:sh?obai ?ke|সবাই ?কে) (?:ektu |একটু )?(?:bol(?:o|en|un)|jana(?:o|n)|jani[yi]?e d(?:ao|en|in)|bole d(?:ao|en|in)|বল(?:ো|েন|ুন)|জানা(?:ও|ন)|(?:জানিয়ে|বলে) দ(?:াও|েন|িন)) (?:je |যে )?',
  '(?!.*(?<![\\p{L}\\p{M}])(?:ke|kara|k[ao]r|kake|keno|kobe|kothay|ko[iy]?to|ko[iy]jon|ki|কে|কারা|কার|কাকে|কেন|কবে|কোথায়|কত|কয়জন|কি|কী)(?![\\p{L}\\p{M}]))(?<told>\\S+ \\S+ \\S[^?]*)$',
)
