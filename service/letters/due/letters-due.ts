import { addDays, dayOfMoment, todayBd } from '../../../model/dates'
import type { IssuedLetter, LetterDue } from '../../../model/letters/sending'
import { hasStarted, type Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { addressees } from '../rights'
import { IssuedDocuments } from '../sending/issued-documents'
import { isInWork } from '../sending/letters-in-work'
import { letterTemplates } from '../templates/templates'

/** Days ahead for which a probation's end is told, and around a first and a last working day. */
const PROBATION_AHEAD = 30
const JOINING = { before: 14, after: 45 }
const LEAVING = { before: 14, after: 30 }
/** A probation that ended long ago was settled without us. */
const PROBATION_PAST = 60

/** Who will need a letter soon and has none: the most urgent first. */
export function lettersDue(call: ReadCall): LetterDue[] {
  const today = todayBd(call.now)
  const offered = new Map(
    letterTemplates(call)
      .filter(
        ({ key, hidden, canIssue, keptBack }) => !hidden && (canIssue || keptBack) && !isInWork(call, key),
      )
      .map(({ key, name, keptBack = '' }) => [key, { templateName: name, keptBack }]),
  )
  const { nameOf } = everyone(call)
  return addressees(call)
    .filter(hasStarted)
    .flatMap(person =>
      wantedBy(person, today).flatMap(letter => {
        const template = offered.get(letter.template)
        return template ? { ...letter, ...template, personId: person.id, person: nameOf(person.id) } : []
      }),
    )
    .filter(letter => !isIssued(call, letter))
    .sort((one, other) => (one.due < other.due ? -1 : 1))
}

function wantedBy(
  { status, startDate, probationEnd, lastDay }: Rec<Person>,
  today: string,
): Pick<LetterDue, 'template' | 'kind' | 'due'>[] {
  const isNear = (day: string, ahead: number, past: number) =>
    Boolean(day) && day <= addDays(today, ahead) && day >= addDays(today, -past)
  if (status === 'Leaving' || status === 'Left')
    return isNear(lastDay, LEAVING.before, LEAVING.after)
      ? ['experience', 'release'].map(template => ({ template, kind: 'leaving', due: lastDay }))
      : []
  return [
    ...(isNear(startDate, JOINING.before, JOINING.after)
      ? [{ template: 'appointment', kind: 'joining', due: startDate } as const]
      : []),
    ...(isNear(probationEnd, PROBATION_AHEAD, PROBATION_PAST)
      ? [{ template: 'confirmation', kind: 'probation', due: probationEnd } as const]
      : []),
  ]
}

/** Two may have opened the same list: nobody gets the same letter from both. */
export function checkStillDue(call: ReadCall, { template, people, due }: IssuedLetter) {
  if (!due) return
  if (isInWork(call, template)) refuse('These letters are being written already.', 'stale')
  if (people.some(({ personId }) => isIssued(call, { personId, template, due })))
    refuse('Somebody has written some of these letters meanwhile. Begin again from the letters due.', 'stale')
}

/** A letter from an earlier time with the company counts for that time, and one that names another last day for none. */
const WRITTEN_BEFORE = 90

const isIssued = (
  call: ReadCall,
  { personId, template, due }: Pick<LetterDue, 'personId' | 'template' | 'due'>,
) =>
  call
    .records(IssuedDocuments)
    .find({ personId, status: 'issued' })
    .some(
      ({ letter, at }) =>
        letter?.template === template &&
        (letter.answers.lastDay ?? due) === due &&
        dayOfMoment(at) >= addDays(due, -WRITTEN_BEFORE),
    )
