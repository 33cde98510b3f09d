import {
  cpSync,
  existsSync,
  linkSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  renameSync,
  rmSync,
  statSync,
} from 'node:fs'
import { dirname, join } from 'node:path'
import type { Office } from './office'
import { refuse } from './refusal'

const KEPT_DAYS = 14
const DAY = 86_400_000
/** What a copy consists of. */
const KEPT = ['companies', 'accounts.db']
/** What its folder is called until it is whole. */
const DRAFT = '.vexokx-copy-'

export const backupsOf = (data: string) => join(data, 'backups')

/** Copies everything that's kept to a new folder, consistently, while the service goes on. */
export async function backUp(office: Office, to: string) {
  if (existsSync(to)) refuse(`${to} is there already. Name a new folder for the copy.`)
  mkdirSync(dirname(to), { recursive: true, mode: 0o700 })
  const draft = mkdtempSync(join(dirname(to), DRAFT))
  try {
    await copyAll(office, draft)
    renameSync(draft, to)
  } finally {
    rmSync(draft, { recursive: true, force: true })
  }
  return to
}

async function copyAll({ accounts, companies }: Office, draft: string) {
  mkdirSync(join(draft, 'companies'), { mode: 0o700 })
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
}

/** The copy of each night, kept for two weeks. */
export async function backUpNightly(office: Office, { now }: { now: number }) {
  const folder = backupsOf(office.settings.data)
  const nameOf = (time: number) => new Date(time).toISOString().slice(0, 10)
  if (!existsSync(join(folder, nameOf(now)))) await backUp(office, join(folder, nameOf(now)))
  const isOver = (name: string) =>
    name.startsWith(DRAFT)
      ? statSync(join(folder, name)).mtimeMs < now - DAY
      : /^\d{4}-\d\d-\d\d$/.test(name) && name < nameOf(now - KEPT_DAYS * DAY)
  for (const name of readdirSync(folder).filter(isOver)) rmSync(join(folder, name), { recursive: true })
}

/** Puts a copy in the place of what is there; what was there is kept beside it. */
export function restore(data: string, from: string, now: Date) {
  if (!KEPT.every(name => existsSync(join(from, name)))) refuse(`There is no copy of VexoKX in ${from}.`)
  const aside = join(backupsOf(data), `before-restore-${now.toISOString().replaceAll(':', '-')}`)
  mkdirSync(aside, { recursive: true, mode: 0o700 })
  const draft = mkdtempSync(join(data, DRAFT))
  try {
    // All of it first, so that a disk that is too full leaves the old data in its place.
    for (const name of KEPT) cpSync(join(from, name), join(draft, name), { recursive: true })
    for (const name of [...KEPT, 'accounts.db-wal', 'accounts.db-shm'])
      if (existsSync(join(data, name))) renameSync(join(data, name), join(aside, name))
    for (const name of KEPT) renameSync(join(draft, name), join(data, name))
  } finally {
    rmSync(draft, { recursive: true, force: true })
  }
  return aside
}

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
