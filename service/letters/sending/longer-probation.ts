import { isDay, shortDate } from '../../../model/dates'
import type { LetterDraft } from '../../../model/letters/compose-letter'
import type { LetterPerson } from '../../../model/letters/letter'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { People, setProbationEnd } from '../../people'
import { type IssuedDocument, IssuedDocuments } from './issued-documents'

type Letter = Pick<IssuedDocument, 'personId' | 'letter'>

/** With a mistyped month or year it would shorten the probation. Written anew, it names the day that counts by now. */
export function checkIsLonger(
  { name, probationEnd }: LetterPerson,
  { template, answers, fills }: Pick<LetterDraft, 'template' | 'answers' | 'fills'>,
) {
  const end = newEndOf({ template: template.key, answers })
  const before = probationEnd || (fills.probationEnd ?? '')
  if (end && end < before)
    refuse(`${name}’s probation lasts until ${shortDate(before)} already. The new end comes after that.`)
}

/** The probation ends on the day that the letter tells. */
export function extendProbation(call: ChangeCall, { personId, letter }: Letter) {
  const end = newEndOf(letter)
  if (end) setProbationEnd(call, personId, end)
}

/** The letter was withdrawn: it ends as before, unless another one still tells that day, or somebody chose a new one. */
export function endProbationAsBefore(call: ChangeCall, { personId, letter }: Letter) {
  const end = newEndOf(letter)
  const people = call.records(People)
  if (!end || people.get(personId)?.probationEnd !== end) return
  const letters = call.records(IssuedDocuments).find({ personId })
  const told = (status: IssuedDocument['status']) =>
    new Set(letters.filter(one => one.status === status).map(one => newEndOf(one.letter)))
  const [standing, withdrawn] = [told('issued'), told('withdrawn')]
  if (standing.has(end)) return
  const before = people
    .past(personId)
    .flatMap(({ changes }) => changes.probationEnd?.[0] ?? [])
    .findLast(day => standing.has(day) || !withdrawn.has(day))
  setProbationEnd(call, personId, before ?? end)
}

const newEndOf = (letter?: { template: string; answers: Record<string, string> }) => {
  const { newEnd = '' } = letter?.template === 'probation-longer' ? letter.answers : {}
  return isDay(newEnd) ? newEnd : undefined
}
