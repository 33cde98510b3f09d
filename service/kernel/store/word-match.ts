import { phrasesHeard } from './heard'
import type { FoundBy } from './kind'
import { phraseOf, wordsIn } from './letters'

/** The column of words as they sound. */
export const HEARD = '_heard'

/** An empty phrase finds nothing. */
export const NOTHING = '""'

/** Every word of a typed text, each in any of these fields. */
export function everyWord({ texts, phones = [], asHeard }: FoundBy<any>, typed: string, fields?: string[]) {
  const inFields = (names: string[], phrase: string) => {
    const asked = fields ? names.filter(name => fields.includes(name)) : names
    return asked.length && phrase ? [`{${asked.map(name => `"${name}"`).join(' ')}} : ${phrase}`] : []
  }
  const words = typed.split(/\s+/).filter(word => phraseOf(word))
  const ways = words.map(word => [
    ...inFields(texts, phraseOf(word)),
    ...inFields(phones, phraseOf(phoneDigits(word))),
    ...(asHeard && !fields ? heardAs(word) : []),
  ])
  return ways.map(either => `(${either.join(' OR ') || NOTHING})`).join(' AND ') || NOTHING
}

function heardAs(typed: string) {
  const [word = '', ...others] = wordsIn(typed)
  return others.length ? [] : phrasesHeard(word).map(phrase => `"${HEARD}" : ${phrase}`)
}

/** The digits of what may be a part of a phone number; fewer than three would find nearly everybody. */
function phoneDigits(word: string) {
  const digits = /^[+(]?\d[\d()-]*$/.test(word) ? word.replaceAll(/\D/g, '') : ''
  return digits.length < 3 ? '' : digits
}
