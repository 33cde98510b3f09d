/*
 * Keeps a company's database in step with the kinds a build declares. prepareTables comes first
 * and settles the schema, and upgradeRecords then rewrites the stored documents, as it reads
 * tables and versions that the former creates. The progress lives in the database itself: the kind
 * table holds how many upgrades a kind has been through, and a counter row holds the last rowid
 * done within the current one. Both functions can run again at each start, since steps already
 * taken are skipped.
 */
import type { Database } from './database'
import type { Kind } from './kind'
import { LISTS_TABLE, prepareLists } from './lists'
import { fillWordIndex, forgetWords, prepareWordIndex } from './word-index'

/** Brings a company's file up to what this build declares: new tables, columns and indexes. */
export function prepareTables(db: Database, kinds: Kind[]) {
  db.script(KERNEL_TABLES)
  giveJobsLanes(db)
  const known = new Set(db.all<{ name: string }>('SELECT name FROM kind').map(({ name }) => name))
  for (const kind of kinds) {
    if (!known.has(kind.name)) {
      createTable(db, kind)
      // A new table has no older records, so it starts at the newest version. Starting at 0 would
      // run the upgrades over documents already written in today's shape.
      db.run('INSERT INTO kind (name, version) VALUES (?, ?)', kind.name, kind.upgrades?.length ?? 0)
    }
    // Columns come before indexes, as the indexes name them.
    addColumns(db, kind)
    setIndexes(db, kind)
    prepareLists(db, kind)
    prepareWordIndex(db, kind)
  }
}

const BATCH = 5_000

/**
 * Upgrades older records a batch at a time. Killed in the middle, it goes on after the last whole batch: each version is
 * finished before the next begins, as a newer build may take over there. What they are found by is indexed last.
 */
export function upgradeRecords(db: Database, kinds: Kind[]) {
  for (const kind of kinds) {
    // With 6,000 records one upgrade takes three rounds: 5,000, then 1,000, then an empty one that
    // closes the version. A last call finds no upgrade left and ends the loop.
    while (upgradeBatch(db, kind)) {}
    fillWordIndex(db, kind)
  }
}

function upgradeBatch(db: Database, kind: Kind) {
  const { name, table, upgrades = [] } = kind
  const place = `upgraded:${name}`
  return db.transaction(() => {
    // The version counts the upgrades already done, so it is also the position of the next one: at
    // version 1, upgrades[1] runs. At or past the end of the list there is nothing to do.
    const version = db.get<{ version: number }>('SELECT version FROM kind WHERE name = ?', name)?.version ?? 0
    const upgrade = upgrades[version]
    if (!upgrade) return false
    // No counter row means that this version has not begun. Rowids given by SQLite start at 1, so
    // 0 takes in the first record.
    const last = db.get<{ value: number }>('SELECT value FROM counter WHERE name = ?', place)?.value ?? 0
    const rows = db.all<{ rowid: number; doc: string }>(
      `SELECT rowid, doc FROM ${table} WHERE rowid > ? ORDER BY rowid LIMIT ?`,
      last,
      BATCH,
    )
    for (const { rowid, doc } of rows) {
      const upgraded = JSON.stringify(upgrade(JSON.parse(doc)))
      // A document that comes out the same is not written, and keeps its indexed words.
      if (upgraded === doc) continue
      db.run(`UPDATE ${table} SET doc = ? WHERE rowid = ?`, upgraded, rowid)
      forgetWords(db, kind, rowid)
    }
    const end = rows.at(-1)?.rowid
    // Saved in the same transaction as the documents. If either could be stored without the other,
    // a restart would upgrade some records twice or skip them.
    if (end !== undefined) db.run('INSERT OR REPLACE INTO counter (name, value) VALUES (?, ?)', place, end)
    else {
      db.run('UPDATE kind SET version = ? WHERE name = ?', version + 1, name)
      // Without this the next version would start behind the last rowid and pass over every
      // record.
      db.run('DELETE FROM counter WHERE name = ?', place)
    }
    // True also after closing a version, since another upgrade may be waiting.
    return true
  })
}

/**
 * Run at each start, so every statement has to bear repetition. IF NOT EXISTS leaves a table that
 * is there as it is, so a column added to one of these texts does not reach older files; that
 * takes a step of its own, such as giveJobsLanes.
 */
