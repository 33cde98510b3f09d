import { existsSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { companyFolder, databaseOf } from './company-folder'
import type { Crew } from './crew'
import { report } from './log'
import type { Office } from './office'
import { MUCH_BESIDE } from './store/database'

const EVERY = 500

/**
 * What is saved lies beside a company's file at first. The same crew, of which one carries it over now and then: SQLite
 * would leave that to whoever saves, and in a large company they would wait for a tenth of a second and more.
 */
export function carryingOver({ ask, close }: Crew): Crew {
  const written = new Set<number>()
  let isCarrying = false
  const again = setInterval(async () => {
    if (isCarrying || !written.size) return
    isCarrying = true
    const companies = [...written]
    written.clear()
    await ask('carryOver', { companies }, { long: true }).catch(error => report('carrying over', error))
    isCarrying = false
  }, EVERY).unref()
  return {
    ask(name, data, where = {}, audience) {
      const company = where.changes ?? (where.long ? where.reads : undefined)
      if (typeof company === 'number') written.add(company)
      return ask(name, data, where, audience)
    },
    close() {
      clearInterval(again)
      return close()
    },
  }
}

export function carryOver({ accounts, companies, settings }: Office, { companies: written }: Written) {
  if (hasMuchBeside(join(settings.data, 'accounts.db'))) accounts.db.carryOver()
  for (const company of written)
    if (hasMuchBeside(databaseOf(companyFolder(settings.data, company))))
      companies.get(company)?.db.carryOver()
}

interface Written {
  companies: number[]
}

/** Of a folder that may not be entered, not even that can be asked. */
const hasMuchBeside = (file: string) =>
  existsSync(`${file}-wal`) && (statSync(`${file}-wal`, { throwIfNoEntry: false })?.size ?? 0) > MUCH_BESIDE
