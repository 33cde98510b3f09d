/*
 * Registers the guided tours of the money pages. All of it happens while the module loads, so
 * importing it is enough, and it exports nothing. Each call gives a page id, a title and the steps
 * in their order; most steps name the spot they belong to with at, and a few go without. Steps
 * that several pages share are constants. They have to stand above their first use, since
 * registerTour is called at once and a const can't be read before its own line has run.
 */
import { registerTour } from '../../ui/tours'

/**
 * Shared by money.places and money.owed, the two tabs of the accounts section. The body describes
 * both, so a tab added to that section needs a word here.
 */
const TABS = {
  at: 'section-tabs',
  title: 'Tabs',
  body: 'Cash & bank, and who owes whom. Each tab keeps its own link.',
}

/**
 * Shared by money.settings and money.rules; the body names them in the order of their tabs.
 */
const SETTINGS_TABS = {
  at: 'section-tabs',
  title: 'Tabs',
  body: 'Money’s settings, and the rules that sort bank lines for you.',
}

/**
 * Used by the tours of all three report pages, and describes their tabs in the order in which
 * MoneySection lists them.
 */
const REPORT_TABS = {
  at: 'section-tabs',
  title: 'Tabs',
  body: 'The financial statements, management reports and report packs.',
}

/**
 * Goes into the tours of one account, of what is owed and of invoices. Its wording has to fit all
 * three, so it speaks of "here" and names no page.
 */
const SORT = {
  at: 'money-sort',
  title: 'Sort with Vexo',
  body: 'Vexo goes through what’s waiting here and suggests where each item goes.',
  result: 'Nothing is saved until you approve it in the sheet.',
}

