import type { StoredProfile } from './profile-records'

/** When somebody typed last that nothing more is to be kept back of what had been lent by then. */
export const loanSettledAt = ({
  loan,
  loanSettled = '',
  setBy,
}: Pick<StoredProfile, 'loan' | 'loanSettled' | 'setBy'>) => {
  if (loan || !setBy?.loan) return loanSettled
  // an earlier version noted one moment for all that was typed
  return setBy.loan.at === setBy.invested?.at ? loanSettled : setBy.loan.at
}
