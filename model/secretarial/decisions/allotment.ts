/*
 * Words a board allotment of new shares: agenda note, minutes, resolution with its table, and a
 * letter to each allottee. The allotment lines drive everything: their sum gives the share count,
 * and a line's position links it to its planned certificate and its letter. Two answers, how the
 * shares are paid for and whether the money has come, select one entry of PAYMENTS, so that the
 * papers agree on payment. `missing` checks the lines against nominal value and authorised
 * capital, counting earlier allotments of the same meeting.
 */
import { sumOf } from '../../numbers'
import { pluralWord } from '../../words'
import { allotmentLines, answerText, isMoneyDue } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionSpec, FollowUpPaper, ItemContext } from '../decision'
import { escapedLines, escapePaper } from '../paper-text'
import { paperName, signerPhrase } from '../people-phrases'
import { COMPANIES_ACT, FURTHER_RESOLVED, formatTk, groupIN, REGISTRAR, RESOLVED } from '../phrases'
import { choice, chosen, signerField } from './questions'
import { ofNominal, paragraphs, shareCount, tableOf, theBoard } from './wording'

/**
 * Only IN_KIND is ever compared with the answer, so any other value, an unanswered question
 * included, is worded as cash.
 */
const CASH = 'in cash, in full'
const IN_KIND = 'otherwise than in cash'

/** What became of the existing shareholders' right to the new shares, as the notes and as the minutes tell it. */
const OFFERS = {
  'were offered the shares in proportion first and accepted or declined in writing (s.155)': {
    note: 'Existing shareholders were offered the shares in proportion first and accepted or declined in writing (s.155).',
    minute:
      'the existing shareholders had been offered the shares in proportion first and had accepted or declined in writing (s.155)',
  },
  'waived their right to be offered the shares first, in writing': {
    note: 'Existing shareholders waived their right to be offered the shares first, in writing.',
    minute: 'the existing shareholders had waived their right to be offered the shares first, in writing',
  },
  "this is the first issue after the subscribers' shares": {
    note: "This is the first issue after the subscribers' shares.",
    minute: "the existing shareholders noted that this was the first issue after the subscribers' shares",
  },
}
/**
 * The keys of OFFERS serve as the options on screen and as the lookup for the wording, in the
 * order written above. Object.keys is typed as plain strings, and the cast restores the exact keys
 * that offerOf needs for its index.
 */
const OFFER_ANSWERS = Object.keys(OFFERS) as (keyof typeof OFFERS)[]

/** How papers speak of the money: that it came and that shares are paid up stands there only when it is so. */
const PAYMENTS = {
  received: {
    note: 'for which the full subscription money has been received',
    minute: 'together with the full subscription money',
    // Each `grounds` follows "the Company having" in the resolution, so it must open with a past
    // participle. The cash entries take the application phrase, to fit one or several allottees.
    grounds: (applications: string) => `received ${applications} together with the full subscription money`,
    shares: 'fully paid up',
    letter: 'fully paid up',
  },
  due: {
    note: 'for which the subscription money is still due',
    minute: 'the subscription money being still due',
    grounds: (applications: string) => `received ${applications}, the subscription money being still due`,
    shares: 'not yet paid up',
    letter: 'not yet paid up',
  },
  receivedInKind: {
    note: 'to be paid for otherwise than in cash',
    minute: 'to be paid for otherwise than in cash',
    // For payment in kind the resolution rests on the consideration and not on applications, so
    // the argument is left out. TypeScript allows a function with fewer parameters here.
    grounds: () => 'received the consideration agreed for them, otherwise than in cash',
    shares: 'credited as fully paid up',
    letter: 'fully paid up',
  },
  dueInKind: {
    note: 'to be paid for otherwise than in cash, the consideration being still due',
    minute: 'to be paid for otherwise than in cash, the consideration being still due',
    grounds: () => 'agreed on a consideration for them, otherwise than in cash, which is still due',
    shares: 'not yet paid up',
    letter: 'not yet paid up',
  },
}

/**
 * The order of the lines matters throughout: the first line takes the first planned allotment
 * certificate, the second line the next, in the table as in the letters.
 */
