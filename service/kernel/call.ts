import type { EventName, Events } from '../../model/events'
import type { LiveEvent } from '../../model/live-events'
import type { AnswerOf, ArgsOf, MethodName } from '../../model/rpc'
import type { Caller, Member } from './caller'
import type { Company } from './company'
import type { StoredContent } from './files/sealed-content'
import type { Job } from './job'
import type { Office } from './office'
import type { PresenceReport } from './presence'
import { refuse, refuseStranger } from './refusal'
import { forgetJob, keyOf, progressOf, writeSteps } from './steps'
import { fits } from './store/fits'
import type { Kind, Rec, SeenKind } from './store/kind'
import { type Journal, Records, WritableRecords } from './store/records'
import { seal, unseal } from './store/seal'

/** What a call leaves for the rest of the service, once it is committed. */
export interface Effects {
  /** changed areas, each with whose records changed where only they and who answers for them see those */
  areas: Map<string, Set<string> | 'everybody'>
  /** how often records of a kind were written so far */
  writes: Map<string, number>
  /** what open pages hear, as text, and whose */
  events: Map<string, Set<string>>
  /** sessions whose streams close */
  ended: Set<string>
  presence?: PresenceReport
  /** somebody signed in, or came back after an hour */
  isSeen?: true
  /** something is to be done later */
  hasOrders?: true
}

/** Calls a method as the app of whoever asked would: with their rights as they are at that moment. */
export type Ask = <Name extends MethodName>(fn: Name, ...args: ArgsOf<Name>) => Promise<AnswerOf<Name>>

/** Everything a method may read. */
export class ReadCall {
  effects: Effects = { areas: new Map(), writes: new Map(), events: new Map(), ended: new Set() }

  /** the content of sent files that `prepare` took in, and nobody needs any more */
  readonly taken = new Set<string>()

  /** the answer goes straight to whoever asked, and `content` is put into it there */
  joinsContent = false
  content?: StoredContent

  /** in an answer that comes in parts: whoever asked has gone, so what it waits for can stop as well */
  gone?: AbortSignal | undefined

  /** in an answer that comes in parts, and around a change: whatever must be done or looked up on the way */
  ask: Ask = () => refuse('Only what may wait calls others.')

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

  /** Only those that the caller may see, whatever else they are asked by. */
  seen<T>(kind: SeenKind<T>): Records<T> {
    return new Records(this.company.db, kind, kind.seenBy(this))
  }

  /** The same for records at hand. */
  sees<T>(kind: SeenKind<T>): (record: Rec<T>) => boolean {
    return fits(kind.seenBy(this))
  }

  /** The same call in the name of somebody who decided on what a job does now. */
  inNameOf(person: Member): this {
    const caller: Caller = { way: 'member', person, session: '' }
    return Object.create(this, { caller: { value: caller } })
  }

  /** How far a long job is; nothing once all of it is done. */
  progress(job: Job, key: string) {
    return progressOf(this.company, keyOf(job, key))
  }

  /** Whether anything of a job is still to be done. */
  awaits({ name }: Job) {
    return Boolean(this.company.db.get("SELECT 1 FROM job WHERE name = ? AND due > '' LIMIT 1", name))
  }

  /** What is still to be done of a job. */
  waiting<Data>({ name }: Job<Data>): Data[] {
    return this.company.db
      .all<{ data: string }>("SELECT data FROM job WHERE name = ? AND due > ''", name)
      .map(({ data }) => JSON.parse(data))
  }

  /** Whether one is due or begun: `later` would begin it anew, and lose what its `prepare` brings back. */
  isDue(job: Job, key: string) {
    const due = "SELECT 1 FROM job WHERE key = ? AND due > '' AND due <= ?"
    return Boolean(this.company.db.get(due, keyOf(job, key), this.now.toISOString()))
  }

  member(id: string) {
    return this.modules.members.get(this, id)
  }

  seal = (text: string) => seal(this.company.key, text)

  unseal = (text: { sealed: string }) => unseal(this.company.key, text)
}

/** What a method may do that changes data, inside one transaction. */
export class ChangeCall extends ReadCall implements Journal {
  private change = 0
  /** in a step of a long job: the mails of thousands mustn't stand before the one that somebody waits for */
  isStep = false

