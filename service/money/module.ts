/*
 * Joins the parts of Money into the one object the kernel knows it by. Calls come in through the
 * methods, queued work through the jobs, and news from payroll, incentives, shares, compliance and
 * documents through the table under on. A handler there either acts within the change that sent
 * the news or queues a job with call.later, mostly with the month as its key. The functions share
 * no variables here: what they have in common lies in the records whose kinds are listed.
 */
import { SEES_MONEY } from '../../model/money/rights'
import type { ChangeCall } from '../kernel/call'
import type { Module } from '../kernel/module'
import { bankKinds } from './bank/bank-records'
import { takeBackShare } from './bank/take-back-lines'
import { takeInShare } from './bank/take-in-lines'
import { followCorrection, reopenLines } from './bank/undo-lines'
import { inboxBadge } from './bank/waiting'
import { BooksKind } from './books'
import { waits } from './close/approvals'
import { keepMonths } from './close/keep-months'
import { closedInYear, MonthAcks, MonthEvents, Months } from './close/month-records'
import { PlaceMonths } from './close/place-months'
import { prepareMonths } from './close/prepare-months'
import { months } from './close/sample-months'
import { Parties } from './contacts/party-records'
import { Proofs } from './entries/proofs'
import { staffDues } from './figures/staff-dues'
import { InvoiceReceipts, Invoices, Releases, VatCertificates } from './invoices/invoice-records'
import { releaseRevenue } from './invoices/release-revenue'
import { forgetUndone } from './invoices/settle'
import {
  spendAllFreeMoney,
  spendFreeMoney,
  spendOverpaid,
  spendWhatIsFreed,
} from './invoices/spend-free-money'
import { invoiceUndo } from './invoices/undo-invoice'
import { bookIncentives, bookSentLater, bookSentTogether } from './ledger/book-incentives'
import { bookSalaries } from './ledger/book-salaries'
import { Balances, CashMonths, Journals, Lines } from './ledger/ledger-records'
import { Payments } from './ledger/payments'
import { Requests } from './ledger/requests'
import { settleOthers, settleOthersLater } from './ledger/settle-paid-before'
import { tickPaidTasks } from './ledger/tick-paid-tasks'
import { methods } from './methods'
import { bookShares, noteShares, unbookShares } from './owners/book-shares'
import { takeTermsBack } from './owners/founder-money'
import { DirectorFigures, Instruments } from './owners/founder-records'
import { Issued } from './owners/issued-shares'
import { tellOfAllPayments, tellOfPayments } from './owners/share-payments'
import { Tranches } from './owners/tranche-records'
import { lacksPapers } from './papers/evidence-counts'
import {
  linkNumbered,
  linkPlacedPaper,
  sortFiledPaper,
  takeFiledPapers,
  unlinkPlacedPaper,
} from './papers/filed-papers'
import { RefusedLinks } from './papers/refused-links'
import { bills } from './papers/sample-papers'
import { takeSentPaper } from './papers/sent-papers'
import { BalanceChecks, Places } from './places/place-records'
import { OwnRates, RateChecks, SheetRates } from './rates/rate-records'
import { readRateSheet } from './rates/read-sheet'
import { AuditFolders, AuditLinks } from './reports/folders/folder-records'
import { packFolder } from './reports/folders/pack-folder'
import { linksToHandOver } from './reports/folders/share-folder'
import { savedVersions } from './reports/sample-versions'
import { StatementSettingsKind } from './reports/statements/settings'
import { ReportVersions } from './reports/versions'
import { sample } from './sample'
import { search } from './search'
import { followYearEnd, joinYearEnds } from './setup/follow-year-end'
import { openAdvances } from './skills/advances-skill'
import { askedEntries } from './skills/asked-entries-skill'
import { booksSkills } from './skills/books-skills'
import { vatCertificates } from './skills/certificates-skill'
import { compare } from './skills/compare-skill'
import { invoiceSkills } from './skills/invoice-skills'
import { moneySkills } from './skills/money-skills'
import { ownExpense } from './skills/own-expense-skill'
import { missingPapers } from './skills/papers-skill'
import { partySkills } from './skills/party-skills'
import { resultSkills } from './skills/result-skills'
import { shareOfCosts } from './skills/share-of-costs-skill'
import { taxOnCosts } from './skills/tax-on-costs-skill'
import { taxRates } from './skills/tax-rates-skill'
import { withBooks } from './skills/with-books'
import { followReturns, joinReturns } from './tax/follow-returns'
import { putDepositsRight } from './tax/put-deposits-right'
import { TaxRuleRows } from './tax/tax-rules'
import { tellOfKeptTax } from './tax/tell-of-kept-tax'
import { keepDeclared } from './vat/keep-declared'
import { shareVatStanding } from './vat/share-standing'
import { EntryVatDetails, VatProfiles, VatPurchases } from './vat/vat-records'

/**
 * Approving, reopening, paying and taking back a payment of incentives all end here. The job is
 * told only the month and not which of the four happened, so bookIncentives has to work out from
 * how things stand when it runs what the books should say. The month is also the key, which keeps
 * the run for 2026-10 apart from that for 2026-11.
 */
