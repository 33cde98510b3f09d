import type { StoredProfile } from './profile-records'

/** When somebody typed that nothing is to be kept back of a loan, the first time first. */
export function loanZeros({
  loan,
  loanZeros: known = [],
  setBy,
}: Pick<StoredProfile, 'loan' | 'loanZeros' | 'setBy'>) {
  const at = setBy?.loan?.at
  // an earlier version noted one moment for all that was typed
  const isTyped = !loan && at && at !== setBy?.invested?.at
  return isTyped && !known.includes(at) ? [...known, at] : known
}
