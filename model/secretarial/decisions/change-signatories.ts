/*
 * Words the board's decision to add or remove those who sign on a bank account, or to change how
 * many must sign, together with the letter that tells the bank. The texts start from changeOf,
 * which finds the account and works out who signs once the change is made. The account is either
 * one of the book, whose signatories and opening resolution can be looked up, or one described by
 * typed answers, whose present signatories aren't known. That difference decides whether the
 * resolution can print the full list. Questions that must be answered come from missing, mere
 * advice from warn.
 */
import { joinNames } from '../../names'
import { pluralWord } from '../../words'
import { answerDate, answerList, answerText } from '../answers'
import type { BookBankAccount, DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionSpec, ItemContext } from '../decision'
import { resolutionRef } from '../earlier-resolution'
import { escapePaper } from '../paper-text'
import { boldNames, namesWithDesignations, signerPhrase } from '../people-phrases'
import { FURTHER_RESOLVED, RESOLVED } from '../phrases'
import {
  bankAccountFor,
  bankAddressLines,
  bankAndBranch,
  isTypedBank,
  SIGNING_RULES,
  signatoriesWithoutOffice,
  signatoryTable,
  signingRulePhrase,
} from './bank-account'
import { EFFECTIVE_FIELD, signerField } from './questions'
import { paragraphs, phrase, theBoard } from './wording'

/**
 * The first account that isn't closed is offered. The typed fields for bank, branch, number and
 * earlier resolution show only while no account is picked, since an account of the book brings
 * these along.
 */
