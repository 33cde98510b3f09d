/*
 * Defines two board decisions, approving a document and adopting a common seal, as objects whose
 * functions turn the stored answers into draft text. The document decision runs its note, minute
 * and resolution through shared helpers, so they name the agreement and the other party alike.
 * Both decisions look at the item's context to tell a circulated resolution from a meeting.
 * Nothing is kept between calls: the text is worked out afresh from the answers and view passed
 * in.
 */
import { lowerFirst, upperFirst } from '../../words'
import { answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { DecisionSpec, ItemContext } from '../decision'
import { nameWithDesignation, signerPhrase } from '../people-phrases'
import { RESOLVED, trimEndPunct } from '../phrases'
import { signerField, usualSigner } from './questions'
import { phrase, written } from './wording'

export const approveDocument: DecisionSpec = {
  key: 'policy',
  name: 'Approve a contract or policy',
  desc: 'An agreement, a policy, a budget: approved and who signs.',
  body: 'board',
  group: 'company',
  asks: [
    { key: 'what', label: 'What', kind: 'text', placeholder: 'the Software Services Agreement' },
    { key: 'party', label: 'With (optional)', kind: 'text', optional: true },
    signerField('Who signs it'),
  ],
  // The title has its own fallback, "an agreement", because the bracketed blank that what()
  // supplies for an unfinished draft would read badly as a heading.
  title: answers => `Approval of ${lowerFirst(trimEndPunct(answerText(answers, 'what'))) || 'an agreement'}`,
  note: (answers, _view, context) =>
    `${upperFirst(documentOf(answers))} ${isCirculated(context) ? 'is circulated with this resolution' : 'will be placed before the meeting'}. The Board is asked to approve it.`,
  minute: answers => `The Chairman placed ${documentOf(answers)} before the Board.`,
  wording: (answers, view, context) => {
    const party = written(answers, 'party')
    // An empty party yields an empty string here, so the sentence runs straight on from the
    // document's name to ", in the form".
    const between = party && ` between the Company and ${party}`
    const form = isCirculated(context)
      ? 'circulated to the Directors with this resolution'
      : 'placed before the meeting and initialled by the Chairman for identification'
    return `${RESOLVED} ${what(answers)}${between}, in the form ${form}, be and is hereby approved, and that ${signerPhrase(view, answers)} be and is hereby authorised to sign it and any related documents on behalf of the Company.`
  },
  missing: answers => (answerText(answers, 'what') ? '' : 'Approve what?'),
}

const what = (answers: DecisionAnswers) => lowerFirst(phrase(answers, 'what')) || 'the [agreement]'

function documentOf(answers: DecisionAnswers) {
  const party = written(answers, 'party')
  return `${what(answers)}${party && ` with ${party}`}`
}

/**
 * Any kind other than "circular" is worded as a meeting, so a new kind of item would get the
 * meeting phrases unless it is added here.
 */
const isCirculated = ({ kind }: ItemContext) => kind === 'circular'

const SEALING =
  'Since the Companies (Amendment) Act, 2020 (Act No. 7 of 2020) a company need not have a common seal, but banks and others still ask for some documents to be sealed.'

export const adoptSeal: DecisionSpec = {
  key: 'seal-adopt',
  name: 'Adopt a company seal',
  desc: 'Optional since 2020; only if the company wants one.',
  body: 'board',
  group: 'company',
  asks: [
    {
      key: 'custody',
      label: 'Kept by',
      kind: 'director',
      // The secretary comes first; with none on record the default falls to usualSigner, so the
      // field can still start filled.
      def: view => view.secretary?.id ?? usualSigner(view),
    },
  ],
  title: () => 'Adoption of the common seal',
  note: () => `The Board is asked to adopt a common seal. ${SEALING}`,
  minute: () => `The Board considered whether the Company should have a common seal. ${SEALING}`,
  wording: (answers, view, context) => {
    const custodian = answerText(answers, 'custody')
    // The id is looked up in the view before it is named, so an unanswered field, or an id the
    // view doesn't hold, prints "[custodian]". The margin reference follows the same split as
    // above: a circulated resolution has no minutes to carry the impression.
    return `${RESOLVED} the common seal, an impression of which is affixed in the margin of ${isCirculated(context) ? 'this resolution' : 'these minutes'}, be and is hereby adopted as the common seal of the Company; that it be kept in the custody of ${view.byId.has(custodian) ? nameWithDesignation(view, custodian) : '[custodian]'} at the registered office; and that, subject to the Articles of Association, it be affixed only under the authority of the Board and in the presence of two Directors, one of them being the Managing Director, or of a Director and the Company Secretary, who shall sign every instrument to which it is affixed.`
  },
  effects: () => ["Turns on the seal option for the company's documents."],
}
