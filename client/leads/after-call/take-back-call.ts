import { rpc } from '../../core/rpc'
import { savedCallStore } from '../data/saved-calls'

/** From the newest change to the first: a meeting was built on its call. Asking again for one that is back already does no harm. */
export async function takeBackCall(lead: string, tokens: string[]) {
  for (const token of tokens.toReversed()) await rpc('legacy:apiUndo', token)
  savedCallStore.drop(lead)
}
