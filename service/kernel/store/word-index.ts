import { phoneForms } from '../../../model/phone'
import type { Database } from './database'
import { heardIn } from './heard'
import type { Kind } from './kind'
import { lettersOf, wordsIn } from './letters'
import { HEARD } from './word-match'

/** The full-text index of a kind. Its rows have the rowids of the records, and hold nothing but tokens. */
export const wordIndexOf = ({ name }: Kind) => `words_${name.replaceAll(/\W/g, '_')}`

/** Made anew, and then filled, when the kind names other texts than before. */
export function prepareWordIndex(db: Database, kind: Kind) {
  const table = wordIndexOf(kind)
  const wanted = kind.foundBy && createIndex(table, columnsOf(kind))
  const present = db.get<{ sql: string }>('SELECT sql FROM sqlite_master WHERE name = ?', table)?.sql
  if (present && present !== wanted) db.script(`DROP TABLE ${table}`)
  if (!wanted) return
  if (present !== wanted) db.script(wanted)
  for (const [name, value] of Object.entries(MERGING))
    db.run(`INSERT INTO ${table} (${table}, rank) VALUES ('${name}', ${value})`)
}

/**
 * SQLite merges older pages of an index in the middle of saves. Left to itself it takes so many and so large ones that every
 * hundredth save takes 20 ms longer, and after much came in at once, one of them 100.
 */
export const MERGING = { pgsz: 500, crisismerge: 200 }

const createIndex = (table: string, fields: string[]) =>
  `CREATE VIRTUAL TABLE ${table} USING fts5(${fields.map(field => `"${field}"`).join(', ')}, content='', ` +
  `contentless_delete=1, tokenize="unicode61 remove_diacritics 0 categories 'L* M* N*' tokenchars '_'")`

const BATCH = 5_000

/** Adds the records that aren't in it yet, a batch at a time: killed in the middle, it goes on there. */
export function fillWordIndex(db: Database, kind: Kind) {
  if (!kind.foundBy) return
  const missing = `
    SELECT rowid, id, doc FROM ${kind.table}
    WHERE rowid > ? AND rowid NOT IN (SELECT id FROM ${wordIndexOf(kind)}_docsize) ORDER BY rowid LIMIT ?`
  for (let last: number | undefined = 0; last !== undefined; )
    last = db.transaction(() => {
      const rows = db.all<{ rowid: number; id: string; doc: string }>(missing, last, BATCH)
      for (const { rowid, id, doc } of rows) indexWords(db, kind, rowid, { ...JSON.parse(doc), id })
      return rows.at(-1)?.rowid
    })
}

export function indexWords(db: Database, kind: Kind, rowid: number | bigint, record: object) {
  if (!kind.foundBy) return
  const { texts, phones = [], within = [], asHeard, unless } = kind.foundBy
  if (unless && valuesOf(record, unless).some(Boolean)) return forgetWords(db, kind, rowid)
  const fields = columnsOf(kind)
  db.run(
    `INSERT OR REPLACE INTO ${wordIndexOf(kind)} (rowid, ${fields.map(field => `"${field}"`).join(', ')})
     VALUES (?${', ?'.repeat(fields.length)})`,
    rowid,
    ...texts.map(field => lettersOf(valuesOf(record, field).join('\n'))),
    ...phones.map(field => lettersOf(valuesOf(record, field).flatMap(phoneForms).join('\n'))),
    ...within.map(field => valuesOf(record, field).join('\n')),
    ...(asHeard ? [heardIn(texts.flatMap(field => valuesOf(record, field).flatMap(wordsIn)))] : []),
  )
}

/** Most changes of a record don't touch what it is found by. */
export const wordsDiffer = (kind: Kind, before: object, after: object) =>
  [...indexedFields(kind), kind.foundBy?.unless ?? []]
    .flat()
    .some(field => valuesOf(before, field).join('\n') !== valuesOf(after, field).join('\n'))

function valuesOf(record: object, field: string) {
  const value = (record as Record<string, string | string[] | null | undefined>)[field]
  return [value ?? []].flat()
}

export function forgetWords(db: Database, kind: Kind, rowid: number | bigint) {
  if (kind.foundBy) db.run(`DELETE FROM ${wordIndexOf(kind)} WHERE rowid = ?`, rowid)
}

/** Merges a part of an index, without what was deleted; answers whether there is more to merge. */
export function mergeWords(db: Database, kind: Kind, goesOn: boolean) {
  const written = () => db.get<{ rows: number }>('SELECT total_changes() AS rows')?.rows ?? 0
  const before = written()
  const table = wordIndexOf(kind)
  // below nothing, it begins anew with all that is there
  db.run(`INSERT INTO ${table} (${table}, rank) VALUES ('merge', ?)`, goesOn ? PAGES : -PAGES)
  return written() - before > 1
}

/** Some milliseconds. */
const PAGES = 800

const columnsOf = (kind: Kind) => [...indexedFields(kind), ...(kind.foundBy?.asHeard ? [HEARD] : [])]

function indexedFields({ foundBy }: Kind) {
  const { texts = [], phones = [], within = [] } = foundBy ?? {}
  return [...texts, ...phones, ...within]
}
