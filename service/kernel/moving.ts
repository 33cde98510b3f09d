import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { companyFolder } from './company-folder'
import { keyMark } from './company-key'
import type { Office } from './office'
import { refuse } from './refusal'
import type { Settings } from './settings'

type Place = Pick<Settings, 'data' | 'masterKey'>

/** Lies beside the data and in no copy of it: a copy that is brought back mustn't bring back what works elsewhere now. */
const movedFrom = (data: string) => join(data, 'moved')
const noteOf = (data: string, company: number) => join(movedFrom(data), `${company}.key`)

/** Lets a company go to another cell; answers where its folder waits to be taken there. */
export function moveAway({ settings, accounts }: Pick<Office, 'settings' | 'accounts'>, company: number) {
  const { data, masterKey } = settings
  const folder = companyFolder(data, company)
  const mark = keyMark(folder, masterKey) || refuse(`There is no company ${company} in ${data}.`)
  const waiting = join(movedFrom(data), String(company))
  if (existsSync(waiting)) refuse(`${waiting} is there already. Take it away first.`)
  mkdirSync(movedFrom(data), { recursive: true, mode: 0o700 })
  writeFileSync(noteOf(data, company), mark, { mode: 0o600, flush: true })
  renameSync(folder, waiting)
  accounts.forgetMoved(company)
  return waiting
}

/** Those that moved away and are here again, as a copy had them. */
export function broughtBack({ data, masterKey }: Place) {
  if (!existsSync(movedFrom(data))) return []
  return readdirSync(movedFrom(data))
    .filter(name => name.endsWith('.key'))
    .map(name => Number.parseInt(name, 10))
    .filter(
      company =>
        keyMark(companyFolder(data, company), masterKey) === readFileSync(noteOf(data, company), 'utf8'),
    )
}

/** From now on copies bring it back again. */
export const noteArrived = ({ data }: Place, company: number) =>
  rmSync(noteOf(data, company), { force: true })
