import { ReadCall } from './call'
import type { Office } from './office'

/**
 * Lists the companies whose folders are here but unknown above, as after `accounts.db` was lost or a folder came from
 * elsewhere. Each is opened, which brings an older one up to date: not inside somebody's first call.
 */
export function rebuildAccounts(office: Office, now: Date) {
  const { accounts, companies, modules } = office
  const known = new Set(accounts.companies().map(({ number }) => number))
  for (const company of companies.each()) {
    const { number } = company
    if (known.has(number)) continue
    accounts.addCompany(number)
    accounts.setDue(number, company.nextDue())
    const read = new ReadCall(company, office, now)
    for (const email of modules.members.emails(read)) accounts.listAddress(email, number)
    for (const { relist } of modules.list) relist?.(read)
  }
}
