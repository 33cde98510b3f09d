import { addDays } from '../../../model/dates'
import type { DrillPart } from '../../../model/money/reports'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { lastReturned } from '../tax/tax-periods'
import type { BookSums } from './book-sums'

export const VAT_TO_CLAIM = ['1310']
export const VAT_TO_PAY = ['2110', '2120', '2150']

/**
 * A return sets what can be claimed off against what is owed, and no entry says so: of returns that are over, only what
 * is left stands in a balance sheet, on its side. Answers what a line or total with these accounts adds up.
 */
export function vatSides(call: ReadCall, { sum }: BookSums) {
  const standingOn = remembered((day: string) => {
    const ended = lastReturned(call, day)
    const claimed = ended ? sum({ accounts: [...VAT_TO_CLAIM, ...VAT_TO_PAY], to: ended }) : 0
    return { ended, setOff: claimed > 0 ? VAT_TO_PAY : VAT_TO_CLAIM }
  })
  const hasVat = (code: string) => VAT_TO_CLAIM.includes(code) || VAT_TO_PAY.includes(code)
  return (accounts: string[]) =>
    accounts.some(hasVat)
      ? ({ to = '' }: DrillPart): DrillPart => {
          const { ended, setOff } = standingOn(to)
          if (!ended) return { accounts }
          return accounts.some(code => setOff.includes(code))
            ? { accounts, partly: { accounts: setOff, from: addDays(ended, 1) } }
            : { accounts: [...accounts, ...setOff], partly: { accounts: setOff, to: ended } }
        }
      : undefined
}

export type VatSides = ReturnType<typeof vatSides>
