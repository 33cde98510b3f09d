/*
 * Keeps the book's settings in one record with a fixed id, and its bank accounts as records of
 * their own. Reading joins the two and saving parts them again. `beginSettings` has to come first,
 * because reading and changing both expect that record to be there.
 */
import type { BookBankAccount, BookSettings } from '../../../model/secretarial/book'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { BankAccounts, Events, Settings } from './records'

export const SETTINGS_ID = 'book'

/**
 * A `nominal` of 0 means that nobody has said yet what a share is worth: `recordHolding` refuses
 * until it is set.
 */
export const FIRST_SETTINGS: Omit<BookSettings, 'banks'> = {
  authorised: 0,
  nominal: 0,
  cls: 'Ordinary',
  circulation: '',
  sigQuorum: 0,
  boardQuorum: 0,
  venue: '',
  seal: false,
  lastNo: { board: 0, circular: 0, agm: 0, egm: 0 },
  auditor: { firm: '', address: '', fee: '', since: '' },
}

/** The book of every company begins with them. */
export const beginSettings = (call: ChangeCall) => {
  call.records(Settings).add({ ...FIRST_SETTINGS, id: SETTINGS_ID })
}

export function bookSettings(call: ReadCall): BookSettings {
  const { id: _id, rev: _rev, seq: _seq, ...kept } = call.records(Settings).need(SETTINGS_ID)
  const banks = call
    .records(BankAccounts)
    .find()
    .sort((one, other) => one.place - other.place)
    .map(({ place: _place, seq: _seq, ...account }) => account)
  return { ...kept, banks }
}

/** What is left out stays; the bank accounts are always the whole list. */
export function saveBookSettings(call: ChangeCall, { banks, ...change }: Partial<BookSettings>) {
  if (banks) saveBankAccounts(call, banks)
  // Skipped when only accounts were sent. An emptied `cls` becomes 'Ordinary' again, while one
  // that was left out isn't touched.
  if (Object.keys(change).length)
    call.records(Settings).change(SETTINGS_ID, { ...change, ...(change.cls === '' && { cls: 'Ordinary' }) })
}

/**
 * The list replaces the stored one: accounts missing from it are removed, those without an id are
 * added, and the position in the list becomes `place`, by which they are read back.
 */
function saveBankAccounts(call: ChangeCall, accounts: BookBankAccount[]) {
  const kept = call.records(BankAccounts)
  const ids = new Set(accounts.map(({ id }) => id))
  const decided = openedByDecision(call)
  for (const { id, bank } of kept.find()) {
    if (ids.has(id)) continue
    if (decided.has(id))
      refuse(`A decision opened the account with ${bank}, so it stays. Say when it was closed.`, 'blocked')
    kept.remove(id)
  }
  for (const [place, { id, ...account }] of accounts.entries())
    if (id) kept.change(id, { ...account, place })
    else kept.add({ ...account, place })
}

/**
 * A change without `before` added its record, so these are the accounts that decisions opened; one
 * whose signatories a decision merely changed isn't among them.
 */
const openedByDecision = (call: ReadCall) =>
  new Set(
    call
      .records(Events)
      .find()
      .flatMap(({ changes }) => changes)
      .flatMap(({ of, id, before }) => (of === BankAccounts.name && !before ? id : [])),
  )
