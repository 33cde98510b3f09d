import type { Module } from '../kernel/module'
import { BooksKind } from './books'
import { Parties } from './contacts/party-records'
import { Proofs } from './entries/proofs'
import { InvoiceReceipts, Invoices, Releases, VatCertificates } from './invoices/invoice-records'
import { releaseRevenue } from './invoices/release-revenue'
import { invoices } from './invoices/sample-invoices'
import { forgetUndone } from './invoices/settle'
import { invoiceUndo } from './invoices/undo-invoice'
import { bookSalaries } from './ledger/book-salaries'
import { Balances, CashMonths, Journals, Lines } from './ledger/ledger-records'
import { methods } from './methods'
import { DirectorFigures, Instruments } from './owners/founder-records'
import { BalanceChecks, Places } from './places/place-records'
import { OwnRates, RateChecks, SheetRates } from './rates/rate-records'
import { readRateSheet } from './rates/read-sheet'
import { AuditFolders, AuditLinks } from './reports/folders/folder-records'
import { packFolder } from './reports/folders/make-folder'
import { savedVersions } from './reports/sample-versions'
import { StatementSettingsKind } from './reports/statements/settings'
import { ReportVersions } from './reports/versions'
import { sample } from './sample'
import { TaxRuleRows } from './tax/tax-rules'

export const money: Module = {
  name: 'money',
  methods,
  kinds: [
    ...[BooksKind, Places, BalanceChecks, Parties, Journals, Lines, Balances, CashMonths],
    ...[StatementSettingsKind, ReportVersions, AuditFolders, AuditLinks],
    ...[Invoices, InvoiceReceipts, VatCertificates, Releases, TaxRuleRows],
    ...[Proofs, Instruments, DirectorFigures, SheetRates, OwnRates, RateChecks],
  ],
  jobs: [readRateSheet, bookSalaries, releaseRevenue, packFolder],
  on: {
    'payroll.decided'(call, { month }) {
      call.later(bookSalaries, { month }, { key: month })
    },
    'money.undone': (call, { entry }) => forgetUndone(call, entry),
  },
  undo: invoiceUndo,
  sample: [...sample, invoices, savedVersions],
}
