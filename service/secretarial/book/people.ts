/*
 * Keeps the people whom the registers refer to, and lists the colleagues who could join them. An
 * entry may be linked to a colleague by `personId`; the link is set when the entry is added and
 * stays through later changes. Removing somebody first looks for whatever still needs the entry,
 * and only then clears the offices and bank mandates that point to it.
 */
import { addressOf, hasStarted, isOnStaff } from '../../../model/people/person'
import type { BookPerson } from '../../../model/secretarial/book'
import type { DirectoryEntry } from '../../../model/secretarial/methods'
import { whyKept } from '../../../model/secretarial/why-kept'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { canSign } from '../../signing'
import { BankAccounts, BookPeople, Events, Holdings, Interests, Offices } from './records'

/** By name. A colleague who can't sign here any more signs in ink from then on. */
export const bookPeople = (call: ReadCall): BookPerson[] =>
  call
    .records(BookPeople)
    .find()
    .map(({ seq: _seq, personId = '', ...person }) => ({
      ...person,
      personId: personId && canSign(call, personId) ? personId : '',
    }))
    .sort((one, other) => one.name.localeCompare(other.name))

export function savePerson(call: ChangeCall, { id, ...person }: Omit<BookPerson, 'id'> & { id?: string }) {
  const { seq: _seq, ...saved } = id ? changePerson(call, id, person) : addPerson(call, person)
  return saved
}

/** Whose entry it is stays: whoever keeps the book could sign in somebody else's name. */
function changePerson(call: ChangeCall, id: string, person: Omit<BookPerson, 'id'>) {
  // The stored `personId` is spread last, so it wins over the one that was sent.
  const { personId } = call.records(BookPeople).need(id)
  return call.records(BookPeople).change(id, { ...person, personId })
}

function addPerson(call: ChangeCall, person: Omit<BookPerson, 'id'>) {
  const people = call.records(BookPeople)
  // Without a `personId` nothing is compared: two people of the same name may both be added.
  const same = person.personId && people.find().find(({ personId }) => personId === person.personId)
  if (same) refuse(`${same.name} is in the company book already.`, 'conflict')
  return people.add(person)
}

/** Only somebody who was added by mistake: the registers keep everyone they ever named. */
export function removePerson(call: ChangeCall, id: string) {
  // Asked before the first removal, since the steps below take away offices that the answer
  // depends on.
  const reason = whyNamed(call, id)
  if (reason) refuse(reason, 'blocked')
  // Offices and signatories hold the person's id, so they go first: otherwise they would point to
  // nobody.
  for (const { id: office, holderId } of call.records(Offices).find())
    if (holderId === id) call.records(Offices).remove(office)
  for (const { id: account, signatories } of call.records(BankAccounts).find())
    if (signatories.includes(id))
      call.records(BankAccounts).change(account, { signatories: signatories.filter(one => one !== id) })
  call.records(BookPeople).remove(id)
}

function whyNamed(call: ReadCall, id: string) {
  const shares = call.records(Holdings).find()
  const offices = call.records(Offices).find()
  const why = whyKept({ shares, offices, interests: call.records(Interests).find() }, id)
  if (why) return why
  // Looks through an event's data as text, so the id is found at whatever depth an answer holds
  // it. The quotes make it match whole: `"p1"` isn't found in `"p12"`.
  const isNamed = call
    .records(Events)
    .find()
    .some(({ data }) => JSON.stringify(data).includes(`"${id}"`))
  return isNamed ? 'Named in the minute book, so they stay in the book.' : ''
}

/** The colleagues who may join the book. */
export function directory(call: ReadCall): DirectoryEntry[] {
  const { list, nameOf } = everyone(call)
  // Uses the stored link, not the one that `bookPeople` empties for those who can't sign, so such
  // a colleague still shows as being in the book.
  const inBook = new Map(
    call
      .records(BookPeople)
      .find()
      .map(({ id, personId }) => [personId, id]),
  )
  return list
    .filter(person => isOnStaff(person) && hasStarted(person) && person.role !== 'guest')
    .map(person => ({
      id: person.id,
      name: nameOf(person.id),
      email: addressOf(person),
      title: person.jobTitle,
      bookId: inBook.get(person.id) ?? '',
    }))
}
