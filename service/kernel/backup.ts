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
  utimesSync,
} from 'node:fs'
import { dirname, join } from 'node:path'
import { BROUGHT_BACK } from '../../model/kernel/live'
import type { LinkName } from '../../model/outside-links'
import { Accounts } from './accounts'
import { companyFolder, databaseOf, movedFrom } from './company-folder'
import { companyKey, keyMark } from './company-key'
import { ERASED_ELSEWHERE, listErasedElsewhere, repeatDeletionsLater } from './deletions'
import { say } from './log'
import { MOVES, movedSince, movesOf } from './moving'
import type { Office } from './office'
import { refuse } from './refusal'
import type { Settings } from './settings'
import { Database } from './store/database'

const KEPT_DAYS = 14
const DAY = 86_400_000
/** What a copy consists of. */
const KEPT = ['companies', 'accounts.db']
/** What a service that was killed had not yet put into its accounts; it goes there when they are opened. */
const LAST_WRITES = 'accounts.db-wal'
/** What its folder is called until it is whole. */
const DRAFT = '.vexokx-copy-'
/** What a copy is called that is whole and takes the place of the data. */
const RESTORED = '.vexokx-restored-'
/** What was there until then. */
const REPLACED = 'before-restore-'
/** Let nobody in, and stand on websites and at other services, where nobody would learn that they ended. */
const STAYING_KEYS: LinkName[] = ['enquiry-form', 'call-results']

export const backupsOf = (data: string) => join(data, 'backups')

/**
 * Copies everything that's kept to a new folder, consistently, while the service goes on. What didn't change since an
 * earlier copy shares its bytes: ten thousand companies where nobody is take 37 GB each night otherwise.
 */
export async function backUp(office: Office, to: string, earlier?: string) {
  if (existsSync(to)) refuse(`${to} is there already. Name a new folder for the copy.`)
  mkdirSync(dirname(to), { recursive: true, mode: 0o700 })
  const draft = mkdtempSync(join(dirname(to), DRAFT))
  try {
    await copyAll(office, draft, earlier)
    renameSync(draft, to)
  } finally {
    rmSync(draft, { recursive: true, force: true })
  }
  return to
}

async function copyAll({ accounts, companies }: Office, draft: string, earlier?: string) {
  mkdirSync(join(draft, 'companies'), { mode: 0o700 })
  await accounts.db.backup(join(draft, 'accounts.db'))
  for (const { number, folder } of companies.folders()) {
    const copy = join(draft, 'companies', String(number))
    try {
      await copyOne({ number, folder, copy, earlier })
    } catch (error) {
      // deleted while it was copied
      if (existsSync(folder)) throw error
      rmSync(copy, { recursive: true, force: true })
    }
  }
}

async function copyOne({ number, folder, copy, earlier }: Copied) {
  const known = earlier && join(earlier, 'companies', String(number), 'company.db')
  mkdirSync(copy, { mode: 0o700 })
  if (known && isUnchangedSince(folder, known)) {
    share(known, join(copy, 'company.db'))
    copyFiles(join(folder, 'files'), join(copy, 'files'))
  } else await copyCompany(folder, copy)
  for (const name of ['key', ERASED_ELSEWHERE, MOVES].filter(name => existsSync(join(folder, name))))
    cpSync(join(folder, name), join(copy, name))
}

interface Copied {
  number: number
  folder: string
  copy: string
  earlier: string | undefined
}

/** Without opening the company, which would bring it up to date with a build that its service may not run yet. */
async function copyCompany(folder: string, copy: string) {
  const db = new Database(databaseOf(folder))
  const files = join(folder, 'files')
  const begun = Date.now()
  try {
    // Before and after: what is swept or comes in while the records are copied belongs to some of them.
    copyFiles(files, join(copy, 'files'))
    await db.backup(join(copy, 'company.db'))
    copyFiles(files, join(copy, 'files'))
  } finally {
    db.close()
  }
  // what is written from here on is newer, though the clock of the disk runs a moment behind
  const since = new Date(begun - 1_000)
  utimesSync(join(copy, 'company.db'), since, since)
}

function isUnchangedSince(folder: string, copy: string) {
  const writtenAt = (file: string) => {
    const { size = 0, mtimeMs = 0 } = statSync(file, { throwIfNoEntry: false }) ?? {}
    return size && mtimeMs
  }
  const written = ['company.db', 'company.db-wal'].map(name => writtenAt(join(folder, name)))
  return Math.max(...written) < writtenAt(copy)
}