export const allotShares: DecisionSpec = {
  key: 'allot',
  name: 'Allot shares',
  desc: "The resolution, allotment letters, share certificates and the members' register.",
  body: 'board',
  group: 'shares',
  extract: true,
  asks: [
    {
      key: 'lines',
      label: 'Allotted to',
      kind: 'lines',
      hint: 'Each line gets its own certificate, with the next distinctive numbers.',
    },
    choice('paidFor', 'Paid for', [CASH, IN_KIND]),
    {
      ...choice('money', 'The subscription money', ['received', 'due']),
      hint: 'received: paid in advance as share application money (Money moves it into share capital); due: still to be paid by the allottee (Money shows it as share money due until the cash arrives).',
    },
    {
      ...choice('offer', 'Existing shareholders', OFFER_ANSWERS),
      hint: "Section 155: new shares within the authorised capital are offered to existing members first. Ask your adviser if you're unsure.",
    },
    signerField('Who files with RJSC'),
  ],
  // A title is plain text, so the share count goes in unescaped, unlike `allotted`, which escapes
  // it for the papers.
  title: (answers, view) => `Allotment of ${shareCount(view, totalOf(answers))}`,
  note: (answers, view) =>
    `The Board is asked to allot ${allotted(view, answers)}, ${paymentOf(answers).note}. ${offerOf(answers).note}`,
  minute: (answers, view) =>
    `The Chairman informed the Board that the Company had received ${applications(answers)} for ${allotted(view, answers)}, ${paymentOf(answers).minute}, and that ${offerOf(answers).minute}.`,
  // Singular and plural follow the number of lines and not of shares: one allottee with 5,000
  // shares still gets "person" and "certificate".
  wording: (answers, view, context) => {
    const lines = allotmentLines(answers)
    const several = lines.length > 1
    const payment = paymentOf(answers)
    // Shares paid for in kind add the stamped contract to what is filed with the return. The
    // phrase brings its own commas, so a cash allotment reads on without a gap.
    const contract = isInKind(answers)
      ? ', with the contract under which the shares are allotted duly stamped,'
      : ''
    return paragraphs(
      `${RESOLVED}, the Company having ${payment.grounds(applications(answers))}, ${allotted(view, answers)}, ${payment.shares} and ranking pari passu with the existing shares, be and are hereby allotted to the following ${several ? 'persons' : 'person'}, with the distinctive numbers and share ${several ? 'certificates' : 'certificate'} shown:`,
      tableOf(
        ['Allottee', 'Shares', 'Distinctive numbers', 'Certificate no.'],
        lines.map(({ holderId, shares }, index) => {
          // No certificate may be planned for this line yet. The number cells then stay blank, and
          // the row still shows the allottee and the shares.
          const certificate = certificateOf(context, index)
          return [
            paperName(view, holderId),
            groupIN(shares),
            certificate ? `${certificate.from} to ${certificate.to}` : '',
            String(certificate?.certNo ?? ''),
          ]
        }),
      ),
      `${FURTHER_RESOLVED} ${several ? 'share certificates be issued to the allottees' : 'a share certificate be issued to the allottee'} under the signatures of two directors, the stamp duty of Tk 50 on each certificate (Stamp Act, 1899, Schedule I, Article 19) be paid, the Register of Members be written up, and ${signerPhrase(view, answers)} be authorised to file the Return of Allotment (Form XV)${contract} with ${REGISTRAR} within sixty days under section 151 of ${COMPANIES_ACT}.`,
    )
  },
  // Passes the position and not the line itself, because the letter needs it for the certificate
  // and for its own key: the first letter is `allotment-1`.
  follow: (answers, view, context) =>
    allotmentLines(answers).map((_line, index) => letterOfAllotment(answers, view, context, index)),
  effects: (answers, view) =>
    allotmentLines(answers).map(
      ({ holderId, shares }) =>
        `${view.name(holderId) || '[name]'}: +${groupIN(shares)} ${pluralWord(shares, 'share')} in the register of members, with a new certificate.`,
    ),
  filings: () => ['xv', 'cert'],
  // The order counts: the nominal value must be known before prices are compared, since a line
  // without a price takes it as its default, and before shares are turned into capital.
  missing: (answers, { s, issued }, { before = [] }) => {
    const total = totalOf(answers)
    if (!total) return 'Who are the shares allotted to?'
    if (!s.nominal) return 'Say what one share is worth first, in Company under Capital.'
    // neither "1.2.3" nor less than what the papers call fully paid up
    if (!allotmentLines(answers).every(({ paid = s.nominal }) => paid >= s.nominal))
      return `Give each price as a number, of at least the value of a share (${formatTk(s.nominal)}).`
    // Earlier allotments of the same meeting are not in the issued figure yet, so they are added.
    // One that is still undecided counts as well; only `passed` being false leaves it out.
    const earlier = before.filter(({ key, passed }) => key === allotShares.key && passed !== false)
    const all = issued + sumOf(earlier, item => totalOf(item.answers)) + total
    // With Tk 1,000,000 authorised, shares of Tk 10, 90,000 issued and 6,000 allotted earlier in
    // the meeting, 4,000 more reach the limit exactly and pass, while 5,000 make Tk 1,010,000 and
    // are refused. Without an authorised capital on record there is no limit to check.
    return s.authorised && s.nominal && all * s.nominal > s.authorised
      ? `That's above the authorised capital (${formatTk(s.authorised)}). Increase it first, at a general meeting.`
      : ''
  },
}

