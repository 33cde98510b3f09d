import type { Turn } from '../engine'

/** "Can't make it on Saturday, ask Tasnim if she can go": whoever reads it has to know who can't. */
export const withWhoCannot = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person'
      ? { ...said, text: said.text.replace(CANNOT, so => `I ${so.toLowerCase()}`) }
      : said,
  ),
})

const CANNOT =
  /^(?:can['’]?t|cannot|won['’]?t)(?= (?!(?:i|we|you|s?he|they|it|the|that|this|my|our|some(?:body|one))(?!\p{L}))[^?]{3,200}[,.;] (?:(?:and|so|please|pls) )*(?:tell|ask|let|inform|message) )/iu
