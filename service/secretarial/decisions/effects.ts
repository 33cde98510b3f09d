/*
 * Turns a decision into changes of the company book: the table finds a function by the decision's
 * key, and that function reads the answers and writes through the BookWriter. Offices are kept as
 * spans with a first and a last day, so one recorded late is fitted in among the others. The
 * address, the signatories and the auditor are kept as they now stand, so their functions first
 * ask decidedSince what later decisions have settled.
 */
import { todayBd } from '../../../model/dates'
import { answerList, answerNumber, answerText, effectiveDay } from '../../../model/secretarial/answers'
import type { OfficeRole } from '../../../model/secretarial/book'
import type { BookWriter } from '../book/change-book'
import { BankAccounts, Charges, Events, Interests, Offices } from '../book/records'
import { bookSettings } from '../book/settings'
import type { Decided } from './decided'
import { allotShares, transferShares } from './shares'

/** What each decision does to the book; those that aren't here change nothing in it. */
export const EFFECTS: Record<string, (book: BookWriter, decided: Decided) => void> = {
  'bank-open': (book, { answers, date }) =>
    book.add(BankAccounts, {
      bank: answerText(answers, 'bank'),
      branch: answerText(answers, 'branch'),
      type: answerText(answers, 'accountType') || 'current',
      account: '',
      signatories: answerList(answers, 'signatories'),
      mode: answerText(answers, 'mode'),
      since: date,
      closed: '',
      place: bookSettings(book.call).banks.length,
    }),
  'bank-signatories': changeSignatories,

  'director-appoint': (book, decided) =>
    openOffice(book, decided, 'director', answerText(decided.answers, 'holderId')),
  'director-leave': (book, decided) =>
    endOffices(book, decided, answerText(decided.answers, 'holderId'), ON_THE_BOARD),
  'md-appoint': (book, decided) => handOver(book, decided, 'managing_director'),
  'chair-appoint': (book, decided) => handOver(book, decided, 'chairman'),
  'secretary-appoint': (book, decided) => handOver(book, decided, 'secretary'),
  'gm-directors': electDirectors,
  interest: (book, { answers, date }) =>
    book.add(Interests, {
      date,
      holderId: answerText(answers, 'holderId'),
      nature: answerText(answers, 'nature'),
    }),

  allot: allotShares,
  transfer: transferShares,
  'gm-capital': (book, { answers }) =>
    book.changeSettings({ authorised: answerNumber(answers, 'authorised') }),

  // A charge starts with an empty satisfied day, which charge-satisfy later fills in on the same
  // record, found by its chargeId.
  charge: (book, { answers, date }) =>
    book.add(Charges, {
      holder: answerText(answers, 'holder'),
      amount: answerNumber(answers, 'amount'),
      date,
      kind: answerText(answers, 'chargeKind'),
      property: answerText(answers, 'property'),
      satisfied: '',
    }),
  'charge-satisfy': (book, { answers, date }) =>
    book.change(Charges, answerText(answers, 'chargeId'), { satisfied: date }),

  'office-move'(book, decided) {
    // Recorded in May, a move that counts from 1 March leaves the address alone if another that
    // counts from 1 April is in the minutes already.
    if (!decidedSince(book, decided, ['office-move']).length)
      book.changeCompany({ address: answerText(decided.answers, 'address') })
  },
  'auditor-appoint': recordAuditor,
  'gm-auditor': recordAuditor,
  'seal-adopt': book => book.changeSettings({ seal: true }),
}

/** What the book holds as it is today, and not by dates: it changes on the day from which the decision counts. */
export const TAKES_EFFECT_LATER = ['office-move', 'bank-signatories']

/** What later days have decided on the same already, where minutes are recorded late: that stands. */
function decidedSince({ call }: BookWriter, decided: Decided, keys: string[]) {
  // Days are compared as text, which puts them in the right order because the year comes first,
  // then month and day.
  const day = effectiveDay(decided)
  const today = todayBd(call.now)
  // The event being recorded is left out, or its own items could count as later ones. An item
  // without a passed mark counts as passed, and one that takes effect after today is ignored,
  // since it has not changed the book yet.
  return call
    .records(Events)
    .find()
    .filter(({ id, status }) => id !== decided.event && (status === 'held' || status === 'signed'))
    .flatMap(({ date, data }) => data.items.map(item => ({ ...item, from: effectiveDay({ ...item, date }) })))
    .filter(({ key, passed, from }) => keys.includes(key) && passed !== false && from > day && from <= today)
    .map(({ answers }) => answers)
}

/**
 * Leaving the board ends all three at once, so nobody stays chairman or managing director without
 * a seat. The secretary is not on the list and keeps that office.
 */
