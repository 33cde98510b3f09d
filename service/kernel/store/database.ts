import Sqlite from 'better-sqlite3'

/** Milliseconds for which a connection waits while another one writes. */
const PATIENCE = 10_000
/** Bytes that may lie beside the file before they are worth carrying over. */
export const MUCH_BESIDE = 4 * 1024 * 1024
/** Pages after which whoever writes carries them over after all: far more than thousands of records add in a second. */
const TOO_MUCH_BESIDE = 100_000
const PASSES = 3
/** Pages: a tenth of what whoever saves would have to carry over. */
const MUCH_LEFT = 10_000
const TRIES = 100
const NEVER = new Int32Array(new SharedArrayBuffer(4))

/** How many pages lie beside the file, how many of them are in it by now, and whether somebody was in the way. */
interface Carried {
  log: number
  checkpointed: number
  busy: number
}

/** A connection that keeps its prepared statements. */
export class Database {
  private readonly file: Sqlite.Database
  private readonly statements = new Map<string, Sqlite.Statement>()
  /** the same object while a snapshot or a transaction lasts, in which nobody else changes anything; else none */
  moment: object | undefined

  constructor(path: string) {
    this.file = new Sqlite(path, { timeout: PATIENCE })
    // Every acknowledged write is on disk: WAL alone would lose the last ones when the power goes.
    this.file.exec(
      'PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON; PRAGMA cache_size = -16000',
    )
    this.file.exec(
      // no limit to what stays beside the file: whoever saves next would cut it off, a tenth of a second for 200 MB
      `PRAGMA wal_autocheckpoint = ${TOO_MUCH_BESIDE}; PRAGMA journal_size_limit = -1`,
    )
    // what is erased is gone from the file as well, and from the copies made of it
    this.file.exec('PRAGMA secure_delete = ON')
  }

  all<Row>(sql: string, ...values: unknown[]) {
    return this.prepare(sql).all(...values) as Row[]
  }

  get<Row>(sql: string, ...values: unknown[]) {
    return this.prepare(sql).get(...values) as Row | undefined
  }

  run(sql: string, ...values: unknown[]) {
    const write = () => this.prepare(sql).run(...values)
    return this.file.inTransaction ? write() : this.whenNobodyWrites(write)
  }

  /** Several statements at once, for tables and upgrades. */
  script(sql: string) {
    this.file.exec(sql)
  }

  transaction<T>(work: () => T): T {
    let hasBegun = false
    const whole = this.file.transaction(() => {
      hasBegun = true
      return work()
    })
    const begin = () => whole.immediate()
    return this.inMoment(() => this.whenNobodyWrites(begin, () => hasBegun))
  }

  /**
   * One that nobody was told of yet: it is on disk once a later transaction is, and others don't wait until then. When the
   * power goes before, it never happened.
   */
  transactionAhead<T>(work: () => T): T {
    // as a part of something longer, it is on disk with that
    if (this.file.inTransaction) return this.transaction(work)
    this.file.exec('PRAGMA synchronous = NORMAL')
    try {
      return this.transaction(work)
    } finally {
      this.file.exec('PRAGMA synchronous = FULL')
    }
  }

  /**
   * SQLite looks ever more seldom whether others are done, and would miss the pauses that long work leaves them: this
   * looks each millisecond.
   */
  private whenNobodyWrites<T>(begin: () => T, hasBegun = () => false): T {
    const end = performance.now() + PATIENCE
    this.file.exec('PRAGMA busy_timeout = 0')
    try {
      for (;;)
        try {
          return begin()
        } catch (error) {
          if (hasBegun() || !isBusy(error) || performance.now() > end) throw error
          Atomics.wait(NEVER, 0, 0, 1)
        }
    } finally {
      this.file.exec(`PRAGMA busy_timeout = ${PATIENCE}`)
    }
  }

  /**
   * For work that waits in between, with transactions of its own. Nothing else may use this connection meanwhile:
   * it would be undone with the rest.
   */
  async longTransaction(work: () => Promise<void>) {
    this.file.exec('BEGIN IMMEDIATE')
    try {
      await work()
      this.file.exec('COMMIT')
    } catch (error) {
      if (this.file.inTransaction) this.file.exec('ROLLBACK')
      throw error
    }
  }

