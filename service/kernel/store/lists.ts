/*
 * Keeps a table of the values in the lists of records, so that the ids of those naming a value are
 * found by key. `prepareLists` puts triggers on the kind's table and fills in what is there
 * already; from then on inserts, updates and deletes carry their entries along. A lookup binds the
 * pair from `listOf` and then the value to `NAMING`.
 */
import type { Database } from './database'
import type { Kind } from './kind'

/** Which records name something in a list of theirs, as no column could tell. */
export const LISTS_TABLE = `
  CREATE TABLE IF NOT EXISTS listed (
    kind TEXT NOT NULL, field TEXT NOT NULL, value NOT NULL, id TEXT NOT NULL, PRIMARY KEY (kind, field, value, id)
  ) WITHOUT ROWID;
`

export const NAMING = 'SELECT id FROM listed WHERE kind = ? AND field = ? AND value = ?'

export function listOf({ name, lists = [] }: Kind, field: string) {
  if (!(lists as string[]).includes(field)) throw new Error(`${name} declares no list ${field}`)
  return [name, field]
}

/** SQLite itself keeps them, however a record is written. */
export function prepareLists(db: Database, kind: Kind) {
  const { name, table, lists = [] } = kind
  const wanted = lists.flatMap(field => triggersFor(kind, field))
  const present = db.all<{ name: string; sql: string }>(
    "SELECT name, sql FROM sqlite_master WHERE type = 'trigger' AND tbl_name = ? ORDER BY rowid",
    table,
  )
  // Without lists and triggers both sides join to an empty text and nothing is done; any
  // difference, even in order, rebuilds all entries of the kind.
  if (present.map(({ sql }) => sql).join() === wanted.join()) return
  for (const trigger of present) db.script(`DROP TRIGGER "${trigger.name}"`)
  db.run('DELETE FROM listed WHERE kind = ?', name)
  for (const field of lists) db.script(noteLists(kind, field, { row: table, from: `${table}, ` }))
  for (const sql of wanted) db.script(sql)
}

function triggersFor(kind: Kind, field: string) {
  const { name, table } = kind
  const note = noteLists(kind, field, { row: 'new' })
  // The id comes last in the key: naming the old values lets SQLite go straight to their entries.
  const forget = `DELETE FROM listed WHERE kind = '${name}' AND field = '${field}' AND id = old.id
    AND value IN (SELECT value FROM json_each(old.doc, '$.${field}'));`
  // `IS NOT` also tells a list from none, where `<>` would give NULL and skip the trigger.
  const differs = `WHEN old.doc -> '$.${field}' IS NOT new.doc -> '$.${field}'`
  const trigger = (after: string, work: string, when = '') =>
    `CREATE TRIGGER "${table}_${field}_${after.toLowerCase()}" AFTER ${after} ON ${table} ${when} BEGIN ${work} END`
  return [trigger('INSERT', note), trigger('UPDATE', forget + note, differs), trigger('DELETE', forget)]
}

const noteLists = ({ name }: Kind, field: string, { row, from = '' }: { row: string; from?: string }) =>
  `INSERT OR IGNORE INTO listed SELECT '${name}', '${field}', value, ${row}.id
   FROM ${from}json_each(${row}.doc, '$.${field}');`
