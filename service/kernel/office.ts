import { mkdirSync } from 'node:fs'
import { Accounts } from './accounts'
import { ChangeCall, ReadCall } from './call'
import { Companies } from './companies'
import type { Beginnings, Company } from './company'
import { type Module, ModuleSet } from './module'
import type { Settings } from './settings'

/** What one process works with: the data folder, the modules, and what it is in the middle of. */
export interface Office {
  settings: Settings
  accounts: Accounts
  companies: Companies
  modules: ModuleSet
  /** companies of which something was noted down while reading that their outline follows from, or that is to be done later */
  noted: Set<number>
  /** no mail leaves, as what happens lies in the past */
  mute?: boolean
}

export function openOffice(settings: Settings, modules: Module[]): Office {
  mkdirSync(settings.data, { recursive: true, mode: 0o700 })
  const set = new ModuleSet(modules)
  const begins = beginnings(
    set.list,
    company => new ChangeCall(new ReadCall(company, office, new Date()), 'begin'),
  )
  const accounts = new Accounts(settings.data, settings.firstCompany)
  const office: Office = {
    settings,
    accounts,
    companies: new Companies(settings, set.kinds, begins, accounts),
    modules: set,
    noted: new Set(),
  }
  return office
}

/** What a company's modules begin with, by name; each is done once, also for companies older than the module. */
const beginnings = (modules: Module[], callIn: (company: Company) => ChangeCall): Beginnings =>
  Object.fromEntries(
    modules
      .flatMap(({ name, begin, catchUp }) => Object.entries({ ...(begin && { [name]: begin }), ...catchUp }))
      .map(([name, work]) => [name, company => work(callIn(company))]),
  )

export function closeOffice({ accounts, companies }: Office) {
  companies.closeAll()
  accounts.db.close()
}
