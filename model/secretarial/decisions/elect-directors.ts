/*
 * Drafts the general meeting's election of directors from two lists of people: those elected and
 * those retiring without re-election. electionOf compares the first list with the directors in the
 * view, which separates re-elections from newcomers, and the agenda, minute, resolution and
 * effects are built from that split. The missing check refuses an empty election, a person on both
 * lists, and a result that leaves fewer than two directors.
 */
import { joinNames } from '../../names'
import { pluralWord } from '../../words'
import { answerList } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionSpec } from '../decision'
import { boldName, paperName, personParticulars } from '../people-phrases'
import { RESOLVED } from '../phrases'
import { paragraphs } from './wording'

export const electDirectors: DecisionSpec = {
  key: 'gm-directors',
  name: 'Elect directors',
  desc: 'Retirement by rotation, re-election and new directors.',
  body: 'general',
  group: 'people',
  asks: [
    { key: 'appoint', label: 'Elected or re-elected', kind: 'people' },
    { key: 'retire', label: 'Retire and not re-elected (optional)', kind: 'directors', optional: true },
  ],
  agenda: (answers, view) => {
    const { again, fresh } = electionOf(view, answers)
    const reElection = again.length
      ? `: ${names(view, again)}, who ${pluralWord(again.length, 'retires', 'retire')} by rotation and, being eligible, ${pluralWord(again.length, 'seeks', 'seek')} re-election`
      : ''
    // The opening mark depends on whether a re-election part came before. With A sitting and B
    // new, the line ends ": A, who retires by rotation and, being eligible, seeks re-election; and
    // to elect B as a director." With B alone it is ": to elect B as a director."
    const election = fresh.length
      ? `${reElection ? '; and' : ':'} to elect ${names(view, fresh)} as ${pluralWord(fresh.length, 'a director', 'directors')}`
      : ''
    return `To elect directors in place of those retiring by rotation${reElection}${election}.`
  },
  title: () => 'Election of directors',
  note: () => 'The members are asked to elect directors in place of those retiring by rotation.',
  minute: (answers, view) => {
    const { again, retiring } = electionOf(view, answers)
    // Re-elected directors count as retiring too, since they step down by rotation before being
    // voted back; newcomers are left out because they held no office.
    const due = names(view, [...again, ...retiring]) || 'the directors due'
    const seeking = again.length ? ' and, being eligible, sought re-election' : ''
    return `The meeting was informed that, under the Articles of Association, ${due} retired by rotation${seeking}.`
  },
  wording: (answers, view) => {
    const { elected, again, retiring } = electionOf(view, answers)
    // With both lists empty, one blank id is fed through the map so that the draft still shows a
    // resolution. It isn't among the sitting directors, so it takes the newcomer's wording. If
    // somebody retires and nobody is elected, the notes on retirement stand alone.
    const nobody = !elected.length && !retiring.length
    return paragraphs(
      ...(nobody ? [''] : elected).map(id =>
        again.includes(id)
          ? `${RESOLVED} ${boldName(view, id)}, who retires by rotation and, being eligible, seeks re-election, be and is hereby re-elected a Director of the Company.`
          : `${RESOLVED} ${personParticulars(view, id)}, having given written consent to act, be and is hereby elected a Director of the Company.`,
      ),
      ...retiring.map(
        id =>
          `The meeting noted that ${boldName(view, id)} retired by rotation and did not seek re-election.`,
      ),
    )
  },
  // Re-elected directors are absent from the effects because their place on the register doesn't
  // change.
  effects: (answers, view) => {
    const { fresh, retiring } = electionOf(view, answers)
    return [
      ...fresh.map(id => `Adds ${view.name(id)} to the register of directors.`),
      ...retiring.map(id => `Ends ${view.name(id)}'s office as director.`),
    ]
  },
  // Reads the answers directly, since the split between re-elected and new makes no difference
  // here: one name in either list is enough.
  filings: answers =>
    answerList(answers, 'appoint').length || answerList(answers, 'retire').length ? ['xii'] : [],
  missing: (answers, view) => {
    const { elected, fresh, retiring } = electionOf(view, answers)
    if (!elected.length && !retiring.length) return 'Who is elected?'
    // Has to come before the count below, which would treat a person on both lists as gone and
    // report too few directors instead of the real conflict.
    const both = retiring.find(id => elected.includes(id))
    if (both) return `${view.name(both)} is either re-elected or not: pick one.`
    // Re-elected directors are already among those staying, so adding the newcomers gives the size
    // of the board afterwards. With three directors and two retiring, 1 + 0 is refused, while one
    // newcomer makes 1 + 1 and passes.
    const staying = view.directors.filter(({ id }) => !retiring.includes(id))
    return staying.length + fresh.length < 2
      ? 'A private company needs at least two directors (Act s.90(2)).'
      : ''
  },
}

/**
 * The result depends on the view as well as the answers: the same id is "again" while the view
 * lists that person as a director and "fresh" when it doesn't. The two parts together make up the
 * elected list, in its original order.
 */
function electionOf({ directors }: BookView, answers: DecisionAnswers) {
  const elected = answerList(answers, 'appoint')
  const sits = (id: string) => directors.some(director => director.id === id)
  return {
    elected,
    again: elected.filter(sits),
    fresh: elected.filter(id => !sits(id)),
    retiring: answerList(answers, 'retire'),
  }
}

const names = (view: BookView, ids: string[]) => joinNames(ids.map(id => paperName(view, id)))