export const changeBankSignatories: DecisionSpec = {
  key: 'bank-signatories',
  name: 'Change bank signatories',
  desc: 'Add or remove who signs, change how the account is operated.',
  body: 'board',
  group: 'bank',
  extract: true,
  asks: [
    { key: 'bankId', label: 'Account', kind: 'bank', def: ({ s }) => s.banks.find(bank => !bank.closed)?.id },
    { key: 'bank', label: 'Bank', kind: 'text', show: isTypedBank },
    { key: 'branch', label: 'Branch', kind: 'text', show: isTypedBank },
    {
      key: 'account',
      label: 'Account number',
      kind: 'text',
      optional: true,
      hint: 'Printed on the letter so the bank finds it at once.',
      show: isTypedBank,
    },
    {
      key: 'prior',
      label: 'The resolution it changes (optional)',
      kind: 'text',
      optional: true,
      placeholder: 'Board resolution dated 1 April 2019',
      hint: 'BSS-3: a resolution that changes an earlier one names it.',
      show: isTypedBank,
    },
    { key: 'add', label: 'Add as signatories', kind: 'people', optional: true },
    { key: 'remove', label: 'Remove as signatories', kind: 'people', optional: true },
    {
      key: 'mode',
      label: 'How cheques are signed from now',
      kind: 'select',
      options: SIGNING_RULES,
      optional: true,
      hint: "Leave it as it is if it doesn't change.",
    },
    EFFECTIVE_FIELD,
    signerField('Who signs the letter to the bank'),
  ],
  title: (answers, view) =>
    `Change of authorised signatories, ${bankAccountFor(view, answers).bank || 'bank account'}`,
  // The second part opens with "and" or with a comma, depending on whether a first part is there:
  // ", adding A and removing B", but ", removing B" alone.
  note: (answers, view) => {
    const { account, added, removed } = changeOf(view, answers)
    const adding = added.length ? `, adding ${namesWithDesignations(view, added)}` : ''
    const removing = removed.length
      ? `${adding ? ' and' : ','} removing ${namesWithDesignations(view, removed)}`
      : ''
    return `The Board is asked to change the authorised signatories of the Company's account with ${bankAndBranch(account)}${adding}${removing}.`
  },
  minute: (answers, view) => {
    const { account, added, removed } = changeOf(view, answers)
    const adding = added.length ? `, ${namesWithDesignations(view, added)} to be added` : ''
    const removing = removed.length
      ? `${adding ? ' and' : ','} ${namesWithDesignations(view, removed)} to be removed`
      : ''
    return `The Chairman informed the Board that the authorised signatories of the Company's account with ${bankAndBranch(account)} needed to change${adding}${removing}.`
  },
  wording: (answers, view, { date }) => {
    const change = changeOf(view, answers)
    const { account, signatories } = change
    // An account of the book has its opening resolution looked up; for a typed account the user's
    // own words are taken. If neither gives anything, the resolution leaves out "in partial
    // modification of".
    const earlier = account.id ? openedBy(view, account) : phrase(answers, 'prior')
    const modifying = earlier && `, in partial modification of ${earlier}`
    const start = `${RESOLVED}${modifying}, with effect from ${answerDate(answers, 'effective', date)}, ${changesOf(view, change)}`
    const rule = answerText(answers, 'mode')
    // The table claims to name everyone who signs from now on, so it needs known signatories to
    // start from. For a typed account it would show just the added ones, as if nobody else signed.
    // It is left out too when the change leaves nobody.
    const isListed = account.signatories.length > 0 && signatories.length > 0
    // With a table, the rule is always stated: the new one, or else the account's present one. The
    // count goes along because it can alter the phrase: if C leaves A, B and C under the rule of
    // any two, two remain and the text says "jointly by both". Without a table the rule is named
    // only when it changes, and without a count, since the number of signatories is unknown.
    return paragraphs(
      isListed
        ? `${start}, and that the account be operated from that date ${signingRulePhrase(rule || account.mode, signatories.length)} of the following authorised signatories:`
        : `${start}${rule && `, and that the account be operated from that date ${signingRulePhrase(rule)} of its authorised signatories`}.`,
      isListed ? signatoryTable(view, signatories) : '',
      `${FURTHER_RESOLVED} ${signerPhrase(view, answers)} be and is hereby authorised to inform the Bank, to sign the specimen signature cards and all papers the Bank may require, and to give the Bank a certified copy of this resolution.`,
    )
  },
  follow: (answers, view, context) => {
    const { account } = changeOf(view, answers)
    return [
      {
        key: 'bank-letter',
        kind: 'letter',
        category: 'banking',
        title: `Letter to ${account.bank || 'the bank'}: change of signatories`,
        letter: {
          to: bankAddressLines(account),
          subject: `Change of authorised signatories${account.account && `, account no. ${account.account}`}`,
          body: paragraphs(
            letterToBank(view, answers, context),
            'A certified copy of the resolution and the new specimen signature cards are enclosed.',
          ),
          signerId: answerText(answers, 'signerId'),
          enclosures: [
            'Certified copy of the Board resolution',
            'Specimen signature cards',
            'NID and photographs of the new signatories',
          ],
        },
      },
    ]
  },
  effects: (answers, view) => {
    // The id is empty when the account was made up from typed answers, and that tells the two
    // messages apart.
    const { id, bank } = bankAccountFor(view, answers)
    return [
      id
        ? `Updates the signatories of the ${bank} account in the company book.`
        : "This account isn't in the company book, so nothing is recorded there: the documents only. Add it under Bank accounts to keep its signatories in the book.",
    ]
  },
  filings: () => ['sig'],
  // Asks in turn for the account, for a clear choice where someone is on both lists, and for at
  // least one change. A new signing rule counts as a change by itself, with nobody added or
  // removed.
  missing: (answers, view) => {
    const { account, added, removed } = changeOf(view, answers)
    if (!account.id && !account.bank) return 'Which account?'
    const both = added.find(id => removed.includes(id))
    if (both) return `${view.name(both)} is either added or removed. Pick one.`
    const changes = added.length || removed.length || answerText(answers, 'mode')
    return changes ? '' : 'Who is added or removed?'
  },
  warn: (answers, view) => {
    // Only those being added are looked at; signatories who are there already bring no remark
    // about their office.
    const strangers = signatoriesWithoutOffice(view, answerList(answers, 'add'))
    const names = joinNames(strangers.map(id => view.name(id) || '[name]'))
    const noOffice =
      names &&
      `${names} ${pluralWord(strangers.length, 'holds', 'hold')} no office in the company; the bank will see them as an authorised signatory only.`
    // Either remark may be empty. Filtering first keeps a stray space from standing at the start
    // or end.
    return [noOffice, whatIsSoAlready(view, answers)].filter(Boolean).join(' ')
  },
}

