/*
 * Runs a set of checks over a span of days and gives back, for each, the problems it found as
 * sentences for people. Closing a month depends on them: one problem is enough to keep it open.
 * Much of the work compares two records of the same thing, such as lines with kept balances, the
 * ledger with payroll and founders' terms, or entries with their seals. Amounts are signed, debits
 * above zero and credits below, so what belongs together adds up to zero. Some checks look at the
 * span alone, others at everything up to its end.
 */
import { monthEnd, monthStart, monthYear, shortDate } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { accountLabel, accountOf, CHART } from '../../../model/money/chart'
import type { BooksCheck, Monitor } from '../../../model/money/close'
import { lacksEvidence } from '../../../model/money/evidence'
import { formatMoney } from '../../../model/money-text'
import { fromTaka, type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { approvedSalaries } from '../../payroll'
import { balances, fingerprintOf, netOf } from '../ledger/balances'
import { commissionThatDiffers, unbookedIncentives } from '../ledger/book-incentives'
import { bookedSalaries, unbookedSalaries } from '../ledger/booked-salaries'
import { CASH_ACCOUNTS, Journals, Lines } from '../ledger/ledger-records'
import { SEALED, sealOfText } from '../ledger/seal-entry'
import { unbookedShares } from '../owners/book-shares'
import { founderMoney, unansweredMoney } from '../owners/founder-money'
import { Places } from '../places/place-records'
import { FLOW_ACCOUNTS } from '../reports/statements/cash-flows'
import { MonthAcks, Months, monthOf } from './month-records'
import { evidenceIn } from './place-months'

/** Days of the books that are looked at closely. */
export interface Span {
  /**
   * Both days are included. They are compared as text, which works because year, month and day
   * stand in that order.
   */
  from: string
  to: string
}

/**
 * An empty list means that the check passed, so a check has to put each finding into words.
 */
type Check = (call: ReadCall, span: Span) => string[]

/**
 * Partial, since a monitor without an entry here isn't run by booksChecks. The functions can stand
 * above their definitions because function declarations are hoisted.
 */
const CHECKS: Partial<Record<Monitor, Check>> = {
  M1: booksBalance,
  M2: ownsWhatItOwes,
  M3: registersAgree,
  M4: allIsBooked,
  M6: nothingWasTouched,
  M7: nothingIsUnsure,
  M13: cashSaysWhatFor,
  personal: ownAccountsAreProven,
  founder: termsAreAnswered,
}

/** Holds the books against what they should be. */
export const booksChecks = (call: ReadCall, span: Span): BooksCheck[] =>
  (Object.entries(CHECKS) as [Monitor, Check][]).map(([monitor, check]) => {
    const problems = check(call, span)
    return { monitor, problems, ok: !problems.length }
  })

/** What the months say their entries come to is what these come to, and debits equal credits. */
function booksBalance(call: ReadCall, { from, to }: Span) {
  // Balances are kept by month, so the lines have to be summed over whole months too. A span from
  // 10 March to 5 April compares 1 March to 30 April on both sides; with the bare days, sound
  // books would seem to differ.
  const rows = balances(call, { from: monthOf(from), to: monthOf(to) })
  const kept = groupBy(rows, ({ account }) => account)
  const date = { from: monthStart(from), to: monthEnd(to) }
  const sums = CHART.map(({ code }) => ({
    code,
    lines: call.records(Lines).sum('net', { account: code, date }),
    kept: netOf(kept.get(code) ?? []),
  }))
  // Debits and credits cancel out: 500 on one account and -500 on another leave 0. Any rest is
  // shown with its sign.
  const difference = totalOf(sums, ({ lines }) => poisha(lines))
  return [
    ...(difference ? [`Debits and credits differ by ${formatMoney(difference)}.`] : []),
    ...sums
      .filter(one => one.lines !== one.kept)
      .map(({ code, lines, kept }) => {
        const gap = formatMoney(poisha(Math.abs(lines - kept)))
        return `${accountLabel(code)}: entries and balance differ by ${gap}.`
      }),
  ]
}

function ownsWhatItOwes(call: ReadCall, { to }: Span) {
  const rows = balances(call, { to: monthOf(to) })
  // An account outside the chart has no type and falls out of the three sums below. Naming it here
  // explains the gap that it can cause.
  const unknown = [...new Set(rows.map(({ account }) => account))].filter(code => !accountOf(code))
  const of = (...types: string[]) =>
    netOf(rows.filter(({ account }) => types.includes(accountOf(account)?.type ?? '')))
  // Income and expense count with equity, as a result not yet carried over belongs to the owners.
  // Assets of 1,000, liabilities of -400 and the rest at -600 give 0.
  const gap = of('asset') + of('liability') + of('equity', 'income', 'expense')
  return [
    ...unknown.map(code => `Entries lie on ${code}, an account that the books don’t have.`),
    ...(gap ? [`They differ by ${formatMoney(poisha(Math.abs(gap)))}.`] : []),
  ]
}

function registersAgree(call: ReadCall, { from, to }: Span) {
  const problems: string[] = []
  // Steps from the first of one month to the first of the next, so a span that ends on 5 April
  // still covers April.
  for (let day = monthStart(from); day <= to; day = monthStart(day, 1)) {
    const booked = bookedSalaries(call, monthOf(day))
    const salaries = booked && approvedSalaries(call, monthOf(day))
    // Payroll counts in taka and the books in poisha, hence the conversion before comparing. A
    // month without booked salaries is passed over here; allIsBooked looks for those.
    if (salaries && booked.amount !== fromTaka(salaries.pay + salaries.companyFund))
      problems.push(`Salaries of ${monthYear(day)}: the books hold ${formatMoney(booked.amount)}.`)
    const commission = commissionThatDiffers(call, monthOf(day))
    // Compared with undefined because 0 is a finding as well: the books may hold nothing where
    // commission was due.
    if (commission !== undefined)
      problems.push(`Commission of ${monthYear(day)}: the books hold ${formatMoney(commission)}.`)
  }
  const { instruments } = founderMoney(call)
  for (const { id, name, account, received_p } of instruments) {
    const held = receivedOn(call, id, account)
    if (held !== received_p)
      problems.push(
        `${name}: ${formatMoney(received_p)} came in, and ${accountLabel(account)} holds ${formatMoney(held)}.`,
      )
  }
  return problems
}

/** What lies on an account of the money that came in under one set of terms. */
function receivedOn(call: ReadCall, instrument: string, account: string): Poisha {
  // A reversed entry and its reversal are both left out, as are entries still waiting, so what
  // remains is money that counts.
  const journals = call
    .records(Journals)
    .find({ source: instrument })
    .filter(({ posted, reversedBy, reverses }) => posted && !reversedBy && !reverses)
  const lines = call.records(Lines).find({ journal: { in: journals.map(({ id }) => id) } })
  // Money received is a credit and below zero, so the sign is turned: -5,000 becomes 5,000.
  // Turning an empty sum gives -0, which the fallback makes a plain 0.
  return poisha(-netOf(lines.filter(line => line.account === account)) || 0)
}

function allIsBooked(call: ReadCall, { to }: Span) {
  const missing = [
    ...unbookedSalaries(call).map(month => ({ what: 'Salaries', month })),
    ...unbookedIncentives(call).map(month => ({ what: 'Commission', month })),
  ]
  // The start of the span plays no part: something left unbooked in January still shows when March
  // is checked.
  return [
    ...missing
      .filter(({ month }) => month <= monthOf(to))
      .map(({ what, month }) => `${what} of ${monthYear(month)} isn’t in the books as it was approved.`),
    ...unbookedShares(call)
      .filter(({ date }) => date <= to)
      .map(({ holder, date }) => `The shares issued to ${holder} on ${shortDate(date)} aren’t in the books.`),
  ]
}

/** Each entry carries the seal with which it was posted, and a closed month the fingerprint with which it closed. */
function nothingWasTouched(call: ReadCall, { from, to }: Span) {
  const journals = call.records(Journals)
  const posted = journals
    .pick({ date: { from, to } }, ['no', 'posted', 'date', 'shape', 'amount', 'seal'])
    .flatMap(([id, no, posted, date, shape, amount, seal]) =>
      posted ? { id, no, posted, date, shape, amount, seal } : [],
    )
  // An entry without lines gets '[]', so one whose lines have vanished is still held against its
  // seal instead of being skipped.
  const sides = call
    .records(Lines)
    .written('journal', SEALED, { journal: { in: posted.map(({ id }) => id) } })
  const touched = posted.filter(
    journal => journal.seal !== sealOfText(call, journal, sides.get(journal.id) ?? '[]'),
  )
  touched.sort((one, other) => one.posted - other.posted)
  // Posted entries are numbered in a row, so the highest number should equal how many there are.
  // With 120 as the last, 123 journals and 5 of them waiting, 118 are posted and 2 are missing.
  // Empty books give 0.
  const { posted: last = 0 } = journals.first({}, { by: 'posted', down: true }) ?? {}
  // those that wait are few, and to count all takes no time
  const gone = last - (journals.count() - journals.count({ posted: 0 }))
  // Looks at all closed months, not just those in the span, so a change to an old month shows up
  // at the next check.
  const months = call
    .records(Months)
    .find({ status: 'closed' })
    .filter(({ id, fingerprint }) => fingerprint !== fingerprintOf(call, id))
  return [
    ...touched.map(({ no }) => `${no} isn’t as it was posted.`),
    ...(gone ? [`${gone} of ${last} entries are missing.`] : []),
    ...months.map(({ id }) => `${monthYear(id)} isn’t as it was closed.`),
  ]
}

function nothingIsUnsure(call: ReadCall, { to }: Span) {
  const unsure = netOf(balances(call, { accounts: ['3060'], to: monthOf(to) }))
  return unsure ? [`${formatMoney(poisha(Math.abs(unsure)))} came in, and nobody said where from.`] : []
}

/** The statement of cash flows has each of them under running costs, investing or financing, and together they are what cash moved by. */
function cashSaysWhatFor(call: ReadCall, { from, to }: Span) {
  // These rows hold both sides of the entries that moved cash: the cash accounts and what stood
  // against them. A payment of 300 leaves -300 and 300, so the sum is 0 unless a side is missing.
  const moved = balances(call, { from: monthOf(from), to: monthOf(to) }).filter(({ cash }) => cash)
  const unknown = moved.filter(({ account }) => ![...CASH_ACCOUNTS, ...FLOW_ACCOUNTS].includes(account))
  const gap = netOf(moved)
  return [
    ...[...groupBy(unknown, ({ account }) => account)].map(
      ([account, rows]) =>
        `${accountLabel(account)}: ${formatMoney(poisha(Math.abs(netOf(rows))))} moved, and nothing says what for.`,
    ),
    ...(gap ? [`Cash moved by ${formatMoney(poisha(Math.abs(gap)))} more than is told.`] : []),
  ]
}

function ownAccountsAreProven(call: ReadCall, { from, to }: Span) {
  const months: string[] = []
  // The months are gathered first so that the evidence for all of them is fetched in one go and
  // then read by place and month.
  for (let day = monthStart(from); day <= to; day = monthStart(day, 1)) months.push(monthOf(day))
  const squareOf = evidenceIn(call, months)
  return call
    .records(Places)
    .find()
    .filter(({ kind }) => kind === 'personal')
    .flatMap(({ id, name }) =>
      months
        .filter(month => lacksEvidence(squareOf(id, month).s))
        .map(month => `${name}: ${monthYear(month)} has no statement, and not every payment its papers.`),
    )
}

function termsAreAnswered(call: ReadCall, span: Span) {
  return openTerms(call, span).map(({ name }) => `${name}: the terms aren’t answered.`)
}

/** Whose money came in without anybody saying how, unless that is carried in the month. */
export function openTerms(call: ReadCall, { to }: Span) {
  // One acknowledgement in the month of the span's last day lifts the check for everybody's open
  // terms, but for that month alone: the next one asks again.
  const isCarried = call
    .records(MonthAcks)
    .find({ month: monthOf(to) })
    .some(({ kind }) => kind === 'founder_terms')
  if (isCarried) return []
  // One receipt up to the last day is enough; money that came in later doesn't hold up an earlier
  // month.
  return unansweredMoney(call).filter(({ receipts }) => receipts.some(({ date }) => date <= to))
}
