import { existsSync, mkdirSync, readdirSync } from 'node:fs'
import { join } from 'node:path'
import { type Beginnings, Company } from './company'
import { makeCompanyKey, sealCompanyKey } from './company-key'
import { companyOf } from './ids'
import { refuse } from './refusal'
import type { Settings } from './settings'
import type { Kind } from './store/kind'

/** The companies' folders, opened as they are needed. */
export class Companies {
  private readonly open = new Map<number, Company>()

  constructor(
    private readonly settings: Pick<Settings, 'data' | 'masterKey'>,
    private readonly kinds: Kind[],
    private readonly begins: Beginnings = {},
  ) {}

  get(number: number): Company | undefined {
    const known = this.open.get(number)
    if (known) {
      this.open.delete(number)
      this.open.set(number, known)
      return known
    }
    const folder = this.folder(number)
    if (!existsSync(join(folder, 'key'))) return undefined
    const company = new Company(number, folder, this.settings.masterKey, this.kinds, this.begins)
    this.open.set(number, company)
    this.closeLongestUnused()
    return company
  }

  need(number: number) {
    return this.get(number) ?? refuse('This company is no longer here.', 'notfound')
  }

  /** The company whose number a token, a file link or a private key begins with. */
  ofToken(token: string) {
    return this.get(companyOf(token) ?? 0)
  }

  create(number: number): Company {
    const folder = this.folder(number)
    mkdirSync(folder, { recursive: true, mode: 0o700 })
    makeCompanyKey(folder, this.settings.masterKey)
    return this.get(number) as Company
  }

  /** Only by whoever serves the data: a service that doesn't know the master key yet would find no key it can read. */
  sealKeys() {
    const { masterKey } = this.settings
    if (!masterKey) return
    for (const folder of this.numbers().map(number => this.folder(number)))
      if (existsSync(join(folder, 'key'))) sealCompanyKey(folder, masterKey)
  }

  /** The numbers of all folders, whatever the accounts know. */
  numbers() {
    const root = join(this.settings.data, 'companies')
    return existsSync(root) ? readdirSync(root).map(Number).filter(Boolean) : []
  }

  closeAll() {
    for (const company of this.open.values()) company.db.close()
    this.open.clear()
  }

  private folder(number: number) {
    return join(this.settings.data, 'companies', String(number))
  }

  private closeLongestUnused() {
    // Not closed here: a slow read may still be at it. The file closes once nobody holds it.
    const [[number] = []] = this.open
    if (this.open.size > MOST_OPEN && number) this.open.delete(number)
  }
}

const MOST_OPEN = 200
