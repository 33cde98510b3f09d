import { existsSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { companyFolder, databaseOf } from './company-folder'
import type { Crew } from './crew'
import { report } from './log'
import type { Office } from './office'
import { MUCH_BESIDE } from './store/database'

const EVERY = 500
/** Milliseconds. Whoever comes back just then waits for a tenth of a second at most. */
const QUIET = 10_000

/**
 * What is saved lies beside a company's file at first. The same crew, of which one carries it over now and then: SQLite
 * would leave that to whoever saves, and in a large company they would wait for a tenth of a second and more.
 */
export function carryingOver({ ask, close }: Crew): Crew {
  const written = new Set<number>()
  /** whose work goes on: it may write for seconds while nobody else saves */
  const atWork = new Map<Promise<unknown>, number>()
  /** carried over by now, with the moment from which nobody was at work there */
  const resting = new Map<number, number>()
  let isCarrying = false
  const again = setInterval(async () => {
    for (const company of atWork.values()) written.add(company)
    const rested = [...resting].flatMap(([company, since]) => (Date.now() - since > QUIET ? company : []))
    if (isCarrying || !(written.size + rested.length)) return
    isCarrying = true
    const companies = [...written]
    written.clear()
    for (const company of rested) resting.delete(company)
    for (const company of companies) resting.set(company, Date.now())
    await ask('carryOver', { companies, rested }, { long: true }).catch(error =>
      report('carrying over', error),
    )
    isCarrying = false
  }, EVERY).unref()
  return {
    ask(name, data, where = {}, audience) {
      const company = where.changes ?? (where.long ? where.reads : undefined)
      const asked = ask(name, data, where, audience)
      if (typeof company === 'number') {
        written.add(company)
        resting.delete(company)
        atWork.set(asked, company)
        const end = () => atWork.delete(asked)
        asked.then(end, end)
      }
      return asked
    },
    close() {
      clearInterval(again)
      return close()
    },
  }
}

export function carryOver(
  { accounts, companies, settings }: Office,
  { companies: written, rested }: Written,
) {
  if (hasMuchBeside(join(settings.data, 'accounts.db'))) accounts.db.carryOver()
  for (const company of written)
    if (hasMuchBeside(databaseOf(companyFolder(settings.data, company))))
      companies.get(company)?.db.carryOver()
  for (const company of rested)
    if (hasMuchBeside(databaseOf(companyFolder(settings.data, company)))) companies.get(company)?.db.cutOff()
}

interface Written {
  companies: number[]
  /** in which nobody has been at work for a while */
  rested: number[]
}

/** Of a folder that may not be entered, not even that can be asked. */
const hasMuchBeside = (file: string) =>
  existsSync(`${file}-wal`) && (statSync(`${file}-wal`, { throwIfNoEntry: false })?.size ?? 0) > MUCH_BESIDE
