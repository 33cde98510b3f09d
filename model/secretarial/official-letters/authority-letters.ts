/*
 * Describes two letters to authorities as data: the questions to ask, and functions that turn the
 * answers and the company's view into addressee, subject and body. Bodies escape what they take
 * from the book, while subjects use it as plain text. Optional parts bring their own comma or
 * preposition, so that a blank leaves no gap in the sentence.
 */
import { answerText } from '../answers'
import { phrase, written } from '../decisions/wording'
import { escapePaper } from '../paper-text'
import { onOneLine } from '../phrases'
import { plain, registeredName } from './letter-phrases'
import type { LetterSpec } from './official-letter'

/** To the Registrar, and to whoever licenses the trade. */
export const AUTHORITY_LETTERS: LetterSpec[] = [
  {
    key: 'rjsc-copies',
    name: 'Ask RJSC for certified copies',
    desc: 'Of the incorporation papers or filed returns.',
    group: 'rjsc',
    kind: 'application',
    asks: [
      {
        key: 'docs',
        label: 'Copies of',
        kind: 'long',
        // Only a starting text for the question; the body prints whatever the answer says.
        def: () =>
          'the Certificate of Incorporation, the Memorandum and Articles of Association, and the latest Schedule X and Form XII',
      },
      { key: 'purpose', label: 'For', kind: 'text', optional: true },
    ],
    to: () => [
      'The Registrar',
      'Registrar of Joint Stock Companies and Firms',
      'TCB Bhaban (6th floor), 1 Karwan Bazar, Dhaka 1215',
    ],
    subject: () => 'Application for certified copies',
    body: (answers, view) => {
      const purpose = phrase(answers, 'purpose')
      // The word "for" comes with the purpose, so without one the sentence ends after the
      // company's name.
      return `Please issue certified copies of ${phrase(answers, 'docs', 'papers')} of ${registeredName(view)}${purpose && ` for ${purpose}`}. The fees will be paid as the Registrar's office requires.`
    },
    review: 'RJSC handles most requests through its online system; check whether a letter is needed.',
  },
  {
    key: 'trade-licence',
    name: 'Renew the trade licence',
    desc: 'Cover letter to the city corporation, papers attached.',
    group: 'licences',
    kind: 'application',
    asks: [
      {
        key: 'authority',
        label: 'To',
        kind: 'text',
        // Prefilled with the authority that the company's record names for its present licence.
        def: ({ co }) => co.tradeLicenceFrom,
        placeholder: 'Dhaka North City Corporation',
        hint: 'The city corporation or pourashava where the office is.',
      },
      { key: 'zone', label: 'Zone / office', kind: 'text', optional: true },
      { key: 'year', label: 'For the year', kind: 'text', placeholder: '2026-27' },
    ],
    // The zone gets a line only when it is answered; otherwise the list would hold an empty
    // address line.
    to: answers => [
      'The Revenue Officer',
      ...(answerText(answers, 'zone') ? [written(answers, 'zone')] : []),
      written(answers, 'authority', 'City Corporation'),
    ],
    // Without a recorded licence number this reads "Renewal of trade licence for" and the year.
    // The number isn't escaped here, unlike in the body.
    subject: (answers, { co }) =>
      `Renewal of trade licence${co.tradeLicence && ` no. ${co.tradeLicence}`} for ${plain(answers, 'year', 'year')}`,
    body: (answers, { co, legal }) => {
      // The address may span several lines in the record, but here it stands inside a sentence, so
      // it is joined into one line before it is escaped.
      const address = escapePaper(onOneLine(co.address))
      // Both commas around the address depend on it, so a company without one gets its name
      // followed directly by "for" and the year.
      return `Please renew the trade licence${co.tradeLicence && ` no. ${escapePaper(co.tradeLicence)}`} of **${escapePaper(legal)}**${address && `, ${address},`} for ${phrase(answers, 'year', 'year')}. The papers listed below are enclosed, and the fees will be paid as assessed.`
    },
    // The body says that the papers listed below are enclosed, so it relies on this list not being
    // empty.
    enclosures: () => [
      'Previous trade licence',
      'Certificate of Incorporation and Memorandum and Articles (attested)',
      'Office rent agreement or proof of ownership',
      'Holding tax receipt',
      'Company e-TIN certificate',
      'NID of the authorised person',
      'Authority letter or certified copy of the Board resolution',
    ],
  },
]
