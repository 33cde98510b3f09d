/*
 * Turns the answers to four questions (who, to do what, before whom, until when) into the title,
 * note, minute and resolution by which a board lets someone act for the company, and into a letter
 * of authority for that person to carry. The resolution and the letter draw on the same two
 * helpers, representative and purpose, so that the person and the task read alike in both. Nothing
 * is stored here: each function works its text out afresh from the answers and the view.
 */
import { lowerFirst } from '../../words'
import { answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionSpec, ItemContext } from '../decision'
import { resolutionName } from '../earlier-resolution'
import { escapedLines, escapePaper } from '../paper-text'
import { boldName, nameWithDesignation, paperName, personParticulars } from '../people-phrases'
import { paperDate, RESOLVED, TO_ANYBODY } from '../phrases'
import { usualSigner } from './questions'
import { holder, holderOr, paragraphs, phrase, written } from './wording'

export const authorise: DecisionSpec = {
  key: 'authorise',
  name: 'Authorise someone to act for the company',
  desc: 'To sign, apply or represent the company before an authority.',
  body: 'board',
  group: 'other',
  extract: true,
  asks: [
    { key: 'holderId', label: 'Who', kind: 'person', def: usualSigner },
    {
      key: 'purpose',
      label: 'To do what',
      kind: 'long',
      placeholder: 'sign and submit the application to renew the trade licence',
    },
    {
      key: 'authority',
      label: 'Before whom (optional)',
      kind: 'text',
      optional: true,
      placeholder: 'Dhaka South City Corporation',
    },
    { key: 'until', label: 'Until (optional)', kind: 'date', optional: true },
  ],
  title: (answers, view) => `Authority to ${holderOr(view, answers, 'a representative')}`,
  note: (answers, view) =>
    `The Board is asked to authorise ${nameWithDesignation(view, holder(answers))} to ${purpose(answers)} on behalf of the Company.`,
  minute: (answers, view) =>
    `The Chairman informed the Board that ${nameWithDesignation(view, holder(answers))} needed authority to ${purpose(answers)} on behalf of the Company.`,
  // The optional parts are worked out first, each as a clause with its own leading comma or as an
  // empty string, so that the sentence reads on when they are left out.
  wording: (answers, view) => {
    const authority = written(answers, 'authority')
    // An authority already named in the purpose isn't repeated: "apply to Dhaka South City
    // Corporation for a licence" needs no second mention of it. Case is ignored. An empty
    // authority counts as named too, since every string includes the empty one, and so no clause
    // with a blank name is added.
    const isNamed = purpose(answers).toLowerCase().includes(authority.toLowerCase())
    const before = isNamed ? '' : `, and to represent the Company before ${authority}`
    const until = paperDate(answerText(answers, 'until'))
    const limit = until && `, this authority to remain in force until ${until}`
    return `${RESOLVED} ${representative(view, answers)} be and is hereby authorised, on behalf of the Company, to ${purpose(answers)}${before}, and for that purpose to sign, execute and submit all applications, declarations, undertakings and other documents${limit}.`
  },
  follow: (answers, view, context) => [
    {
      key: 'authority-letter',
      kind: 'letter',
      category: 'other',
      title: `Letter of authority: ${holderOr(view, answers, 'representative')}`,
      letter: {
        to: answerText(answers, 'authority') ? escapedLines(answerText(answers, 'authority')) : [TO_ANYBODY],
        subject: 'Letter of authority',
        body: letterOfAuthority(answers, view, context),
        signerId: '',
        enclosures: ['Certified copy of the Board resolution'],
      },
    },
  ],
  // Gives the first question still open, or an empty string when the person and the purpose are
  // there. The authority and the end date may stay blank, as the texts do without them.
  missing: answers => {
    if (!holder(answers)) return 'Who is authorised?'
    return answerText(answers, 'purpose') ? '' : 'Authorised to do what?'
  },
}

const purpose = (answers: DecisionAnswers) => lowerFirst(phrase(answers, 'purpose', 'purpose'))

/** "**Karim Uddin**, son of Abdul Karim, Managing Director of the Company," */
function representative(view: BookView, answers: DecisionAnswers) {
  const id = holder(answers)
  const designation = view.designation(id)
  const particulars = personParticulars(view, id) + (designation && `, ${designation} of the Company`)
  // With any particulars after the name, a closing comma ends the insertion before the sentence
  // goes on with "be and is hereby authorised" or "is authorised by". A bare name takes no comma.
  return particulars === boldName(view, id) ? particulars : `${particulars},`
}

function letterOfAuthority(answers: DecisionAnswers, view: BookView, context: ItemContext) {
  const until = paperDate(answerText(answers, 'until'))
  // The signature block is one paragraph of four lines: the label, two lines of room and a rule of
  // 30 underscores.
  return paragraphs(
    `This is to certify on behalf of **${escapePaper(view.legal)}** that ${representative(view, answers)} is authorised by ${resolutionName(context)} to ${purpose(answers)} on behalf of the Company${until && `, until ${until}`}.`,
    [`Specimen signature of ${paperName(view, holder(answers))}:`, ROOM, ROOM, '_'.repeat(30)].join('\n'),
    'Kindly extend your cooperation to the bearer.',
  )
}

/** An empty line that stays, to sign on. */
const ROOM = '** **'