  /** What `work` reads is of one moment, even while another process writes. */
  snapshot<T>(work: () => T): T {
    return this.inMoment(() => this.file.transaction(work).deferred())
  }

  private inMoment<T>(work: () => T): T {
    this.moment = {}
    try {
      return work()
    } finally {
      this.moment = undefined
    }
  }

  /**
   * A connection that goes on seeing this moment, for what takes longer to read than others may wait. Whoever opens it
   * closes it soon: what is written meanwhile piles up beside the file.
   */
  openMoment() {
    const reader = new Database(this.file.name)
    reader.script('BEGIN; SELECT 1 FROM sqlite_schema')
    return reader
  }

  /** Rows one by one, for more than fit into memory. Nothing may be written on this connection meanwhile. */
  each<Row>(sql: string, ...values: unknown[]) {
    return this.file.prepare(sql).iterate(...values) as IterableIterator<Row>
  }

  /** Each query that was asked so far, with how SQLite finds what it wants. */
  plans() {
    return [...this.statements.keys()]
      .filter(sql => sql.startsWith('SELECT'))
      .map(sql => {
        const values = Array.from(sql.matchAll(/\?/g), () => null)
        const steps = this.file.prepare(`EXPLAIN QUERY PLAN ${sql}`).all(values) as { detail: string }[]
        return { sql, steps: steps.map(({ detail }) => detail) }
      })
  }

  /**
   * Takes into the file what was written beside it, while others go on writing. What came in meanwhile is less each time:
   * once nothing is left, whoever saves next begins anew there, and it grows no longer. Where somebody writes without end,
   * the last of much is taken in a pause of theirs, and others who save wait for these few pages.
   */
  carryOver() {
    let before = -1
    let done = this.carry('PASSIVE')
    for (let pass = 1; pass < PASSES && done.log !== before; pass++) {
      before = done.log
      done = this.carry('PASSIVE')
    }
    this.file.exec('PRAGMA busy_timeout = 0')
    try {
      // whoever still reads an earlier moment keeps it from being taken
      for (let tries = 0; tries < TRIES && done.log > MUCH_LEFT && done.checkpointed === done.log; tries++) {
        done = this.carry('FULL')
        if (!done.busy) return
        Atomics.wait(NEVER, 0, 0, 1)
      }
    } finally {
      this.file.exec(`PRAGMA busy_timeout = ${PATIENCE}`)
    }
  }

  private carry(how: 'PASSIVE' | 'FULL') {
    const [done] = this.file.pragma(`wal_checkpoint(${how})`) as [Carried]
    return done
  }

  /** Gives back the room that much writing took beside the file; not while anybody is at work in it. */
  cutOff() {
    this.file.exec('PRAGMA busy_timeout = 0')
    try {
      this.file.pragma('wal_checkpoint(TRUNCATE)')
    } finally {
      this.file.exec(`PRAGMA busy_timeout = ${PATIENCE}`)
    }
  }

  /** Copies one moment while others write: without a transaction, each of their writes would make it begin again. */
  async backup(path: string) {
    const reader = new Sqlite(this.file.name, { readonly: true })
    try {
      reader.exec('BEGIN; SELECT 1 FROM sqlite_schema')
      await reader.backup(path)
    } finally {
      reader.close()
    }
  }

  close() {
    this.file.close()
  }

  private prepare(sql: string) {
    let statement = this.statements.get(sql)
    if (!statement) {
      statement = this.file.prepare(sql)
      this.statements.set(sql, statement)
    }
    return statement
  }
}

/** Its `user_version`, without the pages and pragmas of all the rest: thousands may ask while it is brought up to date. */
export function versionOf(path: string) {
  const file = new Sqlite(path, { timeout: PATIENCE })
  try {
    return file.pragma('user_version', { simple: true }) as number
  } finally {
    file.close()
  }
}

const isBusy = (error: unknown) => error instanceof Sqlite.SqliteError && error.code.startsWith('SQLITE_BUSY')