/** The copy of each night, kept for two weeks. */
export async function backUpNightly(office: Office, { now }: { now: number }) {
  const folder = backupsOf(office.settings.data)
  const nameOf = (time: number) => new Date(time).toISOString().slice(0, 10)
  const isNight = (name: string) => /^\d{4}-\d\d-\d\d$/.test(name)
  if (!existsSync(join(folder, nameOf(now)))) {
    const last = (existsSync(folder) ? readdirSync(folder) : []).filter(isNight).sort().at(-1)
    await backUp(office, join(folder, nameOf(now)), last && join(folder, last))
  }
  const isOver = (name: string) =>
    name.startsWith(DRAFT)
      ? statSync(join(folder, name)).mtimeMs < now - DAY
      : isNight(name) && name < nameOf(now - KEPT_DAYS * DAY)
  for (const name of readdirSync(folder).filter(isOver)) rmSync(join(folder, name), { recursive: true })
  forgetReplaced(office.settings.data, now)
}

/** By which the copies here know a company, and a folder that was just brought back: another one may have had its number. */
export function keysInCopies({ data, masterKey }: Place, company: number) {
  const folder = backupsOf(data)
  const copies = existsSync(folder) ? readdirSync(folder).map(name => join(folder, name)) : []
  return [...new Set([data, ...copies].map(copy => keyMark(companyFolder(copy, company), masterKey)))].filter(
    Boolean,
  )
}

/** What was there before a copy was brought back holds what was deleted since. */
function forgetReplaced(data: string, now: number) {
  const isOver = (name: string) =>
    name.startsWith(REPLACED) && statSync(join(data, name)).mtimeMs < now - KEPT_DAYS * DAY
  for (const name of readdirSync(data).filter(isOver)) rmSync(join(data, name), { recursive: true })
}

type Place = Pick<Settings, 'data' | 'masterKey'>

/** Puts a copy in the place of what is there; what was there is kept beside it. */
export function restore(
  { data, masterKey, firstCompany }: Place & Pick<Settings, 'firstCompany'>,
  from: string,
  now: Date,
) {
  if (!KEPT.every(name => existsSync(join(from, name)))) refuse(`There is no copy of VexoKX in ${from}.`)
  for (const folder of readdirSync(join(from, 'companies')).map(name => join(from, 'companies', name)))
    if (existsSync(join(folder, 'key'))) companyKey(folder, masterKey)
  finishRestore(data)
  listErasedElsewhere(data)
  const draft = mkdtempSync(join(data, DRAFT))
  try {
    // All of it first, so that a disk that is too full leaves the old data in its place.
    for (const name of [...KEPT, LAST_WRITES].filter(name => existsSync(join(from, name))))
      cpSync(join(from, name), join(draft, name), { recursive: true })
    const accounts = new Accounts(draft, firstCompany)
    for (const company of movedSince({ data, masterKey }, draft)) {
      accounts.forgetMoved(company)
      rmSync(companyFolder(draft, company), { recursive: true })
      say(`Company ${company} works in another cell since: it stays in the copy.`)
    }
    // A copy takes a while, in which people joined: the next start lists each company anew, with all their addresses.
    for (const table of ['company', 'mailed_code', 'ticket', 'candidate_token'])
      accounts.db.run(`DELETE FROM ${table}`)
    accounts.forgetMissing()
    keepGiven(accounts, { data, masterKey }, draft)
    accounts.db.close()
    for (const number of readdirSync(join(draft, 'companies'))) {
      const file = join('companies', number, 'company.db')
      if (existsSync(join(draft, file))) forgetEnded(join(draft, file), join(data, file), now)
    }
    renameSync(draft, join(data, RESTORED + now.toISOString().replaceAll(':', '-')))
  } finally {
    rmSync(draft, { recursive: true, force: true })
  }
  return finishRestore(data)
}

/**
 * What was given out since the copy was made stays taken: a number or the address of a careers page may lead to another
 * cell by now, or its company may be brought back. Candidates stay signed in who still were.
 */
function keepGiven(accounts: Accounts, { data, masterKey }: Place, copy: string) {
  const replaced = join(data, 'accounts.db')
  if (!existsSync(replaced)) return
  const { db } = accounts
  // on a new machine, others may have had the numbers and addresses of those in the copy before it came
  const isAnother = (company: number) => {
    const [before, copied] = [data, copy].map(place => keyMark(companyFolder(place, company), masterKey))
    return before && copied && before !== copied
  }
  try {
    db.run('ATTACH ? AS replaced', replaced)
    const given = db.all<{ seq: number }>("SELECT seq FROM replaced.sqlite_sequence WHERE name = 'company'")
    const held = readdirSync(join(copy, 'companies')).map(Number)
    accounts.passOver([...held, ...given.map(({ seq }) => seq)])
    const sites = db.all<{ slug: string; company: number }>(
      'SELECT slug, company FROM replaced.careers_site EXCEPT SELECT slug, company FROM main.careers_site',
    )
    for (const { slug, company } of sites) {
      const isHeld = existsSync(companyFolder(copy, accounts.companyOfSite(slug) ?? 0))
      if (!isHeld && !isAnother(company)) db.run('REPLACE INTO careers_site VALUES (?, ?)', slug, company)
    }
    db.run('INSERT INTO main.candidate_token SELECT * FROM replaced.candidate_token')
    for (const company of readdirSync(join(data, 'companies')).map(Number).filter(isAnother))
      say(
        `Company ${company} is another one in the copy. To keep the one that was here, move its folder from what was there before to ${companyFolder(data, accounts.takeNumber())} while VexoKX is stopped.`,
      )
  } catch {
    // damaged, which may be why a copy is brought back: the next start goes by the folders
  }
}

