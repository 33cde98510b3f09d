import { formatTaka } from '../../../model/money-text'
import { totalOf } from '../../../model/poisha'
import type { ChangeCall } from '../../kernel/call'
import { notify } from '../../notify'
import { companyOwners } from '../../people'
import { Journals, Lines } from '../ledger/ledger-records'
import { TaxRuleRows } from './tax-rules'

/**
 * Since July 2026 the tax that customers keep may count towards the year's. Older builds booked it as a cost all the same:
 * whether that is put right is for the owners to say, unless they settled the rule themselves.
 */
export function tellOfKeptTax(call: ChangeCall) {
  const isSettled = call
    .records(TaxRuleRows)
    .find()
    .some(({ key }) => key === 'tds_final')
  if (isSettled) return
  const costs = call
    .records(Lines)
    .find({ account: '7040', date: { from: '2026-07-01' }, posted: { from: 1 } })
  const kept = new Set(
    call
      .records(Journals)
      .find({ id: { in: costs.map(({ journal }) => journal) } })
      .flatMap(({ id, dir, reverses, reversedBy }) => (dir === 'in' && !reverses && !reversedBy ? id : [])),
  )
  const total = totalOf(
    costs.filter(({ journal }) => kept.has(journal)),
    ({ net }) => net,
  )
  if (!total) return
  notify(call, {
    ...{ to: companyOwners(call), kind: 'review', event: 'money.kepttax', link: 'money.tax' },
    text: `Customers kept ${formatTaka(total / 100)} of tax since 1 July 2026, booked as a cost (7040). The law has changed and may make it a credit (1330): ask your tax adviser`,
  })
}
