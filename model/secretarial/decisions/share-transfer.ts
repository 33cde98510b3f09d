/*
 * Describes the decision to approve a share transfer, from the questions through the resolution to
 * what it does to each side's holding. The answers are read through `transferAnswers`, while
 * certificate numbers come from the lines in the context, so the wording can be drawn up before
 * any certificate is numbered. `missing` checks the seller's holding as it stands at this point of
 * the meeting, counting the items before this one.
 */
import { joinNames } from '../../names'
import { sumOf } from '../../numbers'
import { pluralWord } from '../../words'
import { allotmentLines, answerDate, transferAnswers } from '../answers'
import type { CertificateLine, DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionSpec, ItemContext } from '../decision'
import { escapePaper } from '../paper-text'
import { boldName, paperName, personParticulars } from '../people-phrases'
import { COMPANIES_ACT, FURTHER_RESOLVED, formatTk, groupIN, REGISTRAR, RESOLVED } from '../phrases'
import { ofNominal, paragraphs, shareCount } from './wording'

export const approveTransfer: DecisionSpec = {
  key: 'transfer',
  name: 'Approve a share transfer',
  desc: "Approve it now; it's registered once RJSC has it. New certificates follow.",
  body: 'board',
  group: 'shares',
  extract: true,
  asks: [
    { key: 'fromId', label: 'From', kind: 'member' },
    { key: 'toId', label: 'To', kind: 'person' },
    { key: 'shares', label: 'Shares', kind: 'number' },
    {
      key: 'consideration',
      label: 'Price paid (Tk)',
      kind: 'money',
      hint: 'Stamp duty on the transfer deed is 1.5% of this (Stamp Act, Art. 61(a)).',
    },
    {
      key: 'deedDate',
      label: 'Date of the transfer deed',
      kind: 'date',
      def: (_view, { date }) => date,
    },
  ],
  title: (answers, view) => {
    const { shares, from, to } = partiesOf(view, answers)
    return `Transfer of ${groupIN(shares)} ${pluralWord(shares, 'share')} from ${from} to ${to}`
  },
  note: (answers, view, { date }) =>
    `The Board is asked to approve the transfer of ${transferred(view, answers)} under the instrument of transfer dated ${answerDate(answers, 'deedDate', date)}, which has been lodged with the Company, duly stamped and signed by both parties, with the share certificate.`,
  minute: (answers, view, { date }) =>
    `The Chairman placed before the Board the instrument of transfer dated ${answerDate(answers, 'deedDate', date)} for ${transferred(view, answers)}, which had been lodged with the Company, duly stamped and signed by both parties, with the share certificate.`,
  wording: (answers, view, { date, certs }) => {
    const { fromId, toId, shares, consideration } = transferAnswers(answers)
    // A transfer yields lines of two kinds: `transfer_in` for what the new holder gets, `balance`
    // for what the old holder keeps. The distinctive numbers in the resolution are those of the
    // first kind only.
    const issued = certs.filter(({ kind }) => kind === 'transfer_in')
    const ranges = issued.map(({ from, to }) => `${from} to ${to}`).join(' and ')
    // Empty while there are no ranges, which drops the whole clause, commas included. With ranges
    // 1 to 50 and 71 to 80 it reads ", bearing distinctive numbers 1 to 50 and 71 to 80,".
    const bearing = ranges && `, bearing distinctive numbers ${ranges},`
    // A price of zero, or none, leaves the clause out, so a gift reads without a consideration.
    const price = consideration ? ` for a consideration of ${formatTk(consideration)}` : ''
    return paragraphs(
      `${RESOLVED} the transfer of ${escapePaper(shareCount(view, shares))}${ofNominal(view)}${bearing} from ${boldName(view, fromId)} to ${personParticulars(view, toId)},${price && `${price},`} under the instrument of transfer dated ${answerDate(answers, 'deedDate', date)}, be and is hereby approved.`,
      `${FURTHER_RESOLVED}, upon ${paperName(view, fromId)} confirming the signature in person before ${REGISTRAR} under section 38(3A) of ${COMPANIES_ACT}, ${registration(view, answers, certs)}.`,
    )
  },
  effects: (answers, view) => {
    const { shares, from, to } = partiesOf(view, answers)
    const count = `${groupIN(shares)} ${pluralWord(shares, 'share')}`
    return [
      `${from}: −${count}; ${to}: +${count}, with new certificates. Deliver them once RJSC has registered the transfer.`,
    ]
  },
  filings: () => ['t117', 'cert'],
  // The order matters: both people must be known before they are compared, and the holding is
  // looked up only for a seller who is picked. The first fault found is the one returned; an empty
  // string means there is none.
  missing: (answers, view, { before }) => {
    const { fromId, toId, shares } = transferAnswers(answers)
    if (!fromId || !toId) return 'Who transfers, and to whom?'
    if (fromId === toId) return 'Pick two different people.'
    if (shares < 1) return 'How many shares?'
    // Somebody who holds 6,000 and gives away 2,000 in an earlier item has 4,000 left here: 4,000
    // can be transferred, 4,001 brings up the message. Shares gained earlier in the meeting can
    // likewise be passed on.
    const holding = view.holding(fromId) + gainedBefore(fromId, before)
    return shares > holding
      ? `${view.name(fromId)} holds ${groupIN(holding)} ${pluralWord(holding, 'share')}.`
      : ''
  },
}