const bookIncentivesLater = (call: ChangeCall, { month }: { month: string }) =>
  call.later(bookIncentives, { month }, { key: month })

/**
 * A new kind of record, job or skill has to be added to its list here to be part of the module.
 * The inner spreads only group the lists and change nothing in their order. Among the skills the
 * order matters, as an earlier one can take a question before a later one sees it. Each skill in
 * the inner list is wrapped by withBooks; ownExpense stands outside it and goes in as it is. The
 * names under notifies are those of the notices, sorted by how they are shown, some with the right
 * that is needed to get them.
 */
export const money: Module = {
  name: 'money',
  methods,
  kinds: [
    ...bankKinds,
    ...[BooksKind, Places, BalanceChecks, Parties, Journals, Lines, Balances, CashMonths],
    ...[Months, MonthEvents, MonthAcks, PlaceMonths, Payments, Requests],
    ...[StatementSettingsKind, ReportVersions, AuditFolders, AuditLinks],
    ...[Invoices, InvoiceReceipts, VatCertificates, Releases, TaxRuleRows],
    ...[EntryVatDetails, VatPurchases, VatProfiles],
    ...[Proofs, RefusedLinks, Instruments, Issued, DirectorFigures, Tranches],
    ...[SheetRates, OwnRates, RateChecks],
  ],
  jobs: [
    ...[
      readRateSheet,
      bookSalaries,
      bookIncentives,
      keepMonths,
      releaseRevenue,
      packFolder,
      bookShares,
      takeInShare,
    ],
    ...[takeBackShare, tickPaidTasks, linkNumbered, settleOthers, spendFreeMoney],
  ],
  catchUp: {
    'money.vatstanding': shareVatStanding,
    'money.months': prepareMonths,
    'money.vatperiods': joinReturns,
    'money.paidshares': tellOfAllPayments,
    'money.kepttax': tellOfKeptTax,
    'money.filedpapers': takeFiledPapers,
    'money.keptvat': putDepositsRight,
    'money.aheadspent': spendAllFreeMoney,
    'money.overpaidspent': spendOverpaid,
    'money.yearend': joinYearEnds,
  },
  waits,
  badges: inboxBadge,
  year: closedInYear,
  dues: staffDues,
  handOvers: [linksToHandOver],
  lacksPapers,
  notifies: {
    review: {
      'money.asked': { label: 'Something in Money waits for your approval', may: SEES_MONEY },
      'money.kepttax': { label: 'Tax in your books may belong elsewhere', may: 'owner' },
      'money.open': { label: 'A month that was opened again can’t close', may: SEES_MONEY },
    },
    decision: { 'money.declined': { label: 'What you wrote or asked for in Money is declined' } },
    general: { 'money.week': { label: 'What to do in Money each week', may: SEES_MONEY } },
  },
  on: {
    'money.undone'(call, news) {
      // An undone entry is followed up in a fixed order: first what hung on it is let go, from
      // bank lines to terms and invoices, then what became free is put to use again. The steps run
      // one after the other, and an error in one keeps those below it from running.
      reopenLines(call, news)
      // Founder money and invoices need to know only which entry is gone, so this step and the
      // next get the entry and not the whole news.
      takeTermsBack(call, news.entry)
      forgetUndone(call, news.entry)
      // Comes after forgetUndone, so that invoices no longer count what the undone entry had
      // settled by the time the freed money is spent. The other way round, money could be shared
      // out against settlements that are about to go.
      spendWhatIsFreed(call, news)
      settleOthersLater(call, news)
      // Last, together with the step above: both see the books after the lines, terms and invoices
      // have been put back.
      bookSentLater(call, news)
    },
    'money.corrected': followCorrection,
    'money.commission': bookSentTogether,
    'money.forshares': tellOfPayments,
    'compliance.vatreturns': followReturns,
    'compliance.vatstanding': keepDeclared,
    'compliance.yearend': followYearEnd,
    'payroll.decided'(call, { month }) {
      // Salaries are booked by a job of their own and not within payroll's decision. Only the
      // month goes along, so bookSalaries reads the figures itself when it runs; as the key, the
      // month keeps the runs for different months apart.
      call.later(bookSalaries, { month }, { key: month })
    },
    'incentives.approved': bookIncentivesLater,
    'incentives.reopened': bookIncentivesLater,
    'incentives.paid': bookIncentivesLater,
    'incentives.unpaid': bookIncentivesLater,
    'shares.issued': noteShares,
    'shares.voided': unbookShares,
    'document.filed': sortFiledPaper,
    'document.placed': linkPlacedPaper,
    'document.unplaced': unlinkPlacedPaper,
    'document.sent': takeSentPaper,
  },
  undo: invoiceUndo,
  search,
  skills: [
    ...[
      ...moneySkills,
      ...booksSkills,
      // before whatever else takes a customer's name, as it tells how they stand
      ...partySkills,
      openAdvances,
      ...invoiceSkills,
      ...resultSkills,
      shareOfCosts,
      taxOnCosts,
      taxRates,
      vatCertificates,
      askedEntries,
      compare,
      missingPapers,
    ].map(withBooks),
    ownExpense,
  ],
  sample: [...sample, savedVersions, months, bills],
}
