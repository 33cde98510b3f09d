import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import { usualBank } from '../company-facts'
import type { DecisionQuestion } from '../decision'
import { bankAccountFor, bankAddressLines, isTypedBank } from '../decisions/bank-account'
import { escapePaper } from '../paper-text'

/** Every letter to a bank begins with them: an account of the book, or one that is typed. */
export const BANK_ASKS: DecisionQuestion[] = [
  {
    key: 'bankId',
    label: 'Account',
    kind: 'bank',
    optional: true,
    def: ({ s }) => s.banks.find(({ closed }) => !closed)?.id,
  },
  { key: 'bank', label: 'Bank', kind: 'text', def: usualBank, show: isTypedBank },
  { key: 'branch', label: 'Branch', kind: 'text', show: isTypedBank },
  { key: 'account', label: 'Account number', kind: 'text', optional: true, show: isTypedBank },
]

export const bankLetterAddressee = (answers: DecisionAnswers, view: BookView) =>
  bankAddressLines(bankAccountFor(view, answers))

/** " no. 1501", where it is known; plain text */
export function accountNo(answers: DecisionAnswers, view: BookView) {
  const { account } = bankAccountFor(view, answers)
  return account && ` no. ${account}`
}

/** "our account no. 1501" */
export const ourAccount = (answers: DecisionAnswers, view: BookView) =>
  `our account${escapePaper(accountNo(answers, view))}`
