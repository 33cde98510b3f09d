import { documentRules, faultIn } from '../rich/document-rules'
import type { RichDoc } from '../rich/rich-doc'

/** A letter's wording. What differs from letter to letter stands in it as `field` nodes. */
export type LetterDoc = RichDoc

/** A detail that the service can fill in. */
export interface LetterField {
  key: string
  label: string
  /** the heading under which it's offered; what stands under `Private` is logged when used */
  group: string
  sample: string
}

/** A detail that is asked for when a letter is made. */
export interface LetterAsk {
  key: string
  label: string
  /** left blank, the line that holds it is left out */
  optional?: boolean
}

/** A letter, then letters and digits: up to 40 characters. */
export const FIELD_KEY = '[A-Za-z][A-Za-z0-9]{0,39}'
const isFieldKey = (key: unknown) => typeof key === 'string' && new RegExp(`^${FIELD_KEY}$`).test(key)

export const LETTER_RULES = documentRules({
  blocks: { pageBreak: {} },
  inline: { field: { attrs: { key: isFieldKey } } },
  marks: {},
})

export const checkLetterDoc = (doc: unknown) => faultIn(doc, LETTER_RULES)
