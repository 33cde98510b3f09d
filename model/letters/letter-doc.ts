import { documentRules, faultIn } from '../rich/document-rules'
import type { RichDoc } from '../rich/rich-doc'

/** A letter's wording. What differs from letter to letter stands in it as `field` nodes. */
export type LetterDoc = RichDoc

/** A letter, then letters and digits: up to 40 characters. */
export const FIELD_KEY = '[A-Za-z][A-Za-z0-9]{0,39}'
const isFieldKey = (key: unknown) => typeof key === 'string' && new RegExp(`^${FIELD_KEY}$`).test(key)

export const LETTER_RULES = documentRules({
  blocks: { pageBreak: {} },
  inline: { field: { attrs: { key: isFieldKey } } },
  marks: {},
})

export const checkLetterDoc = (doc: unknown) => faultIn(doc, LETTER_RULES)
