import { useSyncExternalStore } from 'react'
import type { TaxRulesAnswer } from '../../../model/payroll/methods'
import { taxRulesForYear } from '../../../model/payroll/tax-rules'
import { onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'
import { rpc } from '../../core/rpc'

let answer: TaxRulesAnswer | undefined
/** the load whose answer counts: not one for somebody who signed out meanwhile */
let running: object | undefined
const changes = listeners()
onIdentityChange(() => {
  running = undefined
  keepTaxRules(undefined)
})

/** The company's income tax rules for salaries, held once; nothing until they have come. */
export const useTdsRules = () => useSyncExternalStore(subscribe, () => answer)

export function keepTaxRules(next: TaxRulesAnswer | undefined) {
  answer = next
  changes.tell()
}

/** Until the company's own are there, the built-in ones serve. */
export const rulesOfYear = (fy: string, known?: TaxRulesAnswer) =>
  known?.years.find(year => year.fy === fy) ?? taxRulesForYear(fy)

function subscribe(listener: () => void) {
  if (!answer && !running) void load()
  return changes.add(listener)
}

async function load() {
  const own = {}
  running = own
  // where it fails, the next who needs them asks again
  const rules = await rpc('payroll.tds.rules').catch(() => undefined)
  if (running !== own) return
  running = undefined
  if (rules) keepTaxRules(rules)
}
