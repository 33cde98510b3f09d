import { PAGE_LENGTH, type Page, type PageAsked } from '../../../model/page'
import { randomText } from '../ids'
import { refuse, refuseUnseen } from '../refusal'
import type { Database } from './database'
import { fits } from './fits'
import type { Column, Field, Kind, Rec, Stored } from './kind'
import { columnOf, filterOf, type Where, whereSql } from './where'
import { forgetWords, indexWords, wordsDiffer } from './word-index'
import { type Best, bestHolding, type Findable, newestHolding } from './word-search'

interface Order<T> {
  by?: Field<T> | 'seq'
  down?: boolean
  limit?: number
}

interface PageOrder<T> extends PageAsked {
  where?: Where<T>
  by: AlwaysSet<T> | 'seq'
  down?: boolean
}

interface Search<T> extends Findable<T>, PageAsked {}

/** Fields that no record leaves empty: what is empty has no place in an order. */
export type AlwaysSet<T> = {
  [Name in Field<T>]: null extends T[Name] ? never : undefined extends T[Name] ? never : Name
}[Field<T>]

/** The id, and the fields in the order of their names; null for one that a record doesn't have. */
export type Picked<T, Names extends readonly (keyof T)[]> = [
  id: string,
  ...{ -readonly [At in keyof Names]: OrNull<T[Names[At]]> },
]

