import type { CompanyOnPaper } from '../../../model/company/details'
import { groupBy } from '../../../model/group-by'
import type { BookSettings } from '../../../model/secretarial/book'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails, saveCompanyPapers } from '../../kernel/company-details'
import type { Kind, Rec } from '../../kernel/store/kind'
import {
  BankAccounts,
  type BookChange,
  Charges,
  Events,
  type Fields,
  Holdings,
  Interests,
  Offices,
  Settings,
  type StoredEvent,
} from './records'
import { SETTINGS_ID } from './settings'
import { tellOfVoidedShares } from './share-money'

/** Writes into the book what a decision brings about, and notes it, so that it can be undone. */
export class BookWriter {
  readonly changes: BookChange[] = []

  constructor(readonly call: ChangeCall) {}

  add<T>(kind: Kind<T>, record: T & { id?: string }) {
    const added = this.call.records(kind).add(record)
    this.note({ of: kind.name, id: added.id, after: { ...(record as Fields) } })
    return added
  }

  change<T>(kind: Kind<T>, id: string, after: Partial<T>) {
    const before = fieldsOf(this.call.records(kind).need(id), after)
    this.call.records(kind).change(id, after)
    this.note({ of: kind.name, id, before, after })
  }

  changeSettings(after: Partial<Omit<BookSettings, 'banks'>>) {
    this.change(Settings, SETTINGS_ID, after)
  }

  /** What the company's papers print of it. */
  changeCompany(after: CompanyOnPaper) {
    const before = fieldsOf(papersOf(this.call), after)
    saveCompanyPapers(this.call, after)
    this.note({ of: COMPANY, id: '', before, after: { ...after } })
  }

  private note(change: Omit<BookChange, 'seq'>) {
    this.changes.push({ ...change, seq: this.call.seq() })
  }
}

const COMPANY = 'company'
const papersOf = (call: ReadCall) => companyDetails(call).papers ?? {}

const KINDS = new Map<string, Kind>(
  [BankAccounts, Charges, Holdings, Interests, Offices, Settings].map(kind => [kind.name, kind]),
)
const kindOf = (of: string) => KINDS.get(of) as Kind

/** A later decision that changed the same again: it has to be undone first. */
export function laterDecision(call: ReadCall, { id, changes }: Rec<StoredEvent>) {
  const recordOf = ({ of, id }: BookChange) => {
    const office = of === Offices.name && call.records(Offices).get(id)
    if (!office) return `${of} ${id}`
    // somebody else may hold it since, or a director who left has come back
    return `${of} ${office.role} ${office.role === 'director' ? office.holderId : ''}`
  }
  const own = groupBy(changes, recordOf)
  const buildsOn = (later: BookChange) =>
    own
      .get(recordOf(later))
      ?.some(({ seq, before, after }) => seq < later.seq && (!before || sharesField(after, later.after)))
  return call
    .records(Events)
    .find()
    .find(event => event.id !== id && event.changes.some(buildsOn))
}

const sharesField = (one: Fields, other: Fields) => Object.keys(one).some(name => name in other)

/** Puts back what a decision changed, the last first. Share lines it made stay in the register, marked void. */
export function takeBack(call: ChangeCall, changes: BookChange[], reason: string) {
  for (const { of, id, before, after } of changes.toReversed())
    if (before && of === COMPANY) saveCompanyPapers(call, fieldsOf(before, after))
    // somebody removed it by hand
    else if (!call.records(kindOf(of)).get(id)) continue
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
