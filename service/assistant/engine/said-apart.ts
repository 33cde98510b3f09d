import { unlinked } from './after-answer/told-again'
import type { Said, Turn } from './engine'
import { covers } from './two-questions'

/** As if each part that was answered by itself had been said by itself */
export function saidApart(messages: Said[]): Said[] {
  const apart: Said[] = []
  for (const said of messages) {
    const part = said.who === 'vexo' ? said.uses?.[0]?.part : undefined
    const place = part ? apart.findLastIndex(({ who, text }) => who === 'person' && text.includes(part)) : -1
    const whole = apart[place]
    if (!part || whole?.who !== 'person') apart.push(said)
    else if (place === apart.length - 1) apart.splice(place, 1, { ...whole, text: part }, said)
    else {
      apart[place] = { ...whole, text: withoutPart(whole.text, part) }
      apart.push({ who: 'vexo', text: said.text }, { ...whole, text: part }, { ...said, text: '' })
    }
  }
  return apart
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

/** What was said as that began of which the results are there */
export function beganWith(messages: Said[]) {
  const last = messages.at(-1)
  const begin = messages.findIndex(
    one => one.who === 'vexo' && last?.who === 'skill' && one.uses?.some(({ id }) => id === last.use),
  )
  const place = messages.slice(0, Math.max(0, begin)).findLastIndex(({ who }) => who === 'person')
  const said = messages[place]
  return { place, said: said?.who === 'person' ? said : undefined }
}

/** The talk as if they had left that part out */
export const without = (turn: Turn, part: string): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' && said.text !== part && said.text.includes(part)
      ? { ...said, text: withoutPart(said.text, part) }
      : said,
  ),
})
const withoutPart = (text: string, part: string) =>
  text
    .replace(part, '')
    .replace(/[\s,;]+$/u, '')
    .trim()