const ON_THE_BOARD: OfficeRole[] = ['director', 'managing_director', 'chairman']

/**
 * An empty last day means that the office is still held.
 */
function openOffice(book: BookWriter, decided: Decided, role: OfficeRole, holderId: string, to = '') {
  book.add(Offices, { holderId, role, from: effectiveDay(decided), to, fromEvent: decided.event })
}

/**
 * Offices that already have a last day keep it; what is still open gets the day from which the
 * decision counts.
 */
function endOffices(book: BookWriter, decided: Decided, holder: string, roles: OfficeRole[]) {
  for (const { id, holderId, role, to } of book.call.records(Offices).find())
    if (holderId === holder && roles.includes(role) && !to)
      book.change(Offices, id, { to: effectiveDay(decided) })
}

/** One person at a time holds it: whoever does on that day ceases, and whoever came later still follows. */
function handOver(book: BookWriter, decided: Decided, role: OfficeRole) {
  // Say A holds the office until C takes over on 1 June, and B's appointment from 1 March is
  // recorded late. A then ends on 1 March, and B gets 1 March to 1 June, so C's span needs no
  // change.
  const successor = answerText(decided.answers, 'holderId')
  const day = effectiveDay(decided)
  const offices = book.call
    .records(Offices)
    .find()
    .filter(office => office.role === role)
  // The first day belongs to the span and the last one does not, so on the day of a handover the
  // successor alone holds the office.
  const held = offices.filter(({ from, to }) => from <= day && (!to || to > day))
  // Whoever holds it already on that day keeps the span they have, with its first day.
  if (held.some(({ holderId }) => holderId === successor)) return
  for (const { id } of held) book.change(Offices, id, { to: day })
  // The earliest start after that day becomes the successor's last day. With none, next is
  // undefined and openOffice falls back to an empty one.
  const [next] = offices.flatMap(({ from }) => (from > day ? from : [])).sort()
  openOffice(book, decided, role, successor, next)
}

/** Whoever is elected again stays what they were. */
function electDirectors(book: BookWriter, decided: Decided) {
  // Taken before anything is written, from board offices without a last day. A chairman or
  // managing director counts as sitting too and gets no second office as director.
  const sitting = new Set(
    book.call
      .records(Offices)
      .find()
      .filter(({ role, to }) => ON_THE_BOARD.includes(role) && !to)
      .map(({ holderId }) => holderId),
  )
  for (const id of answerList(decided.answers, 'appoint'))
    if (!sitting.has(id)) openOffice(book, decided, 'director', id)
  for (const id of answerList(decided.answers, 'retire')) endOffices(book, decided, id, ON_THE_BOARD)
}

/** Only of an account that the book holds: others stand in the papers alone. */
function changeSignatories(book: BookWriter, decided: Decided) {
  const { answers } = decided
  const account = book.call.records(BankAccounts).get(answerText(answers, 'bankId'))
  if (!account) return
  // Signatories are a plain list without days, so a late decision has to be merged with what later
  // ones did to the same account.
  const since = decidedSince(book, decided, ['bank-signatories']).filter(
    later => answerText(later, 'bankId') === account.id,
  )
  const namedSince = (key: string) => since.flatMap(later => answerList(later, key))
  // Whoever was named the other way later on is left as they are. With a and b on the account, a
  // late decision to add c and remove a gives just b if a later one removed c.
  const removed = answerList(answers, 'remove').filter(id => !namedSince('add').includes(id))
  const added = answerList(answers, 'add').filter(id => !namedSince('remove').includes(id))
  const staying = account.signatories.filter(id => !removed.includes(id))
  // A mode that was set later wins; an empty one here leaves the account's mode untouched.
  const mode = since.some(later => answerText(later, 'mode')) ? '' : answerText(answers, 'mode')
  book.change(BankAccounts, account.id, {
    signatories: [...new Set([...staying, ...added])],
    ...(mode && { mode }),
  })
}

function recordAuditor(book: BookWriter, decided: Decided) {
  // Both ways of appointing an auditor count here, as either replaces the same single entry.
  if (decidedSince(book, decided, ['auditor-appoint', 'gm-auditor']).length) return
  const { answers, date } = decided
  const firm = answerText(answers, 'firm')
  const { auditor } = bookSettings(book.call)
  // A firm that is appointed again keeps the day it first came, while a new firm starts on the
  // date of this decision. Address and fee are taken from the new answers in both cases.
  const isSame = auditor.firm === firm
  book.changeSettings({
    auditor: {
      firm,
      address: answerText(answers, 'address'),
      fee: answerText(answers, 'fee'),
      since: (isSame && auditor.since) || date,
    },
  })
  book.changeCompany({ auditor: firm })
}
