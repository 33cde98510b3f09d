import { todayBd } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { thisBuild } from '../../kernel/this-build'
import { everyone } from '../../people'
import { lastChange } from '../kept-for-each'
import { owedToEach } from './leave-owed'
import { type SavedLeave, SavedOwed } from './saved-owed'

/** Whoever asks counts so many themselves. */
const FEW = 200

/** Counts everybody's leave where nobody waits for it, for whoever asks first after a restart. */
export const saveOwed = job('time.save_owed', {
  prepare: async call => call.company.db.snapshot(() => countedToday(call)),
  run(call) {
    if (call.prepared) call.records(SavedOwed).put({ id: 'today', ...call.prepared })
  },
})

/** Nothing where little has changed since. */
function countedToday(call: ReadCall) {
  const [build, on, upTo] = [thisBuild(), todayBd(call.now), lastChange(call)]
  const { known, owedTo, daysOf } = owedToEach(call)
  const people = everyone(call).list.map(({ id }) => id)
  const missing = people.filter(id => owedTo(id) === undefined).length
  if (missing < FEW && call.records(SavedOwed).count({ build, on })) return undefined
  daysOf(people)
  const found = [...known].map(([asked, each]): SavedLeave['found'][number] => [
    asked,
    people.flatMap(id => {
      const days = each.get(id)
      return days === undefined ? [] : [[id, days]]
    }),
  ])
  return { build, on, upTo, found }
}
