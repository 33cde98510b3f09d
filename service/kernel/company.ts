import { createHash } from 'node:crypto'
import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import type { CompanyState } from '../../model/company/details'
import { BROUGHT_BACK } from '../../model/kernel/live'
import { Details } from './company-details'
import { databaseOf, isLarge } from './company-folder'
import { companyKey } from './company-key'
import { say } from './log'
import { forgetGrowth } from './room'
import { Database } from './store/database'
import type { Kind } from './store/kind'
import { KERNEL_TABLES, prepareTables, upgradeRecords } from './store/tables'
import { MERGING } from './store/word-index'

/** Done once for each company, when a build that names them first opens it. */
export type Beginnings = Record<string, (company: Company) => void>

/** A company's folder: its database, its files and the key that opens its sealed texts. */
export class Company {
  readonly db: Database
  readonly key: Buffer

  constructor(
    readonly number: number,
    readonly folder: string,
    masterKey: string | undefined,
  ) {
    this.key = companyKey(folder, masterKey)
    for (const place of [this.files, this.uploads]) mkdirSync(place, { recursive: true, mode: 0o700 })
    this.db = new Database(databaseOf(folder))
  }

  get files() {
    return join(this.folder, 'files')
  }

  /** What is still coming in; nothing is lost when a copy of the company leaves it out. */
  get uploads() {
    return join(this.folder, 'uploads')
  }

  /** Asked of the file each time: another process may have closed it. One that is just being founded has none yet. */
  get state(): CompanyState {
    const row = this.db.get<{ state: CompanyState }>(
      `SELECT doc ->> '$.state' AS state FROM ${Details.table}`,
    )
    return row?.state ?? 'active'
  }

  /** The next value of a counter. */
  count(name: string) {
    const row = this.db.get<{ value: number }>(
      'INSERT INTO counter (name, value) VALUES (?, 1) ON CONFLICT DO UPDATE SET value = value + 1 RETURNING value',
      name,
    )
    return row?.value as number
  }

  /** Where a counter stands. */
  counted(name: string) {
    return this.db.get<{ value: number }>('SELECT value FROM counter WHERE name = ?', name)?.value ?? 0
  }

  areaVersions() {
    const areas = this.db.all<{ name: string; version: number }>('SELECT name, version FROM area')
    return Object.fromEntries(areas.map(area => [area.name, area.version]))
  }

  /**
   * When a copy took its place, in milliseconds; 0 where none ever did. What was due before may have been done already, after
   * the copy was made.
   */
  get broughtBackAt() {
    return this.areaVersions()[BROUGHT_BACK] ?? 0
  }

  /** The number of the last change that wrote a record of a kind. */
  lastWrite({ name }: Kind) {
    return this.db.get<{ seq: number }>('SELECT seq FROM written WHERE kind = ?', name)?.seq ?? 0
  }

  nextDue() {
    return this.db.get<{ due: string | null }>("SELECT MIN(due) AS due FROM job WHERE due > ''")?.due ?? null
  }

  /** What waits to be done, one after the other in each lane, with when its next is due: the earliest first. */
  lanes() {
    return this.db.all<{ lane: string; name: string; due: string }>(`
      WITH RECURSIVE found (lane) AS (
        SELECT MIN(lane) FROM job
        UNION ALL SELECT (SELECT MIN(lane) FROM job WHERE lane > found.lane) FROM found WHERE lane IS NOT NULL
      )
      SELECT lane, (SELECT name FROM job WHERE job.lane = found.lane LIMIT 1) AS name,
        (SELECT MIN(due) FROM job WHERE job.lane = found.lane AND due > '') AS due
      FROM found WHERE due IS NOT NULL ORDER BY due
    `)
  }

  bringUpToDate(build: number, kinds: Kind[], begins: Beginnings) {
    const stands = () => this.db.get<{ user_version: number }>('PRAGMA user_version')?.user_version === build
    if (stands()) return
    if (isLarge(this.folder))
      say(`Bringing company ${this.number} up to date with this version. This can take some minutes.`)
    this.db.transaction(() => prepareTables(this.db, kinds))
    upgradeRecords(this.db, kinds)
    this.db.transaction(() => {
      if (stands()) return
      for (const [name, work] of Object.entries(begins)) {
        if (this.db.get('SELECT 1 FROM counter WHERE name = ?', `begun:${name}`)) continue
        work(this)
        this.count(`begun:${name}`)
      }
      forgetGrowth(this.db)
      this.db.script(`PRAGMA user_version = ${build}`)
    })
  }
}

/** Another one for each build that declares other records, or has more to do once. */
export const buildNumber = (kinds: Kind[], begins: Beginnings) =>
  createHash('sha256')
    .update(KERNEL_TABLES)
    .update(JSON.stringify(MERGING))
    .update(JSON.stringify(kinds.map(kind => ({ ...kind, upgrades: kind.upgrades?.length }))))
    .update(Object.keys(begins).join())
    .digest()
    .readInt32LE()
