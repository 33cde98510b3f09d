/*
 * Describes the money part of the client as one record: its pages, their rights and parents, the
 * navigation, what lies over the home page, the home card, the approvals row, the profile card and
 * the search entries. The parts refer to each other by page id strings, so an id has to be changed
 * wherever it occurs. Screens come through dynamic imports and cost nothing until their `load` is
 * called, while the two openers used by the search actions are imported outright and can be called
 * at once.
 */
import { Wallet } from 'lucide-react'
import type { ComponentType } from 'react'
import { FINANCE, RECORDS_MONEY, SEES_MONEY } from '../../model/money/rights'
import { lowerFirst } from '../../model/words'
import type { MoneyEntryStart } from '../core/app-events'
import type { ClientModule, PageEntry, PageProps } from '../core/client-module'
import { translate } from '../core/strings'
import { openMoneyEntry } from './entry/open-money-entry'
import { openMoneySort } from './sorting/open-money-sort'

/**
 * Gives the page, right and start that the five record actions have in common, to be spread into
 * each of them. It is spread last, so its keys would win over the same keys in the part before it.
 * For example, `recording('out')` after `{ at: 11, label, words }` gives an action with those
 * three plus `money.home`, RECORDS_MONEY and a start in mode 'out'. The sorting action spells out
 * its own, because it needs SEES_MONEY and opens something else.
 */
const recording = (mode: MoneyEntryStart['mode']) => ({
  page: 'money.home',
  need: RECORDS_MONEY,
  // Wrapped in a function so that nothing opens while the record below is being built; the entry
  // opens when the action is started. The mode is held by the closure, so each action keeps its
  // own.
  start: () => openMoneyEntry({ mode }),
})

/**
 * Makes a page entry from a loader, which is passed on without being called, so the screen's code
 * is fetched on demand. The loader has to resolve to the component itself, which is why each
 * import picks its named export with `then`. Each page made here gets SEES_MONEY; a page that asks
 * for more, such as `money.tax` with FINANCE or `money.review` with RECORDS_MONEY, says so under
 * `subpages`. Two ids may share a module: `money.fs` and `money.reports` take different exports of
 * the reports page.
 */
const page = (load: () => Promise<ComponentType<PageProps>>): PageEntry => ({ may: SEES_MONEY, load })

/**
 * The home page's loader stands under `money`, while the other parts call that page `money.home`.
 * `under` names a parent id and can be followed upwards: `money.import` is under `money.review`,
 * which has no parent. A search page repeats the right that `subpages` gives the same id, so the
 * two should change together. `at` is written by hand and is independent of the place in the
 * array: the first action has 14, and 61.2 fits between 61 and 62 without renumbering. Labels are
 * translated once, when this module is evaluated, and keep the words `translate` returned then.
 */
