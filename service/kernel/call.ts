import type { EventName, Events } from '../../model/events'
import type { Caller, Member } from './caller'
import type { Company } from './company'
import type { Job } from './job'
import type { Office } from './office'
import type { PresenceReport } from './presence'
import { refuseStranger } from './refusal'
import type { Kind } from './store/kind'
import { type Journal, Records, WritableRecords } from './store/records'
import { seal, unseal } from './store/seal'

/** What a call leaves for the rest of the service, once it is committed. */
export interface Effects {
  areas: Set<string>
  /** how often records of a kind were written so far */
  writes: Map<string, number>
  /** people whose bell rings */
  bells: Set<string>
  /** sessions whose streams close */
  ended: Set<string>
  presence?: PresenceReport
}

/** Everything a method may read. */
export class ReadCall {
  readonly effects: Effects = { areas: new Set(), writes: new Map(), bells: new Set(), ended: new Set() }

  constructor(
    readonly company: Company,
    readonly office: Office,
    /** the only clock: tests and the sample company set it */
    readonly now: Date,
    readonly caller: Caller = { way: 'clock' },
  ) {}

  get modules() {
    return this.office.modules
  }

  /** The member who calls; under view-as the person viewed. */
  get me(): Member {
    if (this.caller.way !== 'member') return refuseStranger()
    return this.caller.person
  }

  /** Who is really there: under view-as the owner who looks. */
  get actor(): Member | undefined {
    const { caller } = this
    return caller.way === 'member' ? (caller.viewer ?? caller.person) : undefined
  }

  records<T>(kind: Kind<T>): Records<T> {
    return new Records(this.company.db, kind)
  }

  member(id: string) {
    return this.modules.members.get(this, id)
  }

  unseal = (text: { sealed: string }) => unseal(this.company.key, text)
}

/** What a method may do that changes data, inside one transaction. */
export class ChangeCall extends ReadCall implements Journal {
  private change = 0

  constructor(
    from: ReadCall,
    private readonly method: string,
  ) {
    super(from.company, from.office, from.now, from.caller)
  }

  override records<T>(kind: Kind<T>): WritableRecords<T> {
    return new WritableRecords(this.company.db, kind, this)
  }

  seal = (text: string) => seal(this.company.key, text)

  /** The next number of a series; none comes twice, also when a record is removed. */
  next(series: string) {
    return this.company.count(`series:${series}`)
  }

  tell<Name extends EventName>(event: Name, news: Events[Name]) {
    for (const hear of this.modules.listeners(event)) hear(this, news)
  }

  /** Lets an e-mail address find its way to this company at sign-in. */
  listAddress(email: string) {
    this.office.accounts.listAddress(email, this.company.number)
  }

  /** A job with the same key takes the place of the earlier one. */
  later<Data>(job: Job<Data>, data: Data, { at = this.now, key }: { at?: Date; key: string }) {
    this.company.db.run(
      'INSERT OR REPLACE INTO job (key, name, data, due, tries) VALUES (?, ?, ?, ?, 0)',
      `${job.name}:${key}`,
      job.name,
      JSON.stringify(data),
      at.toISOString(),
    )
  }

  /** Whether the job was still waiting. */
  forget(job: Job, key: string) {
    return this.company.db.run('DELETE FROM job WHERE key = ?', `${job.name}:${key}`).changes > 0
  }

  seq() {
    this.change ||= this.company.count('change')
    return this.change
  }

  wrote(kind: Kind, id: string, before: object | undefined, after: object | undefined, why?: string) {
    const { db } = this.company
    const writes = this.effects.writes.get(kind.name) ?? 0
    this.effects.writes.set(kind.name, writes + 1)
    if (!writes) db.run('INSERT OR REPLACE INTO written (kind, seq) VALUES (?, ?)', kind.name, this.seq())
    if (kind.area !== null) this.touch(kind.area)
    if (kind.opens?.some(field => field in differences(before, after))) this.touch('boot')
    if (kind.area !== null && !after)
      db.run('INSERT INTO removed (kind, id, seq) VALUES (?, ?, ?)', kind.name, id, this.seq())
    if (!kind.history) return
    db.run(
      'INSERT INTO history (seq, at, by, method, kind, id, change, why) VALUES (?, ?, ?, ?, ?, ?, ?, ?)',
      this.seq(),
      this.now.toISOString(),
      this.actor?.id ?? null,
      this.method,
      kind.name,
      id,
      JSON.stringify(differences(before, after)),
      why ?? null,
    )
  }

  /** Announces a change in an area that no record's kind tells of. */
  touch(area: string) {
    if (this.effects.areas.has(area)) return
    this.effects.areas.add(area)
    this.company.db.run('INSERT OR REPLACE INTO area (name, version) VALUES (?, ?)', area, this.seq())
  }
}

function differences(before?: object, after?: object) {
  const old = { ...before } as Record<string, unknown>
  const now = { ...after } as Record<string, unknown>
  const names = Object.keys({ ...old, ...now }).filter(name => !['id', 'rev', 'seq'].includes(name))
  return Object.fromEntries(
    names
      .filter(name => JSON.stringify(old[name]) !== JSON.stringify(now[name]))
      .map(name => [name, [old[name] ?? null, now[name] ?? null]]),
  )
}
