import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { Work } from '../../kernel/skill'

/** Who should know what isn't kept here, such as whoever does the salaries: another one than who asks. */
export async function colleagueByJob(work: Work, job: RegExp) {
  const people = await work.ask('people.dir')
  const one = people.find(
    person =>
      isOnStaff(person) &&
      hasStarted(person) &&
      !person.isGuest &&
      person.id !== work.me.id &&
      job.test(person.jobTitle),
  )
  return one && work.person(one.id, one.name)
}
