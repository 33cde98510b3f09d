import { joinNames } from '../names'
import { answerText } from './answers'
import type { BookPerson, DecisionAnswers } from './book'
import type { BookView } from './book-view'
import { escapePaper } from './paper-text'
import { onOneLine } from './phrases'

/** How papers name the people of the book: paper text, escaped. Somebody who isn't in it reads "[name]". */
export const paperName = (view: BookView, id: string) => escapePaper(view.name(id)) || NOBODY

export const boldName = (view: BookView, id: string) =>
  view.name(id) ? `**${paperName(view, id)}**` : NOBODY

export const boldNames = (view: BookView, ids: string[]) => joinNames(ids.map(id => boldName(view, id)))

export const designationOr = (view: BookView, id: string, fallback = 'Authorised Signatory') =>
  view.designation(id) || fallback

/** "Karim Uddin (Managing Director)" */
export const nameWithDesignation = (view: BookView, id: string) =>
  `${paperName(view, id)} (${designationOr(view, id)})`

export const namesWithDesignations = (view: BookView, ids: string[]) =>
  joinNames(ids.map(id => nameWithDesignation(view, id)))

/** ", son of Abdul Karim"; plain text */
export function relationPhrase({ kind, relation, father }: BookPerson) {
  if (kind === 'company' || !father) return ''
  return relation ? `, ${relation} ${father}` : ` (father's or husband's name: ${father})`
}

/** "**Karim Uddin**, son of Abdul Karim, of 12 Road 5, Dhaka" */
export function personParticulars(view: BookView, id: string) {
  const person = view.byId.get(id)
  if (!person) return NOBODY
  const address = person.address && `, of ${escapePaper(onOneLine(person.address))}`
  return [boldName(view, id), escapePaper(relationPhrase(person)), address].filter(Boolean).join('')
}

/** Who signs for this: the one who was chosen, else the usual signer, else another director; nobody signs for themselves. */
export function pickSigner(
  view: BookView,
  answers: DecisionAnswers = {},
  { key = 'signerId', except = '' } = {},
) {
  const chosen = answerText(answers, key)
  if (chosen && chosen !== except) return chosen
  const others = view.directors.filter(({ id }) => id !== except)
  const usual = others.find(({ id }) => id === view.signer?.id)
  return (usual ?? others[0])?.id ?? ''
}

export const chairOrSigner = (view: BookView, except = '') =>
  view.chair && view.chair.id !== except ? view.chair.id : pickSigner(view, {}, { except })

/** "Karim Uddin, Managing Director," */
export function signerPhrase(view: BookView, answers: DecisionAnswers = {}, except = '') {
  const id = pickSigner(view, answers, { except })
  return id ? `${paperName(view, id)}, ${designationOr(view, id, 'Director')},` : 'the Managing Director'
}

const NOBODY = '[name]'
