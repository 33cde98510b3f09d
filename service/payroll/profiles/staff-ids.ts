import { keptWhile } from '../../kernel/kept-while'
import { Profiles } from './profile-records'

/** As pay slips print them: the company's own, or else the payroll number. */
export const staffIds = keptWhile([Profiles], call => {
  const profiles = call.records(Profiles).find()
  return new Map(profiles.map(({ id, person, staffId }) => [person, staffId || id]))
})
