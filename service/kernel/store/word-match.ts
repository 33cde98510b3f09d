import type { Kind } from './kind'
import { phraseOf } from './letters'

/** What the index of a kind is asked, in its own language: every word of a typed text, each in any of these fields. */
export function everyWord({ foundBy }: Kind, typed: string, fields?: string[]) {
  const { texts = [], phones = [] } = foundBy ?? {}
  const isAsked = (field: string) => !fields || fields.includes(field)
  return typed
    .split(/\s+/)
    .map(word => {
      const ways = [
        ...inFields(texts.filter(isAsked), phraseOf(word)),
        ...inFields(phones.filter(isAsked), phraseOf(phoneDigits(word))),
      ]
      return ways.length && `(${ways.join(' OR ')})`
    })
    .filter(Boolean)
    .join(' AND ')
}

export const titleBegins = ({ foundBy }: Kind, typed: string) =>
  `"${foundBy?.texts[0]}" : ^ ${phraseOf(typed, { beginsWord: true })}`

export const titleHasWord = ({ foundBy }: Kind, typed: string) =>
  `"${foundBy?.texts[0]}" : ${phraseOf(typed, { beginsWord: true })}`

/** So many ids are quicker looked up in the index than in the records found. */
const MOST_IDS = 500

/** The conditions of a search that its index knows too: without them, a common word is looked up in everybody's records. */
export function narrowed({ foundBy }: Kind, where: Record<string, unknown>) {
  return (foundBy?.within ?? []).flatMap(field => {
    const condition = where[field]
    const ids = typeof condition === 'string' ? [condition] : idsIn(condition)
    if (!ids || ids.length > MOST_IDS) return []
    // an empty phrase finds nothing
    return `"${field}" : (${ids.map(quoted).join(' OR ') || '""'})`
  })
}

const idsIn = (condition: unknown) =>
  condition && typeof condition === 'object' && 'in' in condition ? (condition.in as string[]) : undefined

const quoted = (text: string) => `"${text.replaceAll('"', '""')}"`

const inFields = (fields: string[], phrase: string) =>
  fields.length && phrase ? [`{${fields.map(field => `"${field}"`).join(' ')}} : ${phrase}`] : []

/** The digits of what may be a part of a phone number; fewer than three would find nearly everybody. */
function phoneDigits(word: string) {
  const digits = /^[+(]?\d[\d()-]*$/.test(word) ? word.replaceAll(/\D/g, '') : ''
  return digits.length < 3 ? '' : digits
}
