/*
 * Describes the letters that a company writes to its bank, each as questions plus functions that
 * build subject and body from the answers. All share the addressee and the opening questions about
 * the account, so the account helpers work for each of them. An unknown account number comes back
 * empty, and the sentences are built to read well without it. Amounts in foreign currency go
 * through one helper at the end, which keeps subject and body alike.
 */
import { answerNumber } from '../answers'
import type { DecisionAnswers } from '../book'
import { choice, chosen } from '../decisions/questions'
import { holder, paragraphs, phrase, tableOf, written } from '../decisions/wording'
import { escapePaper, ROOM_TO_SIGN } from '../paper-text'
import { boldName, paperName } from '../people-phrases'
import { amountInWords, formatTk } from '../phrases'
import { AUDITOR_ASKS, auditor, auditorLine } from './auditor'
import { accountNo, BANK_ASKS, bankLetterAddressee, ourAccount } from './bank-account'
import { lastBoardDecisionDate } from './last-decisions'
import { checkAmount, dayOf } from './letter-phrases'
import type { LetterSpec } from './official-letter'

/**
 * Spread into each letter below. The literal types from "as const" let group and kind fit
 * LetterSpec.
 */
const TO_A_BANK = { group: 'banking', kind: 'letter', to: bankLetterAddressee } as const
/**
 * Read both by the question and by amountInCurrency, so a currency added here can be picked and
 * printed at once.
 */
const CURRENCIES = ['USD', 'EUR', 'GBP', 'SGD', 'AUD', 'INR', 'AED']

