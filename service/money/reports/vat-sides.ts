import { addDays } from '../../../model/dates'
import type { DrillPart } from '../../../model/money/reports'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { lastReturned } from '../tax/tax-periods'
import { claimedInVain } from '../vat/unclaimable'
import type { BookSums } from './book-sums'

export const VAT_TO_CLAIM = ['1310']
export const VAT_TO_PAY = ['2110', '2120', '2150']

/**
 * A return sets what can be claimed off against what is owed, and no entry says so: of returns that are over, only what
 * is left stands in a balance sheet, on its side. What nobody can claim is set off against nothing. Answers what a line or
 * total with these accounts adds up.
 */
export function vatSides(call: ReadCall, { sum }: BookSums) {
  const standingOn = remembered((day: string) => {
    const ended = lastReturned(call, day)
    const inVain = ended ? claimedInVain(call, ended) : 0
    const claimed = ended ? sum({ accounts: [...VAT_TO_CLAIM, ...VAT_TO_PAY], to: ended }) - inVain : 0
    return claimed > 0
      ? { ended, setOff: { accounts: VAT_TO_PAY } }
      : { ended, setOff: { accounts: VAT_TO_CLAIM, ...(inVain && { unclaimable: true }) } }
  })
  const hasVat = (code: string) => VAT_TO_CLAIM.includes(code) || VAT_TO_PAY.includes(code)
  return (accounts: string[]) =>
    accounts.some(hasVat)
      ? ({ to = '' }: DrillPart): DrillPart => {
          const { ended, setOff } = standingOn(to)
          if (!ended) return { accounts }
          return accounts.some(code => setOff.accounts.includes(code))
            ? { accounts, partly: { ...setOff, from: addDays(ended, 1) } }
            : { accounts: [...accounts, ...setOff.accounts], partly: { ...setOff, to: ended } }
        }
      : undefined
}

export type VatSides = ReturnType<typeof vatSides>
