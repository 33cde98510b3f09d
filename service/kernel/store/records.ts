import { PAGE_LENGTH, type Page, type PageAsked } from '../../../model/page'
import { randomText } from '../ids'
import { refuse, refuseUnseen } from '../refusal'
import type { Database } from './database'
import type { Field, Kind, Rec, Stored, TextField } from './kind'
import { forgetWords, indexWords, wordIndexOf, wordsDiffer } from './word-index'
import { everyWord, narrowed, titleBegins, titleHasWord } from './word-match'

type Value = string | number | boolean | null
type Condition =
  Value | { in: Value[] } | { not: Value | Value[] } | { from?: string | number; to?: string | number }
/** All of its conditions, one of those under `any`, and every word of those typed. */
export type Where<T> = { [Name in Field<T>]?: Condition } & {
  id?: Condition
  any?: Where<T>[]
  typed?: string
}

export interface Order<T> {
  by?: Field<T> | 'seq'
  down?: boolean
  limit?: number
}

interface PageOrder<T> extends PageAsked {
  where?: Where<T>
  by: AlwaysSet<T>
  down?: boolean
}

/** Records that the caller may find, by these of their texts; by all when none are named. */
export interface Findable<T> {
  where?: Where<T>
  fields?: TextField<T>[]
}

interface Search<T> extends Findable<T>, PageAsked {}

interface Best<T> {
  among: Findable<T>[]
  last?: Where<T> | undefined
  limit: number
}

/** Fields that no record leaves empty: what is empty has no place in an order. */
type AlwaysSet<T> = {
  [Name in Field<T>]: null extends T[Name] ? never : undefined extends T[Name] ? never : Name
}[Field<T>]

interface PastRow {
  at: string
  by: string | null
  why: string | null
  change: string
}

export interface PastChange<T> extends Omit<PastRow, 'change'> {
  changes: { [Name in Field<T>]?: [before: T[Name] | null, after: T[Name] | null] }
}

/** What a write leaves behind beside the record itself. */
export interface Journal {
  now: Date
  /** the number of the running transaction's change */
  seq(): number
  wrote(kind: Kind, id: string, before: object | undefined, after: object | undefined, why?: string): void
}

/** Not the generated columns: SQLite would read them out of each document only for us to drop them. */
const STORED = 'id, rev, seq, doc'

/** Reads the records of one kind. */
export class Records<T> {
  constructor(
    protected readonly db: Database,
    protected readonly kind: Kind<T>,
  ) {}

  get(id: string): Rec<T> | undefined {
    const row = this.db.get<Row>(`SELECT ${STORED} FROM ${this.kind.table} WHERE id = ?`, id)
    return row && this.read(row)
  }

  need(id: string): Rec<T> {
    return this.get(id) ?? refuseUnseen()
  }

  find(where: Where<T> = {}, { by, down, limit = -1 }: Order<T> = {}): Rec<T>[] {
    const { sql, values } = this.filter(where)
    // of one moment, what came later counts as newer
    const direction = down ? 'DESC' : 'ASC'
    // the plus keeps SQLite from reading the whole table in this order instead of using an index
    const order = `ORDER BY ${by ? `${this.column(by)} ${direction}, ` : sql && '+'}rowid ${direction}`
    return this.db
      .all<Row>(`SELECT ${STORED} FROM ${this.kind.table} ${sql} ${order} LIMIT ?`, ...values, limit)
      .map(row => this.read(row))
  }

  /** One page of a long list. It goes on where the last one ended, whatever came or went in between. */
  page({ where = {}, by, down = false, limit = PAGE_LENGTH, after }: PageOrder<T>): Page<Rec<T>> {
    const { conditions, values } = this.filter(where)
    const column = this.column(by)
    if (after) {
      // every index ends with the rowid, so that a page is read from it in order
      conditions.push(`(${column}, rowid) ${down ? '<' : '>'} (?, ?)`)
      values.push(...placeIn(after))
    }
    const direction = down ? 'DESC' : 'ASC'
    const rows = this.db.all<Row & { place: string | number; rowid: number }>(
      `SELECT ${STORED}, ${column} AS place, rowid FROM ${this.kind.table} ${whereSql(conditions)}
       ORDER BY ${column} ${direction}, rowid ${direction} LIMIT ?`,
      ...values,
      limit + 1,
    )
    const last = rows.length > limit && rows[limit - 1]
    return {
      items: rows.slice(0, limit).map(row => this.read(row)),
      ...(last && { next: JSON.stringify([last.place, last.rowid]) }),
    }
  }

