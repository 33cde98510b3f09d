import { existsSync, mkdirSync, readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { Accounts } from './accounts'
import { type Beginnings, buildNumber, Company } from './company'
import {
  canBeOpened,
  companyFolder,
  databaseOf,
  hasMoved,
  isFetched,
  noteAtHome,
  unshareDatabase,
} from './company-folder'
import { makeCompanyKey, sealCompanyKey } from './company-key'
import { claimData, releaseData } from './data-claim'
import { companyOf } from './ids'
import { refuse, refuseAway, refuseUnready } from './refusal'
import type { Settings } from './settings'
import { Database, versionOf } from './store/database'
import type { Kind } from './store/kind'

/** What a process keeps ready of companies that nobody is at: to open one again takes a few milliseconds. */
const MOST_UNUSED = 30
const MINUTE = 60_000

interface Opened {
  company: Company
  /** how many pieces of work are at it */
  visits: number
}

/**
 * The companies' folders, opened as they are needed. Each piece of work comes with a `visit`: what it opens stays open
 * until it leaves, however long it waits in between.
 */
export class Companies {
  /** the longest unused first */
  private readonly open = new Map<number, Opened>()
  private readonly held = new Set<Opened>()
  /** shared by all visits */
  private readonly looked = { at: 0 }
  private readonly takesIn: boolean = false
  private readonly leavesOlder: boolean = false
  readonly build: number

  constructor(
    private readonly settings: Pick<Settings, 'data' | 'masterKey'>,
    private readonly kinds: Kind[],
    private readonly begins: Beginnings = {},
    private readonly accounts?: Pick<Accounts, 'lists' | 'missing'>,
  ) {
    this.build = buildNumber(kinds, begins)
  }

  visit(): Companies {
    return Object.create(this, { held: { value: new Set() } })
  }

  /** For a start, which also opens what was brought back since the last one: nobody copies there any more. */
  takingIn(): Companies {
    return Object.create(this, { takesIn: { value: true } })
  }

  /**
   * For one of several processes: a company that another build left counts as missing here until one of them brought it up to
   * date, which takes minutes where it is large.
   */
  besideOthers(): Companies {
    return Object.create(this, { leavesOlder: { value: true } })
  }

  leave() {
    for (const opened of this.held) opened.visits--
    this.held.clear()
    this.closeUnused()
  }

  get(number: number): Company | undefined {
    const opened = this.open.get(number) ?? this.openFolder(number)
    if (!opened) return undefined
    this.open.delete(number)
    this.open.set(number, opened)
    if (!this.held.has(opened)) opened.visits++
    this.held.add(opened)
    return opened.company
  }

  need(number: number) {
    return this.find(number) ?? refuse('This company is no longer here.', 'notfound')
  }

  /**
   * For whoever comes with something of a company's: nobody hears that it's gone while only its folder is missing, or where
   * it moved to another cell and HAProxy still sent them here.
   */
  find(number: number) {
    const company = this.get(number)
    if (company) return company
    if (this.isUnready(number)) refuseUnready()
    return this.isMissing(number) || hasMoved(this.settings.data, number) ? refuseAway() : undefined
  }

  /** Its people are asked to try again until a start can open its folder, or an operator deletes it. */
  isMissing(number: number) {
    const isKnown = this.accounts?.lists(number) || existsSync(this.folder(number))
    return Boolean(isKnown) && !this.get(number)
  }

  /** Whether it is here, and waits to be brought up to date with this build. */
  isUnready(number: number) {
    return this.leavesOlder && this.isHere(number) && this.isOlder(this.folder(number))
  }

  /** Answers whether there was anything to do. */
  bringUpToDate(number: number) {
    if (!this.isUnready(number)) return false
    const folder = this.folder(number)
    // one of the crew of a service that was killed may still be at it
    claimData(folder, { patience: 1440 * MINUTE })
    try {
      this.upToDate().get(number)
    } finally {
      releaseData(folder)
    }
    return true
  }

  /** The company whose number a token, a file link or a private key begins with. */
  ofToken(token: string) {
    return this.find(companyOf(token) ?? 0)
  }

  /** The same for whoever comes from outside: there they find no company that may not work. */
  ofLink(key: string) {
    const company = this.ofToken(key)
    return company?.state === 'active' ? company : undefined
  }

  create(number: number): Company {
    const folder = this.folder(number)
    mkdirSync(folder, { recursive: true, mode: 0o700 })
    makeCompanyKey(folder, this.settings.masterKey)
    // only here: opening a company never makes it
    new Database(databaseOf(folder)).close()
    noteAtHome(folder)
    return this.upToDate().get(number) as Company
  }

  /** Only by whoever serves the data: a service that doesn't know the master key yet would find no key it can read. */
  sealKeys() {
    const { masterKey } = this.settings
    if (!masterKey) return
    for (const folder of this.numbers().map(number => this.folder(number)))
      if (canBeOpened(folder)) sealCompanyKey(folder, masterKey)
  }

  /** Where they lie, without opening any. */
  folders() {
    return this.numbers()
      .map(number => ({ number, folder: this.folder(number) }))
      .filter(({ number }) => this.isHere(number))
  }

  /** The numbers of all folders, whatever the accounts know. */
  numbers() {
    const root = join(this.settings.data, 'companies')
    if (!existsSync(root)) return []
    return readdirSync(root)
      .map(Number)
      .filter(Boolean)
      .sort((one, other) => one - other)
  }

  closeAll() {
    for (const { company } of this.open.values()) company.db.close()
    this.open.clear()
  }

  /** What another process deleted takes room on the disk until it is closed here as well. */
  private deleted(unused: [number, Opened][]) {
    if (Date.now() < this.looked.at + MINUTE) return []
    this.looked.at = Date.now()
    return unused.filter(([number]) => !existsSync(this.folder(number)))
  }

  private folder(number: number) {
    return companyFolder(this.settings.data, number)
  }

  private upToDate(): Companies {
    return Object.create(this, { leavesOlder: { value: false } })
  }

  private isOlder(folder: string) {
    return versionOf(databaseOf(folder)) !== this.build
  }

  private openFolder(number: number): Opened | undefined {
    if (!this.isHere(number)) return undefined
    const folder = this.folder(number)
    if (this.leavesOlder && this.isOlder(folder)) return undefined
    if (isFetched(folder)) unshareDatabase(folder)
    const company = new Company(number, folder, this.settings.masterKey)
    company.bringUpToDate(this.build, this.kinds, this.begins)
    return { company, visits: 0 }
  }

  /** What is brought back while the service runs may still be copied: opened half-way, it would be destroyed. */
  private isHere(number: number) {
    const folder = this.folder(number)
    if (!canBeOpened(folder)) return false
    const missing = this.takesIn ? undefined : this.accounts?.missing()
    return !missing || !(missing.includes(number) || isFetched(folder))
  }

  private closeUnused() {
    const unused = [...this.open].filter(([, { visits }]) => !visits)
    const tooMany = unused.slice(0, -MOST_UNUSED)
    for (const [number, { company }] of [...tooMany, ...this.deleted(unused)]) {
      this.open.delete(number)
      company.db.close()
    }
  }
}
