import { cpSync, existsSync, linkSync, mkdirSync, readdirSync, renameSync, rmSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import type { Office } from './office'

const KEPT_DAYS = 14

export const backupsOf = (data: string) => join(data, 'backups')

/** Copies everything that's kept to a new folder, consistently, while the service goes on. */
export async function backUp(
  { settings: { data }, accounts, companies }: Office,
  now: Date,
  to = nightlyFolder(data, now),
) {
  const draft = join(dirname(to), `.${basename(to)}`)
  rmSync(draft, { recursive: true, force: true })
  mkdirSync(join(draft, 'companies'), { recursive: true, mode: 0o700 })
  await accounts.db.backup(join(draft, 'accounts.db'))
  for (const number of companies.numbers()) {
    const company = companies.get(number)
    if (!company) continue
    const folder = join(draft, 'companies', String(number))
    mkdirSync(folder, { mode: 0o700 })
    await company.db.backup(join(folder, 'company.db'))
    cpSync(join(company.folder, 'key'), join(folder, 'key'))
    copyFiles(company.files, join(folder, 'files'))
  }
  rmSync(to, { recursive: true, force: true })
  renameSync(draft, to)
  return to
}

/** The copy of each night, kept for two weeks. */
export async function backUpNightly(office: Office, { now }: { now: number }) {
  const { data } = office.settings
  await backUp(office, new Date(now))
  const oldest = nightlyFolder(data, new Date(now - KEPT_DAYS * 86_400_000))
  for (const name of readdirSync(backupsOf(data)))
    if (/^\d{4}-\d\d-\d\d$/.test(name) && join(backupsOf(data), name) < oldest)
      rmSync(join(backupsOf(data), name), { recursive: true })
}

/** Puts a copy in the place of what is there; what was there is kept beside it. */
export function restore(data: string, from: string, now: Date) {
  if (!existsSync(join(from, 'companies'))) throw new Error(`There is no copy of VexoKX in ${from}`)
  const aside = join(backupsOf(data), `before-restore-${now.toISOString().replaceAll(':', '-')}`)
  mkdirSync(aside, { recursive: true, mode: 0o700 })
  for (const name of ['companies', 'accounts.db', 'accounts.db-wal', 'accounts.db-shm'])
    if (existsSync(join(data, name))) renameSync(join(data, name), join(aside, name))
  for (const name of ['companies', 'accounts.db'])
    cpSync(join(from, name), join(data, name), { recursive: true })
  return aside
}

const nightlyFolder = (data: string, now: Date) => join(backupsOf(data), now.toISOString().slice(0, 10))

/** Stored files never change, so a copy on the same disk shares their bytes. */
function copyFiles(from: string, to: string) {
  mkdirSync(to, { mode: 0o700 })
  for (const { name, parentPath } of readdirSync(from, { withFileTypes: true }).filter(entry =>
    entry.isFile(),
  ))
    try {
      linkSync(join(parentPath, name), join(to, name))
    } catch {
      cpSync(join(parentPath, name), join(to, name))
    }
}
