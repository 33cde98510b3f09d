import type { KnownBy } from '../erased'
import type { Person } from './person'

export interface PeopleEvents {
  /** they work here already, as those who found a company do */
  'person.added': { person: string }
  /** their joining steps wait for them, as somebody invited or hired them */
  'person.invited': { person: string }
  /** they were deleted from Joining: what was theirs is about to go, and whoever worked here before has left again */
  'person.uninvited': { person: string }
  /** approved after joining: they begin to work here */
  'person.joined': { person: string }
  /** their sign-in is on again, as once they are back */
  'person.returned': { person: string }
  /** the company has them back, or they stay after all; their sign-in may still be closed */
  'person.back': { person: string }
  /** their last day, which was `before`, is a later one, or they stay after all */
  'person.staysLonger': { person: string; before: string }
  /** they are signed out everywhere, as their sign-in was switched off */
  'person.signedOut': { person: string }
  /** they report to others than these from now on */
  'person.moved': { person: string; before: string[] }
  /** their department, team, job title or type of employment may be another one; as they were before */
  'people.placed': { before: Readonly<Person & { id: string }>[] }
  /** they have another role from now on */
  'person.ranked': { person: string }
  /** their first day, which was `before`, or the end of their probation is another one */
  'person.dated': { person: string; before: string }
  /** their access is over, or they never were a real person: devices and open requests of theirs end */
  'person.left': { person: string }
  /** their own details are about to be erased, as they asked; what they did here stays, by somebody `called` so */
  'person.forgetting': { person: string; called: string; known: KnownBy }
  /** nothing is to be paid to them any more either */
  'person.settled': { person: string }
  /** they never started: everything about them goes */
  'person.erased': { person: string }
  /** it is about to go, and its people are still in it */
  'department.ending': { department: string; into: string | undefined }
  /** its people are in the other one now */
  'department.merged': { department: string; into: string }
  /** it went into no other one; these were in it */
  'department.removed': { department: string; people: string[] }
  /** a role of the company's own is gone; these had it */
  'role.removed': { role: string; people: string[] }
}
