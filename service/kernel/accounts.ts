import { join } from 'node:path'
import type { CompanyOutline } from '../../model/operator/company-outline'
import { prepareAccounts } from './accounts-tables'
import { cellOf, companyOfPublicId, IN_CELL, randomText } from './ids'
import { refuse } from './refusal'
import { Database } from './store/database'

/** More than an accountant has clients. */
const MOST_COMPANIES = 100
const MISSING = 'missing'

/**
 * What no single company can know: which companies there are, where an e-mail address belongs, and the counters
 * that must survive a refused call. All but the counters and known devices can be rebuilt from the companies' folders.
 */
export class Accounts {
  readonly db: Database

  constructor(
    data: string,
    private readonly firstCompany = 0,
  ) {
    this.db = new Database(join(data, 'accounts.db'))
    prepareAccounts(this.db)
  }

  /** Once, for what was erased before `secure_delete`; some seconds where there are thousands of companies. */
  rewrite() {
    if (this.kept('rewritten')) return
    this.db.script('VACUUM')
    this.replaceKept('rewritten', 'yes')
  }

  /** What is made once for the whole service; the first to ask makes it. */
  keep(name: string, make: () => string) {
    if (this.kept(name) === undefined)
      this.db.run('INSERT OR IGNORE INTO kept (name, value) VALUES (?, ?)', name, make())
    return this.kept(name) as string
  }

  kept(name: string) {
    return this.db.get<{ value: string }>('SELECT value FROM kept WHERE name = ?', name)?.value
  }

  replaceKept(name: string, value: string) {
    this.db.run('INSERT OR REPLACE INTO kept (name, value) VALUES (?, ?)', name, value)
  }

  /** The companies whose folders the last start didn't find; none where no start has looked yet. */
  missing(): number[] | undefined {
    const kept = this.kept(MISSING)
    return kept === undefined ? undefined : JSON.parse(kept)
  }

  noteMissing(companies: number[]) {
    this.replaceKept(MISSING, JSON.stringify(companies))
  }

  /** As if no start had looked yet. */
  forgetMissing() {
    this.db.run('DELETE FROM kept WHERE name = ?', MISSING)
  }

  companies() {
    return this.db.all<{ number: number; due: string | null }>(
      'SELECT number, due FROM company ORDER BY number',
    )
  }

  /** What is known of companies without opening them. Of ten thousand, a copy of each would take longer than all the rest. */
  outlines() {
    return this.db
      .all<{ company: number; row: string }>('SELECT company, row FROM outline ORDER BY company DESC')
      .map(({ company, row }) => Object.assign(JSON.parse(row) as CompanyOutline, { number: company }))
  }

  outline(company: number): CompanyOutline | undefined {
    const found = this.db.get<{ row: string }>('SELECT row FROM outline WHERE company = ?', company)
    return found && JSON.parse(found.row)
  }

  /** In one write, as each waits for the disk. */
  noteOutlines(rows: { number: number; outline: CompanyOutline | undefined }[]) {
    this.db.transaction(() => {
      for (const { number, outline } of rows)
        if (outline)
          this.db.run('INSERT OR REPLACE INTO outline VALUES (?, ?)', number, JSON.stringify(outline))
        else this.db.run('DELETE FROM outline WHERE company = ?', number)
    })
  }

  /** Those founded by an older version, or listed anew. */
  companiesWithoutOutline() {
    return this.db
      .all<{ number: number }>('SELECT number FROM company WHERE number NOT IN (SELECT company FROM outline)')
      .map(({ number }) => number)
  }

  lists(number: number) {
    return Boolean(this.db.get('SELECT 1 FROM company WHERE number = ?', number))
  }

  /** A start with another one would number new companies as those of another cell. */
  checkFirstCompany() {
    const last = this.lastNumber()
    const first = cellOf(last) * IN_CELL
    if (last && first !== this.firstCompany)
      refuse(
        `VKX_FIRST_COMPANY is ${this.firstCompany}, but companies here are numbered from ${first}. It never changes: set it to ${first}.`,
      )
  }