export const KERNEL_TABLES = `
  CREATE TABLE IF NOT EXISTS kind (name TEXT PRIMARY KEY, version INTEGER NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS counter (name TEXT PRIMARY KEY, value INTEGER NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS area (name TEXT PRIMARY KEY, version INTEGER NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS written (kind TEXT PRIMARY KEY, seq INTEGER NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS removed (kind TEXT NOT NULL, id TEXT NOT NULL, seq INTEGER NOT NULL) STRICT;
  CREATE INDEX IF NOT EXISTS removed_since ON removed (kind, seq);
  CREATE TABLE IF NOT EXISTS history (
    seq INTEGER NOT NULL, at TEXT NOT NULL, by TEXT, method TEXT, kind TEXT NOT NULL, id TEXT NOT NULL,
    change TEXT NOT NULL, why TEXT
  ) STRICT;
  CREATE INDEX IF NOT EXISTS history_of ON history (kind, id, seq);
  CREATE TABLE IF NOT EXISTS session (
    hash TEXT PRIMARY KEY, id TEXT NOT NULL UNIQUE, person TEXT NOT NULL, device TEXT NOT NULL,
    since TEXT NOT NULL, seen TEXT NOT NULL
  ) STRICT;
  CREATE INDEX IF NOT EXISTS session_of ON session (person);
  CREATE TABLE IF NOT EXISTS operator_session (session TEXT PRIMARY KEY, email TEXT NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS private_key (
    hash TEXT PRIMARY KEY, purpose TEXT NOT NULL, subject TEXT NOT NULL, data TEXT NOT NULL, expires TEXT NOT NULL
  ) STRICT;
  CREATE INDEX IF NOT EXISTS private_key_of ON private_key (purpose, subject);
  CREATE INDEX IF NOT EXISTS private_key_expires ON private_key (expires);
  CREATE TABLE IF NOT EXISTS idempotent (
    hash TEXT PRIMARY KEY, arguments TEXT NOT NULL, answer TEXT NOT NULL, at TEXT NOT NULL
  ) STRICT;
  CREATE INDEX IF NOT EXISTS idempotent_at ON idempotent (at);
  CREATE TABLE IF NOT EXISTS loose_file (
    name TEXT PRIMARY KEY, person TEXT NOT NULL, size INTEGER NOT NULL, at TEXT NOT NULL
  ) STRICT;
  CREATE TABLE IF NOT EXISTS job (
    key TEXT PRIMARY KEY, name TEXT NOT NULL, data TEXT NOT NULL, due TEXT NOT NULL, tries INTEGER NOT NULL
  ) STRICT;
  CREATE INDEX IF NOT EXISTS job_due ON job (due);
  CREATE TABLE IF NOT EXISTS long_job (
    key TEXT PRIMARY KEY, total INTEGER NOT NULL, done INTEGER NOT NULL DEFAULT 0, failed INTEGER NOT NULL DEFAULT 0,
    tell TEXT NOT NULL
  ) STRICT;
  ${LISTS_TABLE}
`

/** Those that an older build wrote have none yet. */
function giveJobsLanes(db: Database) {
  if (columnsOf(db, 'job').has('lane')) return
  // SQLite adds a NOT NULL column to a table only with a default, hence the empty text, which the
  // next statement replaces by the job's name.
  db.script(`
    ALTER TABLE job ADD COLUMN lane TEXT NOT NULL DEFAULT '';
    UPDATE job SET lane = name;
    CREATE INDEX job_lane ON job (lane, due);
  `)
}

function createTable(db: Database, { table }: Kind) {
  db.script(`
    CREATE TABLE ${table} (id TEXT PRIMARY KEY, rev INTEGER NOT NULL, seq INTEGER NOT NULL, doc TEXT NOT NULL);
  `)
}

/**
 * The columns are computed from doc when read, so older records have them at once and a save
 * writes just the document. A field declared both as column and as unique is added once.
 */
function addColumns(db: Database, { table, columns = [], unique = [] }: Kind) {
  const present = columnsOf(db, table)
  for (const field of new Set([...columns, ...unique]))
    if (!present.has(field))
      db.script(
        `ALTER TABLE ${table} ADD COLUMN "${field}" GENERATED ALWAYS AS (json_extract(doc, '${pathOf(field)}')) VIRTUAL`,
      )
}

/**
 * Turns a dotted field into a JSON path with each name quoted: a.b becomes $."a"."b".
 */
const pathOf = (field: string) =>
  `$.${field
    .split('.')
    .map(name => `"${name}"`)
    .join('.')}`

/**
 * table_xinfo also lists generated columns, which table_info leaves out. With the latter,
 * addColumns would take them for absent and fail on adding them again.
 */
const columnsOf = (db: Database, table: string) =>
  new Set(db.all<{ name: string }>(`PRAGMA table_xinfo(${table})`).map(column => column.name))

/** Those that are declared, and none that an older build had: each costs at every save. */
function setIndexes(db: Database, { table, indexes = [], unique = [] }: Kind) {
  // Keyed by index name, which is made of the table and its fields, so that the names alone tell
  // what to drop and what to create.
  const wanted = new Map([
    [`${table}_seq`, `CREATE INDEX "${table}_seq" ON ${table} (seq)`],
    ...unique.map(
      field =>
        [`${table}_${field}`, `CREATE UNIQUE INDEX "${table}_${field}" ON ${table} ("${field}")`] as const,
    ),
    ...indexes.map(group => {
      const name = `${table}_${group.join('_')}`
      return [name, `CREATE INDEX "${name}" ON ${table} (${group.map(field => `"${field}"`)})`] as const
    }),
  ])
  // Indexes that SQLite makes itself, as for the primary key, have no sql and cannot be dropped;
  // the condition on sql leaves them out.
  const present = db
    .all<{ name: string }>(
      "SELECT name FROM sqlite_master WHERE type = 'index' AND tbl_name = ? AND sql > ''",
      table,
    )
    .map(({ name }) => name)
  for (const name of present) if (!wanted.has(name)) db.script(`DROP INDEX "${name}"`)
  for (const [name, sql] of wanted) if (!present.includes(name)) db.script(sql)
}
