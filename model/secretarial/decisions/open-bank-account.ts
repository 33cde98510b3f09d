/*
 * Drafts the board resolution to open a bank account and the letter that carries it to the bank.
 * Both are built from the same answers through the same helpers, so the account type, the bank and
 * the signing rule agree between the two papers. Bank details and signing phrases come from the
 * bank-account module, while this code settles the order of the paragraphs and the fallbacks. The
 * missing check asks for a bank and at least one signatory.
 */
import { joinNames } from '../../names'
import { answerList, answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import { usualBank } from '../company-facts'
import type { DecisionSpec } from '../decision'
import { escapePaper } from '../paper-text'
import { namesWithDesignations, signerPhrase } from '../people-phrases'
import { articleFor, FURTHER_RESOLVED, RESOLVED } from '../phrases'
import {
  bankAccountFor,
  bankAddressLines,
  bankAndBranch,
  branchName,
  SIGNING_RULES,
  signatoryTable,
  signingRulePhrase,
  USUAL_RULE,
} from './bank-account'
import { choice, firstTwoDirectors, signerField } from './questions'
import { paragraphs, theBoard } from './wording'

/**
 * Written to be read after an article and before "account", as accountType joins them. The first
 * entry is also the fallback used there, so the two should change together.
 */
const ACCOUNT_TYPES = [
  'current',
  'short notice deposit (SND)',
  'savings',
  'foreign currency (FC)',
  'export retention quota (ERQ)',
]

export const openBankAccount: DecisionSpec = {
  key: 'bank-open',
  name: 'Open a bank account',
  desc: 'Resolution, certified copy and the letter to the bank.',
  body: 'board',
  group: 'bank',
  extract: true,
  asks: [
    { key: 'bank', label: 'Bank', kind: 'text', placeholder: 'BRAC Bank PLC', def: usualBank },
    { key: 'branch', label: 'Branch', kind: 'text', placeholder: 'Gulshan' },
    choice('accountType', 'Account', ACCOUNT_TYPES),
    { key: 'signatories', label: 'Who signs on the account', kind: 'directors', def: firstTwoDirectors },
    { ...choice('mode', 'How cheques are signed', SIGNING_RULES), def: () => USUAL_RULE },
    signerField('Who signs the account opening forms'),
  ],
  // The account type goes in unescaped here, as it does in the letter's subject, while the
  // resolution and the letter's body pass it through escapePaper.
  title: answers => `Opening of ${accountType(answers)} with ${answerText(answers, 'bank') || 'the bank'}`,
  note: (answers, view) =>
    `The Board is asked to approve the opening of ${newAccount(view, answers)}. ${WHY}`,
  minute: (answers, view) =>
    `The Chairman informed the Board that the Company needed ${newAccount(view, answers)}. ${WHY}`,
  wording: (answers, view) => {
    const account = bankAccountFor(view, answers)
    const signatories = answerList(answers, 'signatories')
    // The order matters: the first paragraph ends in a colon that leads into the signatory table,
    // and the two further resolutions speak of "the Bank" that the first has named.
    return paragraphs(
      `${RESOLVED} ${escapePaper(accountType(answers))} in the name of the Company be opened with ${bankAndBranch(account)}, and that the account be operated ${operated(answers)} of the following authorised signatories:`,
      signatoryTable(view, signatories),
      `${FURTHER_RESOLVED} ${signerPhrase(view, answers)} be and is hereby authorised to sign the account opening form, the KYC documents and all other papers the Bank may require, and to give the Bank certified copies of this resolution and of the Memorandum and Articles of Association.`,
      `${FURTHER_RESOLVED} the Bank be and is hereby authorised to honour all cheques, payment instructions and other instruments signed in accordance with this resolution, until the Company notifies it in writing of a change.`,
    )
  },
  // Returns one letter. Its body repeats the account type, signing rule and signatories of the
  // resolution, so a change to the wording above usually needs a matching change here for the bank
  // to receive consistent papers.
  follow: (answers, view, context) => {
    const account = bankAccountFor(view, answers)
    // A draft without signatories shows "[names]" in the letter instead of a sentence that breaks
    // off after "of".
    const names = namesWithDesignations(view, answerList(answers, 'signatories')) || '[names]'
    return [
      {
        key: 'bank-letter',
        kind: 'letter',
        category: 'banking',
        title: `Letter to ${account.bank || 'the bank'}: opening an account`,
        letter: {
          to: bankAddressLines(account),
          subject: `Opening of ${accountType(answers)} in the name of ${view.legal}`,
          body: paragraphs(
            `${theBoard(context)} resolved to open ${escapePaper(accountType(answers))} with your ${branchName(account)}, to be operated ${operated(answers)} of ${names}.`,
            'Kindly open the account accordingly. The papers listed below are enclosed.',
          ),
          signerId: answerText(answers, 'signerId'),
          enclosures: [
            'Certified copy of the Board resolution',
            'Memorandum and Articles of Association (certified)',
            'Certificate of Incorporation (certified)',
            'Form XII and the list of directors with their addresses',
            'Declaration of beneficial ownership',
            'NID and photographs of the signatories',
            'Company e-TIN certificate',
            'Trade licence',
          ],
        },
      },
    ]
  },
  effects: (answers, view) => {
    // view.name is handed to map as a bare function, so it has to work without being called on the
    // view. An empty list leaves the joined names empty, and the brackets below are dropped with
    // them.
    const names = joinNames(answerList(answers, 'signatories').map(view.name))
    return [`Records the account and its signatories${names && ` (${names})`} in the company book.`]
  },
  filings: () => ['bank'],
  // Asks for one thing at a time, the bank first. The branch, account type and signing rule aren't
  // checked, so leaving them blank doesn't hold the decision up.
  missing: answers => {
    if (!answerText(answers, 'bank')) return 'Which bank?'
    return answerList(answers, 'signatories').length ? '' : 'Who signs on the account?'
  },
}

const WHY =
  "The Bank's account opening form asks for a resolution of the Board that names the signatories and the mode of operation."

/** "a current account" */
function accountType(answers: DecisionAnswers) {
  // Returns plain text, so callers that place it in a paper's body must escape it themselves. Left
  // unanswered, the type becomes "current", which keeps the phrase whole in early drafts.
  const type = answerText(answers, 'accountType') || 'current'
  return `${articleFor(type)} ${type} account`
}

/**
 * Joins escaped account and bank for the note and the minute, which therefore describe the request
 * in the same words.
 */
const newAccount = (view: BookView, answers: DecisionAnswers) =>
  `${escapePaper(accountType(answers))} with ${bankAndBranch(bankAccountFor(view, answers))}`

/**
 * The number of signatories goes along with the chosen rule, so the phrase can depend on how many
 * people there are: with two chosen, the count passed is 2. The resolution and the letter both
 * call this, which keeps the mode of operation identical.
 */
const operated = (answers: DecisionAnswers) =>
  signingRulePhrase(answerText(answers, 'mode'), answerList(answers, 'signatories').length)