export const money: ClientModule = {
  name: 'money',
  areas: ['money', 'compliance', 'people'],
  pages: {
    money: page(() => import('./home/money-home-page').then(({ MoneyHomePage }) => MoneyHomePage)),
    'money.places': page(() => import('./places/places-page').then(({ PlacesPage }) => PlacesPage)),
    'money.place': page(() => import('./places/place-page').then(({ PlacePage }) => PlacePage)),
    'money.entry': page(() =>
      import('./papers/entry-from-document-page').then(({ EntryFromDocumentPage }) => EntryFromDocumentPage),
    ),
    'money.owed': page(() => import('./owed/owed-page').then(({ OwedPage }) => OwedPage)),
    'money.close': page(() =>
      import('./close/month-close-page').then(({ MonthClosePage }) => MonthClosePage),
    ),
    'money.review': page(() =>
      import('./bank/bank-review-page').then(({ BankReviewPage }) => BankReviewPage),
    ),
    'money.done': page(() => import('./bank/auto-sorted-page').then(({ AutoSortedPage }) => AutoSortedPage)),
    'money.rules': page(() => import('./bank/bank-rules-page').then(({ BankRulesPage }) => BankRulesPage)),
    'money.documents': page(() =>
      import('./papers/money-documents-redirect').then(
        ({ MoneyDocumentsRedirect }) => MoneyDocumentsRedirect,
      ),
    ),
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
    'money.home': { need: SEES_MONEY },
    'money.places': { need: SEES_MONEY },
    'money.place': { under: 'money.places', noun: 'the place', need: SEES_MONEY },
    'money.entry': { under: 'money.home', noun: 'the entry', need: SEES_MONEY },
    'money.owed': { under: 'money.places', need: SEES_MONEY },
    'money.close': { need: SEES_MONEY },
    'money.review': { need: RECORDS_MONEY },
    'money.import': { under: 'money.review', need: RECORDS_MONEY },
    'money.done': { under: 'money.review', need: SEES_MONEY },
    'money.rules': { under: 'money.settings', need: SEES_MONEY },
    'money.documents': { under: 'money.home', need: SEES_MONEY },
    'money.statement': { under: 'money.review', noun: 'the statement', need: RECORDS_MONEY },
    'money.invoices': { need: SEES_MONEY },
    'money.tax': { under: 'money.close', need: FINANCE },
    'money.fs': { need: SEES_MONEY },
    'money.reports': { under: 'money.fs', need: SEES_MONEY },
    'money.packs': { under: 'money.fs', need: SEES_MONEY },
    'money.settings': { need: FINANCE },
  },
  navigation: [
    {
      section: 'Money',
      at: 1,
      id: 'money',
      label: translate('money.nav'),
      icon: Wallet,
      desc: 'Books, cash and bank, invoices, bills and reports',
      need: SEES_MONEY,
      children: [
        { at: 1, id: 'm-home', label: translate('money.home'), page: 'money.home' },
        { at: 2, id: 'm-review', label: translate('money.inbox'), page: 'money.review', need: RECORDS_MONEY },
        { at: 3, id: 'm-places', label: translate('money.accounts'), page: 'money.places' },
        { at: 5, id: 'm-invoices', label: translate('money.invoices'), page: 'money.invoices' },
        { at: 6, id: 'm-close', label: translate('money.close'), page: 'money.close' },
        { at: 7, id: 'm-reports', label: translate('money.reports'), page: 'money.fs' },
        {
          at: 9,
          id: 'm-settings',
          label: translate('money.settings'),
          page: 'money.settings',
          need: FINANCE,
        },
      ],
    },
  ],
  over: [
    {
      at: 1,
      page: 'money.home',
      need: RECORDS_MONEY,
      // Asks for the same right as `recording`, so what lies over the home page and the record
      // actions that lead there are meant for the same people. Changing one right without the
      // other would put them out of step. A plain import at the top would bring this component's
      // code in together with the module.
      load: () => import('./entry/money-plus').then(({ MoneyPlus }) => MoneyPlus),
    },
    {
      at: 2,
      page: 'money.home',
      need: SEES_MONEY,
      // Has the wider SEES_MONEY, unlike the entry above, to match the sorting action in
      // `search.actions`, which names the same page and the same right. Somebody who can see the
      // books without recording in them is therefore counted in here.
      load: () => import('./sorting/sort-host').then(({ SortHost }) => SortHost),
    },
  ],
  home: [
    {
      at: 6,
      card: true,
      need: SEES_MONEY,
      // Names no page, unlike the entries in `over`, since it belongs to the app's home and not to
      // a money page. The right is the same SEES_MONEY that the money pages start from.
      load: () => import('./home/money-home-card').then(({ MoneyHomeCard }) => MoneyHomeCard),
    },
  ],
  waits: {
    'money.approval': {
      at: 20,
      title: translate('money.nav'),
      empty: {
        title: 'Nothing in Money waits for you',
        body: 'Manual journals, entries for a closed month and requests to reopen a month show here.',
        need: FINANCE,
      },
      // Loads the row for one waiting approval. The FINANCE right above belongs to the `empty`
      // text alone; the entry itself states no right, so it should not be read as limiting who
      // gets rows.
      load: () => import('./close/approval-row').then(({ MoneyApprovalRow }) => MoneyApprovalRow),
    },
  },
  profile: [{ at: 9, load: () => import('./places/holder-card').then(({ HolderCard }) => HolderCard) }],
  search: {
    pages: [
      {
        at: 60,
        label: translate('money.search'),
        words: 'accounting ledger runway profit টাকা হিসাব taka hisab',
        page: 'money.home',
        need: SEES_MONEY,
      },
      {
        at: 61,
        label: translate('money.places'),
        words: 'account wallet bKash statement ব্যাংক নগদ ক্যাশ বিকাশ',
        page: 'money.places',
        need: SEES_MONEY,
      },
      {
        at: 61.2,
        label: 'Upload a bank statement',
        words: 'import csv excel pdf wallet ব্যাংক স্টেটমেন্ট বিবরণী',
        page: 'money.import',
        need: RECORDS_MONEY,
      },
      {
        at: 61.4,
        label: 'To review: bank lines to sort',
        words: 'inbox categorise match ব্যাংক লেনদেন',
        page: 'money.review',
        need: RECORDS_MONEY,
      },
      {
        at: 61.6,
        label: 'Bank lines sorted without a tap',
        words: 'done undo left out',
        page: 'money.done',
        need: SEES_MONEY,
      },
      {
        at: 61.8,
        label: 'Sorting rules',
        words: 'bank lines always category নিয়ম',
        page: 'money.rules',
        need: SEES_MONEY,
      },
      {
        at: 62,
        label: `${translate('money.owed')}: ${lowerFirst(translate('directors.title'))} and founder money`,
        words: 'customers suppliers loan contacts পাওনা দেনা বাকি ঋণ ধার',
        page: 'money.owed',
        need: SEES_MONEY,
      },
      {
        at: 63,
        label: 'Financial statements (IAS 1, IFRS for SMEs)',
        words: 'balance sheet profit loss cash flow equity notes আর্থিক বিবরণী উদ্বৃত্তপত্র লাভ ক্ষতি',
        page: 'money.fs',
        need: SEES_MONEY,
      },
      {
        at: 64,
        label: `${translate('money.reports')}: profit and loss, balance sheet, cash summary, trial balance`,
        words: 'ledger accounts রিপোর্ট প্রতিবেদন লাভ ক্ষতি খতিয়ান রেওয়ামিল',
        page: 'money.reports',
        need: SEES_MONEY,
      },
      {
        at: 65,
        label: `${translate('money.packs')}: management accounts, investor, lender, tax and audit packs`,
        words: 'bank auditor office নিরীক্ষা অডিট',
        page: 'money.packs',
        need: SEES_MONEY,
      },
      {
        at: 66,
        label: `Money ${lowerFirst(translate('money.settings'))}`,
        words: 'exchange rates setup বিনিময় হার ডলার রেট',
        page: 'money.settings',
        need: FINANCE,
      },
      {
        at: 67,
        label: 'Close a month (month-end)',
        words: 'lock evidence journal checks মাস বন্ধ সমাপ্তি',
        page: 'money.close',
        need: SEES_MONEY,
      },
      {
        at: 68,
        label: 'Invoices issued elsewhere (Mushak 6.3)',
        words: 'sales customers VAT credit note চালান ইনভয়েস বিক্রি মূসক',
        page: 'money.invoices',
        need: SEES_MONEY,
      },
      {
        at: 69,
        label: 'VAT and withholding summary (Mushak 9.1)',
        words: 'tax return TDS VDS challan rates ভ্যাট মূসক কর ট্যাক্স',
        page: 'money.tax',
        need: FINANCE,
      },
    ],
    actions: [
      {
        ...{ at: 14, label: 'Sort with Vexo', words: 'bank lines documents approve suggestions' },
        ...{ page: 'money.home', need: SEES_MONEY, start: () => openMoneySort({ scope: 'all' }) },
      },
      {
        ...{ at: 10, label: 'Record money in', words: 'income received payment deposit আয় জমা টাকা পেলাম' },
        ...recording('in'),
      },
      {
        ...{
          at: 11,
          label: 'Record money out',
          words: 'expense cost paid bill spend purchase খরচ ব্যয় বিল টাকা দিলাম khoroch',
        },
        ...recording('out'),
      },
      {
        ...{ at: 12, label: translate('entry.snap'), words: 'expense bill photo রসিদ রশিদ ভাউচার ছবি' },
        ...recording('snap'),
      },
      {
        ...{
          at: 12.5,
          label: 'Ask Vexo to write an entry',
          words: 'money expense income খরচ আয় লেখা khoroch',
        },
        ...recording('vexo'),
      },
      {
        ...{ at: 13, label: 'Move money between accounts', words: 'transfer টাকা স্থানান্তর পাঠানো' },
        ...recording('move'),
      },
    ],
  },
}
