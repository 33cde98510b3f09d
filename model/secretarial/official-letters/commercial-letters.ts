/*
 * Four letters kept as data: a balance confirmation, a notice about a returned cheque, a payment
 * reminder and a no objection certificate. In each entry the questions and the functions meet only
 * through the answer keys: `to`, `subject`, `body` and `check` read an answer by the `key` that
 * its question declares, so a renamed key must change in both places. Only the cheque notice and
 * the reminder have a `check`, whose text, when not empty, stops the letter.
 */
import { daysBetween } from '../../dates'
import { answerText } from '../answers'
import { paragraphs, phrase, written } from '../decisions/wording'
import { escapePaper } from '../paper-text'
import { TO_ANYBODY } from '../phrases'
import { AUDITOR_ASKS, auditor, auditorLine } from './auditor'
import { ADDRESS_FIELD, addressee, checkAmount, dayOf, plain, taka, takaWithWords } from './letter-phrases'
import type { LetterSpec } from './official-letter'

/** To those who owe the company something, or want something of it. */
export const COMMERCIAL_LETTERS: LetterSpec[] = [
  {
    key: 'debtor-confirm',
    name: 'Ask a customer to confirm their balance',
    desc: 'ISA 505: reply straight to our auditor.',
    group: 'audit',
    kind: 'letter',
    asks: [
      { key: 'toName', label: 'Customer', kind: 'text' },
      ADDRESS_FIELD,
      { key: 'asAt', label: 'As at', kind: 'date' },
      { key: 'amount', label: 'Our books show (Tk)', kind: 'money' },
      ...AUDITOR_ASKS,
    ],
    to: answers => addressee(answers, 'customer'),
    // `asAt` serves twice: it is the date of the balance and, in the body, the end of the year
    // under audit.
    subject: answers => `Confirmation of balance as at ${dayOf(answers, 'asAt')}`,
    // An amount of 50000 reads "Tk 50,000 (Taka Fifty Thousand only)" and a blank one "[amount]",
    // so a draft can be read before it is complete.
    body: answers =>
      paragraphs(
        `Our auditor, ${auditor(answers)}, is auditing our financial statements for the year ended ${dayOf(answers, 'asAt')}. At that date our books show ${takaWithWords(answers)} as due from you.`,
        'Please confirm whether this agrees with your records, or give the details of any difference, and reply directly to the auditor at:',
        auditorLine(answers),
        'This is not a request for payment.',
      ),
  },
  {
    key: 'cheque-dishonour',
    name: 'Notice of a dishonoured cheque',
    desc: 'NI Act s.138: send within 30 days of dishonour.',
    group: 'legal',
    kind: 'letter',
    asks: [
      { key: 'toName', label: 'Drawer', kind: 'text' },
      { key: 'toAddress', label: 'Address', kind: 'long' },
      { key: 'chequeNo', label: 'Cheque no.', kind: 'text' },
      { key: 'chequeDate', label: 'Cheque date', kind: 'date' },
      { key: 'presented', label: 'Presented on', kind: 'date' },
      { key: 'informed', label: "Bank's return memo received on", kind: 'date' },
      { key: 'bank', label: 'Drawn on', kind: 'text', placeholder: 'Padma Bank, Banani Branch' },
      { key: 'amount', label: 'Amount (Tk)', kind: 'money' },
      { key: 'dishonoured', label: 'Returned unpaid on', kind: 'date' },
      { key: 'reason', label: "Bank's reason", kind: 'text', def: () => 'insufficient funds' },
    ],
    // Unlike `ADDRESS_FIELD`, the address question here isn't optional, so an empty address is
    // listed as missing. Its key is still `toAddress`, the one that `addressee` reads.
    to: answers => addressee(answers, 'drawer'),
    // `plain` here but `written` in the body: a subject is plain text, while in paper text a
    // character such as * would act as markup.
    subject: answers =>
      `Notice under section 138 of the Negotiable Instruments Act, 1881: dishonour of cheque no. ${plain(answers, 'chequeNo', 'no.')}`,
    // If the writer clears the reason, the text falls back to the default's words and still reads
    // whole, though `isOpen` goes on listing the question as missing.
    body: (answers, view) =>
      paragraphs(
        `Your cheque no. ${written(answers, 'chequeNo', 'no.')} dated ${dayOf(answers, 'chequeDate')}, drawn on ${phrase(answers, 'bank', 'bank')}, for ${takaWithWords(answers)} and issued in favour of **${escapePaper(view.legal)}**, was presented on ${dayOf(answers, 'presented')}, within its validity. It was returned unpaid on ${dayOf(answers, 'dishonoured')} for the reason "${phrase(answers, 'reason') || 'insufficient funds'}", as the bank's return memo received on ${dayOf(answers, 'informed')} shows.`,
        `Under section 138 of the Negotiable Instruments Act, 1881 we demand that you pay the said amount of ${taka(answers)} to the Company within **thirty days** of receiving this notice, failing which the Company will take legal action against you without further notice, at your cost and risk.`,
      ),
    review:
      'Send by registered post with acknowledgement due. Where the drawer is a company, address its responsible directors and officers too (NI Act s.140). A legal notice is usually sent through an advocate; have one review it.',
    clock:
      "Must be sent within 30 days of receiving the bank's information that the cheque was returned unpaid (NI Act s.138(1)(b)).",
    // Counts from the day the memo came in, not from the day the cheque was returned. With today
    // at 2026-12-24, a memo of 2026-11-24 is 30 days old and passes; one of 2026-11-23 is 31 days
    // old and stops the notice. Lateness comes before the amount, because correcting the amount
    // can't help a late notice. `checkAmount` lets a blank amount pass, as that is already listed
    // as missing.
    check: (answers, _view, today) =>
      daysBetween(answerText(answers, 'informed'), today) > 30
        ? "More than 30 days have passed since the bank's return memo; the notice is out of time under s.138(1)(b). Ask your advocate."
        : checkAmount(answers),
  },
  {
    key: 'payment-demand',
    name: 'Ask for an overdue payment',
    desc: 'A firm reminder with a date to pay by.',
    group: 'legal',
    kind: 'letter',
    asks: [
      { key: 'toName', label: 'To', kind: 'text' },
      ADDRESS_FIELD,
      { key: 'invoices', label: 'For invoices', kind: 'text', placeholder: 'INV-1021 and INV-1044' },
      { key: 'amount', label: 'Amount due (Tk)', kind: 'money' },
      { key: 'by', label: 'Pay by', kind: 'date' },
    ],
    to: answers => addressee(answers, 'customer'),
    subject: answers => `Payment due: ${plain(answers, 'invoices', 'invoices')}`,
    body: (answers, view) =>
      paragraphs(
        `The amount of ${takaWithWords(answers)} against ${phrase(answers, 'invoices', 'invoices')} is past due and remains unpaid. Please pay it to ${escapePaper(view.legal)} by ${dayOf(answers, 'by')}.`,
        'If you have already paid, please send us the payment details and ignore this letter. If there is any dispute about the amount, please let us know at once.',
      ),
    check: checkAmount,
  },
  {
    key: 'noc-general',
    name: 'No objection certificate',
    desc: 'From the company, for any purpose.',
    group: 'legal',
    kind: 'letter',
    asks: [
      { key: 'toName', label: 'To', kind: 'text', def: () => TO_ANYBODY },
      {
        key: 'text',
        label: 'No objection to',
        kind: 'long',
        placeholder: 'Jamuna Traders Ltd using the address of our office for its post',
      },
    ],
    // The fallback must be `TO_ANYBODY` itself: `letterLayout` compares the first line with it and
    // leaves out "Dear Sir/Madam," when they are equal.
    to: answers => [written(answers, 'toName') || TO_ANYBODY],
    subject: () => 'No objection certificate',
    body: (answers, view) =>
      `${escapePaper(view.legal)} has no objection to ${phrase(answers, 'text', 'purpose')}.`,
  },
]
