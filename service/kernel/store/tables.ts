import type { Database } from './database'
import type { Kind } from './kind'

/** Brings a company's file up to what this build declares: new tables, new columns, older records upgraded. */
export function prepareTables(db: Database, kinds: Kind[]) {
  db.script(KERNEL_TABLES)
  const known = new Map(
    db
      .all<{ name: string; version: number }>('SELECT name, version FROM kind')
      .map(row => [row.name, row.version]),
  )
  for (const kind of kinds) {
    const version = kind.upgrades?.length ?? 0
    if (!known.has(kind.name)) createTable(db, kind)
    addColumns(db, kind)
    upgradeRecords(db, kind, known.get(kind.name) ?? version)
    db.run('INSERT OR REPLACE INTO kind (name, version) VALUES (?, ?)', kind.name, version)
  }
}

const KERNEL_TABLES = `
  CREATE TABLE IF NOT EXISTS kind (name TEXT PRIMARY KEY, version INTEGER NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS counter (name TEXT PRIMARY KEY, value INTEGER NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS area (name TEXT PRIMARY KEY, version INTEGER NOT NULL) STRICT;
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
`

function createTable(db: Database, { table }: Kind) {
  db.script(`
    CREATE TABLE ${table} (id TEXT PRIMARY KEY, rev INTEGER NOT NULL, seq INTEGER NOT NULL, doc TEXT NOT NULL);
    CREATE INDEX ${table}_seq ON ${table} (seq);
  `)
}

function addColumns(db: Database, { table, fields = [], unique = [], together = [] }: Kind) {
  const present = new Set(db.all<{ name: string }>(`PRAGMA table_xinfo(${table})`).map(column => column.name))
  for (const field of [...new Set([...fields, ...unique])]) {
    if (present.has(field)) continue
    db.script(`
      ALTER TABLE ${table} ADD COLUMN "${field}" GENERATED ALWAYS AS (json_extract(doc, '$."${field}"')) VIRTUAL;
      CREATE ${unique.includes(field) ? 'UNIQUE' : ''} INDEX "${table}_${field}" ON ${table} ("${field}");
    `)
  }
  for (const group of together)
    db.script(`
      CREATE INDEX IF NOT EXISTS "${table}_${group.join('_')}" ON ${table} (${group.map(field => `"${field}"`)});
    `)
}

function upgradeRecords(db: Database, { table, upgrades = [] }: Kind, from: number) {
  const steps = upgrades.slice(from)
  if (!steps.length) return
  for (const { id, doc } of db.all<{ id: string; doc: string }>(`SELECT id, doc FROM ${table}`)) {
    const upgraded = steps.reduce((record, step) => step(record), JSON.parse(doc) as unknown)
    db.run(`UPDATE ${table} SET doc = ? WHERE id = ?`, JSON.stringify(upgraded), id)
  }
}
