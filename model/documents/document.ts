import type { AccessArea } from '../access'
import { addDays } from '../dates'

/** What filed a document: a part of the product, or somebody by hand. */
export type DocumentSource = AccessArea | 'hub'

export type Validity = 'expired' | 'soon'

export const LONGEST_TITLE = 200

const SOON = 30

/** Nothing while a document is valid for more than a month, or for good. */
export function validityOf(expires: string, today: string): Validity | undefined {
  if (!expires || expires > addDays(today, SOON)) return undefined
  return expires < today ? 'expired' : 'soon'
}
