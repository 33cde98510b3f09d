/*
 * Makes the `ever` sums of people out of their month sums, as a job in steps. `keepUse` goes on
 * raising both while it runs, and since a step writes whole totals and doesn't add, a use that
 * comes in between isn't counted twice. Readers ask `isSummedUp` first and add up the months until
 * then.
 */
import { inShares } from '../../../model/in-shares'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { idOfSum } from './keep-use'
import { SUMMED, UseSums } from './usage-records'

const AT_ONCE = 50
const KEY = 'all'

/** Adds up what people ever used before that was kept; until all of it is, `isSummedUp` tells. */
export function sumUpEarlier(call: ChangeCall) {
  // Asked for the people alone; the `usd` isn't used.
  const people = call.records(UseSums).sums(['personId'], ['usd'], { span: 'month' })
  const steps = inShares(
    people.map(({ personId }) => personId),
    AT_ONCE,
  )
  call.inSteps(sumUpShare, steps, { key: KEY })
}

export const isSummedUp = (call: ReadCall) => !call.progress(sumUpShare, KEY)

export const sumUpShare = job<string[]>('assistant.sumUpEver', {
  run(call, people) {
    const months = { span: 'month' as const, personId: { in: people } }
    for (const { personId, role, ...sums } of call
      .records(UseSums)
      .sums(['personId', 'role'], [...SUMMED], months)) {
      // The same keys in the same order as in `keepUse`, so that both arrive at the same id and
      // later uses are added to this record.
      const of = { span: 'ever' as const, period: '', personId, role }
      call.records(UseSums).put({ ...of, ...sums, id: idOfSum(of) })
    }
  },
})
