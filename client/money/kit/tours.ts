import { registerTour } from '../../ui/tours'

const TABS = {
  at: 'section-tabs',
  title: 'Tabs',
  body: 'Cash & bank, and who owes whom. Each tab keeps its own link.',
}

registerTour('money.home', 'Money overview', [
  {
    at: 'money-out',
    title: 'Record money',
    body: 'Say what it was for in your own words; the debits and credits follow.',
    result: 'You see what it does to the books before you save.',
  },
  {
    at: 'money-needs',
    title: 'Needs you',
    body: 'What waits for a person, with the money at stake and the reason it is there.',
    result: 'The button opens the page that settles it.',
  },
  {
    at: 'money-standing',
    title: 'Where things stand',
    body: 'Cash, how long it lasts, last month’s result and what is owed both ways.',
  },
  { at: 'money-flow', title: 'Cash', body: 'Each month’s money in and out, and what changed the cash.' },
  {
    at: 'money-where',
    title: 'Where the money went',
    body: 'Costs by kind, biggest first.',
    result: 'Tap one for its entries.',
  },
  {
    at: 'money-directors',
    title: 'What the directors put in',
    body: 'What they lent, and what they paid for the company themselves.',
  },
  {
    at: 'money-filings',
    title: 'Filings and money due',
    body: 'Dates from Compliance, amounts from the books.',
  },
])

registerTour('money.places', 'Cash & bank', [
  TABS,
  {
    at: 'money-cash',
    title: 'Company cash',
    body: 'Each account at its own latest balance.',
    result: 'Tap one to see its entries.',
  },
  {
    at: 'money-held',
    title: 'Held by directors',
    body: 'Company money in a director’s own account, or what the company owes them.',
  },
  { at: 'money-places', title: 'Company accounts', body: 'Every bank account, wallet and cash box.' },
  {
    at: 'money-personal',
    title: "Directors' own accounts",
    body: 'Accounts that paid company costs. They are no company cash.',
  },
  {
    at: 'money-add-place',
    title: 'Add an account',
    body: 'Finance adds each account that money moves through.',
  },
])

registerTour('money.place', 'Account', [
  {
    at: 'money-place-facts',
    title: 'The balance',
    body: "The books' balance next to the last statement's.",
  },
  {
    at: 'money-place-actions',
    title: 'Statement and balance',
    body: 'Give the balance a statement shows, move money, or put details right.',
  },
  {
    at: 'money-place-lines',
    title: 'Entries',
    body: 'Everything in and out, newest first.',
    result: 'Deleting one adds a reversal; nothing is ever erased.',
  },
])

registerTour('money.owed', 'Owed and owing', [
  TABS,
  {
    at: 'owed-ring',
    title: 'Both ways at a glance',
    body: 'Customers, suppliers and directors, with the net beside them.',
    result: 'Tap a row to open its tab.',
  },
  {
    at: 'owed-tabs',
    title: 'Who',
    body: 'Directors, customers who owe you, suppliers you owe, and every contact.',
  },
  {
    at: 'owed-directors',
    title: 'Directors',
    body: 'What each director lent, paid for the company, or owes back.',
    result: 'Finance can record the figure a director agrees to and see any difference.',
  },
  {
    at: 'owed-founder',
    title: 'Founder money',
    body: 'Loans, money for shares and revenue-share deals. Save now and answer the terms later.',
  },
])

registerTour('money.settings', 'Money settings', [
  { at: 'set-dates', title: 'Dates', body: 'When your books and your first financial year start.' },
  { at: 'money-finish', title: 'Finish setup', body: 'What is left before the dates are final.' },
  {
    at: 'set-rates',
    title: 'Exchange rates',
    body: 'What foreign amounts convert at, day by day.',
    result: 'A rate of your own counts for its day from then on.',
  },
])

registerTour('money.invoices', 'Invoices', [
  {
    at: 'inv-record',
    title: 'Record an invoice',
    body: 'Type an invoice as it was printed; its VAT is worked out.',
  },
  { at: 'inv-stand', title: 'Where invoices stand', body: 'What is collected, owed and overdue.' },
  { at: 'inv-months', title: 'Invoiced each month', body: 'The last twelve months, before VAT.' },
  { at: 'inv-filter', title: 'Filter', body: 'All invoices, those still owed, or credit notes.' },
  {
    at: 'inv-list',
    title: 'An invoice',
    body: 'Open one to record what was paid, and the VAT and tax the customer kept.',
  },
])

registerTour('money.tax', 'VAT and tax', [
  { at: 'tax-period', title: 'Period', body: 'The month whose return is due comes first.' },
  { at: 'tax-totals', title: 'The totals', body: 'From the VAT on sales to what is to be paid.' },
  {
    at: 'tax-withholding',
    title: 'Withholding',
    body: 'What you kept from others and still need to deposit.',
  },
  { at: 'tax-export', title: 'For the return', body: 'All figures and documents, for whoever files it.' },
  { at: 'tax-rules', title: 'Rates', body: 'A change applies from its own date on.' },
])

const REPORT = [
  {
    at: 'rep-view',
    title: 'The report',
    body: 'Every amount opens the entries behind it.',
  },
  { at: 'rep-export', title: 'Download', body: 'As PDF, Excel or CSV.' },
  { at: 'rep-publish', title: 'Save a version', body: 'It keeps these figures for good.' },
  { at: 'rep-versions', title: 'Saved versions', body: 'Each says when later entries change it.' },
]

registerTour('money.fs', 'Financial statements', [
  {
    at: 'rep-filters',
    title: 'Which and when',
    body: 'Pick the year: the last full year, this year so far, or your own dates.',
  },
  ...REPORT,
])

registerTour('money.reports', 'Management reports', [
  {
    at: 'rep-filters',
    title: 'Which and when',
    body: 'Pick the report, its period and what to compare it with.',
  },
  ...REPORT,
])

registerTour('money.packs', 'Report packs', [
  {
    at: 'pack-kind',
    title: 'Which pack',
    body: 'For owners, investors, a bank, the tax office or an auditor.',
  },
  { at: 'pack-when', title: 'When', body: 'The month, day or dates that it is about.' },
  {
    at: 'pack-audit',
    title: 'Audit folders',
    body: 'Everything an auditor asks for, to download or to share.',
  },
  { at: 'pack-body', title: 'The pack', body: 'Each figure says how it is worked out.' },
  { at: 'pack-pdf', title: 'Download', body: 'As PDF or Excel.' },
])
