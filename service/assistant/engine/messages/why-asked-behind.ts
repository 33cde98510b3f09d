import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'

/** "Fahim never called Tania back, ask him why": what is to be asked about stands first, and comes behind whom for all that reads messages. */
export const withWhyAskedBehind = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said => {
    const { who, did, whom = '' } = (said.who === 'person' && ASKED_WHY.exec(said.text.trim())?.groups) || {}
    return did ? { ...said, text: `ask ${who} why ${/^him$/i.test(whom) ? 'he' : 'she'} ${did}` } : said
  }),
})

const ASKED_WHY = writtenSo(
  "^(?<who>(?!(?:he|she|they|it|i|we|you|who|that|this|there)(?!\\p{L}))\\p{L}{3,}) (?<did>(?:still |again |just )?(?:never|(?:did|has|does|is|was)(?: ?n[’']?t| not)|came|comes|was|is|left|missed|forgot|skipped|lost|stopped|refused|keeps?)(?!\\p{L})[^,;.?:]{0,100})[,;.] (?:(?:so|and|please|pls|can you) )*ask (?<whom>him|her) why(?: not| that is| is that)?[\\s.?!]*$",
)
