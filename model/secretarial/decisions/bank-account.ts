import { answerText } from '../answers'
import type { BookBankAccount, DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import { escapePaper } from '../paper-text'
import { designationOr, paperName } from '../people-phrases'
import { tableOf } from './wording'

/** How cheques are signed, as it is asked and as papers go on: "jointly by any two of the following". */
const RULE_PHRASES = {
  'Singly by any one of them': 'singly by any one',
  'Jointly by any two of them': 'jointly by any two',
  'Jointly by all of them': 'jointly by all',
  'Jointly by the Managing Director and any one of the others':
    'jointly by the Managing Director and any one other',
}
type SigningRule = keyof typeof RULE_PHRASES

export const SIGNING_RULES = Object.keys(RULE_PHRASES) as SigningRule[]
export const USUAL_RULE: SigningRule = 'Jointly by any two of them'

export function signingRulePhrase(rule: string, signatories = 0) {
  const known = SIGNING_RULES.find(one => one === (rule || USUAL_RULE)) ?? 'Singly by any one of them'
  return known === USUAL_RULE && signatories === 2 ? 'jointly by both' : RULE_PHRASES[known]
}

/** No account of the book was picked. */
export const isTypedBank = (answers: DecisionAnswers) => !answerText(answers, 'bankId')

/** The account that was picked, or one that the book doesn't hold, from what was typed: it has no id. */
export const bankAccountFor = ({ s }: BookView, answers: DecisionAnswers): BookBankAccount =>
  s.banks.find(({ id }) => id === answerText(answers, 'bankId')) ?? {
    id: '',
    bank: answerText(answers, 'bank'),
    branch: answerText(answers, 'branch'),
    type: answerText(answers, 'accountType') || 'current',
    account: answerText(answers, 'account'),
    signatories: [],
    mode: '',
    since: '',
    closed: '',
  }

type Branch = Pick<BookBankAccount, 'bank' | 'branch'>

export const bankAddressLines = (account?: Branch) => ['The Manager', bankName(account), branchName(account)]

/** "BRAC Bank PLC, Gulshan Branch" */
export const bankAndBranch = (account: Branch) => `${bankName(account)}, ${branchName(account)}`

const bankName = (account?: Branch) => escapePaper(account?.bank) || '[Bank]'

/** Some type the word themselves. */
export function branchName(account?: Branch) {
  const name = (account?.branch ?? '').trim().replace(/\s*\bbranch$/i, '')
  return name ? `${escapePaper(name)} Branch` : '[Branch]'
}

export const signatoryTable = (view: BookView, ids: string[]) =>
  tableOf(
    ['Name', 'Designation'],
    ids.map(id => [paperName(view, id), designationOr(view, id)]),
  )

/** Those whom the bank knows from nothing else than this. */
export const signatoriesWithoutOffice = (view: BookView, ids: string[]) =>
  ids.filter(id => !view.byId.has(id) || !view.designation(id))