  /** A page of the records that hold every typed word, newest first. */
  search(typed: string, { limit = PAGE_LENGTH, after, ...findable }: Search<T> = {}): Page<Rec<T>> {
    const found = this.holding(typed, findable)
    if (!found) return { items: [] }
    const rows = this.db.all<Row & { place: number }>(
      `SELECT ${STORED}, place ${found.sql} AND place < ? ORDER BY place DESC LIMIT ?`,
      ...found.values,
      after ? rowidIn(after) : Number.MAX_SAFE_INTEGER,
      limit + 1,
    )
    const last = rows.length > limit && rows[limit - 1]
    return {
      items: rows.slice(0, limit).map(row => this.read(row)),
      ...(last && { next: String(last.place) }),
    }
  }

  /**
   * The few that fit a typed text best, and how many hold every word of it. Titles that begin with it come first, then those
   * in which a word does; among equals the newest, but for those that stand `last`.
   */
  best(typed: string, { among, last = {}, limit }: Best<T>): { items: Rec<T>[]; total: number } {
    const found = among.flatMap(findable => this.holding(typed, findable) ?? [])
    if (!found.length) return { items: [], total: 0 }
    const { table } = this.kind
    const index = wordIndexOf(this.kind)
    const isLast = this.filter(last)
    const rows = this.db.all<{ place: number; total: number }>(
      `SELECT place, COUNT(*) OVER () AS total
       FROM (${found.map(({ sql }) => `SELECT place ${sql}`).join(' UNION ')}) CROSS JOIN ${table} ON ${table}.rowid = place
       ORDER BY place IN (SELECT rowid FROM ${index} WHERE ${index} MATCH ?) DESC,
         place IN (SELECT rowid FROM ${index} WHERE ${index} MATCH ?) DESC,
         ${isLast.conditions.join(' AND ') || '0'}, place DESC
       LIMIT ?`,
      ...found.flatMap(({ values }) => values),
      titleBegins(this.kind, typed),
      titleHasWord(this.kind, typed),
      ...isLast.values,
      limit,
    )
    const items = rows.flatMap(({ place }) =>
      this.db.all<Row>(`SELECT ${STORED} FROM ${table} WHERE rowid = ?`, place).map(row => this.read(row)),
    )
    return { items, total: rows[0]?.total ?? 0 }
  }

  /** What was written since a change of the company, and the ids of what was removed; of kinds with a live area. */
  since(seq: number): { written: Rec<T>[]; removed: string[] } {
    const written = this.db
      .all<Row>(`SELECT ${STORED} FROM ${this.kind.table} WHERE seq > ?`, seq)
      .map(row => this.read(row))
    const removed = this.db.all<{ id: string }>(
      'SELECT id FROM removed WHERE kind = ? AND seq > ?',
      this.kind.name,
      seq,
    )
    return { written, removed: removed.map(({ id }) => id) }
  }

  first(where: Where<T>, order: Order<T> = {}): Rec<T> | undefined {
    return this.find(where, { ...order, limit: 1 })[0]
  }

  /** What changed in a record that keeps its history, oldest first: each field as it was and as it became. */
  past(id: string): PastChange<T>[] {
    return this.db
      .all<PastRow>(
        'SELECT at, by, change, why FROM history WHERE kind = ? AND id = ? ORDER BY rowid',
        this.kind.name,
        id,
      )
      .map(({ change, ...row }) => ({ ...row, changes: JSON.parse(change) }))
  }

  count(where: Where<T> = {}) {
    return this.total('COUNT(*)', where)
  }

