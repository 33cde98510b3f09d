import { mkdirSync } from 'node:fs'
import { Accounts } from './accounts'
import { ChangeCall, ReadCall } from './call'
import { Companies } from './companies'
import type { Company } from './company'
import { type Module, ModuleSet } from './module'
import type { Settings } from './settings'

/** What one thread works with: the data folder, the modules, and what it is in the middle of. */
export interface Office {
  settings: Settings
  accounts: Accounts
  companies: Companies
  modules: ModuleSet
  /** idempotency keys of changes that are still running */
  running: Set<string>
  /** no mail leaves, as what happens lies in the past */
  mute?: boolean
}

export function openOffice(settings: Settings, modules: Module[]): Office {
  mkdirSync(settings.data, { recursive: true, mode: 0o700 })
  const set = new ModuleSet(modules)
  const office: Office = {
    settings,
    accounts: new Accounts(settings.data),
    companies: new Companies(settings, set.kinds, company => beginModules(office, company)),
    modules: set,
    running: new Set(),
  }
  return office
}

/** Gives a company what its modules begin with, also when it is older than they are. */
function beginModules(office: Office, company: Company) {
  const now = new Date()
  for (const { name, begin, catchUp } of office.modules.list)
    for (const [key, work] of Object.entries({ ...(begin && { [name]: begin }), ...catchUp })) {
      if (company.db.get('SELECT 1 FROM counter WHERE name = ?', `begun:${key}`)) continue
      work(new ChangeCall(new ReadCall(company, office, now), 'begin'))
      company.count(`begun:${key}`)
    }
}

export function closeOffice({ accounts, companies }: Office) {
  companies.closeAll()
  accounts.db.close()
}
