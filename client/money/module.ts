import { Wallet } from 'lucide-react'
import { hasMoneyAccess } from '../core/access'
import type { ClientModule, Need, PageEntry } from '../core/client-module'

const sees: Need = user => hasMoneyAccess(user)
const finance: Need = user => hasMoneyAccess(user, 'admin')

const records: Need = user => hasMoneyAccess(user, 'lead')

const page = (load: PageEntry['load']): PageEntry => ({
  area: 'accounting',
  companyModule: 'accounting',
  ...(load && { load }),
})

export const money: ClientModule = {
  name: 'money',
  areas: ['money', 'compliance', 'people'],
  pages: {
    money: page(() => import('./home/money-home-page').then(({ MoneyHomePage }) => MoneyHomePage)),
    'money.places': page(() => import('./places/places-page').then(({ PlacesPage }) => PlacesPage)),
    'money.place': page(() => import('./places/place-page').then(({ PlacePage }) => PlacePage)),
    'money.entry': page(() => import('./papers/entry-page').then(({ EntryPage }) => EntryPage)),
    'money.owed': page(() => import('./owed/owed-page').then(({ OwedPage }) => OwedPage)),
    'money.close': page(() =>
      import('./close/month-close-page').then(({ MonthClosePage }) => MonthClosePage),
    ),
    'money.review': page(() => import('./bank/review-page').then(({ ReviewPage }) => ReviewPage)),
    'money.done': page(() => import('./bank/done-page').then(({ DonePage }) => DonePage)),
    'money.rules': page(() => import('./bank/rules-page').then(({ RulesPage }) => RulesPage)),
    'money.import': page(() =>
      import('./bank/import-page').then(({ StatementImportPage }) => StatementImportPage),
    ),
    'money.statement': page(() => import('./bank/statement-page').then(({ StatementPage }) => StatementPage)),
    'money.invoices': page(() => import('./invoices/invoices-page').then(({ InvoicesPage }) => InvoicesPage)),
    'money.tax': page(() => import('./tax/tax-page').then(({ TaxPage }) => TaxPage)),
    'money.fs': page(() => import('./reports/reports-page').then(({ StatementsPage }) => StatementsPage)),
    'money.reports': page(() => import('./reports/reports-page').then(({ ReportsPage }) => ReportsPage)),
    'money.packs': page(() => import('./reports/packs/packs-page').then(({ PacksPage }) => PacksPage)),
    'money.settings': page(() =>
      import('./settings/money-settings-page').then(({ MoneySettingsPage }) => MoneySettingsPage),
    ),
  },
  subpages: {
    'money.home': { need: sees },
    'money.places': { need: sees },
    'money.place': { under: 'money.places', noun: 'the account', need: sees },
    'money.entry': { under: 'money.home', noun: 'the entry', need: sees },
    'money.owed': { under: 'money.places', need: sees },
    'money.close': { need: sees },
    'money.review': { need: records },
    'money.import': { under: 'money.review', need: records },
    'money.done': { under: 'money.review', need: records },
    'money.rules': { under: 'money.review', need: records },
    'money.statement': { under: 'money.review', noun: 'the statement', need: records },
    'money.invoices': { need: sees },
    'money.tax': { need: finance },
    'money.fs': { need: sees },
    'money.reports': { need: sees },
    'money.packs': { need: sees },
    'money.settings': { need: finance },
  },
  navigation: [
    {
      section: 'Money',
      at: 1,
      id: 'money',
      label: 'Money',
      icon: Wallet,
      desc: 'Cash, bank and the company’s books',
      need: sees,
      children: [
        { at: 1, id: 'm-home', label: 'Overview', page: 'money.home' },
        { at: 2, id: 'm-review', label: 'Inbox', page: 'money.review', need: records },
        { at: 3, id: 'm-accounts', label: 'Accounts', page: 'money.places' },
        { at: 6, id: 'm-close', label: 'Month-end', page: 'money.close' },
        { at: 5, id: 'm-invoices', label: 'Invoices', page: 'money.invoices' },
        { at: 6, id: 'm-tax', label: 'VAT and tax', page: 'money.tax', need: finance },
        { at: 7, id: 'm-reports', label: 'Reports', page: 'money.fs' },
        { at: 9, id: 'm-settings', label: 'Settings', page: 'money.settings', need: finance },
      ],
    },
  ],
  over: [
    {
      at: 1,
      page: 'money.home',
      need: user => hasMoneyAccess(user, 'lead'),
      load: () => import('./entry/money-plus').then(({ MoneyPlus }) => MoneyPlus),
    },
  ],
  home: [
    {
      at: 4,
      card: true,
      need: sees,
      load: () => import('./home/money-card').then(({ MoneyCard }) => MoneyCard),
    },
  ],
  waits: {
    'money.approval': {
      at: 20,
      title: 'Money',
      empty: {
        title: 'Nothing in Money waits for you',
        body: 'Manual journals, entries for a closed month and requests to reopen a month show here.',
        need: (user, boot) => finance(user, boot) && boot.company.plan.modules.includes('accounting'),
      },
      load: () => import('./close/approval-row').then(({ MoneyApprovalRow }) => MoneyApprovalRow),
    },
  },
  profile: [{ at: 9, load: () => import('./places/holder-card').then(({ HolderCard }) => HolderCard) }],
  search: {
    pages: [
      {
        at: 21,
        label: 'Money: cash, bank and books',
        words: 'accounting ledger runway profit',
        page: 'money.home',
        need: sees,
      },
      {
        at: 22,
        label: 'Cash & bank',
        words: 'account wallet bKash statement',
        page: 'money.places',
        need: sees,
      },
      {
        at: 23,
        label: 'Owed and director accounts',
        words: 'customers suppliers loan contacts',
        page: 'money.owed',
        need: sees,
      },
      {
        at: 25,
        label: 'Month-end',
        words: 'close month lock evidence journal checks',
        page: 'money.close',
        need: sees,
      },
      {
        at: 25,
        label: 'To review: bank lines to sort',
        words: 'inbox categorise match',
        page: 'money.review',
        need: records,
      },
      {
        at: 27,
        label: 'Bank lines sorted without a tap',
        words: 'done undo left out',
        page: 'money.done',
        need: records,
      },
      {
        at: 28,
        label: 'Sorting rules',
        words: 'bank lines always category',
        page: 'money.rules',
        need: records,
      },
      {
        at: 26,
        label: 'Upload a bank statement',
        words: 'import csv excel pdf wallet',
        page: 'money.import',
        need: records,
      },
      {
        at: 24,
        label: 'Invoices',
        words: 'sales customers VAT Mushak credit note',
        page: 'money.invoices',
        need: sees,
      },
      {
        at: 25,
        label: 'VAT and tax',
        words: 'Mushak 9.1 return withholding TDS VDS challan rates',
        page: 'money.tax',
        need: finance,
      },
      {
        at: 26,
        label: 'Reports',
        words: 'profit loss balance sheet trial ledger accounts statements',
        page: 'money.reports',
        need: sees,
      },
      {
        at: 27,
        label: 'Report packs',
        words: 'bank investor lender auditor tax office',
        page: 'money.packs',
        need: sees,
      },
      {
        at: 28,
        label: 'Money settings',
        words: 'exchange rates setup',
        page: 'money.settings',
        need: finance,
      },
    ],
    actions: [],
  },
}
