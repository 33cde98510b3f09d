import type { CompanyOnPaper } from '../../../model/company/details'
import type { BookSettings } from '../../../model/secretarial/book'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails, saveCompanyPapers } from '../../kernel/company-details'
import type { Kind } from '../../kernel/store/kind'
import {
  BankAccounts,
  type BookChange,
  Charges,
  type Fields,
  Holdings,
  Interests,
  Offices,
  Settings,
} from './records'
import { SETTINGS_ID } from './settings'
import { tellOfVoidedShares } from './share-money'

/** Writes into the book what a decision brings about, and notes it, so that it can be undone. */
export class BookWriter {
  readonly changes: BookChange[] = []

  constructor(readonly call: ChangeCall) {}

  add<T>(kind: Kind<T>, record: T & { id?: string }) {
    const added = this.call.records(kind).add(record)
    this.changes.push({ of: kind.name, id: added.id, after: { ...(record as Fields) } })
    return added
  }

  change<T>(kind: Kind<T>, id: string, after: Partial<T>) {
    const before = fieldsOf(this.call.records(kind).need(id), after)
    this.call.records(kind).change(id, after)
    this.changes.push({ of: kind.name, id, before, after })
  }

  changeSettings(after: Partial<Omit<BookSettings, 'banks'>>) {
    this.change(Settings, SETTINGS_ID, after)
  }

  /** What the company's papers print of it. */
  changeCompany(after: CompanyOnPaper) {
    const before = fieldsOf(papersOf(this.call), after)
    saveCompanyPapers(this.call, after)
    this.changes.push({ of: COMPANY, id: '', before, after: { ...after } })
  }
}

const COMPANY = 'company'
const papersOf = (call: ReadCall) => companyDetails(call).papers ?? {}

const KINDS = new Map<string, Kind>(
  [BankAccounts, Charges, Holdings, Interests, Offices, Settings].map(kind => [kind.name, kind]),
)
const kindOf = (of: string) => KINDS.get(of) as Kind

/** Whether all that a decision changed still is as it left it: nothing later builds on it. */
export function stillStands(call: ReadCall, changes: BookChange[]) {
  const left = new Map<string, BookChange>()
  for (const change of changes) {
    const key = `${change.of} ${change.id}`
    left.set(key, { ...change, after: { ...left.get(key)?.after, ...change.after } })
  }
  return [...left.values()].every(({ of, id, after }) => {
    const now: Fields | undefined = of === COMPANY ? papersOf(call) : call.records(kindOf(of)).get(id)
    // shares that were voided meanwhile are out of the book already
    if (now?.voided) return true
    return now && JSON.stringify(fieldsOf(now, after)) === JSON.stringify(after)
  })
}

/** Puts back what a decision changed, the last first. Share lines it made stay in the register, marked void. */
export function takeBack(call: ChangeCall, changes: BookChange[], reason: string) {
  for (const { of, id, before, after } of changes.toReversed())
    if (before && of === COMPANY) saveCompanyPapers(call, fieldsOf(before, after))
    else if (before) call.records(kindOf(of)).change(id, fieldsOf(before, after), reason)
    else if (of === Holdings.name) voidLine(call, id, reason)
    else call.records(kindOf(of)).remove(id, reason)
}

function voidLine(call: ChangeCall, id: string, reason: string) {
  if (call.records(Holdings).need(id).voided) return
  const line = call
    .records(Holdings)
    .change(id, { voided: true, voidReason: reason, certStatus: 'cancelled' }, reason)
  if (line.kind === 'allot') tellOfVoidedShares(call, line)
}

/** Those of a record that are named; one that is missing there is cleared when this is saved. */
const fieldsOf = (record: object, named: object): Fields =>
  Object.fromEntries(Object.keys(named).map(name => [name, (record as Fields)[name]]))