// Goes from recording money to what needs a person, then through the figures, and ends with setup.
// The money-finish spot has a step in the settings tour too, with a text of its own, so a renamed
// spot has to change in both.
registerTour('money.home', 'Money overview', [
  {
    at: 'money-out',
    title: 'Record money',
    body: 'Say what it was for in your own words; the debits and credits follow.',
    result: 'You see what it does to the books before you save.',
  },
  {
    at: 'money-vexo',
    title: 'More: Ask Vexo to write it',
    body: 'Say what was paid in a sentence, and Vexo fills in the form.',
    result: 'Nothing is saved until you tap Save.',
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
  { at: 'money-finish', title: 'Finish setup', body: 'What is left before months can close.' },
])

// Directors' accounts get steps apart from the company's, because money in them doesn't count as
// company cash; keep that difference when changing a text.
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

// For one account, where money.places above is the list; the ids differ by one letter. The page is
// in no section of MoneySection, so its tour has no step for tabs.
registerTour('money.place', 'Account', [
  {
    at: 'money-place-facts',
    title: 'The balance',
    body: "The books' balance next to the last statement's.",
  },
  {
    at: 'money-place-actions',
    title: 'Statement and balance',
    body: 'Upload a statement, confirm the balance it shows, or move money to another account.',
  },
  SORT,
  {
    at: 'money-place-evidence',
    title: 'Evidence by month',
    body: 'Each month needs the statement, or a document for every entry.',
    result: "Finance can acknowledge a month that can't be proven, with a reason.",
  },
  {
    at: 'money-docs',
    title: 'Statements and documents',
    body: "Every file stored for this account. Link one that's already in Documents.",
  },
  {
    at: 'money-place-lines',
    title: 'Entries',
    body: 'Everything in and out, newest first, with its evidence.',
    result: 'Deleting one adds a reversal; nothing is ever erased.',
  },
])

// Two kinds of tabs meet here: the shared first step means the section's row, while the steps on
// the ring and on who is owed mean the tabs within the page.
registerTour('money.owed', 'Owed and owing', [
  TABS,
  {
    at: 'owed-ring',
    title: 'Both ways at a glance',
    body: 'Customers, suppliers and each director in their own colour, with the net beside them.',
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
  SORT,
])

/**
 * Shared by the three inbox tours below. Its body follows the order of the tabs: money.review,
 * money.import, money.done.
 */
const INBOX_TABS = {
  at: 'section-tabs',
  title: 'Tabs',
  body: 'To review, Upload a statement, and what Vexo already did.',
}

// The last step leads on to a single statement that doesn't add up, which has its own tour under
// money.statement.
registerTour('money.review', 'To review', [
  INBOX_TABS,
  {
    at: 'review-vexo',
    title: 'Ask Vexo',
    body: 'Vexo reads the descriptions of lines that nothing else explains.',
  },
  { at: 'review-filter', title: 'Filter', body: 'All lines, or those with or without a suggestion.' },
  {
    at: 'review-lines',
    title: 'Bank lines',
    body: 'Each waits until somebody says what it was. Accept what is suggested, or choose.',
    result: 'It goes into the books, and one tap takes it back.',
  },
  {
    at: 'review-files',
    title: 'Statements with a problem',
    body: 'Their balances don’t add up, so nothing from them is in the books yet.',
    result: 'Open one to see what is wrong and put it right.',
  },
])

// Follows the order of the work, from the account and the file to the import. "To review" is
// written out here, while the tab takes its label from translate, so a new name has to be changed
// in both places.
registerTour('money.import', 'Upload a statement', [
  INBOX_TABS,
  { at: 'import-place', title: 'Which account', body: 'The bank account or wallet that it is from.' },
  { at: 'import-file', title: 'The file', body: 'As the bank gives it: CSV, Excel or PDF.' },
  {
    at: 'import-catchup',
    title: 'Catch-up',
    body: 'For past months: older statements may follow this one.',
  },
  {
    at: 'import-columns',
    title: 'Columns',
    body: 'Which column holds what, where it isn’t plain.',
    result: 'The next statement of that bank is read the same way.',
  },
  {
    at: 'import-run',
    title: 'Import',
    body: 'Lines that are here already don’t come in twice.',
    result: 'New lines wait in To review.',
  },
])

// Opens with a step that has no at, since it explains why the page is there before the next ones
// point at the problem and the ways out.
registerTour('money.statement', 'Statement', [
  {
    title: 'A statement that didn’t add up',
    body: 'Nothing from it is in the books until its balances agree.',
  },
  { at: 'stmt-problem', title: 'What’s wrong', body: 'The first row where the balance doesn’t follow.' },
  {
    at: 'stmt-ways',
    title: 'Ways to fix it',
    body: 'Correct what was read, or upload a better file.',
    result: 'Once it adds up, its lines wait in To review.',
  },
])

// The counterpart of the review tour: lines that were sorted without a person, and how to send one
// back there.
registerTour('money.done', 'Done by Vexo', [
  INBOX_TABS,
  { at: 'done-filter', title: 'How it was sorted', body: 'By a reference, a known sender or a rule.' },
  {
    at: 'done-lines',
    title: 'What was done',
    body: 'Each line with what it went to, and why.',
    result: 'Undo puts a line back in To review.',
  },
])

// The 5 in the first rule step is plain text. Nothing ties it to the count that the rules really
// go by, so the two have to be changed together.
registerTour('money.rules', 'Rules', [
  SETTINGS_TABS,
  {
    at: 'rules-new',
    title: 'New rule',
    body: 'Say which words mean which category.',
    result: 'It suggests until you confirm it 5 times.',
  },
  { at: 'rules-list', title: 'Your rules', body: 'What each looks for, and how often it was right.' },
  {
    at: 'rules-ai',
    title: 'Vexo and bank descriptions',
    body: 'What an AI model may read to suggest categories. An owner says so.',
  },
])

/**
 * Shared by money.close and money.tax. Only the second needs admin access, so the body covers more
 * than some users can open.
 */
const CLOSE_TABS = {
  at: 'section-tabs',
  title: 'Tabs',
  body: 'Close a month, and the VAT and tax for each period.',
}

// Starts with the month and the closing itself, then turns to what can hold it up, what is booked
// by itself and what helps during the weeks before.
registerTour('money.close', 'Month-end', [
  CLOSE_TABS,
  { at: 'close-months', title: 'Pick a month', body: 'Where each month stands.' },
  { at: 'close-path', title: 'Three steps', body: 'What comes before a month can close.' },
  {
    at: 'close-run',
    title: 'Close the month',
    body: 'Its checks run first.',
    result: 'Later entries for it wait for a second person.',
  },
  {
    at: 'close-evidence',
    title: 'Evidence, month by month',
    body: 'Which accounts have their statement and papers.',
    result: 'Tap a month to add what is missing.',
  },
  { at: 'close-todo', title: 'Do these first', body: 'What still holds the close up.' },
  { at: 'close-auto', title: 'Done for you at close', body: 'What is booked by itself as the month closes.' },
  { at: 'close-week', title: 'Every week', body: 'A few minutes now that keep month-end short.' },
])

// Points at money-finish like the overview's tour, but says what finishing means for the dates,
// where the other speaks of closing months.
registerTour('money.settings', 'Money settings', [
  SETTINGS_TABS,
  { at: 'set-dates', title: 'Dates', body: 'When your books and your first financial year start.' },
  { at: 'money-finish', title: 'Finish setup', body: 'What is left before the dates are final.' },
  {
    at: 'set-rates',
    title: 'Exchange rates',
    body: 'What foreign amounts convert at, day by day.',
    result: 'A rate of your own counts for its day from then on.',
  },
])

// The first step promises that VAT is worked out, which is what the preview in RecordInvoiceDialog
// shows while somebody types. Invoices belong to no section, so there is no step for tabs.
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
  SORT,
])

// Moves from the period to its totals, then to what was withheld and the export. Rates come last,
// as they apply beyond the one period.
registerTour('money.tax', 'VAT and tax', [
  CLOSE_TABS,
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

/**
 * A list of steps, unlike the single shared ones above, so it has to be spread into a tour;
 * without the dots it would be an array within the array.
 */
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

// Has its own step for the filters, because here only the time is chosen. It stands between the
// tabs and the shared steps.
registerTour('money.fs', 'Financial statements', [
  REPORT_TABS,
  {
    at: 'rep-filters',
    title: 'Which and when',
    body: 'Pick the year: the last full year, this year so far, or your own dates.',
  },
  ...REPORT,
])

// Uses the same rep-filters spot as money.fs with another text, since this page also lets somebody
// pick the report and a comparison.
registerTour('money.reports', 'Management reports', [
  REPORT_TABS,
  {
    at: 'rep-filters',
    title: 'Which and when',
    body: 'Pick the report, its period and what to compare it with.',
  },
  ...REPORT,
])

// Shares only the step for the tabs. Its other spots are named pack- and not rep-, so a change to
// REPORT doesn't reach this tour.
registerTour('money.packs', 'Report packs', [
  REPORT_TABS,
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

// Its money-docs spot is also in the tour of an account, where the text speaks of files for the
// whole account and not of proof for one entry.
registerTour('money.entry', 'Entry', [
  {
    title: 'One entry',
    body: 'What was recorded, by whom, and how to change or delete it.',
  },
  { at: 'money-docs', title: 'Its documents', body: 'The papers that prove it, as they lie in Documents.' },
])
