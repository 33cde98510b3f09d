/*
 * Describes the board item by which a director's interest in a contract is noted and entered in
 * the register. The texts share the helpers at the end, so the interest is worded alike in the
 * note, the minute and the resolution. Whether the director sat out the item decides if the quorum
 * is checked, and abstains is exported so that other code can ask the same.
 */
import { answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { DecisionSpec } from '../decision'
import { boldName, paperName } from '../people-phrases'
import { COMPANIES_ACT, RESOLVED } from '../phrases'
import { chosen } from './questions'
import { holder, holderOr, phrase } from './wording'

/**
 * The answer holds the option's text itself, so changing these words stops earlier answers from
 * matching.
 */
const ABSTAINED = 'did not take part or vote'
const TOOK_PART = 'took part (the Articles allow it)'

export const discloseInterest: DecisionSpec = {
  key: 'interest',
  name: "A director's interest in a contract",
  desc: 'Disclosure under s.130; the register of contracts.',
  body: 'board',
  group: 'people',
  meetingOnly: true,
  asks: [
    { key: 'holderId', label: 'Director', kind: 'director' },
    { key: 'nature', label: 'Interested in', kind: 'long' },
    {
      key: 'recuse',
      label: 'In the discussion',
      kind: 'select',
      options: [TOOK_PART, ABSTAINED],
      // Sitting out is the default, so the quorum check applies unless someone says otherwise.
      def: () => ABSTAINED,
      hint: 'For a private company, whether an interested director may vote depends on the Articles (Act s.131(3)).',
    },
  ],
  title: (answers, view) => `Disclosure of interest by ${holderOr(view, answers, 'a director')}`,
  note: (answers, view) =>
    `${paperName(view, holder(answers))} has given notice ${under130(answers)}. The Board is asked to note it.`,
  minute: (answers, view) =>
    `The Chairman placed before the Board the notice that ${paperName(view, holder(answers))} had given ${under130(answers)}.`,
  wording: (answers, view) => {
    const id = holder(answers)
    return `${RESOLVED} the notice given by ${boldName(view, id)} under section 130 of ${COMPANIES_ACT} of ${paperName(view, id)}'s interest in ${nature(answers)} be and is hereby noted, and that the particulars be entered in the Register of Contracts with Interested Directors.`
  },
  effects: (answers, view) => [
    `Adds the interest of ${holderOr(view, answers, 'the director')} to the register of contracts.`,
  ],
  // Reports one gap at a time, and an empty string when there is none.
  missing: (answers, view) => {
    const id = holder(answers)
    if (!id) return 'Which director?'
    if (!answerText(answers, 'nature')) return 'Interested in what?'
    // With a quorum of 2 and two directors, one is left and the item is held up; with three, two
    // are left and it may go on.
    const others = view.directors.filter(director => director.id !== id)
    return abstains(answers) && others.length < view.quorum
      ? `Without ${view.name(id)} the board has fewer than its quorum (${view.quorum}) for this item. Check what the Articles allow.`
      : ''
  },
}

/** Whether the director counts as absent for the item. */
export const abstains = (answers: DecisionAnswers) =>
  chosen(answers, 'recuse', [ABSTAINED, TOOK_PART]) === ABSTAINED

const under130 = (answers: DecisionAnswers) =>
  `under section 130 of ${COMPANIES_ACT} of an interest in ${nature(answers)}`

const nature = (answers: DecisionAnswers) => phrase(answers, 'nature', 'the contract or arrangement')