  /** No number is given twice, and all begin as this cell's do; a company that came from another one keeps its own. */
  addCompany(number?: number) {
    return this.db.transaction(() => {
      const last = this.lastNumber()
      const added = number ?? Math.max(last + 1, this.firstCompany)
      this.db.run('INSERT INTO company (number) VALUES (?)', added)
      if (number !== undefined && cellOf(number) !== cellOf(this.firstCompany))
        this.db.run("UPDATE sqlite_sequence SET seq = ? WHERE name = 'company'", last)
      return added
    })
  }

  /** For a company whose own was given to another one. */
  takeNumber() {
    const taken = this.addCompany()
    this.db.run('DELETE FROM company WHERE number = ?', taken)
    return taken
  }

  /** Counts on above those of these numbers that this cell gave: their companies aren't here, but may come back. */
  passOver(numbers: number[]) {
    const own = numbers.filter(number => cellOf(number) === cellOf(this.firstCompany))
    const highest = own.reduce((one, other) => Math.max(one, other), 0)
    this.db.transaction(() => {
      if (highest <= this.lastNumber()) return
      this.db.run('INSERT INTO company (number) VALUES (?)', highest)
      this.db.run('DELETE FROM company WHERE number = ?', highest)
    })
  }

  /** The highest that was given here; 0 before the first. */
  lastNumber() {
    const given = this.db.get<{ last: number }>(
      "SELECT seq AS last FROM sqlite_sequence WHERE name = 'company'",
    )
    const there = this.db.get<{ last: number | null }>(
      'SELECT MAX(number) AS last FROM company WHERE number BETWEEN ? AND ?',
      ...[this.firstCompany, this.firstCompany + IN_CELL - 1],
    )
    return Math.max(given?.last ?? 0, there?.last ?? 0)
  }

  /** All that is known here of a company that was deleted. */
  forgetCompany(number: number) {
    this.forgetMoved(number)
    this.db.run('DELETE FROM careers_site WHERE company = ?', number)
  }

  /** The addresses of its careers page stay taken, as they lead to where it is now. */
  forgetMoved(number: number) {
    const tables = [
      ...['address', 'address_use', 'applied', 'ticket', 'client_error'],
      ...['deletion_request', 'outline', 'vexo_noted', 'vexo_person', 'vexo_question'],
      ...['vexo_failure', 'vexo_search'],
    ]
    this.db.transaction(() => {
      for (const table of tables) this.db.run(`DELETE FROM ${table} WHERE company = ?`, number)
      // found by its period, among those of ten thousand others
      this.db.run(
        'DELETE FROM vexo_sum WHERE company = ? AND period IN (SELECT period FROM vexo_total)',
        number,
      )
      this.db.run('DELETE FROM company WHERE number = ?', number)
    })
  }

  /** What somebody's use of the assistant cost stays, without their name. */
  forgetUseOf(company: number, person: string) {
    this.db.run("UPDATE vexo_person SET name = '' WHERE company = ? AND person = ?", company, person)
  }

  /**
   * Of somebody whose own details are erased, only that and when they asked stays here, and that one person more met a
   * fault. Whoever did it before its day is `by`.
   */
  forgetPerson(company: number, person: string, { at, by = '' }: { at: string; by?: string }) {
    this.db.transaction(() => {
      this.forgetUseOf(company, person)
      this.db.run(
        `UPDATE deletion_request SET done_at = ?, done_by = ?
         WHERE company = ? AND person = ? AND cancelled_at = ''`,
        ...[at, by, company, person],
      )
      this.db.run(
        `UPDATE deletion_request SET person = '', name = '', email = '', role = '', reason = '', cancel_reason = ''
         WHERE company = ? AND person = ?`,
        ...[company, person],
      )
      this.db.run(
        'UPDATE client_error SET person = ? WHERE company = ? AND person = ?',
        ...[randomText(), company, person],
      )
    })
  }