/** Numbers of companies that moved to another cell or gave way to a copy: the accounts may be from before them. */
export function numbersElsewhere(data: string) {
  const replaced = readdirSync(data).filter(name => name.startsWith(REPLACED))
  return [movedFrom(data), ...replaced.map(name => join(data, name, 'companies'))]
    .filter(folder => existsSync(folder))
    .flatMap(folder => readdirSync(folder))
    .map(name => Number.parseInt(name, 10))
}

/**
 * A copy still has the sessions that people ended since, and the private links they used. Only those stay that the data
 * it replaces has as well: none where that is gone or damaged.
 */
function forgetEnded(copy: string, replaced: string, now: Date) {
  const db = new Database(copy)
  noteBroughtBack(db, now)
  try {
    if (!existsSync(replaced)) return forgetWaysIn(db)
    db.run('ATTACH ? AS replaced', replaced)
    forgetWaysIn(db, 'hash NOT IN (SELECT hash FROM replaced.TABLE)')
  } catch {
    forgetWaysIn(db)
  } finally {
    db.close()
  }
}

/** Open pages still hold what happened since, and calls and posts may have gone out. */
export const noteBroughtBack = (db: Database, now: Date) =>
  db.run('INSERT OR REPLACE INTO area (name, version) VALUES (?, ?)', BROUGHT_BACK, now.getTime())

export function forgetWaysIn(db: Database, isEnded = 'true') {
  const [session, key] = ['session', 'private_key'].map(table => isEnded.replace('TABLE', table))
  db.run(`DELETE FROM main.session WHERE ${session}`)
  const others = `purpose NOT IN (${STAYING_KEYS.map(() => '?')})`
  db.run(`DELETE FROM main.private_key WHERE ${others} AND ${key}`, ...STAYING_KEYS)
}

/** Once all of a copy is here it takes its place, also when that was stopped half-way. */
export function finishRestore(data: string) {
  const copy = readdirSync(data).find(name => name.startsWith(RESTORED))
  if (!copy) return undefined
  const aside = join(data, `${REPLACED}${copy.slice(RESTORED.length)}`)
  mkdirSync(aside, { recursive: true, mode: 0o700 })
  for (const name of KEPT.filter(name => existsSync(join(data, copy, name)))) {
    for (const old of [name, `${name}-wal`, `${name}-shm`])
      if (existsSync(join(data, old))) renameSync(join(data, old), join(aside, old))
    renameSync(join(data, copy, name), join(data, name))
  }
  keepMoved(data, aside)
  repeatDeletionsLater(data)
  rmSync(join(data, copy), { recursive: true })
  return aside
}

/** A company that moved since the copy was made stays as it is: what happened in another cell is in no copy of this one. */
function keepMoved(data: string, aside: string) {
  const [here, before] = [join(data, 'companies'), join(aside, 'companies')]
  if (!existsSync(before)) return
  const names = readdirSync(before).filter(Number)
  const hasMoved = (name: string) => movesOf(join(before, name)) > movesOf(join(here, name))
  for (const name of names.filter(hasMoved)) {
    const [place, copied] = [join(here, name), join(aside, 'older', name)]
    say(`Company ${name} moved after this copy was made: it stays as it is.`)
    if (existsSync(place)) {
      mkdirSync(dirname(copied), { recursive: true, mode: 0o700 })
      renameSync(place, copied)
      say(`To take it from the copy, put ${copied} in the place of ${place} while VexoKX is stopped.`)
    }
    renameSync(join(before, name), place)
  }
  const left = names.filter(name => !existsSync(join(here, name)))
  if (left.length)
    say(
      `The copy doesn't hold these companies: ${left.join(', ')}. To keep one, move its folder from ${before} to ${here} while VexoKX is stopped.`,
    )
}

/** Stored files never change, so a copy on the same disk shares their bytes. */
function copyFiles(from: string, to: string) {
  mkdirSync(to, { recursive: true, mode: 0o700 })
  for (const name of readdirSync(from).filter(name => !existsSync(join(to, name))))
    share(join(from, name), join(to, name))
}

function share(from: string, to: string) {
  try {
    linkSync(from, to)
  } catch {
    // another disk, unless the file was swept this moment
    if (existsSync(from)) cpSync(from, to)
  }
}