  constructor(
    from: ReadCall,
    private readonly method: string,
  ) {
    super(from.company, from.office, from.now, from.caller)
  }

  override records<T>(kind: Kind<T>): WritableRecords<T> {
    return new WritableRecords(this.company.db, kind, this)
  }

  override inNameOf(person: Member): this {
    // both go on counting as one change
    this.seq()
    return super.inNameOf(person)
  }

  /** Does a part of this change, or nothing of it where that is refused: what comes then can tell of it. */
  attempt<T>(work: () => T): T {
    // its number counts for what comes after as well
    this.seq()
    const before = structuredClone(this.effects)
    try {
      return this.company.db.transaction(work)
    } catch (error) {
      this.effects = before
      throw error
    }
  }

  /** The next number of a series; none comes twice, also when a record is removed. */
  next(series: string) {
    return this.company.count(`series:${series}`)
  }

  tell<Name extends EventName>(event: Name, news: Events[Name]) {
    for (const hear of this.modules.listeners(event)) hear(this, news)
  }

  /** Tells the open pages of these people once this is committed; what is said twice they hear once. */
  send(people: string | Iterable<string>, event: LiveEvent) {
    const text = JSON.stringify(event)
    const hearers = this.effects.events.get(text) ?? new Set()
    this.effects.events.set(text, hearers)
    for (const person of typeof people === 'string' ? [people] : people) hearers.add(person)
  }

  /** Lets an e-mail address find its way to this company at sign-in. */
  listAddress(email: string) {
    this.office.accounts.listAddress(email, this.company.number)
  }

  /** A job with the same key takes the place of the earlier one. */
  later<Data>(job: Job<Data>, data: Data, { at = this.now, key }: { at?: Date; key: string }) {
    this.effects.hasOrders = true
    this.company.db.run(
      'INSERT OR REPLACE INTO job (key, lane, name, data, due, tries) VALUES (?, ?, ?, ?, ?, 0)',
      keyOf(job, key),
      job.apart ? keyOf(job, key) : this.isStep ? `${job.name}+` : job.name,
      job.name,
      JSON.stringify(data),
      at.toISOString(),
    )
  }

  /**
   * Does a long job in steps, each in a transaction of its own, beside all others. A restart goes on with the first that
   * isn't done; one that keeps failing is left out. `tell` hears how far it is.
   */
  inSteps<Data>(job: Job<Data>, steps: Data[], how: { key: string; tell?: string }) {
    this.effects.hasOrders = true
    writeSteps(this, job, steps, how)
  }

  /** Takes back what of a job isn't done yet; answers whether anything was left. */
  forget(job: Job, key: string) {
    return forgetJob(this.company, keyOf(job, key))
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
    if (kind.area !== null) this.touch(kind.area, kind.scoped && subjectOf(kind, id, after ?? before))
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
      JSON.stringify(differences(before, after, kind.unnoted)),
      why ?? null,
    )
  }

  /** Announces a change in an area: to everybody, or to a person and whoever answers for them. */
  touch(area: string, subject?: string) {
    const { areas } = this.effects
    const before = areas.get(area)
    if (!before)
      this.company.db.run('INSERT OR REPLACE INTO area (name, version) VALUES (?, ?)', area, this.seq())
    if (!subject) areas.set(area, 'everybody')
    else if (!before) areas.set(area, new Set([subject]))
    else if (before !== 'everybody') before.add(subject)
  }
}

const subjectOf = ({ about }: Kind, id: string, record: object | undefined) =>
  about === 'id' ? id : (record as Record<string, string> | undefined)?.[about as string]

function differences(before?: object, after?: object, without: string[] = []) {
  const old = { ...before } as Record<string, unknown>
  const now = { ...after } as Record<string, unknown>
  const names = Object.keys({ ...old, ...now }).filter(
    name => !['id', 'rev', 'seq', ...without].includes(name),
  )
  return Object.fromEntries(
    names
      .filter(name => JSON.stringify(old[name]) !== JSON.stringify(now[name]))
      .map(name => [name, [old[name] ?? null, now[name] ?? null]]),
  )
}
