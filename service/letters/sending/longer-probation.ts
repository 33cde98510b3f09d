import { isDay } from '../../../model/dates'
import type { ChangeCall } from '../../kernel/call'
import { People, setProbationEnd } from '../../people'
import type { IssuedDocument } from './issued-documents'

type Letter = Pick<IssuedDocument, 'personId' | 'letter'>

/** The probation ends on the day that the letter tells. */
export function extendProbation(call: ChangeCall, { personId, letter }: Letter) {
  const end = newEndOf(letter)
  if (end) setProbationEnd(call, personId, end)
}

/** The letter was withdrawn: it ends as before, unless somebody chose another day since. */
export function endProbationAsBefore(call: ChangeCall, { personId, letter }: Letter) {
  const end = newEndOf(letter)
  const people = call.records(People)
  if (!end || people.get(personId)?.probationEnd !== end) return
  const extended = people.past(personId).findLast(({ changes }) => changes.probationEnd)
  setProbationEnd(call, personId, extended?.changes.probationEnd?.[0] ?? end)
}

const newEndOf = (letter: Letter['letter']) => {
  const { newEnd = '' } = letter?.template === 'probation-longer' ? letter.answers : {}
  return isDay(newEnd) ? newEnd : undefined
}