/** Only advice: the minutes of an earlier meeting may come late, when others have signed since. */
function whatIsSoAlready(view: BookView, answers: DecisionAnswers) {
  const { account, added, removed } = changeOf(view, answers)
  const { signatories } = account
  // who signs on an account that the book doesn't hold isn't known
  if (!signatories.length) return ''
  const signs = (id: string) => signatories.includes(id)
  // Collects the answers without effect: people to be added who sign already, and people to be
  // removed who don't. If A and B sign now, adding B and removing C names both B and C.
  const changesNothing = [...added.filter(signs), ...removed.filter(id => !signs(id))]
  return changesNothing.length
    ? `Nothing changes for ${joinNames(changesNothing.map(view.name))}: ${joinNames(signatories.map(view.name))} ${pluralWord(signatories.length, 'signs', 'sign')} on this account now.`
    : ''
}

/**
 * The one place where the change is worked out, so that resolution, letter and checks agree on it.
 */
function changeOf(view: BookView, answers: DecisionAnswers) {
  const account = bankAccountFor(view, answers)
  const added = answerList(answers, 'add')
  const removed = answerList(answers, 'remove')
  // Removal touches just those who sign now. Someone on both lists would come back through the
  // added ones, which is why missing asks to pick one.
  const staying = account.signatories.filter(id => !removed.includes(id))
  // Those who stay come first in their old order, then the new ones. The Set drops a person who
  // signs already and is added again: A, B, C with B removed and A, D added gives A, C, D.
  return { account, added, removed, signatories: [...new Set([...staying, ...added])] }
}

/** A bank may hold several accounts, each opened by a resolution of its own. */
const openedBy = (view: BookView, { bank, branch, type }: BookBankAccount) =>
  resolutionRef(view, ({ key, answers }) => {
    // Rebuilds the account from the answers of the earlier decision, so that both sides have the
    // same shape and a type left blank there counts as "current". Bank, branch and type must match
    // to the letter.
    const opened = bankAccountFor(view, answers)
    return key === 'bank-open' && opened.bank === bank && opened.branch === branch && opened.type === type
  })

/**
 * The account has to be described once in the sentence. The withdrawal does so, and an addition
 * after it can lean on that; an addition alone gets the description at its end. With neither, what
 * changes can only be the signing rule, which missing makes sure of.
 */
function changesOf(view: BookView, { account, added, removed }: ReturnType<typeof changeOf>) {
  const described = describe(account)
  const withdrawn =
    removed.length > 0 &&
    `the authority of ${boldNames(view, removed)} to operate ${described}, be and is hereby withdrawn`
  const addition =
    added.length > 0 &&
    `${boldNames(view, added)} ${pluralWord(added.length, 'be and is', 'be and are')} hereby added as ${pluralWord(added.length, 'an authorised signatory', 'authorised signatories')}`
  if (withdrawn && addition) return `${withdrawn}, and ${addition}`
  if (addition) return `${addition} for ${described}`
  return withdrawn || `the mode of operation of ${described}, be changed`
}

/** "the Company's current account no. 1501 with BRAC Bank PLC, Gulshan Branch" */
function describe(account: BookBankAccount) {
  const { id, type, account: number } = account
  // The type is printed for accounts of the book only. A typed account isn't asked for its type
  // here and would carry the default "current", which nobody stated. Parts that are empty are
  // filtered out before joining, so no double spaces arise.
  const words = ["the Company's", id && escapePaper(type), 'account', number && `no. ${escapePaper(number)}`]
  return `${words.filter(Boolean).join(' ')} with ${bankAndBranch(account)}`
}

function letterToBank(view: BookView, answers: DecisionAnswers, context: ItemContext) {
  const { account, added, removed } = changeOf(view, answers)
  const number = account.account && ` no. ${escapePaper(account.account)}`
  const rule = answerText(answers, 'mode')
  // Each sentence stands only if it has something to tell. An empty list gives 0 and an unchanged
  // rule an empty string, and the filter drops both before the sentences are joined.
  return [
    `${theBoard(context)} resolved to change the signatories of the Company's account${number} with effect from ${answerDate(answers, 'effective', context.date)}.`,
    removed.length && `${namesWithDesignations(view, removed)} will no longer sign on the account.`,
    added.length && `${namesWithDesignations(view, added)} will sign on it from that date.`,
    rule && `The account is to be operated ${signingRulePhrase(rule)} of the authorised signatories.`,
  ]
    .filter(Boolean)
    .join(' ')
}
