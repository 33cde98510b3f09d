import { todayBd } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { thisBuild } from '../../kernel/this-build'
import { writeAhead } from '../../kernel/write-ahead'
import { everyone } from '../../people'
import { lastChange } from '../kept-for-each'
import { hoursPeriod } from './hours-period'
import { onesHours } from './ones-hours'
import { SavedHours } from './saved-hours'

/** Whoever asks counts so many themselves. */
const FEW = 200
/** Others wait while one is written. */
const PART = 100

/** Counts everybody's hours in the running month where nobody waits for it, for whoever asks first after a restart. */
export const saveHours = job('time.save_hours', {
  async prepare(call) {
    const parts = call.company.db.snapshot(() => countedMonth(call))
    await writeAhead(call, 'time.save_hours', parts, (writing, part) => {
      writing.records(SavedHours).put(part)
    })
  },
  run() {},
})

/** Nothing where little has changed since. */
function countedMonth(call: ReadCall) {
  const upTo = lastChange(call)
  const at = todayBd(call.now)
  const { asked, knownOf, hoursOf } = onesHours(
    call,
    hoursPeriod(call, { period: 'month', at, from: '', to: '' }),
  )
  const people = everyone(call).list
  const missing = people.filter(person => !knownOf(person)).length
  if (missing < FEW && call.records(SavedHours).count({ build: thisBuild(), asked })) return []
  const places = Array.from({ length: Math.ceil(people.length / PART) }, (_, place) => place)
  return places.map(place => ({
    ...{ id: String(place), build: thisBuild(), on: at, asked, upTo },
    people: people
      .slice(place * PART, (place + 1) * PART)
      .map((person): [string, ReturnType<typeof hoursOf>] => [person.id, hoursOf(person)]),
  }))
}