/**
 * Adds up shares, not money. `missing` takes a total of zero to mean that nobody has been named
 * yet.
 */
const totalOf = (answers: DecisionAnswers) => sumOf(allotmentLines(answers), ({ shares }) => shares)

/** "1,000 ordinary shares of Tk 10 each" */
const allotted = (view: BookView, answers: DecisionAnswers) =>
  escapePaper(shareCount(view, totalOf(answers))) + ofNominal(view)

const applications = (answers: DecisionAnswers) =>
  allotmentLines(answers).length > 1 ? 'applications' : 'an application'

const isInKind = (answers: DecisionAnswers) => answerText(answers, 'paidFor') === IN_KIND

/**
 * The two answers are independent, which makes four cases: in kind and still due gives dueInKind,
 * for example, and in cash and received gives `received`.
 */
function paymentOf(answers: DecisionAnswers) {
  if (isInKind(answers)) return isMoneyDue(answers) ? PAYMENTS.dueInKind : PAYMENTS.receivedInKind
  return isMoneyDue(answers) ? PAYMENTS.due : PAYMENTS.received
}

const offerOf = (answers: DecisionAnswers) => OFFERS[chosen(answers, 'offer', OFFER_ANSWERS)]

/**
 * Filters before it indexes, so that certificates of another kind in the same item don't shift the
 * count: if the first planned certificate is of another kind and two allotments follow, index 0
 * gives the second entry. Undefined when none is planned, which each caller handles.
 */
const certificateOf = ({ certs }: ItemContext, index: number) =>
  certs.filter(({ kind }) => kind === 'allot')[index]

/**
 * Called once for each allotment line. The address is split into escaped lines below the name; a
 * holder without one gets a letter addressed by name alone.
 */
function letterOfAllotment(
  answers: DecisionAnswers,
  view: BookView,
  context: ItemContext,
  index: number,
): FollowUpPaper {
  // The cast holds because `follow` takes the index from the same list. `paid` is a price per
  // share: 500 shares at Tk 15 make Tk 7,500 due, and without a price at a nominal Tk 10 they make
  // Tk 5,000.
  const { holderId, shares, paid = view.s.nominal } = allotmentLines(answers)[index] as AllottedShares
  const certificate = certificateOf(context, index)
  const numbers = certificate ? `, bearing distinctive numbers ${certificate.from} to ${certificate.to}` : ''
  return {
    key: `allotment-${index + 1}`,
    kind: 'allotment',
    category: '',
    title: `Letter of allotment: ${view.name(holderId) || '[name]'}`,
    letter: {
      to: [paperName(view, holderId), ...escapedLines(view.byId.get(holderId)?.address ?? '')],
      subject: 'Letter of allotment',
      body: paragraphs(
        `${theBoard(context)} allotted to you **${escapePaper(shareCount(view, shares))}**${ofNominal(view)}, ${paymentOf(answers).letter}${numbers}.`,
        isMoneyDue(answers) ? stillDue(answers, shares * paid) : '',
        `Your share certificate${certificate ? ` (no. ${certificate.certNo})` : ''} is enclosed. Your name has been entered in the Register of Members.`,
        tableOf(['Revenue stamp'], [['Affix Tk 50 stamp (Stamp Act, Schedule I, Article 35)']]),
      ),
      signerId: answerText(answers, 'signerId'),
      enclosures: ['Share certificate'],
    },
  }
}

type AllottedShares = ReturnType<typeof allotmentLines>[number]

/**
 * The amount matters for cash alone. For a consideration in kind the letter names no sum, as the
 * shares times the price would not say what is owed.
 */
const stillDue = (answers: DecisionAnswers, amount: number) =>
  isInKind(answers)
    ? 'The consideration agreed for the shares is still due to the Company.'
    : `The subscription money of ${formatTk(amount)} is still due. Kindly pay it to the Company.`
