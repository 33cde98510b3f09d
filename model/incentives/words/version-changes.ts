/*
 * Lists the differences between two versions by comparing what people read, not the fields. Rules
 * are matched by id and worded with the same products and names on both sides, so a change that
 * alters no text, such as one in `notes`, goes unreported.
 */
import type { ProductPrice, SchemeBody } from '../scheme'
import { audienceText } from './audience-text'
import { ruleSentence } from './rule-sentence'

interface Known {
  products: ProductPrice[]
  nameOf(person: string): string
}

/** What people would notice between two versions of a scheme, a line each. */
export function versionChanges(
  before: SchemeBody | undefined,
  after: SchemeBody,
  { products, nameOf }: Known,
): string[] {
  if (!before) return ['First version']
  const audience = audienceText(after.audience, nameOf)
  const rulesBefore = sentencesOf(before, products)
  const rulesAfter = sentencesOf(after, products)
  const changes = [
    after.name === before.name ? '' : `Renamed to "${after.name}"`,
    audience === audienceText(before.audience, nameOf) ? '' : `For: ${audience}`,
    ...[...rulesAfter].map(([id, sentence]) => {
      const old = rulesBefore.get(id)
      if (old === sentence) return ''
      return `${old === undefined ? 'Added' : 'Changed'}: ${sentence}`
    }),
    ...[...rulesBefore].map(([id, sentence]) => (rulesAfter.has(id) ? '' : `Removed: ${sentence}`)),
  ].filter(Boolean)
  return changes.length ? changes : ['No rule changes']
}

/**
 * A Map keeps the order in which it was filled, so the lines follow the order of the parts.
 */
const sentencesOf = ({ parts }: SchemeBody, products: ProductPrice[]) =>
  new Map(parts.map(part => [part.id, ruleSentence(part, products)]))
