import { useSyncExternalStore } from 'react'
import type { TaxRulesAnswer } from '../../../model/payroll/methods'
import { taxRulesForYear } from '../../../model/payroll/tax-rules'
import { onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'
import { rpc } from '../../core/rpc'

let answer: TaxRulesAnswer | undefined
let isLoading = false
const changes = listeners()
onIdentityChange(() => keepTaxRules(undefined))

/** The company's income tax rules for salaries, held once; nothing until they have come. */
export const useTaxRules = () => useSyncExternalStore(subscribe, () => answer)

export function keepTaxRules(next: TaxRulesAnswer | undefined) {
  answer = next
  changes.tell()
}

/** Until the company's own are there, the built-in ones serve. */
export const rulesOfYear = (fy: string, known?: TaxRulesAnswer) =>
  known?.years.find(year => year.fy === fy) ?? taxRulesForYear(fy)

function subscribe(listener: () => void) {
  if (!answer && !isLoading) void load()
  return changes.add(listener)
}

async function load() {
  isLoading = true
  try {
    keepTaxRules(await rpc('payroll.tds.rules'))
  } catch {
    // asked again by the next who needs them
  } finally {
    isLoading = false
  }
}