/** What the same meeting has given somebody by then, or taken. */
const gainedBefore = (holder: string, before: ItemContext['before'] = []) =>
  sumOf(before, ({ key, answers, passed }) => {
    // Only an explicit false counts as rejected. An item without a result yet is taken as passed,
    // so that a meeting still being put together adds up.
    if (passed === false) return 0
    if (key === 'allot')
      return sumOf(allotmentLines(answers), ({ holderId, shares }) => (holderId === holder ? shares : 0))
    if (key !== approveTransfer.key) return 0
    const { fromId, toId, shares } = transferAnswers(answers)
    // Positive for shares received, negative for shares given; an item that doesn't touch this
    // holder adds nothing.
    return (toId === holder ? shares : 0) - (fromId === holder ? shares : 0)
  })

/**
 * Falls back to brackets while nobody is picked, so titles and effects can be shown from the
 * start.
 */
function partiesOf(view: BookView, answers: DecisionAnswers) {
  const { fromId, toId, shares } = transferAnswers(answers)
  return { shares, from: view.name(fromId) || '[transferor]', to: view.name(toId) || '[transferee]' }
}

function transferred(view: BookView, answers: DecisionAnswers) {
  const { fromId, toId, shares } = transferAnswers(answers)
  return `${escapePaper(shareCount(view, shares))} from ${paperName(view, fromId)} to ${paperName(view, toId)}`
}

/** What happens in the register of members and to the certificates. */
function registration(view: BookView, answers: DecisionAnswers, certs: CertificateLine[]) {
  const { fromId, toId } = transferAnswers(answers)
  const issued = certs.filter(({ kind }) => kind === 'transfer_in')
  const balance = certs.filter(({ kind }) => kind === 'balance')
  // Several new certificates can replace the same old one, which would then be listed once for
  // each; the set names it once.
  const cancelled = [...new Set(issued.flatMap(({ cancels }) => cancels))]
  const left = sumOf(balance, ({ shares }) => shares)
  // The steps are in the order in which the resolution lists them. Where nothing is cancelled or
  // no balance is left, `&&` yields the number 0 instead of a text.
  const steps = [
    'the transfer be entered in the Register of Members',
    cancelled.length && `share ${certificateNos(cancelled)} be cancelled`,
    `share ${certificateNos(issued.map(({ certNo }) => certNo))} be issued to ${paperName(view, toId)}`,
    balance.length &&
      `a balance ${certificateNos(balance.map(({ certNo }) => certNo))} for ${groupIN(left)} ${pluralWord(left, 'share')} be issued to ${paperName(view, fromId)}`,
  ]
  // Drops those zeros, which would otherwise turn up in the sentence.
  return joinNames(steps.filter(step => typeof step === 'string'))
}

/**
 * No numbers yet gives "certificate no. [no.]": the 1 keeps the word singular. Numbers 4 and 5
 * give "certificates no. 4, 5".
 */
const certificateNos = (numbers: number[]) =>
  `${pluralWord(numbers.length || 1, 'certificate')} no. ${numbers.join(', ') || '[no.]'}`