  sum(field: Field<T>, where: Where<T> = {}) {
    return this.total(`TOTAL(${this.column(field)})`, where)
  }

  /** Counts and sums of each group, added up in the database; yes and no are 1 and 0 there. */
  totals<By extends Field<T>>(by: By[], { where = {}, sum }: { where?: Where<T>; sum?: Field<T> } = {}) {
    const { sql, values } = this.filter(where)
    const columns = by.map(name => this.column(name)).join(', ')
    const added = sum ? `, TOTAL(${this.column(sum)}) AS sum` : ''
    return this.db.all<Record<By, string | number | null> & { count: number; sum: number }>(
      `SELECT ${columns}, COUNT(*) AS count${added} FROM ${this.kind.table} ${sql} GROUP BY ${columns}`,
      ...values,
    )
  }

  private total(what: string, where: Where<T>) {
    const { sql, values } = this.filter(where)
    return this.db.get<{ n: number }>(`SELECT ${what} AS n FROM ${this.kind.table} ${sql}`, ...values)?.n ?? 0
  }

  /** The rowids of records that hold every typed word, as `place`: the index is asked first, whatever else is known. */
  private holding(typed: string, { where = {}, fields }: Findable<T>) {
    if (!this.kind.foundBy) throw new Error(`${this.kind.name} doesn't say what it is found by`)
    const words = everyWord(this.kind, typed, fields)
    if (!words) return undefined
    const { table } = this.kind
    const index = wordIndexOf(this.kind)
    const { conditions, values } = this.filter(where)
    return {
      sql: `FROM (SELECT rowid AS place FROM ${index} WHERE ${index} MATCH ?) CROSS JOIN ${table} ON ${table}.rowid = place
        ${whereSql(['1', ...conditions])}`,
      values: [[words, ...narrowed(this.kind, where)].join(' AND '), ...values],
    }
  }

  private filter(where: Where<T>) {
    const conditions: string[] = []
    const values: unknown[] = []
    const add = (sql: string, ...more: unknown[]) => {
      conditions.push(sql)
      values.push(...more)
    }
    const { any, typed, ...fields } = where
    if (typed) {
      const index = wordIndexOf(this.kind)
      const words = everyWord(this.kind, typed)
      if (words) add(`rowid IN (SELECT rowid FROM ${index} WHERE ${index} MATCH ?)`, words)
      else add('FALSE')
    }
    if (any) {
      const ways = any.map(way => this.filter(way))
      const sql = ways.map(way => `(${way.conditions.join(' AND ') || 'TRUE'})`)
      add(`(${sql.join(' OR ') || 'FALSE'})`, ...ways.flatMap(way => way.values))
    }
    for (const [name, condition] of Object.entries(fields) as [Field<T>, Condition | undefined][]) {
      if (condition === undefined) continue
      const column = this.column(name)
      if (condition === null) add(`${column} IS NULL`)
      else if (typeof condition !== 'object') add(`${column} = ?`, columnValue(condition))
      else if ('not' in condition)
        for (const other of [condition.not].flat()) add(`${column} IS NOT ?`, columnValue(other))
      else if ('in' in condition)
        add(`${column} IN (SELECT value FROM json_each(?))`, JSON.stringify(condition.in.map(columnValue)))
      else {
        if (condition.from !== undefined) add(`${column} >= ?`, condition.from)
        if (condition.to !== undefined) add(`${column} <= ?`, condition.to)
      }
    }
    return { conditions, sql: whereSql(conditions), values }
  }

  private column(name: Field<T> | 'seq' | 'id') {
    if (name === 'seq' || name === 'id') return name
    const { columns = [], unique = [] } = this.kind
    if (!columns.includes(name as Field<T>) && !unique.includes(name as Field<T>))
      throw new Error(`${this.kind.name} declares no column ${name}`)
    return `"${name}"`
  }

  protected read({ id, rev, seq, doc }: Row): Rec<T> {
    return Object.assign(JSON.parse(doc), { id, rev, seq })
  }
}

/** Reads and writes the records of one kind, inside the running transaction. */
export class WritableRecords<T> extends Records<T> {
  constructor(
    db: Database,
    kind: Kind<T>,
    private readonly journal: Journal,
  ) {
    super(db, kind)
  }