export const BANK_LETTERS: LetterSpec[] = [
  {
    key: 'bank-statement',
    name: 'Ask the bank for a statement',
    desc: 'For a period; for the auditor, a tender or a visa.',
    ...TO_A_BANK,
    asks: [
      ...BANK_ASKS,
      { key: 'from', label: 'From', kind: 'date' },
      { key: 'to', label: 'To', kind: 'date' },
      { key: 'purpose', label: 'For', kind: 'text', optional: true, placeholder: 'the annual audit' },
    ],
    subject: (answers, view) => {
      const account = accountNo(answers, view)
      // accountNo brings its own leading space: 1501 gives "Request for a bank statement, account
      // no. 1501", and an unknown number ends the subject after "statement".
      return `Request for a bank statement${account && `, account${account}`}`
    },
    body: (answers, view) => {
      const purpose = phrase(answers, 'purpose')
      // The answers "from" and "to" are the ends of the period; the addressee is the separate "to"
      // of the letter itself. The sentence on the purpose carries its leading space, so leaving it
      // out doesn't double the gap.
      return `Please send us a statement of ${ourAccount(answers, view)} for the period from ${dayOf(answers, 'from')} to ${dayOf(answers, 'to')}.${purpose && ` We need it for ${purpose}.`} Kindly debit any charges to the same account.`
    },
  },
  {
    key: 'bank-solvency',
    name: 'Ask for a solvency certificate',
    desc: 'For tenders, enlistment or a licence.',
    ...TO_A_BANK,
    asks: [
      ...BANK_ASKS,
      {
        key: 'purpose',
        label: 'For',
        kind: 'text',
        placeholder: 'enlistment as a supplier of the Dhaka Water Supply and Sewerage Authority',
      },
      { key: 'amount', label: 'Amount to state (optional, Tk)', kind: 'money', optional: true },
    ],
    subject: () => 'Request for a solvency certificate',
    body: (answers, view) => {
      const account = escapePaper(accountNo(answers, view))
      const amount = answerNumber(answers, 'amount')
      // A blank amount and 0 both leave the clause out. Otherwise the sum stands in figures and
      // again in words.
      const stating = amount ? `, for an amount of ${formatTk(amount)} (${amountInWords(amount)})` : ''
      // The clause on the account opens and closes with its own commas: ", holder of account no.
      // 1501 with your branch,". Without a number all of it goes.
      return `Please issue a solvency certificate in favour of **${escapePaper(view.legal)}**${account && `, holder of account${account} with your branch,`} for ${phrase(answers, 'purpose', 'purpose')}${stating}. Kindly debit the charges to our account.`
    },
  },
  {
    key: 'bank-confirm',
    name: 'Authorise a balance confirmation to the auditor',
    desc: 'ISA 505: the bank confirms balances straight to the auditor.',
    ...TO_A_BANK,
    asks: [
      ...BANK_ASKS,
      { key: 'asAt', label: 'Balances as at', kind: 'date', hint: 'The year end being audited.' },
      ...AUDITOR_ASKS,
    ],
    subject: answers => `Confirmation of balances as at ${dayOf(answers, 'asAt')}`,
    body: (answers, view) => {
      const account = escapePaper(accountNo(answers, view))
      // One date serves twice, as the end of the audited year and as the day of the balances, so
      // the two can't differ.
      const asAt = dayOf(answers, 'asAt')
      // One sentence runs across three paragraphs, so that the auditor's name and address stand on
      // a line of their own between "at:" and "and not to us". Moving or dropping one of them
      // breaks it.
      return paragraphs(
        `Our auditor, ${auditor(answers)}, is auditing our financial statements for the year ended ${asAt}. We authorise and request you to confirm directly to them the balances of all our accounts${account && `, including account${account},`} and of all loans, guarantees and other facilities with your branch as at ${asAt}, together with any securities that you hold.`,
        'Kindly send your reply directly to the auditor at:',
        auditorLine(answers),
        'and not to us. Your charges may be debited to our account.',
      )
    },
  },
  {
    key: 'bank-collect',
    name: 'Authorise someone to collect from the bank',
    desc: 'Cheque books, statements, pay orders.',
    ...TO_A_BANK,
    asks: [
      ...BANK_ASKS,
      { key: 'holderId', label: 'Who collects', kind: 'person' },
      {
        key: 'nid',
        label: 'Their NID no. (optional)',
        kind: 'text',
        optional: true,
        hint: 'Banks usually ask for it. It is printed on this letter only.',
      },
      { key: 'what', label: 'To collect', kind: 'text', def: () => 'a cheque book' },
    ],
    subject: () => 'Letter of authority',
    body: (answers, view) => {
      const bearer = holder(answers)
      const designation = view.designation(bearer)
      const nid = written(answers, 'nid')
      // The designation opens with a comma and needs a closing one, which has to come after the
      // NID: "Accountant of the Company (NID no. 123), to collect". Without a designation neither
      // comma is printed, with or without an NID.
      return paragraphs(
        `We authorise ${boldName(view, bearer)}${designation && `, ${designation} of the Company`}${nid && ` (NID no. ${nid})`}${designation && ','} to collect ${phrase(answers, 'what') || 'a cheque book'} for ${ourAccount(answers, view)} on our behalf. The bearer's specimen signature is attested below.`,
        tableOf(
          ['Specimen signature of the bearer', 'Attested by'],
          [
            [ROOM_TO_SIGN, ROOM_TO_SIGN],
            [paperName(view, bearer), 'Authorised signatory'],
          ],
        ),
      )
    },
  },
  {
    key: 'bank-remit',
    name: 'Ask the bank to pay a foreign supplier',
    desc: 'Outward remittance for a software subscription or service.',
    ...TO_A_BANK,
    asks: [
      ...BANK_ASKS,
      { key: 'payee', label: 'Paid to', kind: 'text', placeholder: 'Harbour Lane Software Ltd, Singapore' },
      choice('currency', 'Currency', CURRENCIES),
      { key: 'amount', label: 'Amount', kind: 'money' },
      {
        key: 'for',
        label: 'For',
        kind: 'text',
        placeholder: 'the annual subscription, invoice no. 20417',
      },
    ],
    // Subject and body take the sum from the same helper, so they show the same currency and
    // figures.
    subject: answers => `Outward remittance of ${amountInCurrency(answers)}`,
    body: (answers, view) =>
      paragraphs(
        `Please remit **${amountInCurrency(answers)}** to ${phrase(answers, 'payee', 'payee')} for ${phrase(answers, 'for', 'purpose')}, debiting ${ourAccount(answers, view)}. The invoice and the other papers that Bangladesh Bank's foreign exchange rules require are enclosed.`,
        'We confirm that the payment is for a genuine business purpose, and that the tax and VAT deducted at source will be deposited as the law requires.',
      ),
    // The body says that the invoice and other papers are enclosed, so the two have to be changed
    // together.
    enclosures: () => ['Invoice', 'Agreement or order', 'Tax and VAT deduction details'],
    review:
      "Banks apply Bangladesh Bank's foreign exchange rules (GFET) differently. Check the bank's own form and what it needs.",
    check: checkAmount,
  },
  {
    key: 'bank-close',
    name: 'Close a bank account',
    desc: 'With the transfer of the balance.',
    ...TO_A_BANK,
    asks: [
      ...BANK_ASKS,
      { key: 'resolved', label: 'Board resolution dated', kind: 'date', def: lastBoardDecisionDate },
      {
        key: 'transferTo',
        label: 'Send the balance to',
        kind: 'text',
        placeholder: 'our account no. 2050 1133 with Padma Bank, Banani Branch',
      },
    ],
    // No space before the number, since accountNo supplies it: "Closing of account no. 1501".
    subject: (answers, view) => `Closing of account${accountNo(answers, view)}`,
    // The date of the resolution is prefilled from the last board decision and can be changed. The
    // closing line on cheque leaves is printed regardless of the answers, and the enclosures list
    // them to match.
    body: (answers, view) =>
      paragraphs(
        `Under a resolution of the Board of Directors passed on ${dayOf(answers, 'resolved')}, please close ${ourAccount(answers, view)} and transfer the balance, after your charges, to ${phrase(answers, 'transferTo', 'account')}.`,
        'The unused cheque leaves are returned herewith.',
      ),
    enclosures: () => ['Certified copy of the Board resolution', 'Unused cheque leaves'],
  },
]

/** "USD 1,250.00" */
function amountInCurrency(answers: DecisionAnswers) {
  // A missing amount and 0 both print the gap "[amount]". With USD, 1234.5 becomes "USD 1,234.50".
  const amount = answerNumber(answers, 'amount')
  return amount ? `${chosen(answers, 'currency', CURRENCIES)} ${IN_CENTS.format(amount)}` : '[amount]'
}

/**
 * Always two decimals, with commas by thousands: 1234567.5 gives "1,234,567.50". It stands below
 * the letters that need it, which works because it is read only when a letter is written.
 */
const IN_CENTS = new Intl.NumberFormat('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 })