  /**
   * Asked first, as even a change of nothing waits for whoever else writes. That nothing is due until later needn't be on
   * disk at once: without it, the company is woken for nothing.
   */
  setDue(company: number, due: string | null) {
    const noted = this.db.get<{ due: string | null }>('SELECT due FROM company WHERE number = ?', company)
    if (!noted || noted.due === due) return
    const write = () => this.db.run('UPDATE company SET due = ? WHERE number = ?', due, company)
    if (noted.due && (!due || noted.due < due)) this.db.transactionAhead(write)
    else write()
  }

  /** Written before the company commits: an address too many is harmless, as the company itself is asked each time. */
  listAddress(email: string, company: number) {
    this.db.run('INSERT OR IGNORE INTO address (email, company) VALUES (?, ?)', email, company)
  }

  unlistAddress(email: string, company: number) {
    for (const table of ['address', 'address_use'])
      this.db.run(`DELETE FROM ${table} WHERE email = ? AND company = ?`, email, company)
  }

  noteAddressUse(email: string, company: number, at: string) {
    this.db.run(
      'INSERT OR REPLACE INTO address_use (email, company, at) VALUES (?, ?, ?)',
      email,
      company,
      at,
    )
  }

  /** Those where somebody signed in with it go before others: thousands may only have written it down, and each is opened. */
  companiesOf(email: string) {
    return this.db
      .all<{ company: number }>(
        `SELECT company FROM address LEFT JOIN address_use USING (email, company)
         WHERE email = ? ORDER BY at DESC, company LIMIT ?`,
        email,
        MOST_COMPANIES,
      )
      .map(row => row.company)
      .sort((one, other) => one - other)
  }

  /** Takes an address for a company's careers page, for good; false where it is another's. */
  claimSite(slug: string, company: number) {
    this.db.run('INSERT OR IGNORE INTO careers_site (slug, company) VALUES (?, ?)', slug, company)
    return this.companyOfSite(slug) === company
  }

  companyOfSite(slug: string) {
    return this.db.get<{ company: number }>('SELECT company FROM careers_site WHERE slug = ?', slug)?.company
  }

  /** All that a company's careers page ever had. */
  sitesOf(company: number) {
    return this.db
      .all<{ slug: string }>('SELECT slug FROM careers_site WHERE company = ? ORDER BY slug', company)
      .map(({ slug }) => slug)
  }

  /** In whose company a careers site or an applicant's own page is. */
  companyOfPublic(key: string) {
    return companyOfPublicId(key) ?? this.companyOfSite(key)
  }

  /**
   * Counts one more of something limited; false once there were `most` within the time. Whoever is refused writes nothing:
   * all companies' saves would wait for it.
   */
  allows(key: string, most: number, { minutes }: { minutes: number }, now: Date) {
    const counted = this.counted(key, now)
    if (counted >= most) return false
    if (!counted) this.db.run('DELETE FROM tally WHERE until <= ?', now.toISOString())
    const row = this.db.get<{ count: number }>(
      `INSERT INTO tally (key, count, until) VALUES (?, 1, ?)
       ON CONFLICT DO UPDATE SET count = count + 1 RETURNING count`,
      key,
      new Date(now.getTime() + minutes * 60_000).toISOString(),
    )
    return (row?.count ?? 1) <= most
  }

  /** How many there were of something limited, in the time that runs. */
  counted(key: string, now: Date) {
    const at = now.toISOString()
    return (
      this.db.get<{ count: number }>('SELECT count FROM tally WHERE key = ? AND until > ?', key, at)?.count ??
      0
    )
  }

  /** Takes one back that was counted, unless that was in a time that is over; answers whether there was one. */
  discount(key: string) {
    return this.db.run('UPDATE tally SET count = count - 1 WHERE key = ? AND count > 0', key).changes > 0
  }

  /** Begins to count anew whatever begins with this. */
  forgetCounts(start: string) {
    this.db.run('DELETE FROM tally WHERE key >= ? AND key < ?', start, `${start}\uffff`)
  }
}
