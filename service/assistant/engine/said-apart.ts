import { unlinked } from './after-answer/told-again'
import type { Apart, Piece, Said } from './engine'
import { unjoined } from './taken-apart'
import { covers } from './told-already'

/** The talk as if each of them had been a message of its own */
export function saidApart(messages: Said[]): Said[] {
  const all: Said[] = []
  for (const said of messages) {
    const text = said.who === 'vexo' ? said.uses?.[0]?.apart?.said : undefined
    const place = all.findLastIndex(({ who }) => who === 'person')
    const asked = all[place]
    if (text === undefined || asked?.who !== 'person' || asked.text === text) all.push(said)
    else if (place === all.length - 1) all.splice(place, 1, { ...asked, text }, said)
    else {
      all[place] = { ...asked, text: withoutPart(asked.text, text) }
      all.push({ who: 'vexo', text: said.text }, { ...asked, text }, { ...said, text: '' })
    }
  }
  return all
}

/** "How much does Nakshi owe us, and since when?": the second answer has all that the first one told. */
export function withoutToldTwice(messages: Said[]) {
  const [first, second] = messages.slice(-2)
  const begun = messages.at(-3)
  if (first?.who !== 'skill' || second?.who !== 'skill' || begun?.who !== 'vexo') return messages
  const [one, other] = begun.uses ?? []
  const [told, toldNext] = [unlinked(first.text), unlinked(second.text)]
  const isSame = one && other && covers(other, one) && told.split('\n').every(line => toldNext.includes(line))
  return isSame ? [...messages.slice(0, -2), second] : messages
}

/** "Which kind of leave? Casual": what the assistant asked stands before it. */
export function isAnswerBack(messages: Said[]) {
  const [asked, said] = messages.slice(-2)
  const question = asked?.who === 'vexo' ? asked.text.trim().split('\n').at(-1) : ''
  return Boolean(question && said?.text.includes(question))
}

/** The talk as if they had left that part out */
export const without = (messages: Said[], part: string): Said[] =>
  messages.map(said =>
    said.who === 'person' && said.text !== part && said.text.includes(part)
      ? { ...said, text: withoutPart(said.text, part) }
      : said,
  )

const withoutPart = (text: string, part: string) =>
  text
    .replace(part, '')
    .replace(/[\s,;]+$/u, '')
    .trim()

export const asPart = (pieces: Piece[], apart: Apart | undefined): Piece[] =>
  pieces.map(piece => ('use' in piece ? { use: { ...piece.use, ...(apart && { apart }) } } : piece))

export const textOf = (pieces: Piece[]) => pieces.map(piece => ('text' in piece ? piece.text : '')).join('')

export const leftOut = (parts: string[]) =>
  `I left out ${parts.map(quoted).join(' and ')}: ask me for that by itself.`

const quoted = (part: string) => `“${unjoined(part)}”`