  add(record: T & { id?: string }, why?: string): Rec<T> {
    const id = record.id ?? randomText()
    const added = this.stored(record, id, 1)
    const { lastInsertRowid } = this.db.run(
      `INSERT INTO ${this.kind.table} (id, rev, seq, doc) VALUES (?, ?, ?, ?)`,
      id,
      added.rev,
      added.seq,
      documentOf(added),
    )
    indexWords(this.db, this.kind, lastInsertRowid, added)
    this.journal.wrote(this.kind, id, undefined, added, why)
    return added
  }

  /** Saves a whole record as its reader changed it; refused when somebody else saved it meanwhile. */
  save(record: Rec<T>, why?: string): Rec<T> {
    const before = this.need(record.id)
    if (before.rev !== record.rev)
      refuse(
        'Somebody else changed this while you had it open. Open it again to see the newest, then save.',
        'stale',
      )
    const { onChange } = this.kind
    const noted = onChange ? onChange(before, record, this.journal.now) : record
    const saved = this.stored(noted, record.id, before.rev + 1)
    this.db.run(
      `UPDATE ${this.kind.table} SET rev = ?, seq = ?, doc = ? WHERE id = ?`,
      saved.rev,
      saved.seq,
      documentOf(saved),
      record.id,
    )
    if (wordsDiffer(this.kind, before, saved)) indexWords(this.db, this.kind, this.rowid(record.id), saved)
    this.journal.wrote(this.kind, record.id, before, saved, why)
    return saved
  }

  /** Adds a record whose id is given by what it belongs to, or changes these fields of it. */
  put(record: T & { id: string }, why?: string): Rec<T> {
    return this.get(record.id) ? this.change(record.id, record, why) : this.add(record, why)
  }

  /** Changes single fields of the newest record. */
  change(id: string, fields: Partial<T>, why?: string): Rec<T> {
    return this.save({ ...this.need(id), ...fields }, why)
  }

  remove(id: string, why?: string) {
    const before = this.need(id)
    forgetWords(this.db, this.kind, this.rowid(id))
    this.db.run(`DELETE FROM ${this.kind.table} WHERE id = ?`, id)
    this.journal.wrote(this.kind, id, before, undefined, why)
  }

  /** Removes a record for good, with everything that its history told. */
  erase(id: string) {
    this.remove(id)
    this.db.run('DELETE FROM history WHERE kind = ? AND id = ?', this.kind.name, id)
  }

  /** Keeps a record of somebody who is erased, without what told of them. */
  forget(id: string) {
    const gone = Object.fromEntries((this.kind.personal ?? []).map(field => [field, undefined]))
    this.change(id, gone as Partial<T>)
    this.db.run('DELETE FROM history WHERE kind = ? AND id = ?', this.kind.name, id)
  }

  private rowid(id: string) {
    return this.db.get<{ rowid: number }>(`SELECT rowid FROM ${this.kind.table} WHERE id = ?`, id)?.rowid ?? 0
  }

  private stored(record: T, id: string, rev: number): Rec<T> {
    return { ...record, id, rev, seq: this.journal.seq() }
  }
}

const whereSql = (conditions: string[]) => (conditions.length ? `WHERE ${conditions.join(' AND ')}` : '')

/** Comes back from the client, which may have made it up. */
function placeIn(after: string): [string | number, number] {
  try {
    const [place, rowid] = JSON.parse(after)
    if (['string', 'number'].includes(typeof place) && Number.isInteger(rowid)) return [place, rowid]
  } catch {}
  return refuse('This list has changed. Open it again.')
}

const rowidIn = (after: string) =>
  /^\d{1,15}$/.test(after) ? Number(after) : refuse('This list has changed. Open it again.')

interface Row extends Stored {
  doc: string
}

const columnValue = (value: Value) => (typeof value === 'boolean' ? Number(value) : value)

function documentOf({ id: _id, rev: _rev, seq: _seq, ...document }: Stored) {
  return JSON.stringify(document)
}