type OrNull<Value> = undefined extends Value ? Exclude<Value, undefined> | null : Value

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
    /** no others are there for whoever reads these */
    private readonly seen?: Where<T>,
  ) {}

  get(id: string): Rec<T> | undefined {
    if (this.seen) return this.first({ id } as Where<T>)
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
    // the plus keeps SQLite from reading far more in this order than an index would find
    const plus = sql && (!by || limit < 0) ? '+' : ''
    const order = `ORDER BY ${by ? `${plus}${columnOf(this.kind, by)} ${direction}, ` : plus}rowid ${direction}`
    return this.db
      .all<Row>(`SELECT ${STORED} FROM ${this.kind.table} ${sql} ${order} LIMIT ?`, ...values, limit)
      .map(row => this.read(row))
  }

  /** The same for tens of thousands of small records, in no order: one text takes half the time of as many rows. */
  findMany(where: Where<T>): Rec<T>[] {
    const { sql, values } = this.filter(where)
    const found = this.db.get<{ all: string | null }>(
      `SELECT group_concat('{"id":' || json_quote(id) || ',"rev":' || rev || ',"seq":' || seq ||
         CASE doc WHEN '{}' THEN '}' ELSE ',' || substr(doc, 2) END) AS "all"
       FROM ${this.kind.table} ${sql}`,
      ...values,
    )
    return JSON.parse(`[${found?.all ?? ''}]`)
  }

  /** Which of tens of thousands fit, in no order. */
  ids(where: Where<T>) {
    const { sql, values } = this.filter(where)
    return this.db
      .all<{ id: string }>(`SELECT id FROM ${this.kind.table} ${sql}`, ...values)
      .map(({ id }) => id)
  }

  /**
   * Some fields of each of tens of thousands, after its id and in no order. Lists leave their reader to make the records:
   * those written out in code take a third of the time of any that are put together by name.
   */
  pick<const Names extends readonly (keyof T)[]>(where: Where<T>, names: Names) {
    const { sql, values } = this.filter(where)
    // the first path finds nothing, and its place takes the id
    const paths = ['id', ...names].map(name => `'$."${String(name)}"'`).join(', ')
    const found = this.db.get<{ all: string | null }>(
      `SELECT group_concat('[' || json_quote(id) || substr(json_extract(doc, ${paths}), ${'[null'.length + 1})) AS "all"
       FROM ${this.kind.table} ${sql}`,
      ...values,
    )
    return JSON.parse(`[${found?.all ?? ''}]`) as Picked<T, Names>[]
  }

  /**
   * Some fields of all records of each group, as a JSON text in which they stand just as they were written: to compare
   * thousands with what was signed takes a third of the time of reading them.
   */
  written<By extends Column<T>>(by: By, names: readonly Field<T>[], where: Where<T>) {
    const { sql, values } = this.filter(where)
    const column = columnOf(this.kind, by)
    const paths = names.map(name => `'$."${name}"'`).join(', ')
    const groups = this.db.all<{ by: string; texts: string }>(
      `SELECT ${column} AS "by", group_concat(json_extract(doc, ${paths}) ORDER BY rowid) AS texts
       FROM ${this.kind.table} ${sql} GROUP BY ${column}`,
      ...values,
    )
    return new Map(groups.map(({ by, texts }) => [by, `[${texts}]`]))
  }

  /** All there are, read one by one. */
  *each(): Generator<Rec<T>> {
    const { sql, values } = this.filter({})
    const all = `SELECT ${STORED} FROM ${this.kind.table} ${sql} ORDER BY rowid`
    for (const row of this.db.each<Row>(all, ...values)) yield this.read(row)
  }

  /** One page of a long list. It goes on where the last one ended, whatever came or went in between. */
  page({ where = {}, by, down = false, limit = PAGE_LENGTH, after }: PageOrder<T>): Page<Rec<T>> {
    const { conditions, values } = this.filter(where)
    const column = columnOf(this.kind, by)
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
  search(typed: string, { limit = PAGE_LENGTH, after, ...among }: Search<T> = {}): Page<Rec<T>> {
    const places = newestHolding(this.db, this.kind, typed, {
      ...this.findable(among),
      ...(after && { before: rowidIn(after) }),
      limit: limit + 1,
    })
    return {
      items: places.slice(0, limit).map(place => this.at(place)),
      ...(places.length > limit && { next: String(places[limit - 1]) }),
    }
  }

  /**
   * The few that fit a typed text best, and how many hold every word of it, up to as many as are to be `counted`. Titles that begin with it come first, then those
   * in which a word does; among equals the newest.
   */
  best(typed: string, { among, ...best }: Best<T>): { items: Rec<T>[]; total: number } {
    const findable = among.map(one => this.findable(one))
    const { places, total } = bestHolding(this.db, this.kind, typed, { among: findable, ...best })
    return { items: places.map(place => this.at(place)), total }
  }

  /** What was written since a change of the company, and the ids of what was removed; of kinds with a live area. */
  since(seq: number): { written: Rec<T>[]; removed: string[] } {
    if (this.seen) return this.seenSince(seq, fits(this.seen))
    const written = this.db
      .all<Row>(`SELECT ${STORED} FROM ${this.kind.table} WHERE seq > ?`, seq)
      .map(row => this.read(row))
    return { written, removed: this.removedSince(seq) }
  }

  removedSince(seq: number): string[] {
    return this.db
      .all<{ id: string }>('SELECT id FROM removed WHERE kind = ? AND seq > ?', this.kind.name, seq)
      .map(({ id }) => id)
  }

  first(where: Where<T>, order: Order<T> = {}): Rec<T> | undefined {
    return this.find(where, { ...order, limit: 1 })[0]
  }

  /** What changed in a record that keeps its history, oldest first: each field as it was and as it became. */
  past(id: string): PastChange<T>[] {
    if (this.seen && !this.get(id)) return []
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
    return this.total(`TOTAL(${columnOf(this.kind, field)})`, where)
  }

  /** Counts and sums of each group, added up in the database; yes and no are 1 and 0 there. */
  totals<By extends Column<T>>(by: By[], { where = {}, sum }: { where?: Where<T>; sum?: Field<T> } = {}) {
    const { sql, values } = this.filter(where)
    const columns = by.map(name => columnOf(this.kind, name)).join(', ')
    const added = sum ? `, TOTAL(${columnOf(this.kind, sum)}) AS sum` : ''
    return this.db.all<Record<By, string | number | null> & { count: number; sum: number }>(
      `SELECT ${columns}, COUNT(*) AS count${added} FROM ${this.kind.table} ${sql} GROUP BY ${columns}`,
      ...values,
    )
  }

  /** The sums of several fields for each group, and the highest that another one has there. */
  sums<By extends Column<T>, Sum extends Column<T>, Last extends Column<T> = never>(
    by: By[],
    sums: Sum[],
    where: Where<T>,
    last?: Last,
  ) {
    const { sql, values } = this.filter(where)
    const columns = by.map(name => columnOf(this.kind, name)).join(', ')
    const added = sums.map(name => `TOTAL(${columnOf(this.kind, name)}) AS "${name}"`)
    if (last) added.push(`MAX(${columnOf(this.kind, last)}) AS "${last}"`)
    return this.db.all<Pick<T, (By | Last) & keyof T> & Record<Sum, number>>(
      `SELECT ${columns}, ${added.join(', ')} FROM ${this.kind.table} ${sql} GROUP BY ${columns}`,
      ...values,
    )
  }

  private total(what: string, where: Where<T>) {
    const { sql, values } = this.filter(where)
    return this.db.get<{ n: number }>(`SELECT ${what} AS n FROM ${this.kind.table} ${sql}`, ...values)?.n ?? 0
  }

  private filter(where: Where<T>) {
    return filterOf(this.kind, this.within(where))
  }

  private within(where: Where<T> = {}): Where<T> {
    return this.seen ? ({ all: [this.seen, where] } as Where<T>) : where
  }

  private findable({ where, ...found }: Findable<T>): Findable<T> {
    return { ...found, where: this.within(where) }
  }

  /** What is out of its reader's sight by now is gone for them. */
  private seenSince(seq: number, isSeen: (record: Rec<T>) => boolean) {
    const { written, removed } = new Records(this.db, this.kind).since(seq)
    const hidden = written.filter(record => !isSeen(record))
    return { written: written.filter(isSeen), removed: [...removed, ...hidden.map(({ id }) => id)] }
  }

  private at(place: number) {
    return this.read(
      this.db.get<Row>(`SELECT ${STORED} FROM ${this.kind.table} WHERE rowid = ?`, place) as Row,
    )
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
    return this.replace(this.need(record.id), record, why)
  }

  /** Adds a record whose id is given by what it belongs to, or changes these fields of it. */
  put(record: T & { id: string }, why?: string): Rec<T> {
    const before = this.get(record.id)
    return before ? this.replace(before, { ...before, ...record }, why) : this.add(record, why)
  }

  /** Changes single fields of the newest record. */
  change(id: string, fields: Partial<T>, why?: string): Rec<T> {
    const before = this.need(id)
    return this.replace(before, { ...before, ...fields }, why)
  }

  /** Takes the old record from its caller: some hold megabytes, which are slow to read again. */
  private replace(before: Rec<T>, record: Rec<T>, why?: string): Rec<T> {
    if (before.rev !== record.rev)
      refuse(
        'Somebody else changed this while you had it open. Note what you changed, then open it again to add it to theirs.',
        'stale',
      )
    const { id } = before
    const { onChange } = this.kind
    const noted = onChange ? onChange(before, record, this.journal.now) : record
    const saved = this.stored(noted, id, before.rev + 1)
    this.db.run(
      `UPDATE ${this.kind.table} SET rev = ?, seq = ?, doc = ? WHERE id = ?`,
      saved.rev,
      saved.seq,
      documentOf(saved),
      id,
    )
    if (wordsDiffer(this.kind, before, saved)) indexWords(this.db, this.kind, this.rowid(id), saved)
    this.journal.wrote(this.kind, id, before, saved, why)
    return saved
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
    this.forgetPast(id)
  }

  /** Keeps a record of somebody who is erased, without what told of them. */
  forget(id: string) {
    const gone = Object.fromEntries((this.kind.personal ?? []).map(field => [field, undefined]))
    this.change(id, gone as Partial<T>)
    this.forgetPast(id)
  }

  /** What a record held before and who changed it, or what single fields held. */
  forgetPast(id: string, fields: Field<T>[] = []) {
    const { name } = this.kind
    if (!fields.length) this.db.run('DELETE FROM history WHERE kind = ? AND id = ?', name, id)
    for (const field of fields)
      this.db.run(
        'UPDATE history SET change = json_remove(change, ?) WHERE kind = ? AND id = ?',
        ...[`$.${field}`, name, id],
      )
  }

  /** What an older build noted of all records, in fields that this one leaves out of their history. */
  forgetUnnoted() {
    const { name, unnoted = [] } = this.kind
    const paths = unnoted.map(field => `, '$.${field}'`).join('')
    this.db.run(`UPDATE history SET change = json_remove(change${paths}) WHERE kind = ?`, name)
  }

  private rowid(id: string) {
    return this.db.get<{ rowid: number }>(`SELECT rowid FROM ${this.kind.table} WHERE id = ?`, id)?.rowid ?? 0
  }

  private stored(record: T, id: string, rev: number): Rec<T> {
    return { ...record, id, rev, seq: this.journal.seq() }
  }
}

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

function documentOf({ id: _id, rev: _rev, seq: _seq, ...document }: Stored) {
  return JSON.stringify(document)
}
