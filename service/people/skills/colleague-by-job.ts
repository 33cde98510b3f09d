import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { Work } from '../../kernel/skill'

/** Who should know what isn't kept here, such as whoever does the salaries. */
export async function colleagueByJob(work: Work, job: RegExp) {
  const one = (await colleaguesToAsk(work)).find(({ jobTitle }) => job.test(jobTitle))
  return one && work.person(one.id, one.name)
}

/** All who work here but whoever asks. */
export const colleaguesToAsk = async (work: Work) =>
  (await work.ask('people.dir')).filter(
    person => isOnStaff(person) && hasStarted(person) && !person.isGuest && person.id !== work.me.id,
  )
