import { mkdirSync } from 'node:fs'
import { Accounts } from './accounts'
import { Companies } from './companies'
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
  return {
    settings,
    accounts: new Accounts(settings.data),
    companies: new Companies(settings.data, set.kinds),
    modules: set,
    running: new Set(),
  }
}

export function closeOffice({ accounts, companies }: Office) {
  companies.closeAll()
  accounts.db.close()
}
